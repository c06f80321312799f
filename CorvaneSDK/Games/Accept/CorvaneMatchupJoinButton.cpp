/*
 * Draws the button for joining a matchup: an icon and a word on a filled, rounded shape with a
 * dashed edge. It keeps no state and leaves what a tap does to onTap.
 */
#include "CorvaneSDK/Games/Accept/CorvaneMatchupJoinButton.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View CorvaneMatchupJoinButton::body(Context&) const {
    // One shape serves both the fill and the dashed stroke, so their corners match. The padding
    // comes before the background, so the fill reaches around it.
    const auto outline = roundedRectangle(24);
    const View label =
        hstack({.spacing = 11},
               {
                   image("icon_join_matchup").resizable().frame(35, 35),
                   text("Join").font(CorvaneFont::h5),
               })
            .frame({.maxWidth = infinity})
            .padding(Edge::horizontal, 30)
            .padding(Edge::vertical, 19)
            .foregroundColor(CorvaneColor::onBackground)
            .background(outline.fill(CorvaneColor::background))
            .overlay(outline.stroke(CorvaneColor::onSurfaceVariant, Stroke{.width = 1, .dashes = {5}}));
    return button(label.contentShape(), onTap);
}

static const Preview joining("Join a matchup",
                             [] { return previewScreen({CorvaneMatchupJoinButton{.onTap = [] {}}}); });

}  // namespace corvane
