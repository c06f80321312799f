#pragma once

#include "CorvaneSDK/Core/Services/FeatureFlagService.hpp"
#include "CorvaneSDK/Core/Services/MoneyService.hpp"
#include "CorvaneSDK/Core/Services/TransactionService.hpp"
#include "GeneratedAPI/Operations.hpp"

namespace corvane {

// Money that moves on the payment processor's own page. Goes out through the MoneyService, which gives the page's
// address; what becomes of it then tells NuveiService::activeTransactionStatus.
struct HostedPayment {
    Decimal amount;
    GraphSchema::NuveiTransactionType type;
    GraphSchema::NuveiPaymentMethod paymentMethod;
    std::optional<std::string> upoId = {};  // a way to pay that the processor knows already

    MoneyTerms terms() const;
    Async<> authorize() const;
    Async<URL> send(MoneySender sender) const;
};

// The session on that page, one at a time.
class NuveiService : public ObservableObject {
 public:
    enum class TransactionStatus : uint8_t { completed, pending, failure };

    void init();

    Published<bool> nuveiDepositsEnabled{this, true};
    Published<bool> nuveiWithdrawalsEnabled{this, true};
    Published<std::optional<std::string>> activeTransactionID{this};
    // None before the player has done anything there.
    Published<std::optional<TransactionStatus>> activeTransactionStatus{this};

    // For HostedPayment. Gives the page's address, and follows its transaction from then on.
    Async<URL> requestPage(HostedPayment payment, MoneySender sender);
    // When the page has been closed: what has become of the payment. None when the player did nothing there. Throws
    // NotKnownYet when the backend can't be asked, and Abandoned when its player has left meanwhile.
    Async<std::optional<TransactionStatus>> closeActiveTransaction();

 private:
    void follow(const std::string& transactionId);
    void resetActiveTransaction();

    Injected<AuthenticationService> auth;
    Injected<FeatureFlagService> featureFlag;
    Injected<LoggingService> log;
    Injected<TransactionService> transactionService;
    AnyCancellable following;
};

}  // namespace corvane
