#include "CorvaneSDK/Core/Services/NuveiService.hpp"

#include <algorithm>

#include "CorvaneSDK/APICore/GraphQLAPI/PaymentRequests.hpp"
#include "CorvaneSDK/Core/Services/BiometricService.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"

namespace corvane {

// --- What is sent ---

MoneyTerms HostedPayment::terms() const {
    if (type == GraphSchema::NuveiTransactionType::withdrawal)
        return {.context = LocationCheckContext::withdraw, .costs = amount};
    return {.context = LocationCheckContext::deposit};
}

Async<> HostedPayment::authorize() const {
    co_await container().resolve<BiometricService>()->authenticate();
}

// A page that was never seen has moved nothing, so its lost answer leaves no doubt.
Async<URL> HostedPayment::send(MoneySender sender) const {
    try {
        co_return co_await container().resolve<NuveiService>()->requestPage(*this, std::move(sender));
    } catch (const APIError& error) {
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

Async<URL> NuveiService::requestPage(HostedPayment payment, MoneySender sender) {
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
    if (!address || !page.id) throw APIError("There was an error, please try again later.");
    follow(*page.id);
    co_return *address;
}

void NuveiService::follow(const std::string& transactionId) {
    resetActiveTransaction();
    activeTransactionID = transactionId;
    following = transactionService->allTransactions.publisher().sink([=, this](const auto& transactions) {
        const auto active = std::ranges::find(transactions, transactionId, &CorvaneTransaction::id);
        if (active == transactions.end()) return;
        using enum TransactionStatus;
        activeTransactionStatus = active->status == "COMPLETED" ? completed
                                  : active->status == "PENDING" ? pending
                                                                : failure;
    });
}

// Whoever comes back quickly may be faster than the news.
Async<std::optional<NuveiService::TransactionStatus>> NuveiService::closeActiveTransaction() {
    const AnyCancellable end([this] { resetActiveTransaction(); });
    const auto player = auth->userId.value();
    auto& transactions = transactionService->allTransactions;
    if (!activeTransactionStatus()) transactions.refresh();
    constexpr double patience = 10, glance = 0.25;
    const auto isOpen = [&] { return !activeTransactionStatus() && transactions.isLoading(); };
    for (double waited = 0; isOpen() && waited < patience; waited += glance) co_await sleepFor(glance);
    if (auth->userId.value() != player) throw Abandoned();
    if (isOpen() || (!activeTransactionStatus() && transactions.errorMessage()))
        throw NotKnownYet(std::make_exception_ptr(APIError("The transactions can't be loaded.")));
    co_return activeTransactionStatus();
}

void NuveiService::resetActiveTransaction() {
    following.cancel();
    activeTransactionID = std::nullopt;
    activeTransactionStatus = std::nullopt;
}

}  // namespace corvane
