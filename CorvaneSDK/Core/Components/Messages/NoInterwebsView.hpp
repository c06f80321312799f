#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// In place of every screen while there is no way to the service.
struct NoInterwebsView : Component<NoInterwebsView> {
    View body(Context& context) const;
};

}  // namespace corvane
