#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Models/MoneyErrors.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Stream.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Platform/Values/Result.hpp"

namespace corvane {

// Sends the player to somebody outside, a payment company or the system, who may never answer. It ends all the same:
//
//     const auto nonce = co_await outsideVisit<AccountNonce>("Venmo", Outside::otherApp,
//                                                            [client] { return client->tokenizeVenmo(); });
//
// Who signs out or cancels the payment waits no longer, and isn't sent there any more. What still comes of it then changes
// nothing. Another app, unlike a page in the browser, has given its answer when the player is back: who has none a moment
// later has changed their mind. The name is for the log.
enum class Outside : uint8_t { page, otherApp };
template <class T>
Async<T> outsideVisit(std::string name, Outside place, std::function<Async<T>()> visit) {
    constexpr double moment = 5, patience = 600;
    const auto log = container().resolve<LoggingService>();
    if (co_await taskCancelled()) throw Abandoned();
    AnyCancellable isBack, decision, timeLimit, leaving, failing;
    // Unlike a Continuation, a stream ends when the task is cancelled.
    using Answer = Result<T, std::exception_ptr>;
    AsyncStream<Answer> answers([&](const auto& feed) {
        const auto fail = [feed](const auto& error) { feed.yield(std::make_exception_ptr(error)); };
        const auto giveUp = [fail, log] {
            log->error("Transaction Cancelled");
            fail(PaymentCancelled());
        };
        timeLimit = mainQueue().timer(patience, giveUp);
        failing = notificationCentre().publisher(Notification::browserDidFail).sink([fail] {
            fail(APIError("There is no browser to pay in."));
        });
        if (place == Outside::otherApp)
            isBack = notificationCentre()
                         .publisher(Notification::sceneDidActivate)
                         .sink([&decision, giveUp, log, name] {
                             log->debug(name + ": Returned from background", name);
                             decision = mainQueue().timer(moment, giveUp);
                         });
        leaving = container().resolve<AuthenticationService>()->userId.publisher().dropFirst().sink(
            [fail] { fail(Abandoned()); });
        Task([visit, feed]() -> Async<> {
            try {
                feed.yield(co_await visit());
            } catch (...) {
                feed.yield(std::current_exception());
            }
        });
    });
    const auto answer = co_await answers.next();
    if (!answer) throw Abandoned();
    if (!*answer) std::rethrow_exception(answer->error());
    co_return answer->value();
}

}  // namespace corvane
