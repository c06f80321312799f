#pragma once

#include "CorvaneSDK/Core/Models/TournamentAttempt.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// The player's own rounds, of which the best one counts.
struct TournamentAttemptView : Component<TournamentAttemptView> {
    TournamentAttempt tournamentAttempt;
    bool isOver = false;
    Action action;  // explains replays

    View body(Context& context) const;
};

}  // namespace corvane
