/*
 * Plays a lost game of darts again through the app's screens, against a simulated backend whose
 * records the tests then read. play() stores a finished matchup and opens its page as ann; a test
 * taps Rematch, confirms the stake or reward, and compares the screen with the calls, matchups and
 * notifications the backend has kept. Disturbances have to be set before the tap whose call they
 * are meant to hit. Notifications are cleared just before the moment under test, so that a count
 * tells what that moment alone has sent.
 */
#include <gmock/gmock.h>

#include "CorvaneSDK/Core/Screens/Funds/MoneyNews.hpp"
#include "CorvaneSDK/Core/Services/RewardsService.hpp"
#include "Tests/CorvaneSDK/Games/DartsTest.hpp"
#include "Tests/Support/GiftShop.hpp"

namespace corvane {

namespace {

// Ann has lost a game of darts to bob, and wants to play it again.
struct RematchTest : DartsTest {
    // The second group wins, so a matchup needs at least two groups, and the tests put bob into
    // the second. It is taken by value, so a const matchup can be played several times.
    void play(standin::Matchup played) {
        standin::Matchup& matchup = world.backend.matchups.emplace_back(std::move(played));
        world.backend.end(matchup, matchup.groups[1].id);
        open(ann, Screen::gypContestDetails(matchup.id));
    }
    // Right after play() this is the ended matchup, and after a confirmed rematch the new one.
    const standin::Matchup& latest() { return world.backend.matchups.back(); }

