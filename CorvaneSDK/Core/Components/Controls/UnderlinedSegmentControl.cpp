/*
 * Draws tabs of equal width with a line under the chosen one that is as wide as its text. Each
 * label reports its measured width into a state, and an overlay computes the place of the line
 * from that width and the width of the whole row. A tap selects through the segments inside an
 * animation, which makes the line slide.
 */
#include "CorvaneSDK/Core/Components/Controls/UnderlinedSegmentControl.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View UnderlinedSegmentControl::body(Context& context) const {
    // One width for each title, zero until its label is measured. The state outlasts a body, so
    // its length can differ from the titles when these change.
    auto widths = context.state(std::vector<double>(segments.titles.size()));
    auto selected = segments.selected();

    auto tab = [=, this](int number) {
        auto index = std::size_t(number);
        View label = text(segments.titles[index])
                         .font(CorvaneFont::h8)
                         .lineLimit(1)
                         .minimumScale(0.7)
                         .onSizeChange([=, this](Size size) {
                             // The current list is read, changed in one place and written back
                             // whole, so the widths of the other labels are kept. The resize makes
                             // sure that the index exists. Measuring comes before the padding, so
                             // the width is that of the text alone.
                             auto known = widths();
                             known.resize(segments.titles.size());
                             known[index] = size.width;
                             widths = known;
                         })
                         .padding(Edge::horizontal, 8)
                         .padding(Edge::vertical)
                         .frame({.maxWidth = infinity})
                         .contentShape();
        return button(
                   label,
                   [=, this] { withAnimation(Animation::easeInOut(0.1), [&] { segments.select(index); }); })
            .opacity(selected == index ? 1 : 0.7);
    };
    View line = geometryReader([=, this](const Geometry& room) {
        // Nothing is drawn without a selection, or while the chosen title has no entry among the
        // widths yet.
        if (!selected || *selected >= widths().size()) return View();
        // The line is centred in its tab. In a row of 300 with three titles a tab is 100 wide; for
        // index 1 and a text of 60 the line starts at 100 * 1.5 - 30 = 120 and ends at 180.
        double tab = room.size.width / double(segments.titles.size()), width = widths()[*selected];
        return rectangle()
            .fill(CorvaneColor::onBackground)
            .frame(width, 2)
            .offset(tab * (double(*selected) + 0.5) - width / 2, room.size.height - 12);
    });
    // Without spacing the tabs divide the row evenly, which the place of the line relies on. The
    // line takes no touches, so the tabs below it get them.
    return hstack({.spacing = 0}, {forEach(int(segments.titles.size()), tab)})
        .foregroundColor(CorvaneColor::onBackground)
        .buttonStyle([](const ButtonFace& face) { return face.label; })
        .overlay(line.allowsHitTesting(false))
        .apply(paleWhenDisabled);
}

namespace {
struct UnderlinedPreview : Component<UnderlinedPreview> {
    std::vector<std::string> titles;
    std::string chosen;

    View body(Context& context) const {
        return UnderlinedSegmentControl{.segments = {titles, context.state(chosen), std::identity()}};
    }
};
}  // namespace

static const Preview underlined("Underlined segments", [] {
    return previewScreen({
        UnderlinedPreview{.titles = {"New request", "Your requests"}, .chosen = "Your requests"},
        UnderlinedPreview{.titles = {"All", "Live", "Done"}, .chosen = "All"},
        UnderlinedPreview{.titles = {"Everything so far", "Tournaments", "Friends"},
                          .chosen = "Everything so far"},
        UnderlinedPreview{.titles = {"All", "Live"}, .chosen = "All"}.disabled(),
    });
});

}  // namespace corvane
