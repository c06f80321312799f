#pragma once

#include "CorvaneSDK/Core/Models/TournamentAttempt.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Where the player has ended up.
struct TournamentRankingCard : Component<TournamentRankingCard> {
    TournamentsMatchup tournament;
    TournamentAttempt attempt;
    bool hideTime = false;

    View body(Context& context) const;
};

}  // namespace corvane
