#pragma once

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// What a player agrees to when they join a tournament.
struct TournamentTermsView : Component<TournamentTermsView> {
    TournamentsMatchup tournament;
    bool tournamentNotStarted;
    bool hasEnoughFunds;  // else they are asked for more
    Action confirmAction;

    View body(Context& context) const;
};

}  // namespace corvane
