#pragma once

#include "CorvaneSDK/Core/Services/FeatureFlagService.hpp"
#include "CorvaneSDK/Core/Services/MoneyService.hpp"
#include "CorvaneSDK/Core/Services/TransactionService.hpp"
#include "GeneratedAPI/Enums.hpp"

namespace corvane {

// The payment processor's own page, for one transaction.
struct HostedPage {
    URL url;
    std::string transactionID;
};

// Money that moves on that page. Goes out through the MoneyService, which gives the page; what becomes of it then tells
// the NuveiService.
struct HostedPayment {
    Decimal amount;
    GraphSchema::NuveiTransactionType type;
    GraphSchema::NuveiPaymentMethod paymentMethod;
    std::optional<std::string> upoId = {};  // a way to pay that the processor knows already
    Decimal fee = 0;                        // as the player has read it

    MoneyTerms terms() const;
    void check() const;
    Async<> authorize() const;
    MoneyTrace traceOn(const std::string& transactionID) const;  // what the player does there has no answer
    Async<HostedPage> send(MoneySender sender) const;
};

// What becomes of the pages that are open. Only the newest one closes by itself.
class NuveiService : public ObservableObject {
 public:
    using TransactionStatus = MoneyResult;

    void init();

    Published<bool> nuveiDepositsEnabled{this, true};
    Published<bool> nuveiWithdrawalsEnabled{this, true};
    Published<std::optional<std::string>> activeTransactionID{this};
    // None before the player has done anything there.
    Published<std::optional<TransactionStatus>> activeTransactionStatus{this};

    // For HostedPayment. Follows the page's transaction from then on.
    Async<HostedPage> requestPage(HostedPayment payment, MoneySender sender);
    bool isSettled(const std::string& transactionID) const;
    // When the page has been closed: what has become of the payment. None when the player did nothing there. Throws
    // NotKnownYet when the backend can't be asked, and Abandoned when the player has left.
    Async<std::optional<TransactionStatus>> closeTransaction(std::string transactionID);
    // Nobody waits for it any more. Who pays there after all is told by the AttemptBook.
    void leave(const std::string& transactionID) { book->leave(transactionID); }

 private:
    void follow(const std::string& transactionID);
    std::optional<TransactionStatus> statusOf(const std::string& transactionID) const;
    void resetActiveTransaction();

    Injected<AttemptBook> book;
    Injected<FeatureFlagService> featureFlag;
    Injected<TransactionService> transactionService;
    AnyCancellable following;
};

}  // namespace corvane
