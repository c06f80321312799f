/*
 * Looks up settings by key, the player's own before those bundled with the app, and turns two of
 * them into enum values.
 */
#include "app/Environment.hpp"

#include "Platform/Storage/Bundle.hpp"
#include "Platform/Storage/UserDefaults.hpp"

namespace diamondel {

using namespace platform;
using namespace ::corvane;

std::string Environment::value(const std::string& key) {
    auto chosen = userDefaults().string(key);
    // An empty text counts as not set and falls through to the bundle.
    if (chosen && !chosen->empty()) return *chosen;
    return mainBundle().information()[key].string().value_or("");
}

std::optional<CorvaneEnvironment> Environment::environment() {
    return fromRawValue<CorvaneEnvironment>(value("CORVANE_ENVIRONMENT"));
}

LoggingServiceLevel Environment::logLevel() {
    std::string level = value("CORVANE_LOG_LEVEL");
    // The match is exact, so "debug" in small letters gives none.
    return level == "DEBUG"   ? LoggingServiceLevel::debug
           : level == "ERROR" ? LoggingServiceLevel::error
                              : LoggingServiceLevel::none;
}

}  // namespace diamondel
