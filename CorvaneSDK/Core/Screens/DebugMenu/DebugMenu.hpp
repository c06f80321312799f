#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// What the SDK knows of its backend and of the player. Only for test environments.
struct DebugMenu : Component<DebugMenu> {
    Binding<bool> isShowing;  // the menu that it was opened from, which closes with it after a sign-out

    View body(Context& context) const;
};

}  // namespace corvane
