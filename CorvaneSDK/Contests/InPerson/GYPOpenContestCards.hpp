#pragma once

#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// An invitation that waits for an answer.
struct GYPPendingContestCard : Component<GYPPendingContestCard> {
    GamesMatchup contest;
    double cornerRadius = 8;

    View body(Context& context) const;
};

// A game that is agreed on, and not decided yet.
struct GYPUpcomingContestCard : Component<GYPUpcomingContestCard> {
    GamesMatchup contest;
    double cornerRadius = 8;

    View body(Context& context) const;
};

}  // namespace corvane
