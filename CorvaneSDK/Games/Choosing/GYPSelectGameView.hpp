#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

class GYPState;

// One of all games, on the way to a new matchup.
struct GYPSelectGameView : Component<GYPSelectGameView> {
    std::shared_ptr<GYPState> gypState;

    View body(Context& context) const;
};

}  // namespace corvane
