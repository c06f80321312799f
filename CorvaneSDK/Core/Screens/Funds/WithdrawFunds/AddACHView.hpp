#pragma once

#include "CorvaneSDK/Core/Services/FundsService.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// The bank account that a withdrawal is paid into. Nothing is sent from here, and nothing kept: the account goes along
// with the withdrawal.
class AddACHViewModel : public ObservableObject {
 public:
    using AccountType = ACHAccount::ACHAccountType;

    Published<std::string> routingNumber{this};
    Published<SecretText> accountNumber{this};
    Published<SecretText> repeatAccountNumber{this};
    Published<AccountType> accountType{this, AccountType::checking};
    Published<bool> tosChecked{this, false};
    Published<std::optional<std::string>> inputErrorString{this};  // the first thing that is wrong

    // False when something is wrong.
    bool submit();

 private:
    std::optional<std::string> problem() const;

    Injected<FundsService> funds;
    Injected<LoggingService> log;
};

struct AddACHView : Component<AddACHView> {
    View body(Context& context) const;
};

}  // namespace corvane
