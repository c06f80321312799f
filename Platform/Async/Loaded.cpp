/*
 * Numbers the loads of a field, so that an answer counts only while its load is still the newest,
 * and ties a task to a handle that cancels it.
 */
#include "Platform/Async/Loaded.hpp"

#include <stdexcept>

namespace platform {

Async<> Loading::refreshed() {
    refresh();
    auto going = valuesOf(isLoading.publisher());
    while (auto stillGoing = co_await going.next())
        if (!*stillGoing) break;
}

int Loading::beginNext(bool extends) {
    following.cancel();
    this->extends = extends;
    begin();
    return ++newest;
}

void Loading::stopFollowing() {
    following.cancel();
    // Raising the number makes answers still on their way fail isNewest().
    ++newest;
    succeed();
}

// A stream that ends without a word leaves nobody waiting.
void Loading::ended(int load) {
    if (isNewest(load) && isLoading()) fail(std::runtime_error("Please try again later."));
}

AnyCancellable Loading::untilReleased(Task<> task) {
    return AnyCancellable([task = std::move(task)] { task.cancel(); });
}

}  // namespace platform
