#include <gmock/gmock.h>

#include "CorvaneSDK/APICore/GraphQLAPI/SharingRequests.hpp"
#include "GeneratedAPI/LocationsQuery.hpp"
#include "Platform/Async/Random.hpp"
#include "Platform/Network/TrustedRoots.hpp"
#include "StandIn/LoopbackServer.hpp"
#include "Tests/CorvaneSDK/APICore/GraphQLAPITest.hpp"

using namespace corvane;
using namespace GraphSchema;
using standin::Call;

namespace {

TEST_F(GraphQLAPITest, EachRequestCarriesTheHeadersOfItsService) {
    auto open = api(false);
    EXPECT_EQ(placeNow(open), "Rome");
    // The whole map is compared, so a header too many fails the test just as a missing one does.
    // The open service sends no Authorization.
    HTTPHeaders expected{
        {"sdkVersion", "5.1"}, {"deviceOS", "iOS"}, {"extra", "1"}, {"Content-Type", "application/json"}};
    EXPECT_EQ(backend.calls.at(0).headers, expected);

    session->signIn("player");
    placeNow(api(true));
    // The player's service differs from the open one by this one header; everything else in
    // expected must stay as it was.
    expected["Authorization"] = "Bearer player";
    EXPECT_EQ(backend.calls.at(1).headers, expected);
}

TEST_F(GraphQLAPITest, APlayersFirstCallWaitsForTheSignIn) {
    auto mine = api(true);
    int answers = 0;
    // All ten fetches start while nobody is signed in. A minute later nothing has been sent and
    // none has given up, and one sign-in then has to release all ten, not just the first in line.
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
    // A mutation with no player throws, where the fetches of the test above wait. A change that
    // waited would be carried out for whoever signs in next.
    EXPECT_THROW(finished(mine->mutation(SetContestToPublic{"7"})), APIError);

    session->signIn("first");
    session->userId.send("ann");
    session->userId.send(std::nullopt);
    session->signIn("second");
    session->userId.send("bob");
    // The service was made before anyone signed in and became ann's with the first userId. Bob's
    // token is there by now, yet the service must not use it for a change.
    EXPECT_THROW(finished(mine->mutation(SetContestToPublic{"7"})), APIError) << "it was ann's";
    EXPECT_EQ(backend.calls.size(), 0u);
}

TEST_F(GraphQLAPITest, WithoutATokenNothingIsSentAndTheCallerHearsWhy) {
    session->signIn("player");
    auto mine = api(true);
    placeNow(mine);
    // The tokens vanish while the service stays the same. The earlier placeNow succeeded, so the
    // failure can only come from this, and the call count of 1 is that earlier request.
    session->currentTokens.send(std::nullopt);
    auto error = errorOf(mine);
    EXPECT_EQ(error.kind(), APIError::Kind::custom);
    EXPECT_EQ(error.underlyingError(), "no credentials");
    EXPECT_EQ(backend.calls.size(), 1u);
}

TEST_F(GraphQLAPITest, ARequestWhoseTokenWasRefusedGoesOutOnceMoreWithANewOne) {
    session->signIn("old");
    auto mine = api(true);
    // The first fetch goes out with old, is refused, gets new from afterRefusal and succeeds. In
    // the second, new is refused and the session has nothing better, so after one repetition the
    // caller gets the server's code instead of an endless loop.
    backend.refusedTokens = {"Bearer old"};
    session->afterRefusal = Tokens{"new", "", "", Date()};
    EXPECT_EQ(placeNow(mine), "Rome");
    backend.refusedTokens = {"Bearer new"};
    EXPECT_EQ(errorOf(mine).code(), "invalid-jwt");
}

TEST_F(GraphQLAPITest, AnAddressThatIsNoneFailsEachCallAtOnce) {
    auto broken = api(false, "");
    // Asked twice, because the second call must fail like the first and not wait for a connection
    // that never comes.
    EXPECT_EQ(errorOf(broken).underlyingError(), "nil");
    EXPECT_EQ(errorOf(broken).underlyingError(), "nil");
}

TEST_F(GraphQLAPITest, AMutationGivesWhatItsRequestMakesOfTheAnswer) {
    auto open = api(false);
    EXPECT_TRUE(finished(open->mutation(SetContestToPublic{"7"})));
    // An answer without the expected members is no error here: the request turns it into false.
    backend.on({"SetContestToPublic"}, [](const Call&) { return JSON(); });
    EXPECT_FALSE(finished(open->mutation(SetContestToPublic{"7"})));
}

TEST_F(GraphQLAPITest, ACancelledCallerStillGetsTheAnswer) {
    auto open = api(false);
    bool isPublic = false;
    Task<> sending([&]() -> Async<> { isPublic = co_await open->mutation(SetContestToPublic{"7"}); });
    mainQueue().settle();
    // By now settle has let the mutation start. The server may already have made the change, so
    // cancelling the task must not take the result away from the code that awaits it.
    sending.cancel();
    mainQueue().advance(1);
    EXPECT_TRUE(isPublic);
}

// The transport may neither repeat nor lose anything, whatever the connections do.
TEST_F(GraphQLAPITest, AThousandMutationsArriveOnceThoughEveryTenthAnswerIsLost) {
    auto open = api(false);
    int arrived = 0, answered = 0, failed = 0;
    backend.on({"SetContestToPublic"}, [&](const Call&) {
        // The request has arrived and been counted when its answer is cut off. The client can't
        // know that, so repeating would make the change twice; it has to report a failure. Of 1000
        // requests, numbers 10, 20 and so on up to 1000 are cut, which makes 100 failures.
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
    // i is captured by value because the loop may have moved on when the body runs; send then
    // keeps its own number in the coroutine.
    for (int i = 0; i < 1000; i++) Task<>([&, i] { return send(i); });
    mainQueue().advance(100);
    EXPECT_EQ(answered, 900);
    EXPECT_EQ(failed, 100);
    // Both counts are needed: a lost request would lower the number of different ids, a repeated
    // one would raise the number of calls.
    std::set<std::string> ids;
    for (auto& call : backend.calls) ids.insert(call["contestId"].toString());
    EXPECT_EQ(ids.size(), 1000u);
    EXPECT_EQ(backend.calls.size(), 1000u);
}

// --- What becomes of an answer ---

TEST(QueryResult, ErrorsWinOverDataAndDataOverTheRest) {
    // One answer of the server and the error that must come of it. code stays empty where the
    // answer names none.
    struct Case {
        const char* answer;
        APIError::Kind kind;
        const char* description;
        std::optional<std::string> code;
    };
    using enum APIError::Kind;
    // An errors member wins even beside data and even when it is an empty list. A list of texts
    // under extensions replaces the message: "x" and "y" are joined by a blank line, and the empty
    // text in ["","y"] is dropped. If the list is empty or holds something other than text, as in
    // ["x",1], the message counts again. A blank message gives the general apology, and a numeric
    // code 7 is read as "7".
    std::vector<Case> cases = {
        {R"({"data":{"locations":[]},"errors":[{"message":"a"},{"message":"b"}]})", graphQL, "a", {}},
        {R"({"data":{"locations":[]},"errors":[]})", graphQL, "Empty error array", {}},
        {R"({"errors":[{"message":"a","extensions":{"code":"invalid-jwt"}}]})", graphQL, "a", "invalid-jwt"},
        {R"({"errors":[{"message":"a","extensions":{"code":7,"errors":["x","y"]}}]})", graphQL, "x\n\ny",
         "7"},
        {R"({"errors":[{"extensions":{"errors":["","y"]}}]})", graphQL, "y", {}},
        {R"({"errors":[{"message":"a","extensions":{"errors":["x",1]}}]})", graphQL, "a", {}},
        {R"({"errors":[{"message":"a","extensions":{"errors":[]}}]})", graphQL, "a", {}},
        {R"({"errors":[{"message":" "}]})",
         graphQL,
         "Hey! We're having some issues right now, please try back soon.",
         {}},
        {R"({"extensions":{"code":"start-failed"}})", graphQL, R"({"code":"start-failed"})", "start-failed"},
        {R"({"data":null})", noData, "No Data", {}},
        {R"({"data":{"locations":7}})",
         custom,
         "Hey! We're having some issues right now, please try back soon.",
         {}},
    };
    for (auto& each : cases) {
        auto result = queryResult(JSON::parse(each.answer), LocationsQuery::operation);
        // ASSERT, since the lines below read error(), which a successful result doesn't have.
        ASSERT_FALSE(result) << each.answer;
        EXPECT_EQ(result.error().kind(), each.kind) << each.answer;
        EXPECT_EQ(result.error().errorDescription(), each.description) << each.answer;
        EXPECT_EQ(result.error().code(), each.code) << each.answer;
    }
    // Extensions count as an error only when there is no data beside them, as in the start-failed
    // case above.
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
    // The player reads a general text while the status stays available in underlyingError. The
    // exact comparison below also shows that the body isn't passed on there.
    backend.disturb("Locations", {.status = 500, .body = "secret"});
    auto error = errorOf(open);
    EXPECT_THAT(error.errorDescription(), testing::StartsWith("Hey!"));
    EXPECT_EQ(error.underlyingError(), "The server answered with status 500");
}

TEST_F(GraphQLAPITest, TheLogShowsNeitherTokensNorBodies) {
    session->signIn("topsecret");
    // The place becomes part of the answers, so a logged body would show this word. The tokens
    // contain "secret", which lets one expression look for both.
    place = "hidden";
    auto mine = api(true);
    auto following = follow(mine);
    placeNow(mine);
    session->signIn("topsecret2");
    mainQueue().advance(5);
    // Without this line an empty log would pass the check that follows.
    EXPECT_THAT(log, testing::HasSubstr("Locations 200"));
    EXPECT_THAT(log, testing::Not(testing::ContainsRegex("secret|hidden|Bearer")));
}

// --- The whole of it ---

TEST_F(GraphQLAPITest, OlderCodeGetsItsConfigurationAndItsUploadAddress) {
    // Both services are registered before CorvaneLegacyAPI is used, since it is handed no API
    // object.
    container().add<GraphQLAPI>(Scope::application, "noAuth", [this] { return api(false); });
    session->signIn("player");
    container().add<GraphQLAPI>(Scope::signIn, [this] { return api(true); });

    std::vector<ConfigurationData> entries;
    auto configuration = CorvaneLegacyAPI().configurationPublisher(false).sink(
        [&](auto& result) { entries = result.value(); });
    mainQueue().advance(1);
    EXPECT_EQ(entries, (std::vector<ConfigurationData>{{"1", "PLACE", "Rome"}}));

    // An answer without the upload data must reach the caller as an error, not as an empty
    // address.
    backend.on({"CreatePresignedUploadPost"}, [](const Call&) { return JSON(); });
    EXPECT_EQ(errorOf(CorvaneLegacyAPI().createPresignedUploadPost()).errorDescription(),
              "No Data for S3Upload Post");
}

// Everything that chance has a hand in, twice.
TEST_F(GraphQLAPITest, ARunIsTheSameForTheSameSeed) {
    // Plays one whole session and returns all that was logged, with its time, and all that
    // followers saw. Restart, seed and empty call list give each life the same beginning; anything
    // carried over would make the two runs of seed 1 differ.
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
            // Even rounds follow the open service, odd ones the player's. Delays and pauses are
            // drawn from the seeded source, every third round asks for a cut answer, and rounds 0,
            // 5, 10 and 15 also cut the web sockets.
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
        // Followers and services go before the last second passes, so what they log while closing
        // belongs to the story too.
        following.clear();
        mine.reset();
        open.reset();
        mainQueue().advance(1);
        return story + std::exchange(seen, "");
    };
    auto first = life(1);
    EXPECT_EQ(first, life(1));
    // A second seed has to change the story; otherwise the equality above would prove nothing
    // about chance.
    EXPECT_NE(first, life(2));
}

// The same road over real sockets: TLS, framing, reconnection.
TEST_F(GraphQLAPITest, OverSocketsItGoesTheSameWay) {
    restartProcess();
    standin::CertificateAuthority authority;
    // The server's certificate comes from an authority made for this test, so the TLS handshake
    // fails unless its root is known before the first connection.
    trustedRoots().add(authority.rootCertificate());
    auto identity = authority.identityFor("localhost");
    std::optional<standin::LoopbackServer> server(std::in_place, backend, identity);
    auto open = api(false, server->host());
    EXPECT_EQ(placeNow(open), "Rome");
    Cancellables following;
    for (int i = 0; i < 20; i++) follow(open).store(following);
    // Everyone asks once at first, and again with each subscription and each change.
    auto everyoneHeard = [&](int times) {
        // Compares lengths, counted from the start of the test: 20 followers with 5 characters
        // each time, so 200 after two times and 400 after four. This works for Oslo as well
        // because it is as long as Rome.
        return mainQueue().runUntil([&] { return seen.size() == 20 * times * std::string("Rome ").size(); });
    };
    EXPECT_TRUE(everyoneHeard(2));

    // The API object keeps the address it was made with, so the next server must listen on the
    // same port, which has to be read before the first one is destroyed.
    auto port = server->port();
    server.reset();
    EXPECT_EQ(backend.subscriberCount(), 0u);
    server.emplace(backend, identity, port);
    EXPECT_TRUE(everyoneHeard(3));
    moveTo("Oslo");
    EXPECT_TRUE(everyoneHeard(4));
}

}  // namespace
