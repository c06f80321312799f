#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// What is going on: recommended matchups, and the public ones of all players. All but those can be left out.
struct HomeView : Component<HomeView> {
    bool hasMoneyButton = true;
    bool hasRecommendedMatchups = true;
    bool hasCreateContestButton = true;

    View body(Context& context) const;
};

}  // namespace corvane
