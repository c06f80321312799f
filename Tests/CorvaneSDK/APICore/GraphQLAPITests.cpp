#include <gmock/gmock.h>

#include <set>

#include "CorvaneSDK/APICore/GraphQLAPI/BaseGraphQLAPI.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/CorvaneLegacyAPI.hpp"
#include "GeneratedAPI/Operations.hpp"
#include "Platform/Async/Random.hpp"
#include "Platform/Network/TrustedRoots.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "StandIn/GraphQLSite.hpp"
#include "StandIn/InMemoryNetwork.hpp"
#include "StandIn/LoopbackServer.hpp"
#include "Tests/Platform/FreshProgram.hpp"

using namespace corvane;
using namespace GraphSchema;
using standin::Call;
using standin::Refusal;

namespace {

struct Session : AuthenticationService {
    Async<Tokens> refreshTokensIfNeeded() override {
        refreshes++;
        if (!currentTokens.value()) throw std::runtime_error("no credentials");
        if (renewed) currentTokens.send(std::exchange(renewed, std::nullopt));
        co_return *currentTokens.value();
    }
    void tokensWereRefused(const Tokens&) override {
        if (afterRefusal) renewed = std::exchange(afterRefusal, std::nullopt);
    }
    Async<> signOut(bool) override { co_return currentTokens.send(std::nullopt); }

    // Nobody signs in here.
    Async<Tokens> signInWithGoogle() override { throw Abandoned(); }
    Async<AppleSignIn> signInWithApple(AppleAuthorization) override { throw Abandoned(); }
    Async<Tokens> signInWithEmailPassword(std::string, std::string) override { throw Abandoned(); }
    Async<Tokens> signUpWithEmailPassword(std::string, std::string) override { throw Abandoned(); }
    Async<> startPasswordless(std::string) override { throw Abandoned(); }
    Async<Tokens> signInWithPasswordless(std::string, std::string) override { throw Abandoned(); }
    Async<> resetPassword(std::string) override { throw Abandoned(); }
    bool resumeWebLogin(const URL&) override { return false; }

    void signIn(const std::string& idToken) {
        currentTokens.send(Tokens{idToken, "access", "refresh", Date()});
    }

    std::optional<Tokens> renewed;       // what the next refresh brings
    std::optional<Tokens> afterRefusal;  // what it brings once a set was refused
    int refreshes = 0;
};

struct Backend : standin::GraphQLSite {
    std::string playerOf(const HTTPHeaders& headers) override {
        auto token = headers.find("Authorization");
        if (token == headers.end()) return "";
        if (refusedTokens.contains(token->second))
            throw Refusal("Could not verify JWT: JWTExpired", "invalid-jwt");
        return token->second;
    }
    std::set<std::string> refusedTokens;
};

struct SetContestToPublic {
    std::string contestId;

    auto operation() const { return SetContestToPublicMutation{.contestId = contestId}; }
    bool result(const SetContestToPublicMutation::Data& data) const {
        auto contest = data.updateContestsByPk();
        return contest && contest->id() == contestId;
    }
};

struct GraphQLAPITest : FreshProgram {
    GraphQLAPITest() {
        backend.on({"Locations"}, [this](const Call&) {
            return JSON::object({{"locations", JSON::array({JSON::object({{"display_name", place}})})}});
        });
        backend.on({"PreloadGetConfigurationData", "GetConfigurationData"}, [this](const Call&) {
            JSON row = JSON::object({{"id", "1"}, {"name", "PLACE"}, {"value", place}});
            return JSON::object({{"configuration", JSON::array({row})}});
        });
        backend.on({"SetContestToPublic"}, [](const Call& call) {
            return JSON::object({{"update_contests_by_pk", JSON::object({{"id", call["contestId"]}})}});
        });
        world->add("api.example.org", backend);
        useNetwork(world);
        setLogListener([this](const LogLine& line) { log += line.message + "\n"; });
    }
    ~GraphQLAPITest() override {
        setLogListener({});
        EXPECT_EQ(backend.misunderstandings, std::vector<std::string>());
    }

    std::shared_ptr<GraphQLAPI> api(bool requiresAuthentication,
                                    const std::string& host = "api.example.org") {
        container().add<LoggingService>(Scope::application,
                                        [] { return make<BaseLogging>(LoggingServiceLevel::debug); });
        BaseGraphQLAPI::Settings settings{
            .requiresAuthentication = requiresAuthentication,
            .apiBaseUrl = "https://" + host + "/v1/graphql",
            .webSocketBaseURL = "wss://" + host + "/v1/graphql",
            .sdkVersion = "5.1",
            .additionalHeaders = {{"deviceOS", "never"}, {"extra", "1"}},
        };
        return make<BaseGraphQLAPI>(settings, session);
    }

