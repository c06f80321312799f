#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The player's other places, beside the profile. Each row closes it.
struct HamburgerMenu : Component<HamburgerMenu> {
    Binding<bool> isShowing;
    Action showPermissions;
    Action signOut;

    View body(Context& context) const;
};

}  // namespace corvane
