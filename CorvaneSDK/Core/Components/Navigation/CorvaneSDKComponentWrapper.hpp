#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A piece of the SDK within a host's own screen. Whatever the piece opens, and whatever goes wrong with the
// player's data, shows there as well.
struct CorvaneSDKComponentWrapper : Component<CorvaneSDKComponentWrapper> {
    View component;
    Closure<void(Size)> onSizeChanged = {};

    View body(Context& context) const;
};

}  // namespace corvane