    std::string placeNow(const std::shared_ptr<GraphQLAPI>& api) {
        return finished(api->fetch(LocationsQuery{})).locations().at(0).displayName().value();
    }
    APIError errorOf(const std::shared_ptr<GraphQLAPI>& api) {
        try {
            finished(api->fetch(LocationsQuery{}));
        } catch (const APIError& error) {
            return error;
        }
        ADD_FAILURE() << "there was no error";
        return APIError("");
    }

    // Follows the configuration and notes each place that arrives.
    AnyCancellable follow(const std::shared_ptr<GraphQLAPI>& api) {
        return fetchPublisher(api, GetConfigurationDataSubscription{}, PreloadGetConfigurationDataQuery{})
            .sink([this](auto& result) {
                seen += result ? result.value().configuration().at(0).value() + " "
                               : result.error().errorDescription();
            });
    }
    void moveTo(const std::string& next) {
        place = next;
        backend.publish();
    }

    Backend backend;
    std::shared_ptr<standin::InMemoryNetwork> world = std::make_shared<standin::InMemoryNetwork>();
    std::shared_ptr<Session> session = make<Session>();
    std::string place = "Rome";
    std::string seen;
    std::string log;
};

TEST_F(GraphQLAPITest, EachRequestCarriesTheHeadersOfItsService) {
    auto open = api(false);
    EXPECT_EQ(placeNow(open), "Rome");
    HTTPHeaders expected{
        {"sdkVersion", "5.1"}, {"deviceOS", "iOS"}, {"extra", "1"}, {"Content-Type", "application/json"}};
    EXPECT_EQ(backend.calls.at(0).headers, expected);

    session->signIn("player");
    placeNow(api(true));
    expected["Authorization"] = "Bearer player";
    EXPECT_EQ(backend.calls.at(1).headers, expected);
}

TEST_F(GraphQLAPITest, APlayersFirstCallWaitsForTheSignIn) {
    auto mine = api(true);
    int answers = 0;
    for (int i = 0; i < 10; i++)
        Task<>([&]() -> Async<> {
            co_await mine->fetch(LocationsQuery{});
            answers++;
        });
    mainQueue().advance(60);
    EXPECT_EQ(backend.calls.size(), 0u);
    session->signIn("player");
    mainQueue().advance(1);
    EXPECT_EQ(answers, 10);
}

TEST_F(GraphQLAPITest, AChangeDoesntWaitForWhoeverComesNext) {
    auto mine = api(true);
    EXPECT_THROW(finished(mine->mutation(SetContestToPublic{"7"})), APIError);

    session->signIn("first");
    session->userId.send("ann");
    session->userId.send(std::nullopt);
    session->signIn("second");
    session->userId.send("bob");
    EXPECT_THROW(finished(mine->mutation(SetContestToPublic{"7"})), APIError) << "it was ann's";
    EXPECT_EQ(backend.calls.size(), 0u);
}

TEST_F(GraphQLAPITest, WithoutATokenNothingIsSentAndTheCallerHearsWhy) {
    session->signIn("player");
    auto mine = api(true);
    placeNow(mine);
    session->currentTokens.send(std::nullopt);
    auto error = errorOf(mine);
    EXPECT_EQ(error.kind(), APIError::Kind::custom);
    EXPECT_EQ(error.underlyingError(), "no credentials");
    EXPECT_EQ(backend.calls.size(), 1u);
}

TEST_F(GraphQLAPITest, ARequestWhoseTokenWasRefusedGoesOutOnceMoreWithANewOne) {
    session->signIn("old");
    auto mine = api(true);
    backend.refusedTokens = {"Bearer old"};
    session->afterRefusal = Tokens{"new", "", "", Date()};
    EXPECT_EQ(placeNow(mine), "Rome");
    backend.refusedTokens = {"Bearer new"};
    EXPECT_EQ(errorOf(mine).code(), "invalid-jwt");
}

TEST_F(GraphQLAPITest, AnAddressThatIsNoneFailsEachCallAtOnce) {
    auto broken = api(false, "");
    EXPECT_EQ(errorOf(broken).underlyingError(), "nil");
    EXPECT_EQ(errorOf(broken).underlyingError(), "nil");
}

TEST_F(GraphQLAPITest, AMutationGivesWhatItsRequestMakesOfTheAnswer) {
    auto open = api(false);
    EXPECT_TRUE(finished(open->mutation(SetContestToPublic{"7"})));
    backend.on({"SetContestToPublic"}, [](const Call&) { return JSON(); });
    EXPECT_FALSE(finished(open->mutation(SetContestToPublic{"7"})));
}

TEST_F(GraphQLAPITest, ACancelledCallerStillGetsTheAnswer) {
    auto open = api(false);
    bool isPublic = false;
    Task<> sending([&]() -> Async<> { isPublic = co_await open->mutation(SetContestToPublic{"7"}); });
    mainQueue().settle();
    sending.cancel();
    mainQueue().advance(1);
    EXPECT_TRUE(isPublic);
}

// The transport may neither repeat nor lose anything, whatever the connections do.
TEST_F(GraphQLAPITest, AThousandMutationsArriveOnceThoughEveryTenthAnswerIsLost) {
    auto open = api(false);
    int arrived = 0, answered = 0, failed = 0;
    backend.on({"SetContestToPublic"}, [&](const Call&) {
        if (++arrived % 10 == 0) backend.disturb("SetContestToPublic", {.cut = true});
        return JSON();
    });
    auto send = [&](int number) -> Async<> {
        SetContestToPublic request{std::to_string(number)};
        try {
            co_await open->mutation(request);
            answered++;
        } catch (const APIError&) {
            failed++;
        }
    };
    for (int i = 0; i < 1000; i++) Task<>([&, i] { return send(i); });
    mainQueue().advance(100);
    EXPECT_EQ(answered, 900);
    EXPECT_EQ(failed, 100);
    std::set<std::string> ids;
    for (auto& call : backend.calls) ids.insert(call["contestId"].toString());
    EXPECT_EQ(ids.size(), 1000u);
    EXPECT_EQ(backend.calls.size(), 1000u);
}

// --- What becomes of an answer ---

TEST(QueryResult, ErrorsWinOverDataAndDataOverTheRest) {
    struct Case {
        const char* answer;
        APIError::Kind kind;
        const char* description;
        std::optional<std::string> code;
    };
    using enum APIError::Kind;
    std::vector<Case> cases = {
        {R"({"data":{"locations":[]},"errors":[{"message":"a"},{"message":"b"}]})", graphQL, "a", {}},
        {R"({"data":{"locations":[]},"errors":[]})", graphQL, "Empty error array", {}},
        {R"({"errors":[{"message":"a","extensions":{"code":"invalid-jwt"}}]})", graphQL, "a", "invalid-jwt"},
        {R"({"errors":[{"message":"a","extensions":{"code":7,"errors":["x","y"]}}]})", graphQL, "x\n\ny",
         "7"},
        {R"({"errors":[{"extensions":{"errors":["","y"]}}]})", graphQL, "y", {}},
        {R"({"errors":[{"message":"a","extensions":{"errors":["x",1]}}]})", graphQL, "a", {}},
        {R"({"extensions":{"code":"start-failed"}})", graphQL, R"({"code":"start-failed"})", "start-failed"},
        {R"({"data":null})", noData, "No Data", {}},
        {R"({"data":{"locations":7}})",
         custom,
         "Hey! We're having some issues right now, please try back soon.",
         {}},
    };
    for (auto& each : cases) {
        auto result = queryResult(JSON::parse(each.answer), LocationsQuery::operation);
        ASSERT_FALSE(result) << each.answer;
        EXPECT_EQ(result.error().kind(), each.kind) << each.answer;
        EXPECT_EQ(result.error().errorDescription(), each.description) << each.answer;
        EXPECT_EQ(result.error().code(), each.code) << each.answer;
    }
    EXPECT_TRUE(
        queryResult(JSON::parse(R"({"data":{"locations":[]},"extensions":{}})"), LocationsQuery::operation));
}

TEST_F(GraphQLAPITest, ABlockedCountryIsToldSoAndOtherFailuresAskForPatience) {
    auto open = api(false);
    backend.disturb("Locations",
                    {.status = 403,
                     .body = "<p>The Amazon CloudFront distribution is configured to block access from "
                             "your country.</p>"});
    EXPECT_THAT(errorOf(open).errorDescription(),
                testing::StartsWith("This feature does not operate outside"));
    backend.disturb("Locations", {.status = 500, .body = "secret"});
    auto error = errorOf(open);
    EXPECT_THAT(error.errorDescription(), testing::StartsWith("Hey!"));
    EXPECT_EQ(error.underlyingError(), "The server answered with status 500");
}

TEST_F(GraphQLAPITest, TheLogShowsNeitherTokensNorBodies) {
    session->signIn("topsecret");
    place = "hidden";
    auto mine = api(true);
    auto following = follow(mine);
    placeNow(mine);
    session->signIn("topsecret2");
    mainQueue().advance(5);
    EXPECT_THAT(log, testing::HasSubstr("Locations 200"));
    EXPECT_THAT(log, testing::Not(testing::ContainsRegex("secret|hidden|Bearer")));
}

// --- Live data ---

TEST_F(GraphQLAPITest, AFollowerGetsTheQueryNowAndAfterEachChange) {
    auto open = api(false);
    auto following = follow(open);
    mainQueue().advance(5);
    seen = "";
    moveTo("Oslo");
    mainQueue().advance(1);
    moveTo("Bern");
    mainQueue().advance(1);
    EXPECT_EQ(seen, "Oslo Bern ");

    following.cancel();
    mainQueue().advance(1);
    EXPECT_EQ(backend.subscriberCount(), 0u);
    auto calls = backend.calls.size();
    moveTo("Rome");
    mainQueue().advance(10);
    EXPECT_EQ(seen, "Oslo Bern ");
    EXPECT_EQ(backend.calls.size(), calls);
}

TEST_F(GraphQLAPITest, AFailedFirstFetchIsSilentAndALaterOneIsToldUntilItArrives) {
    auto open = api(false);
    backend.disturb("PreloadGetConfigurationData", {.status = 500});
    auto following = follow(open);
    mainQueue().advance(5);
    EXPECT_EQ(seen, "Rome ");
    backend.disturb("PreloadGetConfigurationData", {.status = 500, .times = 3});
    moveTo("Oslo");
    mainQueue().advance(1);
    EXPECT_THAT(seen, testing::StartsWith("Rome Hey!"));
    const std::string told = seen;
    mainQueue().advance(10);
    EXPECT_EQ(seen, told + "Oslo ");
}

TEST_F(GraphQLAPITest, AHundredSubscriptionsSurviveARestartOfTheServer) {
    auto open = api(false);
    Cancellables following;
    for (int i = 0; i < 100; i++) follow(open).store(following);
    mainQueue().advance(5);
    EXPECT_EQ(backend.subscriberCount(), 100u);
    EXPECT_THAT(log, testing::HasSubstr("connection count over 50"));

    world->remove("api.example.org");
    mainQueue().advance(30);
    EXPECT_EQ(backend.subscriberCount(), 0u);
    world->add("api.example.org", backend);
    mainQueue().advance(2);
    EXPECT_EQ(backend.subscriberCount(), 100u);
    seen = "";
    moveTo("Oslo");
    mainQueue().advance(1);
    EXPECT_EQ(seen.size(), 100 * std::string("Oslo ").size());
}

TEST_F(GraphQLAPITest, ASilentServerIsLeftForANewConnection) {
    auto open = api(false);
    auto following = follow(open);
    mainQueue().advance(3);
    backend.muteWebSockets();
    mainQueue().advance(12);
    seen = "";
    moveTo("Oslo");
    mainQueue().advance(1);
    EXPECT_EQ(seen, "Oslo ");
}

TEST_F(GraphQLAPITest, TheWebSocketGoesWithItsPlayer) {
    session->signIn("first");
    auto mine = api(true);
    auto following = follow(mine);
    mainQueue().advance(5);
    EXPECT_EQ(backend.subscriberCount(), 1u);

    finished(session->signOut(true));
    mainQueue().advance(5);
    EXPECT_EQ(backend.subscriberCount(), 0u);

    session->signIn("second");
    mainQueue().advance(1.9);
    EXPECT_EQ(backend.subscriberCount(), 0u);
    mainQueue().advance(1);
    EXPECT_EQ(backend.subscriberCount(), 1u);
    EXPECT_EQ(backend.callsOf("GetConfigurationData").back().userId, "Bearer second");
}

TEST_F(GraphQLAPITest, WhatIsStillAtWorkForOnePlayerStaysSilentForTheNext) {
    session->signIn("first");
    session->userId.send("ann");
    auto mine = api(true);
    auto following = follow(mine);
    mainQueue().advance(5);
    EXPECT_EQ(backend.subscriberCount(), 1u);
    finished(session->signOut(true));
    session->signIn("second");
    session->userId.send("bob");
    mainQueue().advance(5);
    notificationCentre().post(Notification::sceneWillEnterForeground);
    mainQueue().advance(5);
    EXPECT_EQ(backend.subscriberCount(), 0u);
}

TEST_F(GraphQLAPITest, AnExpiredTokenIsRenewedAndTheSubscriptionGoesOn) {
    session->signIn("old");
    auto mine = api(true);
    auto following = follow(mine);
    mainQueue().advance(5);
    backend.refusedTokens = {"Bearer old"};
    session->renewed = Tokens{"new", "", "", Date()};
    backend.cutWebSockets();
    mainQueue().advance(10);
    EXPECT_EQ(backend.subscriberCount(), 1u);
    seen = "";
    moveTo("Oslo");
    mainQueue().advance(1);
    EXPECT_EQ(seen, "Oslo ");
}

// The clock says that the token is good; the server has another opinion, and says it once to each connection.
TEST_F(GraphQLAPITest, ATokenThatTheWebSocketWasRefusedForIsRenewed) {
    session->signIn("old");
    auto mine = api(true);
    auto following = follow(mine);
    mainQueue().advance(5);
    backend.refusedTokens = {"Bearer old"};
    session->afterRefusal = Tokens{"new", "", "", Date()};
    backend.cutWebSockets();
    mainQueue().advance(10);
    EXPECT_EQ(backend.subscriberCount(), 1u);

    // New tokens don't help against everything, and nobody asks for them without end.
    backend.refusedTokens = {"Bearer new", "Bearer newer", "Bearer newest"};
    session->afterRefusal = Tokens{"newer", "", "", Date()};
    backend.cutWebSockets();
    mainQueue().advance(10);
    session->afterRefusal = Tokens{"newest", "", "", Date()};
    mainQueue().advance(60);
    EXPECT_EQ(session->currentTokens.value()->idToken, "newer");
    backend.refusedTokens = {};
    mainQueue().advance(10);
    EXPECT_EQ(backend.subscriberCount(), 1u);
}

TEST_F(GraphQLAPITest, ASubscriptionThatTheServerEndsStartsAgainWithTheNextConnection) {
    auto open = api(false);
    auto following = follow(open);
    mainQueue().advance(5);
    backend.endSubscriptions();
    mainQueue().advance(5);
    EXPECT_EQ(backend.subscriberCount(), 0u);
    backend.cutWebSockets();
    mainQueue().advance(5);
    EXPECT_EQ(backend.subscriberCount(), 1u);
}

TEST_F(GraphQLAPITest, NoMessageOvertakesALongOne) {
    auto open = api(false);
    auto events = publisherOf<Result<GetConfigurationDataSubscription::Data, APIError>>(
        [&] { return open->subscriptionStream(GetConfigurationDataSubscription{}); });
    auto following = events.sink([this](const auto& event) {
        const std::string value = event.value().configuration().at(0).value();
        seen += value.size() > 100 ? "long " : value + " ";
    });
    mainQueue().advance(5);
    std::string expected = seen;
    for (int i = 0; i < 20; ++i) {
        moveTo(std::string(100'000, 'x'));
        moveTo("Oslo");
        expected += "long Oslo ";
    }
    mainQueue().advance(1);
    EXPECT_EQ(seen, expected);
}

TEST_F(GraphQLAPITest, InTheBackgroundBothServicesAreQuiet) {
    session->signIn("player");
    auto mine = api(true), open = api(false);
    auto one = follow(mine), two = follow(open);
    mainQueue().advance(5);
    EXPECT_EQ(backend.subscriberCount(), 2u);
    notificationCentre().post(Notification::sceneDidEnterBackground);
    mainQueue().advance(60);
    EXPECT_EQ(backend.subscriberCount(), 0u);
    session->refreshes = 0;
    notificationCentre().post(Notification::sceneWillEnterForeground);
    mainQueue().settle();
    EXPECT_EQ(session->refreshes, 1);
    mainQueue().advance(1);
    EXPECT_EQ(backend.subscriberCount(), 2u);
}

TEST_F(GraphQLAPITest, ASubscriptionThatCouldntStartIsAskedForAgain) {
    auto open = api(false);
    int refused = 0;
    auto answers = [&](const Call&) -> JSON {
        if (refused++ < 3) throw Refusal("not now", "start-failed");
        return JSON();
    };
    backend.on({"GetConfigurationData"}, answers);
    auto events = open->subscriptionStream(GetConfigurationDataSubscription{});
    auto first = [&]() -> Async<bool> { co_return (co_await events.next()).value().succeeded(); };
    EXPECT_TRUE(finished(first()));
    EXPECT_EQ(refused, 4);
    EXPECT_EQ(backend.subscriberCount(), 1u);
}

TEST_F(GraphQLAPITest, AStreamKeepsNeitherAPlayersServiceNorItsWebSocketAlive) {
    session->signIn("player");
    auto mine = api(true);
    auto events = mine->subscriptionFiringQuery(LegacySubscriptionFiringQuery{
        GetConfigurationDataSubscription{}, PreloadGetConfigurationDataQuery{}});
    mainQueue().advance(5);
    EXPECT_EQ(backend.subscriberCount(), 1u);
    std::weak_ptr gone = mine;
    mine.reset();
    mainQueue().advance(5);
    EXPECT_TRUE(gone.expired());
    EXPECT_EQ(backend.subscriberCount(), 0u);
}

TEST_F(GraphQLAPITest, OlderCodeGetsItsConfigurationAndItsUploadAddress) {
    container().add<GraphQLAPI>(Scope::application, "noAuth", [this] { return api(false); });
    session->signIn("player");
    container().add<GraphQLAPI>(Scope::signIn, [this] { return api(true); });

    std::vector<ConfigurationData> entries;
    auto configuration = CorvaneLegacyAPI().configurationPublisher(false).sink(
        [&](auto& result) { entries = result.value(); });
    std::string upload;
    backend.on({"CreatePresignedUploadPost"}, [](const Call&) { return JSON(); });
    auto none = CorvaneLegacyAPI().createPresignedUploadPost();
    mainQueue().advance(1);
    EXPECT_EQ(entries, (std::vector<ConfigurationData>{{"1", "PLACE", "Rome"}}));
    EXPECT_EQ(backend.callsOf("CreatePresignedUploadPost").size(), 1u);
    auto late = none.sink([&](auto& result) { upload = result.error().errorDescription(); });
    EXPECT_EQ(upload, "No Data for S3Upload Post");
}

// Everything that chance has a hand in, twice.
TEST_F(GraphQLAPITest, ARunIsTheSameForTheSameSeed) {
    auto life = [this](std::uint64_t seed) {
        startAgain();
        randomSource().seed(seed);
        useNetwork(world);
        backend.calls.clear();
        std::string story;
        setLogListener(
            [&](const LogLine& line) { story += std::to_string(mainQueue().now()) + line.message + "\n"; });
        session->signIn("player");
        auto mine = api(true), open = api(false);
        Cancellables following;
        for (int i = 0; i < 20; i++) {
            follow(i % 2 ? mine : open).store(following);
            backend.disturb("PreloadGetConfigurationData",
                            {.delay = randomSource().unit(), .cut = i % 3 == 0});
            mainQueue().advance(randomSource().unit());
            if (i % 5 == 0) backend.cutWebSockets();
        }
        for (auto next : {"Oslo", "Bern", "Rome"}) {
            moveTo(next);
            mainQueue().advance(1);
        }
        following.clear();
        mine.reset();
        open.reset();
        mainQueue().advance(1);
        return story + std::exchange(seen, "");
    };
    auto first = life(1);
    EXPECT_EQ(first, life(1));
    EXPECT_NE(first, life(2));
}

// The same road over real sockets: TLS, framing, reconnection.
TEST_F(GraphQLAPITest, OverSocketsItGoesTheSameWay) {
    restartProcess();
    standin::CertificateAuthority authority;
    trustedRoots().add(authority.rootCertificate());
    auto identity = authority.identityFor("localhost");
    std::optional<standin::LoopbackServer> server(std::in_place, backend, identity);
    auto open = api(false, server->host());
    EXPECT_EQ(placeNow(open), "Rome");
    Cancellables following;
    for (int i = 0; i < 20; i++) follow(open).store(following);
    // Everyone asks once at first, and again with each subscription and each change.
    auto everyoneHeard = [&](int times) {
        return mainQueue().runUntil([&] { return seen.size() == 20 * times * std::string("Rome ").size(); });
    };
    EXPECT_TRUE(everyoneHeard(2));

    auto port = server->port();
    server.reset();
    EXPECT_EQ(backend.subscriberCount(), 0u);
    server.emplace(backend, identity, port);
    EXPECT_TRUE(everyoneHeard(3));
    moveTo("Oslo");
    EXPECT_TRUE(everyoneHeard(4));
}

}  // namespace
