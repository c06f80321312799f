/*
 * Moves isLoading and errorMessage together through begin, success and failure, and runs a
 * submission's work as a task that ends in one of the two unless it was cancelled.
 */
#include "Platform/Async/Progress.hpp"

namespace platform {

void Progress::begin() {
    isLoading = true;
    errorMessage = std::nullopt;
}

void Progress::succeed() {
    isLoading = false;
    errorMessage = std::nullopt;
}

void Progress::fail(const std::exception& error) {
    isLoading = false;
    errorMessage = explain ? explain(error) : error.what();
}

void Submission::start(std::function<Async<>()> work) {
    if (isLoading()) return;
    begin();
    // What was sent off goes out, also when its screen closes in the same moment.
    underway = Task(owner(), [this, held = owner()->shared_from_this(), work = std::move(work)]() -> Async<> {
        std::exception_ptr failure;
        try {
            co_await work();
        } catch (...) {
            failure = std::current_exception();
        }
        // Asked before anything is written, so that work given up through abandon() can't
        // overwrite the state of a later start().
        if (co_await taskCancelled()) co_return;
        try {
            if (failure) std::rethrow_exception(failure);
            succeed();
        } catch (const std::exception& error) {
            fail(error);
        }
    });
}

void Submission::abandon() {
    underway.cancel();
    // Clears isLoading, without which start() would go on refusing new work.
    succeed();
}

}  // namespace platform
