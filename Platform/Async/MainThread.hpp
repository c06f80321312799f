#pragma once

#include <thread>

namespace platform {

// The one on which the program began. Whatever screens and models are made of lives there; other threads get copies and
// hand back results.
extern const std::thread::id mainThread;

[[noreturn]] void strayThread();

// Throws std::logic_error elsewhere, before two threads are in one object.
inline void requireMainThread() {
    if (std::this_thread::get_id() != mainThread) [[unlikely]]
        strayThread();
}

}  // namespace platform
