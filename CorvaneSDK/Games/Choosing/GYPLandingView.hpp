#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

class GYPState;

// Where the player chooses a game that the service puts forward, or goes on to all the others.
struct GYPLandingView : Component<GYPLandingView> {
    std::shared_ptr<GYPState> gypState;

    View body(Context& context) const;
};

}  // namespace corvane
