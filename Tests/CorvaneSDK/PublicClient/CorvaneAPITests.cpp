/*
 * Uses CorvaneAPI as a host would, against a test backend whose records can be read and changed
 * directly. The fixture signs ann in and keeps references to both players, a tournament and a
 * matchup, so a test can compare what the API returns with what the backend has booked. Work is
 * driven by finished, which waits for a result, and by advancing the main queue, which lets time
 * pass. The tests follow money through joining, staking, cancelling and winning, then turn to
 * refusals, sign-outs in the middle and lost answers.
 */
#include "CorvaneSDK/PublicClient/CorvaneAPI.hpp"

#include <gmock/gmock.h>

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Core/Models/LocationError.hpp"
#include "CorvaneSDK/Core/Services/AttemptBook.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Tests/Support/PlayingTest.hpp"

using namespace corvane;
using namespace testing;

namespace {

struct CorvaneAPITest : PlayingTest {
    // Order matters: the user service is resolved before the sign-in so that it is there to notice
    // it, and the API is made last, once the player's data have had time to load.
    CorvaneAPITest() {
        enterPlayingGround();
        user();
        signIn(ann);
        mainQueue().advance(5);
        api = make<CorvaneAPI>();
    }

    UserService& user() { return *container().resolve<UserService>(); }
    // Changing the backend's record isn't enough, because the client judges by its own copy. The
    // reload brings that up to date and costs one backend call, which OnlyThoseWhoMayPlayCan
    // counts on.
    void annIs(const std::string& accountStatus) {
        ann.accountStatus = accountStatus;
        finished(user().loadUser(ann.id));
    }
    // The variables of the latest call of that operation, or null when there was none.
    JSON sent(const std::string& operation) {
        const auto calls = world.backend.callsOf(operation);
        return calls.empty() ? JSON() : calls.back().variables;
    }
    // What the caller of a failed operation gets to read.
    template <class T>
    std::string refusal(Async<T> work) {
        try {
            finished(std::move(work));
        } catch (const std::exception& error) {
            return error.what();
        }
        // Success gives a text too, so a refusal that fails to come shows up as a plain mismatch.
        return "none";
    }

    standin::Player& ann =
        world.backend.add({.username = "ann", .phoneNumber = "+15551234567", .balance = 20});
    standin::Player& bob =
        world.backend.add({.username = "bob", .phoneNumber = "+15557654321", .balance = 20});
    // Needs bob's id and so has to stay below him: members are initialised in the order of their
    // declaration. His score of 3 is the one to beat.
    standin::Tournament& derby = world.backend.add(standin::Tournament{
        .title = "Derby", .buyIn = 5, .maxAttempts = 2, .entries = {{.playerId = bob.id, .score = 3}}});
    // Bob holds the first group and the second is empty, which leaves a side for an opponent to
    // accept.
    standin::Matchup& darts = world.backend.matchups.emplace_back(
        standin::Matchup{.creatorId = bob.id, .stake = 2.5_decimal, .groups = {{.playerIds = {bob.id}}, {}}});
    std::shared_ptr<CorvaneAPI> api;
};

// Taken from the errors themselves, so that the tests don't repeat their wording.
const std::string unverified = UserStateError(UserStateError::Kind::unverified).what();
const std::string notAllowed = UserStateError(UserStateError::Kind::notAllowed).what();

}  // namespace

TEST_F(CorvaneAPITest, AScoreMovesThePlayerUp) {
    const auto tournaments = finished(api->getRecommendedTournaments(false, 50));
    ASSERT_THAT(tournaments, ElementsAre(Field(&TournamentsMatchup::title, "Derby")));
    finished(api->joinTournament(tournaments[0].id));
    // The buy-in of 5 has left the 20 she started with.
    EXPECT_EQ(ann.balance, 15);

    const auto updated = finished(api->submitUserScore(7, derby.id, {{"gameId", "g1"}}, false));
    ASSERT_TRUE(updated);
    // Her 7 beats bob's 3.
    EXPECT_EQ(updated->place(CorvaneUser{.id = ann.id}), 1);
    EXPECT_EQ(updated->participants[0].score, "7");
    EXPECT_EQ(sent("UpdateUserScore")["params"]["metadataString"], R"({"gameId":"g1"})");
    // The answer to the score has to agree with what a fresh request gets, so the host needn't ask
    // again.
    EXPECT_EQ(finished(api->tournamentsMatchup(derby.id))->participants, updated->participants);
    // An unknown id is an empty result and not an error.
    EXPECT_EQ(finished(api->tournamentsMatchup(standin::newId())), std::nullopt);
}

