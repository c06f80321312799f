/*
 * Keeps posted blocks in a deque and timers in a map sorted by due time, both under one mutex so
 * that other threads may add to them. drain() moves due timers behind the waiting blocks and runs
 * what is there with the mutex released. runUntil() and advance() are loops around drain(): the
 * first sleeps or moves a test clock until its condition holds or time is up, the second moves the
 * test clock from one timer to the next.
 */
#include "Platform/Async/MainQueue.hpp"

#include <time.h>

#include <chrono>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <stdexcept>

#include "Platform/Async/MainThread.hpp"
#include "Platform/Async/Process.hpp"

namespace platform {

namespace {
double secondsOf(clockid_t clock) {
    timespec time;
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// A test whose blocks keep queueing each other without letting time pass would never end.
constexpr std::size_t blocksWithoutTimePassing = 1'000'000;
}  // namespace

// Held by a shared pointer so that a timer's handle may outlive the queue and notice through a
// weak one. now() and queueDueTimers() leave locking to the caller; schedule() locks by itself.
struct MainQueue::State {
    using Key = std::pair<double, std::size_t>;  // due, then order of asking

    mutable std::mutex mutex;
    std::condition_variable arrived;
    std::deque<Block> blocks;
    std::map<Key, Block> timers;
    std::size_t timersMade = 0;
    bool draining = false;

    bool testClock = false;
    double testNow = 0;
    double testWallStart = 0;

    // Time passes while the computer sleeps, too; for std::chrono::steady_clock it would stand still.
    double now() const { return testClock ? testNow : secondsOf(CLOCK_BOOTTIME); }

    Key schedule(double seconds, Block block) {
        std::lock_guard lock(mutex);
        Key key{now() + std::max(0.0, seconds), timersMade++};  // no number at all is no delay
        timers.emplace(key, std::move(block));
        arrived.notify_one();
        return key;
    }

