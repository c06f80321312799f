#include "CorvaneSDK/APICore/GraphQLAPI/UserRequests.hpp"
#include "CorvaneSDK/Core/Services/BiometricService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/PublicClient/CorvaneLogging.hpp"
#include "Platform/Network/NetworkService.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Tests/Support/AccountWithPassword.hpp"
#include "Tests/Support/PlayingTest.hpp"

namespace corvane {

namespace {

struct ServicesTest : PlayingTest {
    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
};

TEST_F(ServicesTest, LogsWhatItsLevelAllowsToOneListener) {
    std::string program, host;
    setLogListener([&](const LogLine& line) { program += line.message; });
    const auto logAll = [](LoggingServiceLevel level) {
        BaseLogging log(level);
        log.info("i", "x");
        log.debug("d", "x");
        log.errorBreadcrumb("b", "x");
        log.error("e", "x", {});
    };
    // None lets nothing through, error only "e", and debug all four, which together make "eidbe".
    // The breadcrumb "b" needs the debug level although its name speaks of an error.
    for (auto level : {LoggingServiceLevel::none, LoggingServiceLevel::error, LoggingServiceLevel::debug})
        logAll(level);
    EXPECT_EQ(program, "eidbe");

    program.clear();
    // There is one listener at a time: registering the next one drops this one, which fails the
    // test if it is ever called.
    CorvaneLogging::registerLogListener([&](const Log&) { ADD_FAILURE() << "was replaced"; });
    CorvaneLogging::registerLogListener([&](const Log& line) {
        // The mark shows which lines carry the error level. In "idbe!" it is the last one alone,
        // so a breadcrumb doesn't.
        host += line.message + (line.level == LoggingServiceLevel::error ? "!" : "");
    });
    logAll(LoggingServiceLevel::debug);
    EXPECT_EQ(host, "idbe!");
    // As long as the host listens, the program's own listener gets nothing.
    EXPECT_EQ(program, "");

    // An empty listener gives the lines back to the program's own one, which was never removed.
    CorvaneLogging::registerLogListener({});
    logAll(LoggingServiceLevel::debug);
    EXPECT_EQ(host, "idbe!");
    EXPECT_EQ(program, "idbe");
}

TEST_F(ServicesTest, SettingsComeFromTheHostThenFromTheSDKForItsEnvironment) {
    const auto host = folder / "Host";
    std::filesystem::create_directories(host);
    replaceFile(host / "Info.plist",
                "<plist version=\"1.0\"><dict><key>CORVANE_TERMS_OF_SERVICE_URL</key>"
                "<string>https://host.example.org/terms</string></dict></plist>");
    setMainBundle(Bundle(host));
    // A bare host name gets the scheme and the path added, while a full address stays as it is.
    // Both must end in the same pair of addresses.
    for (const char* address : {"api.example.org", "https://api.example.org/v1/graphql"}) {
        Settings known(CorvaneEnvironmentOverrides{.apiURL = address,
                                                   .apiKey = "key",
                                                   .environment = CorvaneEnvironment::sandbox,
                                                   .urlScheme = "game"});
        EXPECT_EQ(known.apiBaseUrl, "https://api.example.org/v1/graphql");
        EXPECT_EQ(known.webSocketBaseUrl, "wss://api.example.org/v1/graphql");
        EXPECT_EQ(known.authClientId, "key");
        // The overrides don't name the terms, so this comes from the host's Info.plist.
        EXPECT_EQ(known.termsOfServiceUrl, "https://host.example.org/terms");
        EXPECT_NE(known.sdkVersion, "");
        EXPECT_EQ(known.riskwellClientId, "");
    }
}

TEST_F(ServicesTest, NetworkStatusFollowsTheDevice) {
    auto network = container().resolve<NetworkService>();
    EXPECT_EQ(network->status(), NetworkService::Status::connected);
    world.network->goOffline();
    // The new status arrives by way of the main queue and can't be read before it has run.
    mainQueue().settle();
    EXPECT_EQ(network->status(), NetworkService::Status::disconnected);
    world.network->goOnline();
    mainQueue().settle();
    EXPECT_EQ(network->status(), NetworkService::Status::connected);
}

TEST_F(ServicesTest, AcceptingTheTermsCountsForTheDayThatTheBackendKeeps) {
    signIn(ann);
    auto api = container().resolve<GraphQLAPI>();
    EXPECT_TRUE(finished(api->mutation(UpdateTosAcceptTimestampMutation{ann.id, Date::now()})));
    world.backend.on({"UpdateTOSAcceptTimestamp"}, [&](const standin::Call&) {
        // The backend answers with a time one day back (86400 seconds) instead of the one sent.
        // The mutation goes by the time that was kept, and so yields false.
        JSON kept = JSON::object({{"tos_accept_timestamp", (Date::now() - 86400).toISO8601()}});
        JSON update = JSON::object({{"returning", JSON::object({{"private", kept}})}});
        return JSON::object({{"update_users_action", update}});
    });
    EXPECT_FALSE(finished(api->mutation(UpdateTosAcceptTimestampMutation{ann.id, Date::now()})));
}

// --- Confirmations ---

struct Owner : AuthenticationContext {
    BiometryType biometryType() const override { return BiometryType::faceID; }
    std::optional<LocalAuthenticationError> cannotEvaluate(AuthenticationPolicy) const override { return {}; }
    Async<bool> evaluate(AuthenticationPolicy, std::string) override {
        // Counted before the wait, so questions that end in an error are included.
        questions++;
        co_await sleepFor(2);
        // With 2, the first two questions fail and the third is answered. The count then falls
        // below zero, which still means that the app is in front.
        if (inBackground-- > 0)
            throw LocalAuthenticationError(LocalAuthenticationError::Code::notInteractive, "in background");
        co_return confirms;
    }
    bool confirms = true;
    int inBackground = 0;
    int questions = 0;
};

struct BiometricServiceTest : ServicesTest {
    BiometricServiceTest() {
        container().add<AuthenticationContext>(Scope::shared, [this] { return owner; });
    }
    // Returns nothing if the confirmation succeeded, otherwise the kind of refusal. Other
    // exceptions pass through and fail the test.
    std::optional<BiometricError::Kind> refusal() {
        try {
            finished(biometrics->authenticate());
            return {};
        } catch (const BiometricError& error) {
            return error.kind;
        }
    }
    std::shared_ptr<Owner> owner = std::make_shared<Owner>();
    // Members are initialized before the constructor's body runs, so this service is resolved
    // before the owner is registered. The tests rely on it looking for its context no earlier than
    // when it asks.
    std::shared_ptr<BiometricService> biometrics = container().resolve<BiometricService>();
};

TEST_F(BiometricServiceTest, OnlyAYesConfirms) {
    EXPECT_EQ(refusal(), std::nullopt);
    owner->confirms = false;
    EXPECT_EQ(refusal(), BiometricError::Kind::authenticationFailed);
}

TEST_F(BiometricServiceTest, AsksAllAtOnceAndAgainWhenTheAppIsBack) {
    owner->inBackground = 2;
    int confirmed = 0;
    for (int i = 0; i < 3; i++)
        Task([&]() -> Async<> {
            co_await biometrics->authenticate();
            confirmed++;
        });
    mainQueue().advance(5);
    EXPECT_EQ(confirmed, 0);
    mainQueue().advance(5);
    EXPECT_EQ(confirmed, 3);
    // Two questions fail in the background and the third gets the yes, each taking two seconds.
    // That is why nobody is confirmed after five seconds and all three are after ten. Had each
    // caller asked separately, there would be more than three questions.
    EXPECT_EQ(owner->questions, 3);
}

TEST_F(BiometricServiceTest, TheBackendCanExcuseATestUserButNotInProduction) {
    // The owner would say no, so a confirmation can only come from the override in the player's
    // profile.
    owner->confirms = false;
    ann.profile["testing_overrides"] = JSON::object({{"disableBiometrics", true}});
    container().resolve<UserService>();
    signIn(ann);
    mainQueue().advance(5);
    EXPECT_EQ(refusal(), std::nullopt);

    settings().environment = CorvaneEnvironment::production;
    ann.balance = 1;
    // Sends the player's record once more, now with the production environment set. The same
    // override must no longer help.
    world.backend.publish();
    mainQueue().advance(5);
    EXPECT_EQ(refusal(), BiometricError::Kind::authenticationFailed);
}

TEST_F(ServicesTest, WithoutAPasswordNothingIsConfirmed) {
    AccountWithPassword::signIn("");
    EXPECT_THROW(finished(container().resolve<BiometricService>()->authenticate()), BiometricError);
}

}  // namespace

}  // namespace corvane
