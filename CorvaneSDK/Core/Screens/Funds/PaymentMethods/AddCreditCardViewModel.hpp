#pragma once

#include "CorvaneSDK/Core/Services/FundsService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/UI/Closure.hpp"

namespace corvane {

// A card as its owner types it. The number and the code are wiped as soon as the card is stored.
class AddCreditCardViewModel : public ObservableObject {
 public:
    void init();

    Published<SecretText> cardNumber{this};
    Published<SecretText> cvc{this};
    Published<std::optional<Date>> expDate{this};
    Published<std::string> firstName{this}, lastName{this};
    Published<std::string> address{this}, addressContinued{this}, city{this}, state{this}, zip{this};
    Published<bool> isAccountAddressKnown{this, false};
    Published<bool> useMyAccountAddress{this, false};

    std::string selectedDate() const;   // 7/29
    CardIssuer detectedIssuer() const;  // as far as the first digits tell
    bool addCardActionEnabled() const;
    void submit();

    Submission adding{this};
    Published<bool> isAdded{this, false};
    Published<std::optional<std::string>>& addingCardErrorMessage = adding.errorMessage;

 private:
    void fillIn(const CorvaneUser& player);

    Injected<FundsService> funds;
    Injected<LoggingService> log;
    Injected<UserService> user;
    AnyCancellable accountAddress;
};

}  // namespace corvane