// Also when there is still a packet that proves a place.
TEST_F(CorvaneAPITest, AScoreCountsOnlyWhereThePlayerCanBeFound) {
    userDefaults().remove("deviceLocation");
    // The location might still be held in memory, so the app starts anew, and the call below uses
    // an API made after that.
    restart();
    EXPECT_THROW(finished(make<CorvaneAPI>()->submitUserScore(7, derby.id, {}, false)), LocationError);
    // The refusal came before anything was sent.
    EXPECT_TRUE(world.backend.callsOf("UpdateUserScore").empty());
}

TEST_F(CorvaneAPITest, FriendsPlayForAStake) {
    const std::string id =
        finished(api->createRecreationalGame("DARTS", {.cashReward = 2.25_decimal}, PlayStyle::groupVsGroup));
    // 20 less the stake of 2.25.
    EXPECT_EQ(ann.balance, 17.75_decimal);
    std::vector<CorvaneMatchup::MatchupStatus> seen;
    const Task watching([&]() -> Async<> {
        auto updates = api->matchupUpdates(id);
        while (auto update = co_await updates.next()) seen.push_back(update->value()->status);
    });
    // Lets the watcher see the open matchup first; without this pause the first status seen might
    // already be the cancellation.
    mainQueue().advance(2);
    finished(api->cancelRecreationalGame(id));
    mainQueue().advance(2);
    // The stake of 2.25 has come back in full.
    EXPECT_EQ(ann.balance, 20);
    // Just the ends are compared, as the number of updates between them isn't fixed.
    EXPECT_EQ(seen.front(), CorvaneMatchup::MatchupStatus::open);
    EXPECT_EQ(seen.back(), CorvaneMatchup::MatchupStatus::canceledByOwner);
    EXPECT_EQ(refusal(api->cancelRecreationalGame(id)), "Could not cancel matchup. Please try again.");
    // The watcher writes into the local list, so it is stopped while that still exists.
    watching.cancel();

    const auto invited = finished(api->matchup(darts.id));
    // Group 1 is the empty side.
    finished(api->acceptVersusRecreationalGame(darts.id, invited->participantGroups[1].id));
    EXPECT_EQ(finished(api->matchup(darts.id))->currentUserWager(), 2.5_decimal);
    EXPECT_EQ(refusal(api->acceptFreeForAllRecreationalGame(darts.id)),
              "Could not accept matchup. Please try again.");
}

TEST_F(CorvaneAPITest, TheWinnersShareTheStakes) {
    const std::string id =
        finished(api->createRecreationalGame("DARTS", {.cashReward = 2.5_decimal}, PlayStyle::groupVsGroup));
    // Bob's part is written straight into the backend: he joins and the matchup is confirmed
    // without a client of his. His own balance is therefore not looked at.
    standin::Matchup& game = *world.backend.findMatchup(id);
    game.groups[1].playerIds = {bob.id};
    game.status = "CONFIRMED";

    auto graphQL = container().resolve<GraphQLAPI>();
    auto groups = finished(api->matchup(id))->participantGroups;
    // Puts ann into group 1, the one named as winner below. If the update of the groups were
    // ignored, bob would win there and ann's balance would not rise.
    std::swap(groups[0].participants, groups[1].participants);
    EXPECT_TRUE(finished(graphQL->mutation(UpdateRecreationalMatchupGroups{id, groups})));
    // The same outcome is sent twice: it is refused while the matchup is merely confirmed and
    // accepted once outcomes are pending.
    const EnterRecreationalMatchupOutcome outcome{id, false, groups[1].id};
    EXPECT_FALSE(finished(graphQL->mutation(outcome)));  // nobody has played yet
    EXPECT_TRUE(finished(graphQL->mutation(
        UpdateRecreationalMatchupStatus{id, false, CorvaneMatchup::MatchupStatus::pendingOutcomes})));
    EXPECT_TRUE(finished(graphQL->mutation(outcome)));

    // 17.5 were left after her stake, and the two stakes of 2.5 make 22.5.
    EXPECT_EQ(ann.balance, 22.5_decimal);
    const auto ended = finished(api->matchup(id));
    EXPECT_TRUE(ended->isClosed());
    EXPECT_EQ(ended->currentStanding(), WinState::win);
}

