#pragma once

#include <algorithm>

#include "Platform/Async/MainQueue.hpp"
#include "Src/Engine.hpp"

// Keeps the time between two frames. Whatever else the program has to do is done in that time.
class FrameClock {
 public:
    // A late frame is made up for, but never more than one.
    void awaitFrame() {
        constexpr std::size_t frameTime = 2;  // of the script variables, in sixtieths of a second
        platform::MainQueue& queue = platform::mainQueue();
        double period = std::max(1, QuobbVariables()[frameTime]) / 60.0;
        due = std::max(due + period, queue.now());
        queue.drain();
        queue.runUntil([&] { return engine().quitting || queue.now() >= due; }, due - queue.now());
    }

 private:
    double due = platform::mainQueue().now();
};
