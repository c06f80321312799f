#pragma once

#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The two sides of a game among friends.
struct GYPContestCardMatchup : Component<GYPContestCardMatchup> {
    GamesMatchup contest;

    View body(Context& context) const;
};

}  // namespace corvane
