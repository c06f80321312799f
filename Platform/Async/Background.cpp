/*
 * Runs posted functions on a few threads that share one queue, guarded by one mutex. Each thread
 * takes the oldest function and runs it with the mutex released; the destructor wakes them all and
 * waits until they have left.
 */
#include "Platform/Async/Background.hpp"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace platform {

struct BackgroundPool::State {
    std::mutex mutex;
    std::condition_variable arrived;
    std::deque<std::function<void()>> waiting;
    bool ending = false;
    std::vector<std::thread> threads;

    void work() {
        std::unique_lock lock(mutex);
        while (true) {
            arrived.wait(lock, [this] { return ending || !waiting.empty(); });
            // Tested before the queue is, so what still waits at the end is dropped.
            if (ending) return;
            auto next = std::move(waiting.front());
            waiting.pop_front();
            lock.unlock();
            next();
            // Destroys the captures while the mutex is free: a destructor among them may post
            // again, which would deadlock under the lock.
            next = nullptr;
            lock.lock();
        }
    }
};

BackgroundPool::BackgroundPool() : state(std::make_unique<State>()) {}

BackgroundPool::~BackgroundPool() {
    {
        std::lock_guard lock(state->mutex);
        state->ending = true;
    }
    state->arrived.notify_all();
    // The lock is released by now, as the threads need it to see `ending` and return.
    for (auto& thread : state->threads) thread.join();
}

void BackgroundPool::post(std::function<void()> work) {
    if (mainQueue().hasTestClock()) return mainQueue().post(std::move(work));
    std::lock_guard lock(state->mutex);
    // Threads start with the first post, so an unused pool costs none.
    if (state->threads.empty())
        for (int i = 0; i < 4; i++) state->threads.emplace_back([this] { state->work(); });
    state->waiting.push_back(std::move(work));
    state->arrived.notify_one();
}

}  // namespace platform
