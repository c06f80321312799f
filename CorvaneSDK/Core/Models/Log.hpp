#pragma once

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

}  // namespace corvane
