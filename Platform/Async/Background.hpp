#pragma once

#include <functional>
#include <type_traits>

#include "Platform/Async/Continuation.hpp"
#include "Platform/Async/Process.hpp"

namespace platform {

// Four threads for work that would hold up the main queue. Under the test clock the same work is a turn of
// the main queue, so that a run is the same each time.
class BackgroundPool {
 public:
    BackgroundPool();
    ~BackgroundPool();  // finishes what was begun, drops the rest

    void post(std::function<void()> work);

 private:
    struct State;
    std::unique_ptr<State> state;
};

// Runs the function wherever `post` brings it and hands its result back here. What it throws is thrown here.
template <class Function, class Post>
Async<std::invoke_result_t<Function&>> resultOf(Function function, Post post) {
    using T = std::invoke_result_t<Function&>;
    auto start = [&](Continuation<T> answer) {
        post([function = std::move(function), answer]() mutable {
            try {
                if constexpr (std::is_void_v<T>) {
                    function();
                    answer.resume();
                } else {
                    answer.resume(function());
                }
            } catch (...) {
                answer.fail(std::current_exception());
            }
        });
    };
    co_return co_await withContinuation<T>(start);
}

// auto picture = co_await inBackground([bytes] { return decode(bytes); });
//
// The function must own what it uses.
template <class Function>
Async<std::invoke_result_t<Function&>> inBackground(Function function) {
    return resultOf(std::move(function), [](std::function<void()> work) {
        process().part<BackgroundPool>().post(std::move(work));
    });
}

}  // namespace platform
