/*
 * Waits until the next frame is due while the main queue works, then reports the time passed.
 */
#include "Src/FrameClock.hpp"

#include <algorithm>

#include "Src/Engine.hpp"

void FrameClock::awaitFrame() {
    constexpr std::size_t frameTime = 2, passed = 96;  // of the script variables, in sixtieths of a second
    platform::MainQueue& queue = platform::mainQueue();
    const std::int32_t period = std::max(1, QuobbVariables()[frameTime]);
    due += period / 60.0;
    queue.drain();
    queue.runUntil([&] { return engine().quitting || queue.now() >= due; }, due - queue.now());

    // With period 2, 1 late reports 2; 5 late reports 7 and moves the due time by 5.
    const auto late = std::int32_t((queue.now() - due) * 60);
    const std::int32_t leftOut = late < period ? 0 : late;
    due += leftOut / 60.0;
    QuobbVariables()[passed] = period + leftOut;
}
