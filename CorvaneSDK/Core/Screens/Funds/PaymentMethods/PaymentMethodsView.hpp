#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The ways to pay that a player can add.
struct PaymentMethodsView : Component<PaymentMethodsView> {
    View body(Context& context) const;
};

}  // namespace corvane
