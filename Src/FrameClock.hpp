#pragma once

#include <algorithm>

#include "Platform/Async/MainQueue.hpp"
#include "Src/Engine.hpp"

// Keeps the time between two frames. Whatever else the program has to do is done in that time.
class FrameClock {
 public:
    // Frames that can't be made up for are left out, and their time passes in the next one: on a busy machine the game
    // is as fast as on any other.
    void awaitFrame() {
        constexpr std::size_t frameTime = 2,
                              passed = 96;  // of the script variables, in sixtieths of a second
        platform::MainQueue& queue = platform::mainQueue();
        const std::int32_t period = std::max(1, QuobbVariables()[frameTime]);
        due += period / 60.0;
        queue.drain();
        queue.runUntil([&] { return engine().quitting || queue.now() >= due; }, due - queue.now());

        const auto late = std::int32_t((queue.now() - due) * 60);
        const std::int32_t leftOut = late < period ? 0 : late;
        due += leftOut / 60.0;
        QuobbVariables()[passed] = period + leftOut;
    }

 private:
    double due = platform::mainQueue().now();
};
