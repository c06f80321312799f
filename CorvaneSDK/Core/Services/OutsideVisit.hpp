#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Models/APIError.hpp"
#include "CorvaneSDK/Core/Services/AnswerInTime.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/NotificationCentre.hpp"

namespace corvane {

// Sends the player to somebody outside, a payment company or the system, who may never answer. It ends all the same:
//
//     const auto nonce = co_await outsideVisit<AccountNonce>("Venmo", Outside::otherApp,
//                                                            [client] { return client->tokenizeVenmo(); });
//
// Who signs out waits no longer. What still comes of it then changes nothing. Another app, unlike a page in the browser,
// has given its answer when the player is back: who has none a moment later has changed their mind. The name is for the
// log.
enum class Outside : uint8_t { page, otherApp };
template <class T>
Async<T> outsideVisit(std::string name, Outside place, std::function<Async<T>()> visit) {
    constexpr double moment = 5, patience = 600;
    const auto log = container().resolve<LoggingService>();
    AnyCancellable isBack, decision, timeLimit, leaving, failing;
    co_return co_await withContinuation<T>([&](const Continuation<T>& answer) {
        const auto giveUp = [answer, log] {
            log->error("Transaction Cancelled");
            answer.fail(APIError("The payment was cancelled."));
        };
        timeLimit = mainQueue().timer(patience, giveUp);
        failing = notificationCentre().publisher(Notification::browserDidFail).sink([answer] {
            answer.fail(APIError("There is no browser to pay in."));
        });
        if (place == Outside::otherApp)
            isBack = notificationCentre()
                         .publisher(Notification::sceneDidActivate)
                         .sink([&decision, giveUp, log, name] {
                             log->debug(name + ": Returned from background", name);
                             decision = mainQueue().timer(moment, giveUp);
                         });
        leaving = container().resolve<AuthenticationService>()->userId.publisher().dropFirst().sink(
            [answer] { answer.fail(Abandoned()); });
        answerWith(visit, answer);
    });
}

}  // namespace corvane
