/*
 * Lays out a titled section and the tappable text that can stand at the end of its title row. The
 * container puts its header content after a spacer, which pushes it to the far side.
 */
#include "CorvaneSDK/Core/Components/Style/ContentSummaryContainer.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/FingerRoom.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View ContentSummaryContainer::body(Context&) const {
    // The side padding belongs to the title row alone, so the content can reach the edges.
    // Clipping keeps the content from painting over the title or the section below.
    return vstack({.spacing = 10},
                  {
                      hstack({.alignment = VerticalAlignment::bottom},
                             {text(sectionText).font(CorvaneFont::h4), spacer(), headerContent})
                          .padding(Edge::horizontal, corvaneHorizontal),
                      content.clipped(),
                  })
        .padding(Edge::bottom, 20);
}

View DashboardSectionClickableText::body(Context&) const {
    // The namespace is needed, as the member named text hides the function of that name.
    return button(platform::text(text).font(CorvaneFont::h8).apply(fingerRoom, Insets(Edge::all, 10)),
                  action);
}

// Covers a title too long for one line beside its header, and a section without a header.
static const Preview summaries("Content summaries", [] {
    auto section = [](const std::string& title, const View& header) {
        return ContentSummaryContainer{
            .sectionText = title,
            .headerContent = header,
            .content = View(CorvaneColor::surface).frame({.maxWidth = infinity, .maxHeight = 120})}
            .padding(Edge::horizontal, -corvaneHorizontal);
    };
    const DashboardSectionClickableText viewAll{.text = "VIEW ALL", .action = [] {}};
    return previewScreen({
        section("In progress", viewAll),
        section("Everything that you and your friends have played this summer", viewAll),
        section("Completed", {}),
    });
});

}  // namespace corvane
