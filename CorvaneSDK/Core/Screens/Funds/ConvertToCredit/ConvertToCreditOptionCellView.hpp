#pragma once

#include "CorvaneSDK/Core/Models/CreditWithdrawal.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// What the amount would be worth as credit. The ring around it turns for as long as it is seen.
struct ConvertToCreditPillView : Component<ConvertToCreditPillView> {
    std::string amount;
    std::string icon;  // an address, or the name of a picture

    View body(Context& context) const;
};

// The offer among the ways to be paid out, in the partner's colours.
struct ConvertToCreditOptionCellView : Component<ConvertToCreditOptionCellView> {
    CreditWithdrawal method;
    Action action;
    double cornerRadius;

    View body(Context& context) const;
};

}  // namespace corvane
