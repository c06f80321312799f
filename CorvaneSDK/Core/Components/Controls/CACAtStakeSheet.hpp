#pragma once

#include "CorvaneSDK/Core/Components/Controls/DecimalTextField.hpp"

namespace corvane {

// Changes what is put up in a matchup that is being created.
struct CACAtStakeSheet : Component<CACAtStakeSheet> {
    Binding<Decimal> atStake;
    Binding<bool> isPresented;
    DecimalRange range;
    std::optional<Decimal> myFunds = {};
    Action addFunds;

    View body(Context& context) const;
};

}  // namespace corvane
