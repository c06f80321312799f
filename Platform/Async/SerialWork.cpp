/*
 * A pool job takes queued steps one by one, and the performing mutex keeps a second drain from
 * overlapping it.
 */
#include "Platform/Async/SerialWork.hpp"

namespace platform {

void SerialWork::post(std::function<void()> step) {
    {
        std::lock_guard lock(steps->mutex);
        steps->waiting.push_back(std::move(step));
        if (std::exchange(steps->scheduled, true)) return;
    }
    process().part<BackgroundPool>().post([steps = steps] { steps->perform(); });
}

void SerialWork::Steps::perform() {
    std::lock_guard turn(performing);
    while (true) {
        std::function<void()> next;
        {
            std::lock_guard lock(mutex);
            scheduled = !waiting.empty();
            if (!scheduled) return;
            next = std::move(waiting.front());
            waiting.pop_front();
        }
        // Runs without the queue's mutex, so a step may itself post; this loop then picks that up.
        next();
    }
}

}  // namespace platform
