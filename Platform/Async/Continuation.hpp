/*
 * Lets a coroutine wait for a callback. On suspension the awaiter from withContinuation() hands a
 * Continuation to the start function; resume() or fail() then fills the shared Outcome and wakes
 * the coroutine, which reads it as a value or a rethrown error.
 */
#pragma once

#include <atomic>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <utility>

#include "Platform/Async/Async.hpp"

namespace platform {

// The way back from a callback to the coroutine that waits for it. Any thread may answer, the first answer
// counts, and when all copies go without one, the waiting side gets Abandoned: nobody waits for ever.
template <class T = void>
class Continuation {
 public:
    using Stored = std::conditional_t<std::is_void_v<T>, Unit, T>;

    template <class P>
    explicit Continuation(std::coroutine_handle<P> waiting) : state(std::make_shared<State>(waiting)) {}

    void resume(Stored value = {}) const {
        state->answer([&] { state->outcome->value = std::move(value); });
    }
    void fail(std::exception_ptr error) const {
        state->answer([&] { state->outcome->error = error; });
    }
    template <class Error>
    void fail(Error error) const {
        fail(std::make_exception_ptr(std::move(error)));
    }

    // Kept apart from State so that the waiting side can hold it without holding State, whose
    // destruction is what reports Abandoned.
    struct Outcome {
        std::optional<Stored> value;
        std::exception_ptr error;
    };
    std::shared_ptr<Outcome> outcome() const { return state->outcome; }

 private:
    struct State {
        std::shared_ptr<Outcome> outcome = std::make_shared<Outcome>();
        detail::Waker waker;
        std::atomic<bool> answered = false;

        template <class P>
        explicit State(std::coroutine_handle<P> waiting) : waker(waiting) {}
        ~State() {
            // Does nothing after an earlier answer, since answered is already true by then.
            answer([this] { outcome->error = std::make_exception_ptr(Abandoned()); });
        }
        template <class Keep>
        void answer(Keep keep) {
            // The exchange lets one caller through, even when two threads answer together. The
            // outcome is written before the wake, so the coroutine finds it complete.
            if (answered.exchange(true)) return;
            keep();
            waker.wake();
        }
    };
    std::shared_ptr<State> state;
};

// auto place = co_await withContinuation<Place>([&](Continuation<Place> answer) { sensor.ask(answer); });
template <class T, class Start>
struct WaitForAnswer {
    Start start;
    std::shared_ptr<typename Continuation<T>::Outcome> outcome = nullptr;

    bool await_ready() const { return false; }
    template <class P>
    void await_suspend(std::coroutine_handle<P> waiting) {
        Continuation<T> continuation(waiting);
        // Taken before start runs, since the continuation is given away there and the answer may
        // come inside that call.
        outcome = continuation.outcome();
        start(std::move(continuation));
    }
    T await_resume() {
        if (outcome->error) std::rethrow_exception(outcome->error);
        if constexpr (!std::is_void_v<T>) return std::move(*outcome->value);
    }
};
template <class T = void, class Start>
[[nodiscard]] WaitForAnswer<T, Start> withContinuation(Start start) {
    return {std::move(start)};
}

}  // namespace platform
