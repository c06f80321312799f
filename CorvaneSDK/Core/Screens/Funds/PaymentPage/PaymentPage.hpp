#pragma once

#include "CorvaneSDK/Core/Services/NuveiService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Progress.hpp"

namespace corvane {

// A payment on the processor's own page, from the opening to what has become of it. The page closes when the player
// wants it to, or by itself once the payment has ended there.
//
//     Submission depositing{this};
//     Published<std::optional<std::string>> loadingOverlayText{this};
//     MoneyListener listener;
//     PaymentPage page{this, depositing, loadingOverlayText, listener};
//
//     co_await page.open(HostedPayment{...}, [this](MoneyResult status) { ... });
//
// Opening it is a part of the screen's submission. So is finding out how the payment has ended: no other one begins
// before that is known, and when it can't be, the submission fails with NotKnownYet.
class PaymentPage {
 public:
    using Closed = std::function<void(MoneyResult)>;  // not called when the player did nothing there

    PaymentPage(ObservableObject* owner, Submission& paying,
                Published<std::optional<std::string>>& loadingOverlayText, const MoneyListener& listener);
    ~PaymentPage() { nuvei->leave(transactionID); }

    Published<std::optional<URL>> nuveiURL;  // for as long as the page is open; none closes it

    Async<> open(HostedPayment payment, Closed closed);

 private:
    void findOut();

    Submission& paying;
    Published<std::optional<std::string>>& loadingOverlayText;
    const MoneyListener& listener;
    std::string transactionID;
    Closed closed;

    Injected<MoneyService> money;
    Injected<NuveiService> nuvei;
    Injected<UserService> user;
    AnyCancellable following;
};

}  // namespace corvane
