#pragma once

#include <optional>

#include "CorvaneSDK/Core/Models/CreditWithdrawal.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Asks once more before cash becomes credit. Both amounts are shown as they were given.
struct ConvertToCreditOverlaySheetView : Component<ConvertToCreditOverlaySheetView> {
    Binding<bool> isPresented;
    std::string amount;
    std::optional<CreditWithdrawal> creditWithdrawal;
    bool isLoading;
    Action action;  // after the sheet has closed itself

    View body(Context& context) const;
};

// Stands in for the offer until it is there.
struct ConvertToCreditPlaceholderView : Component<ConvertToCreditPlaceholderView> {
    View body(Context& context) const;
};

}  // namespace corvane
