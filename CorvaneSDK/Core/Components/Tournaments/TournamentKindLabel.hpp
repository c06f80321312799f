#pragma once

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Stands above a tournament's title. Private ones bear a lock.
struct TournamentKindLabel : Component<TournamentKindLabel> {
    TournamentsMatchup tournament;

    View body(Context& context) const;
};

}  // namespace corvane