    // Needs the mutex held. Timers due at the same moment leave in the order of asking, since the
    // key's counter breaks the tie.
    void queueDueTimers() {
        for (double time = now(); !timers.empty() && timers.begin()->first.first <= time;) {
            blocks.push_back(std::move(timers.begin()->second));
            timers.erase(timers.begin());
        }
    }
};

MainQueue::MainQueue() : state(std::make_shared<State>()) {}

MainQueue::~MainQueue() {
    // What was never run is released outside the lock, since its captures may reach for the queue again.
    std::deque<Block> blocks;
    std::map<State::Key, Block> timers;
    // Declared last, so it unlocks before the two containers above are destroyed.
    std::lock_guard lock(state->mutex);
    blocks.swap(state->blocks);
    timers.swap(state->timers);
}

void MainQueue::post(Block block) {
    std::lock_guard lock(state->mutex);
    state->blocks.push_back(std::move(block));
    state->arrived.notify_one();
}

void MainQueue::after(double seconds, Block block) {
    state->schedule(seconds, std::move(block));
}

AnyCancellable MainQueue::timer(double seconds, Block block) {
    // The flag settles who comes first: firing clears it, so a later cancel does nothing, and
    // cancelling clears it, so a timer already moved among the blocks runs without effect.
    auto live = std::make_shared<bool>(true);
    auto key = state->schedule(seconds, [live, block = std::move(block)] {
        if (std::exchange(*live, false)) block();
    });
    return AnyCancellable([live, key, weak = std::weak_ptr(state)] {
        if (!std::exchange(*live, false)) return;
        // Outlives the lock below, so the captures are destroyed with the mutex free.
        Block released;
        if (auto state = weak.lock()) {
            std::lock_guard lock(state->mutex);
            if (auto found = state->timers.extract(key)) released = std::move(found.mapped());
        }
    });
}

AnyCancellable MainQueue::repeating(double seconds, Block block) {
    struct Repetition : std::enable_shared_from_this<Repetition> {
        MainQueue* queue;
        double seconds;
        Block block;
        AnyCancellable next;

        void schedule() {
            next = queue->timer(seconds, [weak = weak_from_this()] {
                auto self = weak.lock();
                if (!self) return;
                // Planned before the block runs and counted from now: a one-second repetition that
                // fires at 5.2 is next due at 6.2. If the block releases the handle, self is the
                // last owner and takes the new timer with it.
                self->schedule();
                self->block();
            });
        }
    };
    auto repetition = std::make_shared<Repetition>();
    repetition->queue = this;
    repetition->seconds = seconds;
    repetition->block = std::move(block);
    repetition->schedule();
    return AnyCancellable([repetition]() mutable { repetition.reset(); });
}

std::size_t MainQueue::drain() {
    requireMainThread();
    std::unique_lock lock(state->mutex);
    if (state->draining) return 0;
    state->draining = true;
    state->queueDueTimers();
    std::size_t count = state->blocks.size();
    for (std::size_t i = 0; i < count; i++) {
        Block block = std::move(state->blocks.front());
        state->blocks.pop_front();
        lock.unlock();
        // A block runs and loses its captures without the mutex, which isn't recursive, since both
        // may post. An exception that leaves a block ends the program through noexcept.
        [&]() noexcept {
            block();
            block = nullptr;
        }();
        lock.lock();
    }
    state->draining = false;
    return count;
}

double MainQueue::now() const {
    std::lock_guard lock(state->mutex);
    return state->now();
}

double MainQueue::wallTime() const {
    std::lock_guard lock(state->mutex);
    return state->testClock ? state->testWallStart + state->testNow : secondsOf(CLOCK_REALTIME);
}

bool MainQueue::runUntil(const std::function<bool()>& condition, double seconds) {
    double end = now() + seconds;
    while (!condition()) {
        if (drain() > 0) continue;
        if (now() >= end) return false;
        if (hasTestClock()) {
            // With ten seconds allowed and timers at 3 and 12, the clock goes from 0 to 3, then to
            // 10, where the wait gives up.
            std::unique_lock lock(state->mutex);
            // Without a clock of its own the queue jumps to whatever comes next.
            state->testNow = state->timers.empty() ? end : std::min(end, state->timers.begin()->first.first);
            continue;
        }
        std::unique_lock lock(state->mutex);
        // A block posted since drain() has already sent its notice, so going to sleep now would
        // miss it.
        if (!state->blocks.empty()) continue;
        double next = state->timers.empty() ? end : std::min(end, state->timers.begin()->first.first);
        state->arrived.wait_for(lock, std::chrono::duration<double>(std::max(next - state->now(), 0.0)));
    }
    return true;
}

// When testNow is 5, a wall time of 100 stores 95, so wallTime() gives 100 at that moment.
void MainQueue::useTestClock(double wallTime) {
    std::lock_guard lock(state->mutex);
    state->testClock = true;
    // Later calls set the wall clock, as a person does; what is planned keeps its time.
    state->testWallStart = wallTime - state->testNow;
}

bool MainQueue::hasTestClock() const {
    std::lock_guard lock(state->mutex);
    return state->testClock;
}

void MainQueue::advance(double seconds) {
    if (!hasTestClock()) throw std::logic_error("advance() needs useTestClock()");
    double end = now() + seconds;
    for (std::size_t blocks = 0;;) {
        if (std::size_t ran = drain()) {
            if ((blocks += ran) > blocksWithoutTimePassing)
                throw std::logic_error("the main queue never comes to rest");
            continue;
        }
        std::lock_guard lock(state->mutex);
        // A nested drain() returns 0 even with blocks waiting, so without this the clock would
        // move on past them.
        if (state->draining) throw std::logic_error("advance() was called from inside the main queue");
        if (state->timers.empty() || state->timers.begin()->first.first > end) {
            state->testNow = end;
            return;
        }
        blocks = 0;
        state->testNow = std::max(state->testNow, state->timers.begin()->first.first);
    }
}

MainQueue& mainQueue() {
    return process().part<MainQueue>();
}

}  // namespace platform
