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
    Task(owner(), [this, work = std::move(work)]() -> Async<> {
        try {
            co_await work();
            succeed();
        } catch (const std::exception& error) {
            fail(error);
        }
    });
}

}  // namespace platform
