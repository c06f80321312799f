/*
 * Keeps the id of the thread that initialises statics, and throws for strays.
 */
#include "Platform/Async/MainThread.hpp"

#include <stdexcept>

namespace platform {

const std::thread::id mainThread = std::this_thread::get_id();

void strayThread() {
    throw std::logic_error("This belongs to the main thread.");
}

}  // namespace platform
