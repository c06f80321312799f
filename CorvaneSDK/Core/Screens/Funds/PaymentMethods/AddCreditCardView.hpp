#pragma once

#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/AddCreditCardViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Both are entered alike.
enum class AddCreditCardViewCardType { credit, debit };

struct AddCreditCardView : Component<AddCreditCardView> {
    std::shared_ptr<AddCreditCardViewModel> viewModel = {};  // its own one when there is none

    View body(Context& context) const;
};

}  // namespace corvane
