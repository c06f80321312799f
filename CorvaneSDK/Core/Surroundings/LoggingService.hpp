#pragma once

#include <functional>
#include <optional>
#include <source_location>
#include <string>

#include "CorvaneSDK/Core/Models/Log.hpp"
#include "Platform/Async/Object.hpp"

namespace corvane {

using namespace platform;

inline const std::string defaultCategory = "Corvane";

// Everything the SDK has to say of itself. A host may register a logger of its own before it starts the
// client. Never log a secret, a person's data or an address with its query.
class LoggingService : public Object {
 public:
    virtual void info(const std::string& message, const std::string& category = defaultCategory) = 0;
    virtual void debug(const std::string& message, const std::string& category = defaultCategory) = 0;
    // What led to an error, should one follow.
    virtual void errorBreadcrumb(const std::string& message, const std::string& category) = 0;
    virtual void error(const std::string& message, const std::string& category = defaultCategory,
                       std::source_location where = std::source_location::current()) = 0;

    virtual void set(const std::optional<std::string>& userId) = 0;
};

// From now on lines go to the host's listener only, on the thread that logs. A later one replaces it.
void sendLogTo(std::function<void(const Log&)> listener);

// Passes on what its level lets through: to the host's listener, or else to the program's own log. No user id
// reaches any line.
class BaseLogging : public LoggingService {
 public:
    explicit BaseLogging(LoggingServiceLevel level) : level(level) {}

    void info(const std::string& message, const std::string& category) override;
    void debug(const std::string& message, const std::string& category) override;
    void errorBreadcrumb(const std::string& message, const std::string& category) override;
    void error(const std::string& message, const std::string& category, std::source_location where) override;
    void set(const std::optional<std::string>&) override {}

 private:
    const LoggingServiceLevel level;
};

}  // namespace corvane
