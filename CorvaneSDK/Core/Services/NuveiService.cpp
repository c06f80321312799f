/*
 * Opens a page of the payment processor for a deposit or withdrawal, then finds out from the
 * wallet's transactions what became of it. HostedPayment supplies the terms, the fee check and the
 * trace; its send() calls requestPage(), which enters the transaction in the AttemptBook and
 * starts following it before the page is handed out. When the page is closed, closeTransaction()
 * looks for the transaction by its id and strikes the entry out once a row is there. The active
 * transaction is a single shared slot, so a newer page takes it over from an older one.
 */
#include "CorvaneSDK/Core/Services/NuveiService.hpp"

#include <algorithm>

#include "CorvaneSDK/APICore/GraphQLAPI/PaymentRequests.hpp"
#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "CorvaneSDK/Core/Models/ChangedMeanwhile.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Services/BiometricService.hpp"
#include "CorvaneSDK/Core/Services/Deposits.hpp"
#include "CorvaneSDK/Core/Services/Withdrawals.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"

namespace corvane {

// --- What is sent ---

MoneyTerms HostedPayment::terms() const {
    if (type == GraphSchema::NuveiTransactionType::withdrawal)
        return {.context = LocationCheckContext::withdraw, .costs = amount};
    return {.context = LocationCheckContext::deposit};
}

// Worked out from the configuration at each call, so it can differ from the fee the player has
// read. For deposits, any method but ccCard is priced as a bank account.
static Decimal currentFee(const HostedPayment& payment) {
    const auto config = container().resolve<ConfigurationService>();
    if (payment.type == GraphSchema::NuveiTransactionType::withdrawal)
        return WithdrawalConditions::of(*config, WithdrawalType::nuvei).fee;
    using enum DepositMethod::Kind;
    const bool isCard = payment.paymentMethod == GraphSchema::NuveiPaymentMethod::ccCard;
    return depositPrice(*config, payment.amount, isCard ? nuveiCard : nuveiBankAccount).fees();
}

// Whoever is in doubt about another payment may only be repeating it here.
void HostedPayment::check() const {
    if (currentFee(*this) != fee) throw ChangedMeanwhile("The fee has");
    container().resolve<AttemptBook>()->requireNoneLike(traceOn(""));
}

Async<> HostedPayment::authorize() const {
    co_await container().resolve<BiometricService>()->authenticate();
}

MoneyTrace HostedPayment::traceOn(const std::string& transactionID) const {
    const bool isWithdrawal = type == GraphSchema::NuveiTransactionType::withdrawal;
    return {.place = MoneyTrace::Place::page,
            .looks = transactionID,
            .wish = (isWithdrawal ? "withdrawal of " : "deposit of ") + dollars(amount),
            .done = isWithdrawal ? "gone through" : "arrived",
            .kind = isWithdrawal ? "withdrawal" : "deposit"};
}

// A page that was never seen has moved nothing, so its lost answer leaves no doubt.
Async<HostedPage> HostedPayment::send(MoneySender sender) const {
    try {
        co_return co_await container().resolve<NuveiService>()->requestPage(*this, std::move(sender));
    } catch (const APIError& error) {
        // Other errors go on unchanged. A lost answer falls through to the throw below and reaches
        // the caller as an ordinary APIError.
        if (!answerWasLost(error)) throw;
    }
    throw APIError("There was an error, please try again later.");
}

// --- The session ---

void NuveiService::init() {
    Task(this, [this]() -> Async<> {
        nuveiDepositsEnabled = co_await featureFlag->isEnabled(FeatureFlag::releaseNuveiDeposits);
        nuveiWithdrawalsEnabled = co_await featureFlag->isEnabled(FeatureFlag::releaseNuveiWithdrawals);
    });
}

Async<HostedPage> NuveiService::requestPage(HostedPayment payment, MoneySender sender) {
    const std::string home = "https://" + settings().webHost;
    const auto page = co_await sender.api->mutation(NuveiGetUrlMutation{
        .amount = payment.amount,
        .geoPacket = sender.geoPacket,
        .parentUrl = home,
        .type = payment.type,
        .paymentMethod = payment.paymentMethod,
        .appReturnLink = home,
        .upoId = payment.upoId,
    });
    const auto address = URL::parse(page.url.value_or(""));
    // Without an id the payment couldn't be found again among the transactions, so such an answer
    // is refused before anything is entered in the book.
    if (!address || !page.id) throw APIError("There was an error, please try again later.");
    book->enter(*page.id, payment.traceOn(*page.id));
    try {
        co_await book->prepare(*page.id);
    } catch (const APIError&) {
        book->strikeOut(*page.id);  // nobody will see the page
        throw;
    }
    // Comes after prepare() has succeeded, so a failure there leaves the formerly active
    // transaction in its slot.
    follow(*page.id);
    co_return HostedPage{*address, *page.id};
}

void NuveiService::follow(const std::string& transactionID) {
    resetActiveTransaction();
    activeTransactionID = transactionID;
    following = transactionService->allTransactions.publisher().receiveOnMain().sink([=, this] {
        // A list without this transaction leaves the status as it was, so a row that is missing
        // during a reload doesn't clear it.
        if (const auto status = statusOf(transactionID)) activeTransactionStatus = status;
    });
}

std::optional<NuveiService::TransactionStatus> NuveiService::statusOf(
    const std::string& transactionID) const {
    const auto& transactions = transactionService->allTransactions();
    const auto found = std::ranges::find(transactions, transactionID, &CorvaneTransaction::id);
    return found == transactions.end() ? std::nullopt : std::optional(resultOf(*found));
}

// False while the transaction is on its way and also while there is no row for it; done and undone
// both count as settled.
bool NuveiService::isSettled(const std::string& transactionID) const {
    const auto status = statusOf(transactionID);
    return status && status != MoneyResult::onItsWay;
}

// Whoever comes back quickly may be faster than the news.
Async<std::optional<NuveiService::TransactionStatus>> NuveiService::closeTransaction(
    std::string transactionID) {
    const PlayersVisit visit;
    // Clears the slot when this coroutine ends, by exception too, but only if it still holds this
    // transaction: a page opened during the wait keeps its own.
    const AnyCancellable end([=, this] {
        if (activeTransactionID() == transactionID) resetActiveTransaction();
    });
    auto& transactions = transactionService->allTransactions;
    if (!statusOf(transactionID)) transactions.refresh();
    constexpr double patience = 10, glance = 0.25;
    const auto isOpen = [&] { return !statusOf(transactionID) && transactions.isLoading(); };
    // At most 40 glances of a quarter second make up the 10 seconds; the wait ends sooner when the
    // row appears or loading stops.
    for (double waited = 0; isOpen() && waited < patience; waited += glance) co_await sleepFor(glance);
    visit.requireStillHere();
    const auto status = statusOf(transactionID);
    if (status) book->strikeOut(transactionID);
    // A missing row means that nothing was done there only if the list has loaded without an
    // error. Otherwise the entry is marked as doubtful, and the caller learns that the outcome is
    // open.
    if (!status && (transactions.isLoading() || transactions.errorMessage())) {
        book->doubt(transactionID);
        throw NotKnownYet(std::make_exception_ptr(APIError("The transactions can't be loaded.")));
    }
    co_return status;
}

void NuveiService::resetActiveTransaction() {
    following.cancel();
    activeTransactionID = std::nullopt;
    activeTransactionStatus = std::nullopt;
}

}  // namespace corvane
