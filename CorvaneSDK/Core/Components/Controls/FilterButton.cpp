/*
 * Draws a capsule button whose caption, underline and spoken label follow isActive, while a tap
 * runs the same action in both states, so the caller has to tell them apart.
 */
#include "CorvaneSDK/Core/Components/Controls/FilterButton.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View FilterButton::body(Context&) const {
    // The frame is fixed and the caption may shrink to 0.6 of its size, so the button stays as
    // wide when its caption changes.
    const View label =
        hstack({.spacing = 10},
               {
                   text(isActive ? "CLEAR" : "FILTERS")
                       .underline(isActive)
                       .font(CorvaneFont::h7)
                       .lineLimit(1)
                       .minimumScale(0.6),
                   image("icon_filters_white").tinted().resizable().scaledToFit().frame(18, 18),
               })
            .padding(Edge::horizontal, 14)
            .frame(115, 38)
            .foregroundColor(CorvaneColor::onCorvaneSecondary)
            .background(capsule().fill(CorvaneColor::corvaneSecondary))
            .contentShape();
    // Says what is cleared, which the caption alone doesn't.
    return button(label, action).accessibilityLabel(isActive ? "Clear filters" : "Filters");
}

static const Preview buttons("Filter buttons", [] {
    return previewScreen({
        FilterButton{.isActive = false, .action = [] {}},
        FilterButton{.isActive = true, .action = [] {}},
    });
});

}  // namespace corvane
