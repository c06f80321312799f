#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "CorvaneSDK/Core/Models/Log.hpp"
#include "Platform/Values/Coding.hpp"

namespace corvane {

using namespace platform;

// Which of the service's backends the SDK talks to.
enum class CorvaneEnvironment { production, sandbox, staging, develop, dev2, unknown };

constexpr auto rawValues(CorvaneEnvironment) {
    return std::array<std::string_view, 6>{"ENV_PROD", "ENV_SANDBOX", "ENV_STG",
                                           "ENV_DEV",  "ENV_DEV2",    "unknown"};
}

// Where the service is being built and tested, and no money moves.
constexpr bool isLowerEnvironment(CorvaneEnvironment environment) {
    return environment == CorvaneEnvironment::staging || environment == CorvaneEnvironment::develop ||
           environment == CorvaneEnvironment::dev2;
}

// What outside services call it.
constexpr std::string_view deploymentName(CorvaneEnvironment environment) {
    constexpr std::array<std::string_view, 6> names{"production", "sandbox", "staging",
                                                    "dev1",       "dev2",    "unknown"};
    return names[static_cast<size_t>(environment)];
}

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

}  // namespace corvane
