#pragma once

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Where a tournament stands for whoever looks at it: "Starts in 5h".
struct TournamentProgressView : Component<TournamentProgressView> {
    TournamentsMatchup tournament;

    View body(Context& context) const;
};

}  // namespace corvane
