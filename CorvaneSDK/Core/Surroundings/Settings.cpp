/*
 * Gathers the settings of the process from environment variables, the host's bundle and the SDK's
 * own bundle. The environment is settled first, because it decides which of the SDK's entries
 * apply; then each named setting is looked up. When the host passes overrides, this whole lookup
 * still runs for their environment, and their values are then written over its results.
 */
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"

#include <cstdlib>

#include "Platform/Async/Process.hpp"
#include "Platform/Storage/Bundle.hpp"

namespace corvane {

namespace {

const Bundle& sdkBundle() {
    struct SDKBundle {
        Bundle bundle{resourceFolder() / "CorvaneSDK"};
    };
    return process().part<SDKBundle>().bundle;
}

// Tells apart the entries for each backend in the SDK's own bundle. An environment not listed here
// uses the plain names.
std::string prefix(CorvaneEnvironment environment) {
    switch (environment) {
        case CorvaneEnvironment::sandbox:
            return "SANDBOX_";
        case CorvaneEnvironment::staging:
            return "STG_";
        case CorvaneEnvironment::develop:
            return "DEV_";
        case CorvaneEnvironment::dev2:
            return "DEV2_";
        default:
            return "";
    }
}

// The first source that has a text wins, even an empty one. For API_BASE_URL in staging the order
// is: the variable CORVANE_API_BASE_URL, the same key in the host's bundle, then STG_API_BASE_URL
// and API_BASE_URL in the SDK's own.
std::string lookUp(const std::string& name, CorvaneEnvironment environment) {
    // To try the program against another backend, without touching its files.
    if (const char* chosen = std::getenv(("CORVANE_" + name).c_str())) return chosen;

    const JSON& own = sdkBundle().information();
    for (const JSON* value :
         {&mainBundle().information()["CORVANE_" + name], &own[prefix(environment) + name], &own[name]})
        if (auto text = value->string()) return *text;
    return "";
}

// The environment isn't known yet while its own name is looked up, so unknown is passed, which
// adds no prefix. A missing or unfamiliar name gives unknown as well.
CorvaneEnvironment bundledEnvironment() {
    return fromRawValue<CorvaneEnvironment>(lookUp("ENVIRONMENT", CorvaneEnvironment::unknown))
        .value_or(CorvaneEnvironment::unknown);
}

}  // namespace

Settings::Settings() : Settings(bundledEnvironment()) {}

Settings::Settings(CorvaneEnvironment current) : environment(current) {
    struct Setting {
        const char* name;
        std::string Settings::* field;
    };
    // Pairs each name with the field it fills. A new text setting needs a line here, or it stays
    // empty.
    static constexpr Setting all[] = {
        {"SDK_VERSION", &Settings::sdkVersion},
        {"API_BASE_URL", &Settings::apiBaseUrl},
        {"WEB_SOCKET_BASE_URL", &Settings::webSocketBaseUrl},
        {"AUTH_CLIENT_ID", &Settings::authClientId},
        {"AUTH_DOMAIN", &Settings::authDomain},
        {"AUTH_AUDIENCE", &Settings::authAudience},
        {"TEST_PLAYERS_DOMAIN", &Settings::testPlayersDomain},
        {"URL_SCHEME", &Settings::urlScheme},
        {"WEB_HOST", &Settings::webHost},
        {"TERMS_OF_SERVICE_URL", &Settings::termsOfServiceUrl},
        {"PRIVACY_POLICY_URL", &Settings::privacyPolicyUrl},
        {"RISKWELL_CLIENT_ID", &Settings::riskwellClientId},
        {"STATSIG_SDK_KEY", &Settings::statsigSdkKey},
        {"ZENDESK_CLIENT_ID", &Settings::zendeskClientId},
        {"ZENDESK_APP_ID", &Settings::zendeskAppId},
        {"ZENDESK_URL", &Settings::zendeskUrl},
    };
    for (const auto& [name, field] : all) this->*field = lookUp(name, environment);
}

Settings::Settings(const CorvaneEnvironmentOverrides& overrides) : Settings(overrides.environment) {
    std::string host = overrides.apiURL;
    for (const std::string part : {"http://", "https://", "/v1/graphql"})
        for (size_t at; (at = host.find(part)) != std::string::npos;) host.erase(at, part.size());
    apiBaseUrl = "https://" + host + "/v1/graphql";
    webSocketBaseUrl = "wss://" + host + "/v1/graphql";
    authClientId = overrides.apiKey;
    urlScheme = overrides.urlScheme;
    if (overrides.merchantID != "") merchantID = overrides.merchantID;
    locationId = overrides.locationId;
    logLevel = overrides.logLevel;
}

Settings& settings() {
    return process().part<Settings>();
}

}  // namespace corvane
