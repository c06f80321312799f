#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Stands in for the button that turns money into credit until the amount is known.
struct ConvertToCreditPlaceholderPill : Component<ConvertToCreditPlaceholderPill> {
    View body(Context& context) const;
};

}  // namespace corvane
