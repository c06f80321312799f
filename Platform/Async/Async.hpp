#pragma once

#include <atomic>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <type_traits>
#include <utility>
#include <vector>

#include "Platform/Async/Cancellable.hpp"
#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Object.hpp"
#include "Platform/Async/Publisher.hpp"

// Functions that wait. They run on the main queue, give it up only where they really wait, and come back to
// it:
//
//     Async<Receipt> FundsModel::deposit(Decimal amount) {
//         auto location = co_await locationService->currentLocation();   // may throw, like any call
//         co_return co_await api->deposit(amount, location);
//     }
//
// An Async does nothing until it is awaited. A Task starts one from code that doesn't wait itself.
namespace platform {

template <class T>
class Task;

// Thrown to those who wait for something that will never come: its owner has gone, or it was dropped.
struct Abandoned : std::exception {
    const char* what() const noexcept override { return "The operation was abandoned."; }
};

namespace detail {

// One task on its way. Whoever can wake it keeps it alive; when nobody can any more, it is released with all
// its frames, from the inside out.
class Run : public std::enable_shared_from_this<Run> {
 public:
    Run() { ++count; }
    virtual ~Run() { --count; }

    static inline std::atomic<std::size_t> count = 0;  // those that exist, in the whole program

    void cancel() {
        if (std::exchange(cancelled, true)) return;
        if (auto wake = std::exchange(onCancel, nullptr)) wake();
    }
    void resume(std::coroutine_handle<> waiting) {
        waiting.resume();
        if (ended()) release();
    }
    virtual bool ended() const = 0;

    bool cancelled = false;
    std::function<void()> onCancel;  // wakes a sleeper early

 protected:
    virtual void release() = 0;
};

struct PromiseBase {
    Run* run = nullptr;
    std::coroutine_handle<> awaiter;
    std::exception_ptr error;

    struct Final {
        bool await_ready() noexcept { return false; }
        template <class Promise>
        std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> ended) noexcept {
            auto awaiter = ended.promise().awaiter;
            return awaiter ? awaiter : std::noop_coroutine();
        }
        void await_resume() noexcept {}
    };
    std::suspend_always initial_suspend() noexcept { return {}; }
    Final final_suspend() noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }
};

template <class T>
struct Promise : PromiseBase {
    std::optional<T> value;

    template <class From = T>
    void return_value(From&& from) {
        value.emplace(std::forward<From>(from));
    }
    T take() {
        if (error) std::rethrow_exception(error);
        return std::move(*value);
    }
};

template <>
struct Promise<void> : PromiseBase {
    void return_void() {}
    void take() {
        if (error) std::rethrow_exception(error);
    }
};

// Wakes a waiting coroutine, once, on a later turn of the main queue.
class Waker {
 public:
    template <class P>
    explicit Waker(std::coroutine_handle<P> waiting)
        : run(waiting.promise().run->shared_from_this()), waiting(waiting) {}

    void wake() {
        if (run)
            mainQueue().post(
                [run = std::exchange(run, nullptr), waiting = waiting] { run->resume(waiting); });
    }

 private:
    std::shared_ptr<Run> run;
    std::coroutine_handle<> waiting;
};

}  // namespace detail

template <class T = void>
class [[nodiscard]] Async {
 public:
    using Value = T;

    struct promise_type : detail::Promise<T> {
        Async get_return_object() { return Async(std::coroutine_handle<promise_type>::from_promise(*this)); }
    };

    Async(Async&& other) noexcept : frame(std::exchange(other.frame, nullptr)) {}
    Async& operator=(Async&& other) noexcept {
        std::swap(frame, other.frame);
        return *this;
    }
    ~Async() {
        if (frame) frame.destroy();
    }

    bool await_ready() const noexcept { return false; }
    template <class P>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<P> awaiter) noexcept {
        frame.promise().run = awaiter.promise().run;
        frame.promise().awaiter = awaiter;
        return frame;
    }
    T await_resume() { return frame.promise().take(); }

 private:
    template <class>
    friend class Task;

    explicit Async(std::coroutine_handle<promise_type> frame) : frame(frame) {}

    std::coroutine_handle<promise_type> frame;
};

// Work that goes on by itself. It begins on a later turn, its result may be awaited by many, and it goes on
// when the handle is dropped.
//
//     Task(this, [this]() -> Async<> { items = co_await api->items(); });
//
// The owner is held weakly until the work begins (when it has gone by then, nothing happens) and strongly
// while it runs, so `this` is safe in the body. The function and what it captures live until the work has
// ended. cancel() only sets a flag: sleepFor() and streams obey it, a request that was sent is finished.
template <class T = void>
class Task {
 public:
    Task() = default;

    template <class Function>
        requires std::is_invocable_v<Function&>
    explicit Task(Function body) : Task(std::nullopt, std::move(body)) {}

    template <class Function>
    Task(Object* owner, Function body) : Task(std::optional(owner->weak_from_this()), std::move(body)) {
        if (owner->weak_from_this().expired())
            throw std::logic_error("a task's owner must be made by make()");
    }

    // Waits for the end; a failure of the work is thrown to everyone who waits.
    Async<T> value() const {
        auto outcome = this->outcome;
        co_await End{*outcome};
        if (outcome->error) std::rethrow_exception(outcome->error);
        if constexpr (!std::is_void_v<T>) co_return T(*outcome->value);
    }

