#pragma once

#include "CorvaneSDK/Core/Models/APIError.hpp"
#include "Platform/Async/Continuation.hpp"

namespace corvane {

// Hands on what comes of the work. Whoever has answered before wins, and may cancel it.
template <class T, class Work>
Task<> answerWith(Work work, const Continuation<T>& answer) {
    return Task([work, answer]() -> Async<> {
        try {
            if constexpr (std::is_void_v<T>) {
                co_await work();
                answer.resume();
            } else {
                answer.resume(co_await work());
            }
        } catch (...) {
            answer.fail(std::current_exception());
        }
    });
}

// A host's answer may never come, and whoever waits for it has to go on:
//
//     const auto rewards = co_await answerInTime([provider] { return provider->availableRewards(); });
//
// Throws when there is none after ten seconds. One that still comes changes nothing.
template <class Ask>
auto answerInTime(Ask ask) -> std::invoke_result_t<Ask&> {
    using T = typename std::invoke_result_t<Ask&>::Value;
    constexpr double patience = 10;
    AnyCancellable timeLimit;
    co_return co_await withContinuation<T>([&](const Continuation<T>& answer) {
        timeLimit =
            mainQueue().timer(patience, [answer] { answer.fail(APIError("The host gives no answer.")); });
        answerWith(ask, answer);
    });
}

}  // namespace corvane
