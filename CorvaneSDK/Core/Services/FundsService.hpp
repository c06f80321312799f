#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/PaymentMethods.hpp"
#include "CorvaneSDK/Core/Models/WithdrawalMethods.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/NuveiService.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

// The ways in which the player pays in and is paid out. What moves money goes through the MoneyService; this only keeps
// the list, and the player's choice.
//
//     Injected<FundsService> funds;
//     funds->subscribeToPaymentMethods();
//     LoadedView{.of = funds->depositMethods, ...}
class FundsService : public ObservableObject {
 public:
    FundsService();

    // Cards, then bank accounts, then what the device offers. Live from the first subscription on.
    Loaded<std::vector<DepositMethod>> depositMethods;
    Published<std::optional<DepositMethod>> defaultDepositMethod{this};
    // As the player has chosen it last.
    Published<std::optional<WithdrawalMethod>> defaultWithdrawalMethod{this};

    // Repeating it changes nothing.
    void subscribeToPaymentMethods();

    // Gives the new card's id; it is the default from then on. Throws APIError.
    Async<std::string> addCreditCard(CreditDebitCard card, SecretText number, SecretText cvc);
    // With what the bank's dialogue has handed out.
    Async<> addBank(std::string userID, std::string userPassword);
    // Counts here at once. Throws when the backend doesn't agree.
    Async<> setDefault(DepositMethod method);
    Async<> remove(DepositMethod method);

 private:
    Publisher<Result<std::vector<DepositMethod>, APIError>> methods();
    void refreshDefault(const std::vector<DepositMethod>& known);
    Async<DepositMethod> asStored(DepositMethod added) const;
    void makeDefaultLater(DepositMethod added);
    Async<bool> deleteForSure(DepositMethod method) const;
    Async<bool> requestDeletion(DepositMethod method) const;

    Injected<GraphQLAPI> api;
    Injected<AuthenticationService> auth;
    Injected<ConfigurationService> config;
    Injected<LoggingService> log;
    Injected<NuveiService> nuvei;
    bool hasSubscribed = false;
};

}  // namespace corvane
