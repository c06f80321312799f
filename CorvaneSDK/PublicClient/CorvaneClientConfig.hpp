#pragma once

#include <optional>
#include <string>

#include "CorvaneSDK/PublicClient/ClientTheme.hpp"
#include "CorvaneSDK/PublicClient/CorvaneEnvironment.hpp"
#include "CorvaneSDK/PublicClient/CorvaneLogging.hpp"

namespace corvane {

// The backend that the host has in mind, and what it is known by there.
struct CorvaneEnvironmentOverrides {
    std::string apiURL;  // a host name, or the whole address of its GraphQL endpoint
    std::string apiKey;
    CorvaneEnvironment environment;
    std::string urlScheme;
    std::optional<std::string> merchantID = {};
    std::optional<std::string> locationId = {};
    LoggingServiceLevel logLevel = LoggingServiceLevel::error;
};

struct CorvaneClientConfig {
    CorvaneEnvironmentOverrides environment;
    std::optional<ClientTheme> appearance = {};
};

}  // namespace corvane
