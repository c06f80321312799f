#pragma once

#include <cstddef>
#include <functional>
#include <memory>

#include "Platform/Async/Cancellable.hpp"

namespace platform {

// The one queue on which the program lives: first in, first out, on the thread that drains it. Screens, view
// models, timers and answers from the network all run here, so nothing above needs a lock.
//
// Whoever has the main thread's loop calls drain(); the game's event pump does it once a millisecond. A test
// turns the clock by hand instead: after useTestClock() time passes only in advance().
class MainQueue {
 public:
    using Block = std::function<void()>;

    MainQueue();
    ~MainQueue();

    // From any thread. The block runs on a later turn, never inside this call.
    void post(Block block);
    void after(double seconds, Block block);

    // Run until the handle is released.
    [[nodiscard]] AnyCancellable timer(double seconds, Block block);
    [[nodiscard]] AnyCancellable repeating(double seconds, Block block);

    // Runs what was queued when it began, not what those blocks add. Nested calls do nothing.
    // Returns how many blocks ran.
    std::size_t drain();

    // Seconds that only go forward, and seconds since 1970.
    double now() const;
    double wallTime() const;

    // Drains until the condition holds; false when that takes longer than the given seconds.
    bool runUntil(const std::function<bool()>& condition, double seconds = 10);

    // --- The clock that tests turn ---

    void useTestClock(double wallTime = 1'750'000'000);
    bool hasTestClock() const;
    // Runs everything that falls due within these seconds, in order, and everything it leads to.
    void advance(double seconds);
    // Runs what is due now, and what it leads to, without letting time pass.
    void settle() { advance(0); }

 private:
    struct State;
    std::shared_ptr<State> state;
};

MainQueue& mainQueue();

}  // namespace platform
