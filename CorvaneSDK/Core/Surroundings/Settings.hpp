#pragma once

#include <optional>
#include <string>

#include "CorvaneSDK/Core/Models/CorvaneEnvironment.hpp"

namespace corvane {

// What the SDK knows of its surroundings before it talks to anyone. The host's bundle wins over the SDK's
// own, and the host's configuration over both. What nobody has set is empty.
struct Settings {
    Settings();
    explicit Settings(const CorvaneEnvironmentOverrides& overrides);

    CorvaneEnvironment environment;
    LoggingServiceLevel logLevel = LoggingServiceLevel::error;
    std::optional<std::string> merchantID = {};
    std::optional<std::string> locationId = {};

    std::string sdkVersion;
    std::string apiBaseUrl;
    std::string webSocketBaseUrl;
    std::string authClientId;
    std::string authDomain;
    std::string authAudience;
    std::string testPlayersDomain;  // of their e-mail addresses
    std::string urlScheme;
    std::string webHost;  // of the service's web site, to which shared links lead
    std::string termsOfServiceUrl;
    std::string privacyPolicyUrl;
    std::string riskwellClientId;
    std::string statsigSdkKey;
    std::string zendeskClientId;
    std::string zendeskAppId;
    std::string zendeskUrl;

 private:
    explicit Settings(CorvaneEnvironment environment);
};

// The settings of this process; the client replaces them when it starts.
Settings& settings();

}  // namespace corvane
