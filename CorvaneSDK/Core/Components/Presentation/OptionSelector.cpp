/*
 * Shows a list of answers on a full-screen cover in front of a screen. The operator passes the
 * cover a closure that builds one row for each option, with the title above them and CANCEL in a
 * card of its own below. Every row, CANCEL included, ends in the same close, which lowers the
 * caller's flag and thereby ends the cover.
 */
#include "CorvaneSDK/Core/Components/Presentation/OptionSelector.hpp"

#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

// As wide as the card, and a tap anywhere in it counts.
static View row(const std::string& name, const Action& action) {
    return button(text(name)
                      .font(CorvaneFont::h7)
                      .textAlignment(TextAlignment::center)
                      .padding()
                      .frame({.maxWidth = infinity, .minHeight = 50}),
                  action);
}

static View card(const View& content) {
    // Clipping comes after the background, so that the corners of the ground are cut round as
    // well.
    return content.foregroundColor(CorvaneColor::onSurface)
        .background(CorvaneColor::surface)
        .clipShape(roundedRectangle(10));
}

View OverlayOptionSelector::operator()(const View& screen) const {
    // Copies the selector, options and binding included, as the cover may call this after the
    // modifier is gone.
    auto content = [selector = *this] {
        auto close = [=] { selector.isPresented = false; };
        Views rows;
        for (const auto& option : selector.options) {
            // A divider goes before each row but the first: three options give two dividers, five
            // entries in all.
            if (!rows.empty()) rows.push_back(CorvaneDivider{.color = CorvaneColor::onSurface.opacity(0.2)});
            rows.push_back(row(uppercased(option.name), [=] {
                // The action runs while the flag is still set. If it sets this same flag to true,
                // that is lost, because close lowers it right after.
                option.action();
                close();
            }));
        }
        View title = selector.title ? text(*selector.title)
                                          .font(CorvaneFont::h2)
                                          .textAlignment(TextAlignment::center)
                                          .padding(Edge::bottom, 15)
                                    : View();
        // The spacer takes the height that is left and so pushes everything else to the lower
        // edge.
        return vstack({.spacing = 16},
                      {
                          spacer(),
                          selector.additionalView,
                          title,
                          card(vstack({.spacing = 0}, rows)),
                          card(row(localized("CANCEL"), close)).padding(Edge::bottom),
                      })
            .padding();
    };
    return screen.apply(CorvaneFullScreenCover{.isPresented = isPresented, .content = content, .site = site});
}

static View preview(const std::optional<std::string>& title, const std::vector<std::string>& names) {
    std::vector<OverlayOptionWithAction> options;
    // The size before the push becomes the id, so three names get 0, 1 and 2. Ids should differ
    // within a selector, as options compare by id alone.
    for (const auto& name : names) options.push_back({int(options.size()), name, [] {}});
    return previewScreen({text("The screen behind it").font(CorvaneFont::largeTitle)})
        .apply(OverlayOptionSelector{
            .title = title, .options = options, .isPresented = Binding<bool>::constant(true)});
}
static const Preview options("Option selector", [] {
    return preview("Your picture", {"Take a picture", "Choose one", "Remove it"});
});
static const Preview longOptions("Option selector, long", [] {
    return preview(
        "What shall happen to the matchups that you haven't accepted yet?",
        {"Keep them for as long as the others wait for me and tell me a day before they end", "Refuse them"});
});

}  // namespace corvane
