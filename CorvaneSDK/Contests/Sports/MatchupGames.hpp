#pragma once

#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// The games that decide a sports matchup, and the figures with which they have ended.
struct MatchupGames : Component<MatchupGames> {
    CorvaneMatchup matchup;

    View body(Context& context) const;
};

}  // namespace corvane
