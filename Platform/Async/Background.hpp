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

// auto picture = co_await inBackground([bytes] { return decode(bytes); });
//
// The function must own what it uses. What it throws is thrown here.
template <class Function>
Async<std::invoke_result_t<Function&>> inBackground(Function function) {
    using T = std::invoke_result_t<Function&>;
    auto start = [&function](Continuation<T> answer) {
        process().part<BackgroundPool>().post([function = std::move(function), answer]() mutable {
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

}  // namespace platform
