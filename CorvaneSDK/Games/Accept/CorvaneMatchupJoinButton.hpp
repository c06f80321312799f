#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A free place among those who play.
struct CorvaneMatchupJoinButton : Component<CorvaneMatchupJoinButton> {
    Action onTap;

    View body(Context& context) const;
};

}  // namespace corvane
