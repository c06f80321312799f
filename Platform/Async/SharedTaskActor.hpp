#pragma once

#include <functional>

#include "Platform/Async/Async.hpp"

namespace platform {

// Many callers, one run: while it is in flight, everyone gets its result or its error. Then it is forgotten.
template <class T = void>
class SharedTaskActor {
 public:
    Async<T> run(std::function<Async<T>()> operation) {
        if (!isRunning()) inProgressTask = Task<T>(std::move(operation));
        auto shared = inProgressTask;
        co_return co_await shared.value();
    }
    bool isRunning() const { return inProgressTask && !inProgressTask.ended(); }

 private:
    Task<T> inProgressTask;
};

// The first run's result is everyone's, for good. For work that can't fail.
template <class T>
class SingletonTaskActor {
 public:
    Async<T> run(std::function<Async<T>()> operation) {
        if (!singletonTask) singletonTask = Task<T>(std::move(operation));
        auto shared = singletonTask;
        co_return co_await shared.value();
    }

 private:
    Task<T> singletonTask;
};

}  // namespace platform
