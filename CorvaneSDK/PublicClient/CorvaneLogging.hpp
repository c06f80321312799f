#pragma once

#include <functional>

#include "CorvaneSDK/Core/Models/Log.hpp"

namespace corvane {

// For hosts that want the SDK's log lines for themselves.
struct CorvaneLogging {
    // From now on lines go to the listener only, on the thread that logs. A later listener replaces it.
    static void registerLogListener(std::function<void(const Log&)> listener);
};

}  // namespace corvane
