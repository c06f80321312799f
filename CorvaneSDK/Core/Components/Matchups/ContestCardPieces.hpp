#pragma once

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "Platform/UI/Component.hpp"
#include "Platform/Values/Decimal.hpp"

// What a contest's card is made of, from top to bottom:
//
//     vstack({.spacing = 0}, {
//                                ContestCardHeadshotContainer{.content = players},
//                                ContestCardPlayersDataContainer{.content = terms},
//                                ContestCardBottomPanel{.content = label.apply(onBottomPanel, ground, ink)},
//                            })
namespace corvane {

using namespace platform;

// Who plays.
struct ContestCardHeadshotContainer : Component<ContestCardHeadshotContainer> {
    View content;
    double cornerRadius = 8;

    View body(Context& context) const;
};

// What they play for, and how it is decided.
struct ContestCardPlayersDataContainer : Component<ContestCardPlayersDataContainer> {
    View content;

    View body(Context& context) const;
};

// The strip along the lower edge: how it stands, or what to do. It begins behind the round corners above it.
struct ContestCardBottomPanel : Component<ContestCardBottomPanel> {
    View content;

    View body(Context& context) const;
};

// Fills the strip, or its share of it, and keeps clear of what covers its upper edge.
View onBottomPanel(const View& label, const Color& ground, const Color& ink);

// "$25 MATCHUP"
struct ContestCardAtStakeSummary : Component<ContestCardAtStakeSummary> {
    Decimal atStake;
    Color foregroundColor;

    View body(Context& context) const;
};

}  // namespace corvane