    standin::Player& cleo = player("cleo");
};

}  // namespace

TEST_F(RematchTest, TheSamePeoplePlayForTheSameStakeAgain) {
    play({.creatorId = bob.id,
          .stake = 5,
          .groups = {{.playerIds = {ann.id, cleo.id}}, {.playerIds = {bob.id}}}});
    const Decimal before = ann.balance;
    tapAndWait("Rematch");
    EXPECT_TRUE(shows("Everybody puts up $5. The others are asked to join.")) << outline();
    tapAndWait("REMATCH FOR $5");
    // play() was given bob as creator, so ann's id here proves that latest() is the new matchup
    // and not the old one.
    EXPECT_EQ(latest().creatorId, ann.id);
    EXPECT_EQ(latest().gameId, "DARTS");
    EXPECT_EQ(ann.balance, before - 5);
    EXPECT_TRUE(shows("Wait for players to join, or re-invite them")) << outline();

    // Two people are invited, ann herself not being among them, and they keep their old sides:
    // cleo goes to group 0, where ann is, and bob to group 1.
    const auto shares = world.backend.callsOf("ShareContest").at(0)["shares"];
    ASSERT_EQ(shares.elements().size(), 2u);
    for (const JSON& share : shares.elements()) {
        const bool isTeammate = share["receiving_user_id"].text() == cleo.id;
        EXPECT_EQ(share["games_matchup_team_id"].text(), latest().groups[isTeammate ? 0 : 1].id);
    }

    open(bob, Screen::notifications());
    tapAndWait("ann challenges you");
    EXPECT_TRUE(shows("ann challenges you!")) << outline();
    tap("Team 1");
    tapAndWait("ACCEPT $5 MATCHUP");
    EXPECT_TRUE(latest().holds(bob.id)) << outline();
}

TEST_F(RematchTest, WhoWatchedIsOfferedNone) {
    play({.creatorId = bob.id, .stake = 5, .groups = {{.playerIds = {cleo.id}}, {.playerIds = {bob.id}}}});
    EXPECT_TRUE(shows("BOB WON!")) << outline();
    EXPECT_FALSE(shows("Rematch"));
}

TEST_F(RematchTest, WhatHasToComeFirstComesFirst) {
    const standin::Matchup darts{
        .creatorId = bob.id, .stake = 5, .groups = {{.playerIds = {ann.id}}, {.playerIds = {bob.id}}}};
    const struct {
        std::string status;
        Decimal balance;
        std::string screen;
    } cases[] = {{"VERIFIED", 4, "ADD FUNDS"}, {"UNVERIFIED", 20, "VERIFICATION"}};
    // A balance of 4 is one short of the stake of 5, though the account is verified. A balance of
    // 20 is enough, so in the second case the account's status is what stands in the way. Both are
    // set before play(), because that opens the page.
    for (const auto& [status, balance, screen] : cases) {
        ann.accountStatus = status;
        ann.balance = balance;
        play(darts);
        tapAndWait("Rematch");
        tapAndWait("REMATCH FOR $5");
        EXPECT_TRUE(shows(screen)) << screen << "\n" << outline();
        EXPECT_EQ(ann.balance, balance);
        world.backend.publish();
        advance(2);
        EXPECT_TRUE(shows(screen)) << "news of the old matchup change nothing\n" << outline();
    }
}

TEST_F(RematchTest, ARematchOfWhichNobodyHeardIsToldAgain) {
    play({.creatorId = bob.id, .stake = 5, .groups = {{.playerIds = {ann.id}}, {.playerIds = {bob.id}}}});
    tapAndWait("Rematch");
    // The sharing is cut off, not the creation, so by now the matchup exists and the stake is
    // paid. Try Again has to repeat the sharing alone, which the single creation counted at the
    // end confirms.
    world.backend.disturb("ShareContest", {.cut = true});
    tapAndWait("REMATCH FOR $5");
    EXPECT_TRUE(shows("Try Again")) << outline();
    EXPECT_FALSE(shows("REMATCH FOR $5")) << "it is paid for";
    bob.notifications.clear();
    tapAndWait("Try Again");
    EXPECT_EQ(bob.notifications.size(), 1u) << outline();
    EXPECT_TRUE(shows("Wait for players to join, or re-invite them")) << outline();
    EXPECT_EQ(world.backend.callsOf("CreateRecreationalGame").size(), 1u);
}

TEST_F(RematchTest, WhoeverClosesTheScreenMeanwhileHearsOfItAndSoDoTheOthers) {
    const auto news = container().resolve<MoneyNews>();
    // Declared before the subscription that writes into it, and so destroyed after it.
    std::vector<std::string> heard;
    const auto hearing = container().resolve<CorvaneSnackBarManager>()->configuration.publisher().sink(
        [&](const auto& message) { heard.push_back(message.message); });
    const struct {
        JSON refusal;
        std::size_t invitations;
        const char* told;
    } cases[] = {{{}, 1, "Your new matchup has been created."},
                 {world.backend.refusalsOf("CreateRecreationalGame").front(), 0,
                  "Your new matchup hasn't been created."}};
    // An empty refusal lets the creation succeed, and bob gets one invitation; with a real refusal
    // he must get none. In both cases ann is told exactly once.
    for (const auto& [refusal, invitations, told] : cases) {
        play({.creatorId = bob.id, .stake = 5, .groups = {{.playerIds = {ann.id}}, {.playerIds = {bob.id}}}});
        tapAndWait("Rematch");
        // The answer takes 5 seconds and the screen closes after 2, so it arrives within the 10
        // seconds that follow, when no page is left to show it.
        world.backend.disturb("CreateRecreationalGame", {.delay = 5, .refusal = refusal});
        tap("REMATCH FOR $5");
        advance(2);
        close();
        bob.notifications.clear();
        heard.clear();
        advance(10);
        EXPECT_EQ(bob.notifications.size(), invitations);
        EXPECT_THAT(heard, testing::ElementsAre(told));
    }
}

TEST_F(RematchTest, TheOthersAreInvitedOnceALostAnswerIsKnown) {
    // The backend has created the matchup, but its answer got lost. Within 10 seconds the app has
    // to find that out and invite bob once, whether ann stays on the page or leaves it.
    for (const bool closes : {false, true}) {
        play({.creatorId = bob.id, .stake = 5, .groups = {{.playerIds = {ann.id}}, {.playerIds = {bob.id}}}});
        tapAndWait("Rematch");
        world.backend.disturb("CreateRecreationalGame", {.cut = true});
        tapAndWait("REMATCH FOR $5");
        EXPECT_TRUE(shows("Matchup Not Confirmed Yet")) << outline();
        if (closes) close();
        bob.notifications.clear();
        advance(10);
        EXPECT_EQ(bob.notifications.size(), 1u);
        if (!closes) EXPECT_TRUE(shows("Wait for players to join, or re-invite them")) << outline();
    }
}

TEST_F(RematchTest, TheOthersAreInvitedAlsoWhenTheAnswerIsLostAfterTheScreenHasClosed) {
    play({.creatorId = bob.id, .stake = 5, .groups = {{.playerIds = {ann.id}}, {.playerIds = {bob.id}}}});
    tapAndWait("Rematch");
    // Here the screen is gone at 2 seconds, before the loss at 5 can be noticed, so the doubt both
    // arises and is settled without a page.
    world.backend.disturb("CreateRecreationalGame", {.delay = 5, .cut = true});
    tap("REMATCH FOR $5");
    advance(2);
    close();
    bob.notifications.clear();
    advance(30);
    EXPECT_EQ(bob.notifications.size(), 1u);
}

TEST_F(RematchTest, WhoCannotKnowYetIsAskedBeforeASecondOne) {
    play({.creatorId = bob.id, .stake = 5, .groups = {{.playerIds = {ann.id}}, {.playerIds = {bob.id}}}});
    tapAndWait("Rematch");
    createInDoubt("CreateRecreationalGame", "REMATCH FOR $5");
    // The outcome of the first attempt is still open. Another tap has to bring up a question
    // instead of a request, or ann might put up her stake for two matchups.
    tapAndWait("REMATCH FOR $5");
    EXPECT_TRUE(shows("DO IT AGAIN ANYWAY")) << outline();
    EXPECT_EQ(world.backend.callsOf("CreateRecreationalGame").size(), 1u);
}

TEST_F(RematchTest, WhatTheWinnerGetsIsWhatTheHostStillHas) {
    const auto shop = std::make_shared<GiftShop>();
    container().resolve<RewardsService>()->provider = shop;
    const JSON cap = JSON::object(
        {{"intent_id", "cap"}, {"title", "A cap"}, {"descriptor", "To be worn"}, {"icon_url", ""}});
    const standin::Matchup forCap{.creatorId = bob.id,
                                  .tenantReward = cap,
                                  .groups = {{.playerIds = {ann.id}}, {.playerIds = {bob.id}}}};
    play(forCap);
    tapAndWait("Rematch");
    tapAndWait("REMATCH");
    EXPECT_EQ(latest().creatorId, ann.id) << outline();
    EXPECT_EQ(latest().tenantReward["title"].text(), "A cap");
    // The title carries over and the id does not: the rematch gets a reward of its own instead of
    // pointing at that of the ended matchup.
    EXPECT_NE(latest().tenantReward["intent_id"].text(), "cap");

    // The service holds this same shop, so the app finds the cap gone as well. The button stays
    // disabled until ann has chosen another reward, which the new matchup then carries.
    std::erase_if(shop->rewards, [](const CorvaneReward& reward) { return reward.rewardId == "cap"; });
    play(forCap);
    tapAndWait("Rematch");
    EXPECT_TRUE(is("disabled", "REMATCH")) << outline();
    tapAndWait("SELECT REWARD");
    tapAndWait("A SIGNED BALL");
    tapAndWait("DONE");
    tapAndWait("REMATCH");
    EXPECT_EQ(latest().tenantReward["title"].text(), "A signed ball") << outline();
}

}  // namespace corvane
