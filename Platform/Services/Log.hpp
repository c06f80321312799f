#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace platform {

enum class LogLevel { debug, info, error };

struct LogLine {
    LogLevel level;
    std::string category;
    std::string message;
};

// Lines go to standard error until a listener takes them. Any thread may log.
// Never log a secret, a person's data or an address with its query.
void logDebug(std::string_view message, std::string_view category = "General");
void logInfo(std::string_view message, std::string_view category = "General");
void logError(std::string_view message, std::string_view category = "General");

// There is one listener: a later one replaces it, an empty one brings standard error back.
// It is called on the thread that logs.
void setLogListener(std::function<void(const LogLine&)> listener);

// For faults of the program itself, where going on would do harm.
[[noreturn]] void stopProcess(std::string_view reason);

}  // namespace platform
