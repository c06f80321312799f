#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Points up at what is chosen.
struct UpArrowSelectionIndicator : Component<UpArrowSelectionIndicator> {
    View body(Context& context) const;
};

}  // namespace corvane