TEST_F(CorvaneAPITest, ARewardTakesThePlaceOfMoney) {
    // Without money, and with the client told of it, creating and accepting can succeed only
    // because a reward needs none.
    ann.balance = 0;
    finished(user().loadUser(ann.id));
    const CorvaneReward cup{.rewardId = "cup", .title = "Cup", .descriptor = "", .iconUrl = ""};
    finished(api->createRecreationalGame("DARTS", {.tenantReward = cup}, PlayStyle::freeForAll));
    const JSON created = sent("CreateRecreationalGame")["matchup_inputs"];
    EXPECT_EQ(created["reward_type"], "TENANT_REWARD");
    // Both fields have to be sent as an explicit null. For a field that is left out, find gives no
    // pointer and the check fails.
    for (const JSON* absent : {created.find("buy_in_amount"), created["tenant_reward"].find("disclaimer")})
        EXPECT_TRUE(absent && absent->isNull());

    // Turns bob's matchup into one for the same reward, in the very form the client has just sent.
    darts.stake = 0;
    darts.tenantReward = created["tenant_reward"];
    finished(api->acceptFreeForAllRecreationalGame(darts.id));
    EXPECT_EQ(sent("AcceptRecreationMatchup")["input"]["tenant_reward"]["intent_id"], "cup");
    EXPECT_TRUE(sent("AcceptRecreationMatchup")["input"]["group_id"].isNull());
}

TEST_F(CorvaneAPITest, OnlyThoseWhoMayPlayCan) {
    const auto create = [&](Decimal stake) {
        return api->createRecreationalGame("DARTS", {.cashReward = stake}, PlayStyle::groupVsGroup);
    };
    // One cent more than the 20 she has.
    EXPECT_EQ(refusal(create(20.01_decimal)), "Insufficient funds.");
    // The player has spent the money elsewhere, and only the backend knows.
    ann.balance = 1;
    // The client still believes in 20 and would allow both the 5 and the 2.5, so the refusal has
    // to rest on the 1 that the backend knows of.
    EXPECT_THROW(finished(api->joinTournament(derby.id)), UserStateError);
    EXPECT_THROW(finished(api->acceptVersusRecreationalGame(darts.id, darts.groups[1].id)), UserStateError);

    mainQueue().advance(5);  // what these attempts have set in motion comes to rest
    const size_t callsBefore = world.backend.calls.size();
    annIs("UNVERIFIED");
    // A stake of 1 is just covered by the balance, so it is the account's status that stops it.
    EXPECT_EQ(refusal(create(1)), unverified);
    EXPECT_EQ(refusal(api->tournamentsMatchup(derby.id)), unverified);
    annIs("SUSPENDED");
    EXPECT_EQ(refusal(api->joinTournament(derby.id)), notAllowed);
    EXPECT_EQ(refusal(api->submitUserScore(1, derby.id, {}, true)), notAllowed);
    // The two calls are the reloads in annIs; the four refused attempts have sent nothing.
    EXPECT_EQ(world.backend.calls.size(), callsBefore + 2);
}

