#pragma once

#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// One game between two teams: to answer, to say who won, and to see what came of it.
struct GYPContestDetails : Component<GYPContestDetails> {
    GamesMatchup contest;

    View body(Context& context) const;
};

}  // namespace corvane
