/*
 * Checks how subscriptions behave over time: a follower gets the result of a query and a fresh one
 * after each change, while connections break, tokens expire, players come and go and the app moves
 * to the background. A typical test follows, advances a few seconds until the subscription stands,
 * disturbs the backend or the session and then changes the place with moveTo. What the followers
 * received is in seen, and backend.subscriberCount() tells how many subscriptions the server still
 * has. The length of each advance is part of the check, as it limits how long recovery may take.
 */
#include <gmock/gmock.h>

#include "GeneratedAPI/GetConfigurationDataSubscription.hpp"
#include "GeneratedAPI/PreloadGetConfigurationDataQuery.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Tests/CorvaneSDK/APICore/GraphQLAPITest.hpp"

using namespace corvane;
using namespace GraphSchema;
using standin::Call;
using standin::Refusal;

namespace {

TEST_F(GraphQLAPITest, AFollowerGetsTheQueryNowAndAfterEachChange) {
    auto open = api(false);
    auto following = follow(open);
    mainQueue().advance(5);
    // The start alone delivers Rome more than once, so it is cleared away before the changes are
    // counted.
    seen = "";
    moveTo("Oslo");
    mainQueue().advance(1);
    moveTo("Bern");
    mainQueue().advance(1);
    EXPECT_EQ(seen, "Oslo Bern ");

    following.cancel();
    mainQueue().advance(1);
    EXPECT_EQ(backend.subscriberCount(), 0u);
    // Counted after the cancellation has taken effect: from here on a change may cause neither a
    // delivery nor a query.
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
    // The failed first fetch leaves no trace. The single Rome comes from the fetch that follows
    // once the subscription has started.
    EXPECT_EQ(seen, "Rome ");
    // Now a value has been delivered, so the failure is told. The fetch is repeated until it gets
    // through, and after the first second nothing but "Oslo " is added to what was told.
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

    // For thirty seconds the host doesn't exist. The attempts must go on all that time, and the
    // pause between them must stay short enough for all hundred to be back two seconds after the
    // host returns.
    world->remove("api.example.org");
    mainQueue().advance(30);
    EXPECT_EQ(backend.subscriberCount(), 0u);
    world->add("api.example.org", backend);
    mainQueue().advance(2);
    EXPECT_EQ(backend.subscriberCount(), 100u);
    seen = "";
    moveTo("Oslo");
    mainQueue().advance(1);
    // One answer of five characters for each follower makes 500.
    EXPECT_EQ(seen.size(), 100 * std::string("Oslo ").size());
}

TEST_F(GraphQLAPITest, ASilentServerIsLeftForANewConnection) {
    auto open = api(false);
    auto following = follow(open);
    mainQueue().advance(3);
    // The server falls silent, and the client has to conclude from the silence alone, within
    // twelve seconds, that it needs another connection.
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
    // The two checks enclose the pause before the next player's connection: nothing after 1.9
    // seconds, a subscription after 2.9.
    mainQueue().advance(1.9);
    EXPECT_EQ(backend.subscriberCount(), 0u);
    mainQueue().advance(1);
    EXPECT_EQ(backend.subscriberCount(), 1u);
    // The last call has to carry the second player's token; a connection that survived the change
    // would still show the first.
    EXPECT_EQ(backend.callsOf("GetConfigurationData").back().userId, "Bearer second");
}

TEST_F(GraphQLAPITest, WhoeverStillWaitsWhenThePlayerLeavesIsTold) {
    session->signIn("first");
    session->userId.send("ann");
    auto mine = api(true);
    mainQueue().advance(1);
    // The host goes before anything is followed, so the follower is left waiting without a value.
    // It hears nothing of the failed attempts, but it must hear that the player left, or it would
    // wait forever.
    world->remove("api.example.org");
    auto following = follow(mine);
    mainQueue().advance(5);
    EXPECT_EQ(seen, "");
    session->userId.send(std::nullopt);
    mainQueue().advance(2);
    EXPECT_EQ(seen, "The player has signed out.");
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
    // Coming to the foreground makes services connect again, as a later test shows. One that
    // belonged to ann must not do so in bob's time.
    notificationCentre().post(Notification::sceneWillEnterForeground);
    mainQueue().advance(5);
    EXPECT_EQ(backend.subscriberCount(), 0u);

    // Also when the first one is back: what they open then has a service of its own.
    session->signIn("third");
    session->userId.send("ann");
    mainQueue().advance(5);
    EXPECT_EQ(backend.subscriberCount(), 0u);
}

TEST_F(GraphQLAPITest, AnExpiredTokenIsRenewedAndTheSubscriptionGoesOn) {
    session->signIn("old");
    auto mine = api(true);
    auto following = follow(mine);
    mainQueue().advance(5);
    // The open connection was accepted with the old token, so the refusal matters only for the
    // next one. That is why the web sockets are cut here.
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
    // Traced through: new is refused and replaced by newer, which is refused too. For the next
    // minute newest lies ready, but nobody asks for it, so the token is still newer. Once the
    // server accepts it, the attempts that went on meanwhile succeed.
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
    // Ends the subscriptions but not the connection. Five seconds later nothing has been asked for
    // again; only the cut below brings a new connection and the subscription with it.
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
        // Long values are noted as one word, which keeps the comparison readable.
        const std::string value = event.value().configuration().at(0).value();
        seen += value.size() > 100 ? "long " : value + " ";
    });
    mainQueue().advance(5);
    std::string expected = seen;
    // Each long value of 100,000 characters is followed at once by a short one. If the short
    // message could be handled while the long one is still being worked on, the order in seen
    // would be reversed somewhere in these twenty rounds.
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
    // Two services wake up but the tokens are asked for once, and that before any time passes; the
    // subscriptions follow within a second.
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
        // The counter is 0, 1 and 2 for the refused calls and the fourth is answered, which leaves
        // it at 4.
        if (refused++ < 3) throw Refusal("not now", "start-failed");
        return JSON();
    };
    backend.on({"GetConfigurationData"}, answers);
    auto events = open->subscriptionStream(GetConfigurationDataSubscription{});
    // Reads just the first element of the stream. It must be a success, so the three refusals were
    // dealt with inside and never reached the reader.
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
    // events stays in scope to the end of the test. The weak pointer expires only if the stream
    // holds no owning reference to the service.
    std::weak_ptr gone = mine;
    mine.reset();
    mainQueue().advance(5);
    EXPECT_TRUE(gone.expired());
    EXPECT_EQ(backend.subscriberCount(), 0u);
}

}  // namespace
