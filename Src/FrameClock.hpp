#pragma once

#include "Platform/Async/MainQueue.hpp"

// Keeps the time between two frames. Whatever else the program has to do is done in that time.
class FrameClock {
 public:
    // Frames that can't be made up for are left out, and their time passes in the next one: on a busy machine the game
    // is as fast as on any other.
    void awaitFrame();

 private:
    double due = platform::mainQueue().now();
};
