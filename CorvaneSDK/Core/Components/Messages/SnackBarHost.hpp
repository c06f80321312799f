#pragma once

#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A whole screen over which messages for the player appear, and the question for the computer's password. When one such
// screen stands in front of another, only the foremost shows them.
struct SnackBarHost : Component<SnackBarHost> {
    View content;
    Closure<void(const Screen&)> presentScreenOnTap;

    View body(Context& context) const;
};

// For sheets, which leave the messages of the screen below in the dark.
View messagesAbove(const View& sheet);

}  // namespace corvane
