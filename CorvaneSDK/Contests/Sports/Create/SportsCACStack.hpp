#pragma once

#include "CorvaneSDK/Core/Components/Matchups/CACState.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// From nothing to a sports matchup that others are invited to. What is chosen already is skipped, and can be changed by
// going back.
struct SportsCACStack : Component<SportsCACStack> {
    std::shared_ptr<CACState> cacState;

    View body(Context& context) const;
};

}  // namespace corvane
