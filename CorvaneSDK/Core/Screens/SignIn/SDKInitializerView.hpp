#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// In place of a flow as long as nobody is signed in.
struct SDKInitializerView : Component<SDKInitializerView> {
    Action completion;  // the player has signed in

    View body(Context& context) const;
};

}  // namespace corvane
