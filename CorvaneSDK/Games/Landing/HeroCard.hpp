#pragma once

#include "CorvaneSDK/Core/Models/FeaturedGamePageItem.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// The large card of a tournament or a game that heads the games page.
struct HeroCard : Component<HeroCard> {
    FeaturedGamePageItem item;
    bool shimmer = false;  // still on its way; nothing on it can be tapped then
    Closure<void(const FeaturedGamePageItem&)> cardTappedAction = {};
    Closure<void(const FeaturedGamePageItem&)> buttonTappedAction = {};

    View body(Context& context) const;
};

}  // namespace corvane