    // Sends the result when it is there, to late subscribers too. For work that can't fail.
    auto publisher() const {
        return Publisher<Stored>([outcome = outcome](typename Publisher<Stored>::Handler handler) {
            if (outcome->value) handler(*outcome->value);
            return outcome->value ? AnyCancellable([] {}) : outcome->subscribers.add(std::move(handler));
        });
    }

    void cancel() const { cancel(work); }
    bool ended() const { return outcome && outcome->ended(); }
    explicit operator bool() const { return outcome != nullptr; }

    // Cancels the work when the handles are released.
    void store(Cancellables& in) const {
        in.push_back(AnyCancellable([work = work] { cancel(work); }));
    }

 private:
    using Stored = std::conditional_t<std::is_void_v<T>, Unit, T>;

    // What the handles keep. They don't keep the work: two tasks that wait for each other's end would never go.
    struct Outcome {
        std::optional<Stored> value;
        std::exception_ptr error;
        std::vector<detail::Waker> waiting;
        Subscribers<Stored> subscribers;

        bool ended() const { return value || error; }
        void tellThoseWhoWait() {
            for (auto& waker : std::exchange(waiting, {})) waker.wake();
            if (value) subscribers.send(*value);
        }
        void abandon() {
            error = std::make_exception_ptr(Abandoned());
            tellThoseWhoWait();
        }
    };

    struct Work : detail::Run {
        std::shared_ptr<Outcome> outcome = std::make_shared<Outcome>();
        std::optional<std::weak_ptr<Object>> owner;
        std::shared_ptr<Object> ownerWhileRunning;
        std::function<Async<T>()> body;
        std::optional<Async<>> frame;

        bool ended() const override { return outcome->ended(); }

        void begin() {
            if (owner && !(ownerWhileRunning = owner->lock())) return outcome->abandon();
            frame = perform();
            frame->frame.promise().run = this;
            resume(frame->frame);
        }

        Async<> perform() {
            try {
                if constexpr (std::is_void_v<T>) {
                    co_await body();
                    outcome->value.emplace();
                } else {
                    outcome->value.emplace(co_await body());
                }
            } catch (...) {
                outcome->error = std::current_exception();
            }
            outcome->tellThoseWhoWait();
        }

        void release() override {
            frame.reset();
            body = nullptr;
            ownerWhileRunning.reset();
        }
        ~Work() override {
            frame.reset();
            if (!ended()) outcome->abandon();
        }
    };

    struct End {
        Outcome& outcome;
        bool await_ready() const { return outcome.ended(); }
        template <class P>
        void await_suspend(std::coroutine_handle<P> waiting) {
            outcome.waiting.emplace_back(waiting);
        }
        void await_resume() const {}
    };

    template <class Function>
    Task(std::optional<std::weak_ptr<Object>> owner, Function body) {
        auto run = std::make_shared<Work>();
        run->owner = std::move(owner);
        run->body = std::move(body);
        outcome = run->outcome;
        work = run;
        mainQueue().post([run] { run->begin(); });
    }

    static void cancel(const std::weak_ptr<Work>& work) {
        if (auto run = work.lock()) run->cancel();
    }

    std::shared_ptr<Outcome> outcome;
    std::weak_ptr<Work> work;
};

template <class Function>
explicit Task(Function) -> Task<typename std::invoke_result_t<Function&>::Value>;
template <class Function>
Task(Object*, Function) -> Task<typename std::invoke_result_t<Function&>::Value>;

// True after the whole time; false at once when the task is cancelled: then leave the loop.
struct Sleep {
    double seconds;
    bool whole = true;
    detail::Run* run = nullptr;
    AnyCancellable timer = {};

    bool await_ready() const { return false; }
    template <class P>
    bool await_suspend(std::coroutine_handle<P> waiting) {
        run = waiting.promise().run;
        whole = !run->cancelled;
        if (!whole) return false;
        auto waker = std::make_shared<detail::Waker>(waiting);
        timer = mainQueue().timer(seconds, [waker] { waker->wake(); });
        run->onCancel = [this, weak = std::weak_ptr(waker)] {
            auto waker = weak.lock();
            if (!waker) return;
            whole = false;
            timer.cancel();
            waker->wake();
        };
        return true;
    }
    bool await_resume() {
        run->onCancel = nullptr;
        return whole;
    }
};
[[nodiscard]] inline Sleep sleepFor(double seconds) {
    return {seconds};
}

// Whether the task that asks was cancelled.
struct TaskCancelled {
    bool cancelled = false;
    bool await_ready() const { return false; }
    template <class P>
    bool await_suspend(std::coroutine_handle<P> asking) {
        cancelled = asking.promise().run->cancelled;
        return false;
    }
    bool await_resume() const { return cancelled; }
};
[[nodiscard]] inline TaskCancelled taskCancelled() {
    return {};
}

// Gives up the turn: what is queued now runs first.
struct NextTurn {
    bool await_ready() const { return false; }
    template <class P>
    void await_suspend(std::coroutine_handle<P> waiting) {
        detail::Waker(waiting).wake();
    }
    void await_resume() const {}
};
[[nodiscard]] inline NextTurn nextTurn() {
    return {};
}

}  // namespace platform
