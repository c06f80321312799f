#pragma once

#include "Platform/UI/Component.hpp"
#include "Platform/Values/Decimal.hpp"

namespace corvane {

using namespace platform;

// One of the amounts that a player can choose.
struct CircularButton : Component<CircularButton> {
    Decimal amount;
    Binding<Decimal> selected;
    Closure<void(const Decimal&)> action;

    View body(Context& context) const;
};

}  // namespace corvane
