/*
 * Looks at CorvaneClient from the host's side: the player it publishes, the profile data it takes,
 * and the scores, events and notifications it passes on. The fixture writes down each published
 * player by name, with "-" for nobody, and collects the log. Data given to configure fill the
 * forms at once, but are sent after a sign-in and only if they fit whoever signed in. Many tests
 * therefore start configure as a task, let time pass, and then sign somebody in or out.
 */
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"

#include <gmock/gmock.h>

#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Services/Log.hpp"
#include "Tests/Support/PlayingTest.hpp"

using testing::AnyOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace corvane {

namespace {

struct CorvaneClientTest : PlayingTest {
    // The client comes first because the subscription hangs on it. Subscribing delivers the
    // present state at once, which is why the lists of players below begin with "-".
    CorvaneClientTest() {
        startClient();
        setLogListener([this](const LogLine& line) { log += line.message + "\n"; });
        user = client->user.publisher().sink([this](const std::optional<SDKUser>& player) {
            players.push_back(player ? player->username.value_or("") : "-");
        });
    }
    // The listener writes into this fixture's log, so it has to go before the fixture does.
    ~CorvaneClientTest() override { setLogListener({}); }

    // Called again after a restart. The subscription made in the constructor isn't renewed here,
    // so players goes on following the first client.
    void startClient() {
        container().resolve<KeychainService>();  // the test's own, which survives restarts
        client = make<CorvaneClient>(CorvaneClientConfig{.environment = overrides()});
    }
    // Counts from the start of the test, so the expected numbers add up.
    size_t registrations() { return world.backend.callsOf("InsertUsersDevices").size(); }

    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    std::shared_ptr<CorvaneClient> client;
    std::vector<std::string> players;
    AnyCancellable user;
    std::string log;
};

TEST_F(CorvaneClientTest, TheHostSeesEachPlayerOnce) {
    signIn(ann);
    mainQueue().advance(5);
    // Loading the profile may change the player several times, yet the host hears of her once.
    EXPECT_THAT(players, ElementsAre("-", "ann"));
    finished(client->logout());
    signIn(bob);
    mainQueue().advance(5);
    // The sign-out comes through as a "-" of its own, so the host never sees one player turn
    // directly into the next.
    EXPECT_THAT(players, ElementsAre("-", "ann", "-", "bob"));
}

TEST_F(CorvaneClientTest, ADeviceIsRegisteredOnceForEachPlayer) {
    signIn(ann);
    mainQueue().advance(5);
    EXPECT_EQ(registrations(), 1u);
    restart();
    startClient();
    mainQueue().advance(5);
    // She is still signed in after the restart, and the registration is remembered.
    EXPECT_EQ(registrations(), 1u);

    // Who leaves before the answer has come leaves nothing behind.
    finished(auth()->signOut());
    // The answer takes 3 and she leaves after 1, so it arrives when she is gone.
    world.backend.disturb("InsertUsersDevices", {.delay = 3});
    signIn(ann);
    mainQueue().advance(1);
    finished(auth()->signOut());
    signIn(bob);
    mainQueue().advance(10);
    // Ann's first, ann's again after signing out, and bob's.
    ASSERT_EQ(registrations(), 3u);
    // The last one has to carry bob's id: ann's late answer must not count for him.
    EXPECT_EQ(world.backend.callsOf("InsertUsersDevices").back()["user_id"].text(), bob.id);
}

TEST_F(CorvaneClientTest, ScoresSubmittedAtOnceAllArriveAndOnlyForTheirPlayer) {
    enterPlayingGround();
    std::vector<std::string> ids;
    // Both players have an entry without a score in each tournament, so a score booked for the
    // wrong one would be seen.
    for (int i = 0; i < 12; i++)
        ids.push_back(world.backend.add({.title = "T", .entries = {{ann.id}, {bob.id}}}).id);
    auto score = [&](const std::string& id, const standin::Player& player) {
        return world.backend.findTournament(id)->entryOf(player.id)->score;
    };
    // Starts all twelve without waiting for any. The tasks outlive this call, so each holds its
    // own copy of the points, the id and the API.
    auto submitAll = [&](int64_t points) {
        for (const auto& id : ids)
            Task([=, api = client->api()]() -> Async<> {
                co_await api->submitUserScore(points, id, {}, false);
            });
    };

    signIn(ann);
    mainQueue().advance(2);
    submitAll(7);
    mainQueue().advance(5);
    for (const auto& id : ids) EXPECT_EQ(score(id, ann), 7);

    // The game goes on reporting while its player leaves and another comes.
    auto api = client->api();
    finished(client->logout());
    signIn(bob);
    mainQueue().advance(2);
    // This API was fetched while ann was playing. It has to fail now, since bob would otherwise be
    // given her 9.
    EXPECT_THROW(finished(api->submitUserScore(9, ids[0], {}, false)), APIError);
    EXPECT_EQ(score(ids[0], bob), std::nullopt);
    // Asks the client for its API again, and that one works for bob.
    submitAll(3);
    mainQueue().advance(5);
    for (const auto& id : ids) EXPECT_EQ(score(id, bob), 3);
}

TEST_F(CorvaneClientTest, WhatTheHostKnowsFillsTheFormsAndIsSentAfterTheSignIn) {
    // Known to the backend alone.
    ann.email = "ann@example.org";
    // The phone number shows that the data are ann's, and the empty email means that the host has
    // nothing to say about it.
    const SDKUser given{.username = "annie", .phoneNumber = ann.phoneNumber, .email = "", .firstName = "Ann"};
    std::optional<SDKUser> result;
    // Not waited for, because configure ends only after the sign-in further down.
    Task([&]() -> Async<> { result = co_await client->configure(given); });
    mainQueue().advance(1);
    const auto prefilled = container().resolve<UserService>()->currentUser.value();
    EXPECT_EQ(prefilled.username, "annie");
    EXPECT_EQ(prefilled.private_->firstName, "Ann");
    EXPECT_FALSE(result);

    signIn(ann);
    mainQueue().advance(5);
    ASSERT_TRUE(result);
    EXPECT_EQ(result->username, "annie");
    EXPECT_EQ(result->email, "ann@example.org") << "what the host leaves empty stays";
    EXPECT_EQ(players.back(), "annie");
    // A player's names don't belong in the log.
    EXPECT_THAT(log, Not(AnyOf(HasSubstr("annie"), HasSubstr("Ann"))));
    const size_t calls = world.backend.calls.size();
    // Hands back exactly what the client has published.
    finished(client->configure(*client->user()));
    EXPECT_EQ(world.backend.calls.size(), calls) << "what is known already isn't sent";
}

// A host may know its player long before they sign in here, and another one by then.
TEST_F(CorvaneClientTest, WhatTheHostKnowsOfOnePlayerIsntWrittenOverTheNext) {
    // How configure ends doesn't matter in this test, just what becomes of the players, so errors
    // are dropped. The pause lets each call get as far as waiting for a sign-in or an answer.
    const auto configure = [this](const SDKUser& given) {
        Task([=, this]() -> Async<> {
            try {
                co_await client->configure(given);
            } catch (const std::exception&) {
            }
        });
        mainQueue().advance(1);
    };
    configure({.username = "annie", .firstName = "Ann"});
    // Takes the place of the call before it, which names nobody in particular and must not reach
    // bob.
    configure({.username = "bobby", .phoneNumber = bob.phoneNumber, .firstName = "Bob"});
    signIn(bob);
    mainQueue().advance(5);
    EXPECT_EQ(bob.username, "bobby");
    // One update, so the data for "annie" were never sent.
    EXPECT_EQ(world.backend.callsOf("UpdateUserProfile").size(), 1u);
    finished(client->logout());

    // The phone number would fit bob, so it is the logout alone that keeps the name from him.
    configure({.username = "annie", .phoneNumber = bob.phoneNumber, .firstName = "Ann"});
    finished(client->logout());
    EXPECT_EQ(container().resolve<UserService>()->currentUser.value().username, "")
        << "fills no form any more";
    signIn(bob);
    mainQueue().advance(5);
    EXPECT_EQ(bob.username, "bobby") << "the host has signed that player out";
    EXPECT_EQ(players.back(), "bobby");

    // A copy of bob's profile with a new number, whose validation is still running when he signs
    // out. The late answer must not put his data back into the forms.
    SDKUser former = *client->user();
    world.backend.disturb("ValidatePhoneNumber", {.delay = 5});
    former.phoneNumber = "+15550002222";
    configure(former);
    finished(container().resolve<AuthenticationService>()->signOut());  // on the screen
    mainQueue().advance(10);
    EXPECT_EQ(container().resolve<UserService>()->currentUser.value().username, "")
        << "Bob's name is in the next one's forms";
    signIn(ann);
    mainQueue().advance(5);
    former.firstName = "Robert";
    // The copy still carries bob's id, so ann's profile has to stay as it is.
    configure(former);
    EXPECT_EQ(ann.username, "ann");
    EXPECT_EQ(players.back(), "ann");

    // Her update is still on its way when she leaves and bob signs in: only 3 of the 20 have
    // passed at the last check. The host must neither see her in the meantime nor miss bob.
    world.backend.disturb("UpdateUserProfile", {.delay = 20});
    configure({.username = "annie"});
    finished(container().resolve<AuthenticationService>()->signOut());
    EXPECT_FALSE(client->user()) << "the host takes them for signed in until the answer comes";
    signIn(bob);
    mainQueue().advance(2);
    EXPECT_EQ(players.back(), "bobby");
}

TEST_F(CorvaneClientTest, WhatTheHostKnowsReachesNobodyElse) {
    ann.email = "Ann@example.org";
    // Whoever signs in is ann, and the flag says whether the data count as hers. A number without
    // country code, an email in other letter case or the id alone will do; another's number or no
    // mark at all won't.
    const struct {
        SDKUser given;
        bool isAnn;
    } cases[] = {
        {{.username = "new", .phoneNumber = "(555) 123-4567"}, true},
        {{.username = "new", .email = "ann@example.org"}, true},
        {{.id = ann.id, .username = "new"}, true},
        {{.username = "new", .phoneNumber = bob.phoneNumber}, false},
        {{.username = "new"}, false},  // it may be anybody's
    };
    for (const auto& [given, isAnn] : cases) {
        // An earlier case may have renamed her, and the next must start from the same profile.
        ann.username = "ann";
        ann.phoneNumber = "+15551234567";
        // Stays empty if configure never ends, which fails the comparison for either flag.
        std::optional<bool> reached;
        Task([&, given = given]() -> Async<> {
            try {
                co_await client->configure(given);
                reached = true;
            } catch (const APIError&) {
                reached = false;
            }
        });
        mainQueue().advance(1);
        signIn(ann);
        mainQueue().advance(5);
        EXPECT_EQ(reached, isAnn);
        EXPECT_EQ(ann.username, isAnn ? "new" : "ann");
        EXPECT_EQ(players.back(), ann.username) << "the host hears of its player in any case";
        finished(client->logout());
    }

    bob.email = "bob@example.org";
    signIn(bob);
    mainQueue().advance(5);
    // With bob signed in, data without any mark are taken as his, though the same were refused
    // before a sign-in.
    EXPECT_EQ(finished(client->configure({.username = "rob"})).username, "rob") << "about who is there";
    // Ann's email marks the data as hers, so they are refused as a whole and bob keeps his name.
    EXPECT_THROW(finished(client->configure({.username = "ann", .email = ann.email})), APIError);
    EXPECT_EQ(bob.username, "rob");
}

TEST_F(CorvaneClientTest, NobodyWaitsForASignInThatTheHostHasGivenUp) {
    int abandoned = 0;
    // Nobody signs in during this test, so each call would wait for ever unless a newer one or a
    // logout ends it.
    auto configure = [&] {
        Task([&]() -> Async<> {
            try {
                co_await client->configure({.username = "annie"});
            } catch (const Abandoned&) {
                ++abandoned;
            }
        });
        mainQueue().advance(1);
    };
    configure();
    configure();
    EXPECT_EQ(abandoned, 1) << "the host has told of its player anew";
    finished(client->logout());
    mainQueue().advance(1);
    EXPECT_EQ(abandoned, 2);
}

TEST_F(CorvaneClientTest, AWrongPhoneNumberIsLeftOutAndNotLogged) {
    // Declares any number invalid, whatever was asked.
    world.backend.on({"ValidatePhoneNumber"}, [](const standin::Call&) {
        return JSON::object({{"validate_phone_number", JSON::object({{"is_valid", false}})}});
    });
    // Something is already waiting when the wrong number comes; it is given up for the newer call.
    Task([this]() -> Async<> {
        try {
            co_await client->configure({.username = "annie"});  // waits for the sign-in
        } catch (const Abandoned&) {
        }
    });
    // Fails without a sign-in, so the host learns of the wrong number at once.
    EXPECT_THROW(finished(client->configure({.username = "annie", .phoneNumber = "+15550009876"})), APIError);
    // The rest of the data is used all the same, and only the number is missing from the forms.
    const auto prefilled = container().resolve<UserService>()->currentUser.value();
    EXPECT_EQ(prefilled.username, "annie");
    EXPECT_EQ(prefilled.private_->phoneNumber, std::nullopt);
    // The last four digits are enough to recognise the number in the log; the longer part must not
    // appear.
    EXPECT_THAT(log, HasSubstr("9876"));
    EXPECT_THAT(log, Not(HasSubstr("5550009876")));

    signIn(ann);
    mainQueue().advance(5);
    EXPECT_THAT(players, ElementsAre("-", "ann")) << "the host hears of its player all the same";
}

TEST_F(CorvaneClientTest, EventsReachTheHost) {
    auto events = container().resolve<EventService>();
    events->event.send(Event{Event::Kind::tournamentJoined, "t1"});
    // An empty event after a real one must not wipe out what the host can read.
    events->event.send(std::nullopt);
    ASSERT_TRUE(client->event());
    EXPECT_EQ(client->event()->description(), "Tournament Joined. ID: t1");
}

TEST_F(CorvaneClientTest, NotificationsLeadToFlows) {
    // The same host name as in the links below.
    settings().webHost = "play.example.org";
    signIn(ann);
    auto flow = [&](const char* payload) { return client->handlePushNotification(JSON::parse(payload)); };
    const auto addFunds = CorvaneFlow{CorvaneFlow::addFunds};
    // The link is found in jsonBody, either under data or at the top. Directly under data it isn't
    // looked for, and a jsonBody that is a string instead of an object leads nowhere.
    EXPECT_EQ(flow(R"({"data":{"jsonBody":{"deeplink":"https://play.example.org/AddFunds"}}})"), addFunds);
    EXPECT_EQ(flow(R"({"jsonBody":{"deeplink":"https://play.example.org/AddFunds"}})"), addFunds);
    EXPECT_EQ(flow(R"({"data":{"deeplink":"https://play.example.org/AddFunds"}})"), std::nullopt);
    EXPECT_EQ(flow(R"({"data":{"jsonBody":"{}"}})"), std::nullopt);

    // The exchange returns the old value, so the first registration is turned down and the second
    // one taken.
    bool isTaken = false;
    world.backend.on({"InsertDeviceToken"}, [&](const standin::Call&) {
        return JSON::object(
            {{"insert_device_token", JSON::object({{"success", std::exchange(isTaken, true)}})}});
    });
    // Bytes are sent as two hex digits each, so 0x0a keeps its zero and the token reads "0aff".
    client->registerForPushNotifications({0x0a, 0xff});
    // Long enough for a third attempt to show, if success didn't end them.
    mainQueue().advance(100);
    const auto calls = world.backend.callsOf("InsertDeviceToken");
    ASSERT_EQ(calls.size(), 2u) << "once more when it wasn't taken";
    EXPECT_EQ(calls.back()["device_token"].text(), "0aff");

    finished(client->logout());
    signIn(bob);
    mainQueue().advance(5);
    // The host has not registered again: the client remembers the token and sends it for the next
    // player.
    EXPECT_EQ(world.backend.callsOf("InsertDeviceToken").back().userId, bob.id);
}

}  // namespace

}  // namespace corvane
