#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A game among friends from the first invitation to the result: to join, to follow, and for its creator to run.
struct GYPMatchupDetails : Component<GYPMatchupDetails> {
    std::string matchupId;

    View body(Context& context) const;
};

}  // namespace corvane
