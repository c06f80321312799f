#pragma once

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// What each place wins.
struct TournamentPayoutView : Component<TournamentPayoutView> {
    TournamentsMatchup tournament;
    Action action;  // explains it

    View body(Context& context) const;
};

// That explanation, in a sheet.
struct TournamentPayoutDetails : Component<TournamentPayoutDetails> {
    TournamentsMatchup tournament;
    Action action;  // explains ties

    View body(Context& context) const;
};

}  // namespace corvane