// The host vouches for somebody, and somebody else signs in.
TEST_F(CorvaneAPITest, NobodyPaysForWhatWasAskedForBeforeTheyCame) {
    finished(auth()->signOut());
    api = make<CorvaneAPI>();
    // The host's word alone, a verified player with 100, would pass the checks of status and
    // funds. The empty id shows that nobody has signed in, and that has to be enough to refuse.
    user().prefill(
        {.id = "", .private_ = PrivateInfo{.balance = 100, .accountStatus = VerificationStatus::verified}});
    std::vector<std::string> refusals;
    // Each attempt runs as a task of its own and isn't waited for, so one that lingered for a
    // sign-in would still be there when bob comes.
    const auto ask = [&](auto work) {
        Task([&, work]() -> Async<> {
            try {
                co_await work();
            } catch (const std::exception& error) {
                refusals.push_back(error.what());
            }
        });
    };
    const RewardType dollar{.cashReward = 1};
    ask([&]() -> Async<> { co_await api->joinTournament(derby.id); });
    ask([&]() -> Async<> { co_await api->createRecreationalGame("DARTS", dollar, PlayStyle::groupVsGroup); });
    ask([&]() -> Async<> { co_await api->acceptVersusRecreationalGame(darts.id, darts.groups[1].id); });
    // Bob owns this matchup, so if the request waited for him it would go through and cancel it.
    ask([&]() -> Async<> { co_await api->cancelRecreationalGame(darts.id); });
    ask([&]() -> Async<> { co_await api->submitUserScore(9, derby.id, {}, true); });
    mainQueue().advance(5);
    EXPECT_EQ(refusals, std::vector<std::string>(5, "Please sign in first."));
    signIn(bob);
    // Long enough for a postponed attempt to show itself in bob's balance, score or matchup.
    mainQueue().advance(60);
    EXPECT_EQ(bob.balance, 20);
    EXPECT_EQ(derby.entryOf(bob.id)->score, 3);
    EXPECT_EQ(darts.status, "OPEN");
}

TEST_F(CorvaneAPITest, WhoeverLeavesInTheMiddleHasNothingBegun) {
    // Joining a tournament and accepting a matchup both have to stop at the same point.
    for (const bool isTournament : {true, false}) {
        // The previous round ended with a sign-out, so ann and the API are set up anew.
        signIn(ann);
        mainQueue().advance(5);
        api = make<CorvaneAPI>();
        world.backend.disturb("MatchupById", {.delay = 5});
        // The sign-out falls at 1, while the answer delayed by 5 is still outstanding. The attempt
        // must end as abandoned instead of going on to the payment.
        const auto leaving = mainQueue().timer(1, [this] { Task([this] { return auth()->signOut(); }); });
        EXPECT_THROW(finished(isTournament ? api->joinTournament(derby.id)
                                           : api->acceptVersusRecreationalGame(darts.id, darts.groups[1].id)),
                     Abandoned);
    }
}

TEST_F(CorvaneAPITest, NoEarlierRoundIsTakenForOneWhoseAnswerWasLost) {
    std::vector<MoneyResult> told;
    const auto news = container().resolve<AttemptBook>()->news.publisher().sink(
        [&](const AttemptBook::News& ending) { told.push_back(ending.result); });
    finished(api->joinTournament(derby.id));
    finished(api->submitUserScore(7, derby.id, {}, true));
    // The backend refuses the second round, and the answer saying so is lost on the way. The
    // client can't tell this from a success.
    world.backend.disturb("MatchupJoinPoolTournament", {.cut = true, .refusal = JSON::object({})});
    EXPECT_THROW(finished(api->joinTournament(derby.id)), NotKnownYet);
    mainQueue().advance(30);
    // The first round is on the backend's books and looks like a success. Taking it for the second
    // would send news of a payment that never happened; the balance shows that a single buy-in of
    // 5 was charged.
    EXPECT_THAT(told, IsEmpty());
    EXPECT_EQ(ann.balance, 15);
}

TEST_F(CorvaneAPITest, WhatTheBackendRefusesReachesTheHost) {
    // Ann hasn't joined in this test, and the backend's own sentence arrives unchanged.
    EXPECT_EQ(refusal(api->submitUserScore(1, derby.id, {}, false)), "Join the tournament first");
    // An error page isn't JSON, and the host still gets an APIError. The disturbance covers one
    // call, so the next request succeeds.
    world.backend.disturb("GetRecommendedPoolTournaments", {.status = 503, .body = "<html>"});
    EXPECT_THROW(finished(api->getRecommendedTournaments(false, 50)), APIError);
    EXPECT_EQ(finished(api->getRecommendedTournaments(false, 50)).size(), 1);
    EXPECT_THAT(world.backend.misunderstandings, IsEmpty());
}
