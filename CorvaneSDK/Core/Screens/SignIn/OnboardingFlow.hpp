#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A sign-in on a stack of its own, to be presented over any screen. Who signs in for the first time is
// welcomed.
struct OnboardingFlow : Component<OnboardingFlow> {
    Action completion = {};     // with a player who is signed in; not for those who turn back
    bool doNotDismiss = false;  // part of another screen, which goes on by itself

    View body(Context& context) const;
};

}  // namespace corvane
