#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Where a player gets no further, and others use the same device.
struct SignOutButton : Component<SignOutButton> {
    View body(Context& context) const;
};

}  // namespace corvane
