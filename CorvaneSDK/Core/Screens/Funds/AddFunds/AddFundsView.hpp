/*
 * Declares the deposit screen's component, with a switch for leaving it after success.
 */
#pragma once

#include "CorvaneSDK/Core/Screens/Funds/AddFunds/AddFundsViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

struct AddFundsView : Component<AddFundsView> {
    bool dismissOnSuccess = false;

    View body(Context& context) const;
};

}  // namespace corvane
