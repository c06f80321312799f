#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Something is on its way: a light that walks over three dots.
struct ThreeDotLoadingIndicator : Component<ThreeDotLoadingIndicator> {
    View body(Context& context) const;
};

}  // namespace corvane
