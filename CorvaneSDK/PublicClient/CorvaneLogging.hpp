#pragma once

#include <array>
#include <functional>
#include <string>

namespace corvane {

enum class LoggingServiceLevel {
    debug,  // everything
    error,  // errors only
    none,
};

struct Log {
    std::string message;
    std::string category;
    LoggingServiceLevel level;  // error, or debug for all other lines
};

// For hosts that want the SDK's log lines for themselves.
struct CorvaneLogging {
    // From now on lines go to the listener only, on the thread that logs. A later listener replaces it.
    static void registerLogListener(std::function<void(const Log&)> listener);
};

}  // namespace corvane
