#pragma once

#include <vector>

#include "Platform/UI/Component.hpp"
#include "Platform/Values/Decimal.hpp"

namespace corvane {

using namespace platform;

// Amounts to choose from; the chosen one has a ring.
struct MoneyHorizontalSelector : Component<MoneyHorizontalSelector> {
    std::vector<Decimal> amountOptions;
    Binding<Decimal> selected;
    Closure<void(const Decimal&)> completion = {};  // also for the one that is chosen already

    View body(Context& context) const;
};

}  // namespace corvane
