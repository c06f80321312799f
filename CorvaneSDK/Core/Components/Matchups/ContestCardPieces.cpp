/*
 * Lays out the stacked pieces of a contest's card. The bottom panel slides up behind the data
 * container, and the label on it is moved down by the same amount to stay visible.
 */
#include "CorvaneSDK/Core/Components/Matchups/ContestCardPieces.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

using Role = CorvaneColor;

// Shared by the overlap and the label's padding; the two have to stay equal.
static constexpr double corner = 8;

View ContestCardHeadshotContainer::body(Context&) const {
    return zstack(Alignment::bottom, {content})
        .frame({.maxWidth = infinity, .maxHeight = 97})
        .background(Role::corvaneSecondary)
        .clipShape(roundedRectangle(cornerRadius, Corner::top));
}

View ContestCardPlayersDataContainer::body(Context&) const {
    // Drawn above the panel that follows it, which would otherwise cover the round corners.
    return content.frame({.maxWidth = infinity, .minHeight = 100, .maxHeight = 200})
        .fixedSize(Axis::vertical)
        .foregroundColor(Role::onSurface)
        .background(Role::surface)
        .clipShape(roundedRectangle(corner, Corner::bottom))
        .zIndex(1);
}

View ContestCardBottomPanel::body(Context&) const {
    // Of its 45 points, 8 lie behind the container above, which leaves 37 in view.
    return hstack({.spacing = 0}, {content})
        .frame({.height = 45, .maxWidth = infinity})
        .clipShape(roundedRectangle(corner, Corner::bottom))
        .padding(Edge::top, -corner);
}

View onBottomPanel(const View& label, const Color& ground, const Color& ink) {
    // The ground comes after the padding, so that it fills the covered strip too.
    return label.frame({.maxWidth = infinity, .maxHeight = infinity})
        .padding(Edge::top, corner)
        .foregroundColor(ink)
        .background(ground);
}

View ContestCardAtStakeSummary::body(Context&) const {
    return text(localized("%@ MATCHUP", {formattedMoney(atStake)}))
        .font(CorvaneFont::h7)
        .foregroundColor(foregroundColor);
}

}  // namespace corvane
