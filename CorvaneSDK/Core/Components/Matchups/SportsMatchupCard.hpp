#pragma once

#include "CorvaneSDK/Core/Components/Matchups/MatchupCardViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A matchup on two professional players or teams: whom each side backs, what decides it, and how it stands.
struct SportsMatchupCard : Component<SportsMatchupCard> {
    std::shared_ptr<const CorvaneMatchup> matchup;
    Action accept;
    bool isInDetails = false;  // which show the reward themselves

    View body(Context& context) const;
};

}  // namespace corvane
