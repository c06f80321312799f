#pragma once

#include "CorvaneSDK/Core/Models/CorvaneFlow.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A flow as the host opens it, with all that may stand in its way: the sign-in, the welcome, new terms, a
// blocked account, no connection.
struct CorvaneSDKRootView : Component<CorvaneSDKRootView> {
    CorvaneFlow flow;
    bool hideCloseButton = false;

    View body(Context& context) const;
};

}  // namespace corvane
