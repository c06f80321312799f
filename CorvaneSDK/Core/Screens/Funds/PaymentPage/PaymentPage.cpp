/*
 * Takes a payment from its confirmation to its outcome. Setting nuveiURL opens the page; clearing
 * it, by the player or by the settled status, starts findOut().
 */
#include "CorvaneSDK/Core/Screens/Funds/PaymentPage/PaymentPage.hpp"

namespace corvane {

PaymentPage::PaymentPage(ObservableObject* owner, Submission& paying,
                         Published<std::optional<std::string>>& loadingOverlayText,
                         const MoneyListener& listener)
    : nuveiURL(owner), paying(paying), loadingOverlayText(loadingOverlayText), listener(listener) {
    following = nuvei->activeTransactionStatus.publisher().receiveOnMain().sink([this] {
        if (nuveiURL() && nuvei->isSettled(transactionID)) nuveiURL = std::nullopt;
    });
    nuveiURL.onSet([this](const auto& before) {
        // Only a change from a URL to none counts as closing.
        if (before && !nuveiURL()) findOut();
    });
}

Async<> PaymentPage::open(HostedPayment payment, Closed closed) {
    const auto attempt = money->confirm(std::move(payment));
    const auto outcome = co_await attempt.send(listener);
    const HostedPage& page = outcome.answer();
    // The ID and the callback must be in place before the URL is set, because the handlers above
    // rely on them.
    transactionID = page.transactionID;
    this->closed = std::move(closed);
    nuveiURL = page.url;
}

void PaymentPage::findOut() {
    paying.start([this]() -> Async<> {
        // Runs on failure too. Being declared first, it runs last, after leaving.
        const AnyCancellable end([this] {
            loadingOverlayText = std::nullopt;
            user->refresh();
        });
        loadingOverlayText = "Loading...";
        const AnyCancellable leaving([this, id = transactionID] { nuvei->leave(id); });
        if (const auto status = co_await nuvei->closeTransaction(transactionID)) closed(*status);
    });
}

}  // namespace corvane
