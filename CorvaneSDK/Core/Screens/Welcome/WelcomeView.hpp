#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Greets a player once.
struct WelcomeView : Component<WelcomeView> {
    bool dismissOnCTA = false;  // leaving it closes what it is shown in
    Action completion = {};     // then runs once it has gone, else at once

    View body(Context& context) const;
};

}  // namespace corvane
