#include <gmock/gmock.h>

#include "Platform/Services/Log.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Src/Engine.hpp"
#include "Tests/Support/GameTest.hpp"
#include "app/AlertPresenter.hpp"
#include "app/BannerPresenter.hpp"
#include "app/Leaderboard.hpp"
#include "app/QelmLogger.hpp"

using testing::HasSubstr;

namespace diamondel {

namespace {

// ann begins in derby, which counts home runs, and in kings, which counts strikeouts; bob is only
// in derby. The players are declared first because the entries take their ids.
struct ScoreRoadTest : GameTest {
    // After two seconds the first list of tournaments has been read; tests that count fetches or
    // need an old list reckon from here.
    ScoreRoadTest() {
        setLogListener([](const LogLine&) {});
        signIn(ann);
        advance(2);
    }
    ~ScoreRoadTest() override {
        setLogListener({});
        EXPECT_THAT(world.backend.misunderstandings, testing::IsEmpty());
    }

    void advance(double seconds) { mainQueue().advance(seconds); }
    standin::Tournament& tournament(const std::string& gameId,
                                    std::vector<standin::Tournament::Entry> entries) {
        return world.backend.add({.title = gameId, .gameId = gameId, .entries = std::move(entries)});
    }
    // Only for a player who has an entry, since the pointer is followed unchecked. Empty means
    // that no score has arrived, which is not the same as 0.
    std::optional<int64_t> score(standin::Tournament& tournament, const standin::Player& player) {
        return tournament.entryOf(player.id)->score;
    }
    size_t submissions() { return world.backend.callsOf("UpdateUserScore").size(); }
    std::string banner() {
        const auto& banner = BannerPresenter::shared()->banner();
        return banner ? banner->message : "";
    }

    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    standin::Tournament& derby = tournament("HOMERUNS", {{ann.id}, {bob.id}});
    standin::Tournament& kings = tournament("STRIKEOUTS", {{ann.id}});
};

// Three home runs, a second apart, are held back and go out in one round: derby and the ten more
// make 11 submissions, each with the total of 3, instead of 33.
TEST_F(ScoreRoadTest, ABurstOfStatisticsGoesOutOnceAndReachesEveryTournament) {
    std::vector<standin::Tournament*> more;
    for (int i = 0; i < 10; ++i) more.push_back(&tournament("HOMERUNS", {{ann.id}}));
    tournament("DARTS", {{ann.id}});
    standin::Tournament& foreign = tournament("HOMERUNS", {{bob.id, 1}});
    startGame();
    advance(1);
    for (int i = 0; i < 3; ++i) {
        homeRun();
        advance(1);
    }
    EXPECT_EQ(submissions(), 0u);
    advance(2);
    EXPECT_EQ(submissions(), 11u);
    for (auto* each : more) EXPECT_EQ(score(*each, ann), 3);
    EXPECT_EQ(score(derby, ann), 3);
    EXPECT_EQ(score(kings, ann), std::nullopt);
    EXPECT_EQ(score(foreign, bob), 1);
    // derby, kings, the ten and the darts; the one that only bob is in doesn't belong to ann's
    // list.
    EXPECT_EQ(statistics().activeTournaments().size(), 13u);
    EXPECT_EQ(currentUserScore(statistics().activeTournaments()[0]), 3);
    EXPECT_THAT(world.backend.callsOf("UpdateUserScore")[0].variables.toString(),
                HasSubstr(statistics().activeGame()->id));

    strikeOut();
    advance(5);
    EXPECT_EQ(score(kings, ann), 1);
    endGame();
    advance(300);
    // The 11 from the burst and one for the strikeout; five more minutes add none.
    EXPECT_EQ(submissions(), 12u) << "what is known already isn't sent again";
}

TEST_F(ScoreRoadTest, NoTournamentStandsTooFarDownTheListToCount) {
    for (int i = 0; i < 120; ++i) tournament("DARTS", {{bob.id}});
    standin::Tournament& last = tournament("HOMERUNS", {{ann.id}});
    startGame();
    advance(1);
    homeRun();
    advance(5);
    EXPECT_EQ(score(last, ann), 1);
}

// Then all that follow are one place further up, and the next page would begin behind the first of them.
TEST_F(ScoreRoadTest, ATournamentThatEndsWhileTheListIsReadHidesNoOther) {
    derby.entries.clear();
    // With derby and kings these are 50, so next is the 51st and moves up to the 50th place when
    // kings closes.
    for (int i = 0; i < 48; ++i) tournament("DARTS", {{bob.id}});
    standin::Tournament& next = tournament("HOMERUNS", {{ann.id}});
    startGame();
    advance(5);
    world.network->goOffline();
    homeRun(3);
    endGame();
    advance(40);
    const auto pages = [this] { return world.backend.callsOf("GetRecommendedPoolTournaments").size(); };
    const std::size_t before = pages();
    world.backend.disturb("GetRecommendedPoolTournaments", {.delay = 2});
    world.network->goOnline();
    for (int i = 0; i < 100 && pages() == before; ++i) advance(1);
    kings.status = "CLOSED";
    advance(70);
    EXPECT_EQ(score(next, ann), 3);
}

TEST_F(ScoreRoadTest, AnOlderListHidesNoScore) {
    startGame();
    advance(5);
    // The list is asked for before the home runs and arrives after they were submitted. What it
    // says of ann's score may be out of date and must not take the place of the 3.
    world.backend.disturb("GetRecommendedPoolTournaments", {.delay = 10});
    Task([this]() -> Async<> { co_await statistics().fetchTournaments(true); });
    homeRun(3);
    advance(5);
    EXPECT_EQ(score(derby, ann), 3);
    advance(6);
    EXPECT_EQ(currentUserScore(statistics().activeTournaments()[0]), 3);
}

TEST_F(ScoreRoadTest, WhatHangsHoldsBackNoOtherScore) {
    standin::Tournament& second = tournament("HOMERUNS", {{ann.id}});
    startGame();
    advance(5);
    // One of the two submissions waits 50 seconds for its answer. Its 1 has arrived, but the
    // second home run can't follow yet, while the other tournament already has 2. Which of them
    // waits isn't fixed, so the sum is compared.
    world.backend.disturb("UpdateUserScore", {.delay = 50});
    homeRun();
    advance(5);
    homeRun();
    advance(5);
    EXPECT_EQ(score(derby, ann).value() + score(second, ann).value(), 1 + 2) << "one of them waits";
    advance(45);
    EXPECT_EQ(score(derby, ann), 2);
    EXPECT_EQ(score(second, ann), 2);

    // Makes the list old, so that the next score meets a fetch that hangs. It is sent without
    // waiting for it.
    advance(30);
    world.backend.disturb("GetRecommendedPoolTournaments", {.delay = 50});
    homeRun();
    advance(15);
    EXPECT_EQ(score(derby, ann), 3) << "the list hangs";
}

TEST_F(ScoreRoadTest, WhatIsScoredInTheLastSecondCounts) {
    // After 5 seconds the list is still fresh, after 35 it has to be fetched anew; either way the
    // tournament ends 1.5 seconds after the home runs. The second number is also the higher score,
    // so it can replace the first.
    for (const double played : {5, 35}) {  // the list of tournaments is old by then
        derby.expiresAt = Date::now() + played + 1.5;
        startGame();
        advance(played);
        world.backend.disturb("GetRecommendedPoolTournaments", {.delay = 2});
        homeRun(int(played));
        advance(10);
        EXPECT_EQ(score(derby, ann), int(played));
    }
}

// The third home run falls 2 seconds after the end. It isn't even tried: one submission goes out,
// with 2, and no failure shows in the banner.
TEST_F(ScoreRoadTest, WhatComesAfterTheEndCountsNowhere) {
    derby.expiresAt = Date::now() + 20;
    startGame();
    advance(10);
    homeRun(2);
    advance(12);
    homeRun();
    advance(70);
    EXPECT_EQ(score(derby, ann), 2);
    EXPECT_EQ(submissions(), 1u);
    EXPECT_EQ(banner(), "") << "nothing has failed";
}

// They may have won, and their leaderboard has gone.
TEST_F(ScoreRoadTest, WhoeverPlaysReadsForAMomentHowATournamentHasEnded) {
    startGame();
    homeRun();
    advance(5);
    world.backend.end(derby);
    world.backend.publish();
    advance(2);
    EXPECT_EQ(banner(), "HOMERUNS is over\nSee how it ended.");
    advance(5);
    EXPECT_EQ(banner(), "");
}

TEST_F(ScoreRoadTest, NothingWorseThanWhatIsKnownFollowsALostAnswer) {
    startGame();
    advance(5);
    // The score arrives, but its answer is lost 50 seconds later. The next game's 1 is worse than
    // the 2 a list has shown by then and stays unsent, so each call holds 2.
    world.backend.disturb("UpdateUserScore", {.delay = 50, .cut = true});
    homeRun(2);
    endGame();
    advance(40);  // a list tells meanwhile that it has arrived
    startGame();
    homeRun();
    advance(60);
    for (const auto& call : world.backend.callsOf("UpdateUserScore"))
        EXPECT_EQ(call["params"]["score"].integer(), 2);
    EXPECT_EQ(score(derby, ann), 2);
}

// Two games wait for the network, one with 2 and one with 1. They aren't added up; the better one
// counts.
TEST_F(ScoreRoadTest, AGameThatEndsWhileTheBackendIsDownCountsLater) {
    startGame();
    advance(5);
    world.network->goOffline();
    homeRun(2);
    endGame();
    advance(10);
    startGame();
    homeRun();
    advance(100);
    EXPECT_EQ(score(derby, ann), std::nullopt);
    world.network->goOnline();
    advance(70);
    EXPECT_EQ(score(derby, ann), 2);
}

TEST_F(ScoreRoadTest, AClockThatIsSetBackLosesNoScore) {
    startGame();
    homeRun();
    advance(10);
    constexpr double day = 24 * 60 * 60;
    // The device goes back a day and the backend's lead grows by a day, so the backend's own time
    // runs on unbroken. In the tests below, too, the clock and the lead are changed together for
    // this reason.
    mainQueue().useTestClock(mainQueue().wallTime() - day);
    world.backend.clockAhead = day;
    standin::Tournament& late = tournament("HOMERUNS", {});
    world.backend.join(late, ann);
    advance(1);
    homeRun();
    endGame();
    advance(70);
    EXPECT_EQ(score(late, ann), 1);
}

TEST_F(ScoreRoadTest, ANewGameWaitsForNobody) {
    startGame();
    advance(5);
    homeRun(4);
    // Begins before the 4 were sent. They still go out as the former game's, and the new one
    // counts from nothing.
    startGame();
    homeRun();
    advance(5);
    EXPECT_EQ(score(derby, ann), 4);
    EXPECT_EQ(statistics().activeGame()->statCount(Stat::homeRuns), 1);
}

TEST_F(ScoreRoadTest, WhatIsOwedSurvivesTheProgram) {
    startGame();
    advance(5);
    world.network->goOffline();
    homeRun(3);
    advance(1);
    restart();  // in the middle of the game
    startGame();
    homeRun(5);
    endGame();
    advance(1);
    restart();  // before anybody knows who plays
    world.network->goOnline();
    advance(70);
    EXPECT_EQ(score(derby, ann), 5);
    EXPECT_EQ(score(derby, bob), std::nullopt);
}

TEST_F(ScoreRoadTest, AGameThatIsOverDoesntCountForWhatComesLater) {
    // Starts only after the first game is over, so its 4 home runs are a warm-up. Without a
    // location they can't be sent, so they are still on the device when the later tournament
    // appears.
    derby.startsAt = Date::now() + 300;
    userDefaults().remove("deviceLocation");
    startGame();
    advance(5);
    homeRun(4);
    endGame();
    advance(10);
    standin::Tournament& later = tournament("HOMERUNS", {{ann.id}});
    enterPlayingGround();
    advance(600);
    EXPECT_EQ(score(derby, ann), std::nullopt) << "that was a warm-up";
    EXPECT_EQ(score(later, ann), std::nullopt);

    startGame();
    homeRun(2);
    advance(5);
    EXPECT_EQ(score(derby, ann), 2);
    EXPECT_EQ(score(later, ann), 2);
}

// Twelve home runs, a look at where they would be worth most, and the buy-in on another device.
TEST_F(ScoreRoadTest, NobodyBringsTheirScoreAlong) {
    // Three reasons why the 12 home runs can't be sent as they are hit. In each case derby still
    // gets them, since ann was in it from the start, while the tournaments she joins afterwards
    // get none.
    enum Play { withoutANetwork, signedOut, inTheProgramBefore };
    for (const Play play : {withoutANetwork, signedOut, inTheProgramBefore}) {
        SCOPED_TRACE(play);
        standin::Tournament& open = tournament("HOMERUNS", {{bob.id}});
        standin::Tournament& secret = tournament("HOMERUNS", {{bob.id}});
        secret.joinCode = "psst";
        *derby.entryOf(ann.id) = {ann.id};
        if (play == signedOut)
            finished(auth()->signOut());
        else
            world.network->goOffline();
        startGame();
        homeRun(12);
        advance(100);
        for (auto* each : {&open, &secret}) world.backend.join(*each, ann);
        if (play == inTheProgramBefore) {
            advance(5);
            restart();
        }
        if (play == signedOut)
            signIn(ann);
        else
            world.network->goOnline();
        advance(70);
        EXPECT_EQ(score(derby, ann), 12);
        for (auto* each : {&open, &secret}) EXPECT_EQ(score(*each, ann), std::nullopt);

        // The restart ended the game, so a new one is needed. In the other cases the game goes on
        // from 12, and the two tournaments still get 2, not 14.
        if (play == inTheProgramBefore) startGame();
        homeRun(2);
        advance(1);
        restart();  // in the middle of the game
        advance(70);
        for (auto* each : {&open, &secret}) EXPECT_EQ(score(*each, ann), 2);
    }
}

TEST_F(ScoreRoadTest, WhoeverHearsLateThatTheyAreInLosesNoScore) {
    standin::Tournament& open = tournament("HOMERUNS", {{bob.id}});
    startGame();
    homeRun(12);
    advance(5);
    world.network->goOffline();
    world.backend.join(open, ann);  // and the answer is lost
    advance(30);
    // The game reaches 15, but only the 3 since the join count, although the program learns of the
    // join later, from a list.
    homeRun(3);
    advance(30);
    world.network->goOnline();
    advance(70);
    EXPECT_EQ(score(open, ann), 3);
}

// Then the backend doesn't name everybody.
TEST_F(ScoreRoadTest, AmongManyItCountsFromTheFirstListThatShowsIt) {
    standin::Tournament& open = tournament("HOMERUNS", {});
    // With so many entries a list without ann doesn't prove that she isn't in. So the 12 count for
    // nothing even after she has joined, and only the 2 after the first list that names her do.
    for (int i = 0; i < 100; ++i) open.entries.push_back({world.backend.add({.username = "rival"}).id, 1});
    startGame();
    homeRun(12);
    advance(5);
    world.backend.join(open, ann);
    advance(70);
    EXPECT_EQ(score(open, ann), std::nullopt);
    homeRun(2);
    advance(5);
    EXPECT_EQ(score(open, ann), 2);
}

TEST_F(ScoreRoadTest, AnotherRoundThatIsPaidForBeginsWithNothing) {
    derby.buyIn = 5;
    derby.maxAttempts = 3;
    ann.balance = 10;
    auto& entry = *derby.entryOf(ann.id);
    startGame();
    advance(5);
    homeRun(4);
    for (const auto& [isAnotherProgram, best] : {std::pair(false, 10), {true, 20}}) {
        advance(5);
        world.network->goOffline();
        homeRun(3);
        advance(5);
        // The 3 home runs lie before the new round that is paid for, so it begins at 0. Afterwards
        // only what follows counts: 10 in a game that stands at 17 by then, and 20 in a new
        // program.
        derby.endRound(entry, world.backend.now());
        world.backend.join(derby, ann);  // on another device, or the answer is lost
        if (isAnotherProgram) restart();
        world.network->goOnline();
        advance(70);
        EXPECT_EQ(entry.attemptScore, 0) << isAnotherProgram;
        if (isAnotherProgram) startGame();
        homeRun(best);
        advance(5);
        EXPECT_EQ(entry.attemptScore, best) << isAnotherProgram;
    }
}

TEST_F(ScoreRoadTest, AFreeRoundGoesOnWithTheGameThatBeganIt) {
    derby.maxAttempts = 2;
    startGame();
    advance(5);
    homeRun(3);
    advance(5);
    // No buy-in this time, so the next round carries on with the game's total: 3 before, then 4
    // and 5.
    derby.endRound(*derby.entryOf(ann.id), world.backend.now());
    for (const int total : {4, 5}) {
        homeRun();
        advance(70);
        EXPECT_EQ(score(derby, ann), total);
    }
}

TEST_F(ScoreRoadTest, WhatComesBeforeTheStartIsAWarmUpWhateverTheClockShows) {
    constexpr double day = 24 * 60 * 60;
    // The device is right, a day ahead or a day behind, while the backend's time stays the same.
    // Of 17 home runs 12 come 295 seconds before the start, 3 come 45 seconds before it and 2 come
    // 55 seconds after it; only these 2 count.
    for (const double wrong : {0.0, day, -day}) {
        mainQueue().useTestClock(world.backend.now().since1970() + wrong);
        world.backend.clockAhead = -wrong;
        derby.startsAt = world.backend.now() + 300;
        derby.entryOf(ann.id)->score = std::nullopt;
        startGame();
        advance(5);
        userDefaults().remove("deviceLocation");  // or the backend would see to it
        homeRun(12);
        advance(250);
        world.network->goOffline();
        homeRun(3);
        advance(100);
        homeRun(2);
        endGame();
        world.network->goOnline();
        enterPlayingGround();
        advance(70);
        EXPECT_EQ(score(derby, ann), 2) << wrong;
    }
}

TEST_F(ScoreRoadTest, AClockThatIsWrongBetweenTwoProgramsLosesNoScore) {
    constexpr double day = 24 * 60 * 60;
    startGame();
    advance(5);
    world.network->goOffline();
    homeRun(3);
    advance(1);
    // First the clock jumps a day ahead, then back again, with a restart and an empty game after
    // each jump. The 3 home runs from before have to outlast both.
    for (const double wrong : {day, -day}) {
        mainQueue().useTestClock(mainQueue().wallTime() + wrong);
        world.backend.clockAhead -= wrong;
        restart();
        startGame();
        endGame();
        advance(1);
    }
    world.network->goOnline();
    advance(70);
    EXPECT_EQ(score(derby, ann), 3);
}

TEST_F(ScoreRoadTest, AClockThatIsBehindWithoutANetworkLosesNoScore) {
    constexpr double day = 24 * 60 * 60;
    startGame();
    advance(5);
    world.network->goOffline();
    mainQueue().useTestClock(mainQueue().wallTime() - day);
    world.backend.clockAhead = day;
    restart();
    startGame();
    homeRun(3);
    advance(1);
    restart();
    world.network->goOnline();
    advance(70);
    EXPECT_EQ(score(derby, ann), 3);
}

TEST_F(ScoreRoadTest, AClockThatIsAlwaysBehindLosesNoScoreEither) {
    constexpr double hour = 60 * 60;
    mainQueue().useTestClock(mainQueue().wallTime() - hour);
    world.backend.clockAhead = hour;
    startGame();
    homeRun();
    advance(5);
    world.network->goOffline();
    mainQueue().useTestClock(mainQueue().wallTime() + 2 * hour);  // later that day
    restart();
    // The device is an hour behind, so by its own clock the start still lies 50 minutes ahead when
    // the 3 are hit: 60 minutes of lag less the 10 since the start. Taken at its word, it would
    // make them a warm-up.
    derby.startsAt = world.backend.now() - 600;
    startGame();
    homeRun(3);
    advance(1);
    restart();
    world.network->goOnline();
    advance(70);
    EXPECT_EQ(score(derby, ann), 3);
}

TEST_F(ScoreRoadTest, WhoeverQuitsBeforeTheStartBringsNothingAlong) {
    // When the network goes: in the game itself, before it or before the program starts. The 12
    // are hit about 295 seconds before the start and can be sent only after it, which must not
    // make them count.
    enum Cut { duringTheGame, beforeTheGame, beforeTheProgram };
    for (const Cut cut : {duringTheGame, beforeTheGame, beforeTheProgram}) {
        derby.startsAt = Date::now() + 300;
        if (cut == duringTheGame) startGame();
        advance(5);
        world.network->goOffline();
        if (cut == beforeTheProgram) restart();
        if (cut != duringTheGame) startGame();
        homeRun(12);
        advance(1);
        restart();
        advance(400);
        world.network->goOnline();
        advance(70);
        EXPECT_EQ(score(derby, ann), std::nullopt) << cut;
    }

    // Where no list could be read, any other answer tells the time.
    derby.startsAt = Date::now() + 300;
    world.backend.disturb("GetRecommendedPoolTournaments", {.status = 503, .times = 100});
    restart();
    advance(5);
    startGame();
    homeRun(12);
    advance(1);
    restart();
    advance(400);
    world.backend.disturb("GetRecommendedPoolTournaments", {});
    advance(70);
    EXPECT_EQ(score(derby, ann), std::nullopt);
}

TEST_F(ScoreRoadTest, OneCardThatCantBeReadDropsNoOther) {
    startGame();
    advance(5);
    world.network->goOffline();
    homeRun(3);
    endGame();
    auto cards = userDefaults().value("scorecards").elements();
    ASSERT_EQ(cards.size(), 1u);
    // Two strikeouts, at 20 and 30, both after the 10 from which kings counts, make the 2 that are
    // expected. backendsLead carries these small numbers into the backend's time: 20 plus the lead
    // is its present moment.
    const JSON ofTheFormerVersion =
        JSON::object({{"gameID", "before"},
                      {"userID", ann.id},
                      {"scores", JSON::object({{"STRIKEOUTS", JSON::array({20, 30})}})},
                      {"countsFrom", JSON::object({{kings.id, 10}})},
                      {"listedAt", 10},
                      {"endedAt", 30},
                      {"backendsLead", world.backend.now().sinceReference() - 20}});
    // Two cards that can be read stand among two that can't. Each is judged by itself, so both
    // still count.
    userDefaults().set(
        "scorecards", JSON::array({JSON::object({{"gameID", 5}}), cards[0], "nonsense", ofTheFormerVersion}));
    userDefaults().set("scorecardsRounds", JSON::object({{ann.id + derby.id, "nonsense"}}));
    restart();
    world.network->goOnline();
    advance(70);
    EXPECT_EQ(score(derby, ann), 3);
    EXPECT_EQ(score(kings, ann), 2);
}

TEST_F(ScoreRoadTest, AGameCountsForOnePlayer) {
    startGame();
    advance(5);
    // ann's 4 are on their way when she leaves, and stay hers. The 2 hit while nobody is signed in
    // go to bob, who comes next in the same game; with one of his own that makes 3.
    world.backend.disturb("UpdateUserScore", {.delay = 20});
    homeRun(4);
    advance(3);
    finished(auth()->signOut());
    homeRun(2);
    signIn(bob);
    advance(5);
    homeRun();
    endGame();
    advance(60);
    EXPECT_EQ(score(derby, bob), 3) << "what nobody else had claimed is the newcomer's";
    finished(auth()->signOut());
    signIn(ann);
    advance(60);
    EXPECT_EQ(score(derby, ann), 4);
    EXPECT_EQ(score(derby, bob), 3);
}

TEST_F(ScoreRoadTest, WhoeverComesBackFirstGoesOnWithTheirGame) {
    // Where ann's return falls. She leaves with 3, and one more is hit without her. As nobody else
    // came in between it is hers, which makes 4, or 5 where the game still runs and she adds
    // another.
    enum Return { duringTheGame, afterTheGame, duringTheNextGame, inTheNextProgram };
    for (const Return back : {duringTheGame, afterTheGame, duringTheNextGame, inTheNextProgram}) {
        *derby.entryOf(ann.id) = {ann.id};
        startGame();
        advance(5);
        homeRun(3);
        advance(3);
        finished(auth()->signOut());
        homeRun();
        if (back != duringTheGame) endGame();
        if (back == duringTheNextGame) startGame();
        advance(1);
        if (back == inTheNextProgram) restart();
        signIn(ann);
        if (back == duringTheGame) EXPECT_EQ(statistics().activeGame()->statCount(Stat::homeRuns), 4);
        if (back == duringTheGame) homeRun();
        advance(10);
        EXPECT_EQ(score(derby, ann), back == duringTheGame ? 5 : 4) << back;
        endGame();
        advance(70);
    }
}

// Nor does it count for somebody who had been at it before.
TEST_F(ScoreRoadTest, WhatIsOverWhenSomebodyElseComesCountsForNobody) {
    startGame();
    advance(5);
    homeRun(3);
    advance(3);
    finished(auth()->signOut());
    homeRun(2);
    endGame();
    // bob comes first, and with that the 2 unclaimed home runs lapse for ann too; had she been
    // first, they would be hers as in the test above.
    for (const auto* player : {&bob, &ann}) {
        signIn(*player);
        advance(70);
        finished(auth()->signOut());
    }
    EXPECT_EQ(score(derby, ann), 3);
    EXPECT_EQ(score(derby, bob), std::nullopt);
}

TEST_F(ScoreRoadTest, TheListOfTournamentsIsAskedForOnceInHalfAMinute) {
    auto fetches = [this] { return world.backend.callsOf("GetRecommendedPoolTournaments").size(); };
    size_t before = fetches();
    // Two calls at once. Unforced they make no request while the list is fresh; forced, or once it
    // is old, they share a single one.
    auto fetchTwice = [this](bool force) {
        for (int i = 0; i < 2; ++i)
            Task([=, this]() -> Async<> { co_await statistics().fetchTournaments(force); });
        advance(1);
    };
    fetchTwice(false);
    EXPECT_EQ(fetches(), before);
    fetchTwice(true);
    EXPECT_EQ(fetches(), before + 1);
    advance(30);
    fetchTwice(false);
    EXPECT_EQ(fetches(), before + 2);

    world.network->goOffline();
    fetchTwice(true);
    EXPECT_EQ(statistics().activeTournaments().size(), 2u);
    EXPECT_EQ(banner(), "");
    world.network->goOnline();

    // The next player gets their own list at once.
    finished(auth()->signOut());
    // ann's list is fresh but isn't his: bob is only in derby, hence one instead of two.
    signIn(bob);
    advance(1);
    EXPECT_EQ(statistics().activeTournaments().size(), 1u);
}

TEST_F(ScoreRoadTest, EveryFailureIsToldOnceAndLogged) {
    startGame();
    advance(5);
    derby.status = "CLOSED";
    homeRun();
    advance(3);
    EXPECT_EQ(banner(), "Tournament score submission failed.\nThis tournament is over");
    BannerPresenter::shared()->dismiss();
    homeRun();
    advance(3);
    EXPECT_EQ(banner(), "");
    EXPECT_THAT(QelmLogger::shared()->logs().back().message, HasSubstr("This tournament is over"));
    derby.status = "OPEN";
    // The total goes out, so the two refused home runs are made good: 3.
    homeRun();
    advance(3);
    EXPECT_EQ(score(derby, ann), 3);

    world.network->goOffline();
    homeRun();
    advance(5);
    EXPECT_THAT(banner(), HasSubstr("please try back soon"));
    world.network->goOnline();
    advance(60);
    EXPECT_EQ(score(derby, ann), 4);
    EXPECT_EQ(banner(), "") << "it isn't true any more";
}

TEST_F(ScoreRoadTest, AScoreThatTheBackendHasntTakenIsToldAndSentAgain) {
    startGame();
    advance(5);
    // An answer without an error, but with nothing where the result belongs. It counts as a
    // failure, and the score is sent again within a minute.
    const JSON nothing = JSON::object({{"data", JSON::object({{"tournaments_update_user_score", JSON()}})}});
    world.backend.disturb("UpdateUserScore", {.refusal = nothing});
    homeRun();
    advance(5);
    EXPECT_THAT(banner(), HasSubstr("Tournament score submission failed"));
    advance(60);
    EXPECT_EQ(score(derby, ann), 1);
    EXPECT_EQ(banner(), "");
}

TEST_F(ScoreRoadTest, TheNoticeGoesAlsoWhenAListTellsThatTheScoreHasArrived) {
    startGame();
    advance(5);
    // Both times the score arrives and only the answer is lost, so the list that is fetched next
    // can show it and take the notice away.
    world.backend.disturb("UpdateUserScore", {.cut = true, .times = 2});
    homeRun();
    endGame();
    advance(3);
    EXPECT_THAT(banner(), HasSubstr("Tournament score submission failed"));
    finished(statistics().fetchTournaments(true));
    advance(60);
    EXPECT_EQ(score(derby, ann), 1);
    EXPECT_EQ(banner(), "");
}

TEST_F(ScoreRoadTest, WithoutALocationTheNoticeSaysWhatHelps) {
    userDefaults().remove("deviceLocation");
    startGame();
    advance(5);
    homeRun();
    advance(3);
    EXPECT_THAT(banner(),
                testing::AllOf(HasSubstr("enable location services"), HasSubstr("this computer's settings")));
}

TEST_F(ScoreRoadTest, APlayerHearsOnlyOfTheirOwnFailures) {
    startGame();
    advance(5);
    derby.status = "CLOSED";
    // The refusal takes ten seconds, and by then bob is signed in.
    world.backend.disturb("UpdateUserScore", {.delay = 10});
    homeRun();
    advance(3);
    finished(auth()->signOut());
    signIn(bob);
    advance(20);
    EXPECT_EQ(banner(), "") << "ann's failure came when she had left";

    derby.status = "OPEN";
    startGame();
    advance(5);
    derby.status = "CLOSED";
    homeRun();
    advance(3);
    EXPECT_THAT(banner(), HasSubstr("This tournament is over"));
    finished(auth()->signOut());
    EXPECT_EQ(banner(), "");
}

TEST_F(ScoreRoadTest, TeeBallAndSavedGamesDontCount) {
    startGame();
    advance(5);
    QuobbVariables()[365] = 1;
    homeRun(2);
    advance(5);
    EXPECT_EQ(submissions(), 0u);
    QuobbVariables()[365] = 0;
    // Leaves no game that counts, with variable 365 back at 0 so that tee-ball can't be the
    // reason. The banner asks for a new game and has gone five seconds later.
    SendKludge2001Event(9008, 2, 0, 0);
    EXPECT_THAT(banner(), HasSubstr("Start a new game"));
    homeRun(2);
    advance(5);
    EXPECT_EQ(submissions(), 0u);
    EXPECT_EQ(banner(), "");
}

TEST_F(ScoreRoadTest, WhoComesBackToTheWindowKeepsNoScoreWaiting) {
    startGame();
    advance(5);
    homeRun();
    notificationCentre().post(Notification::sceneDidActivate);
    advance(3);
    EXPECT_EQ(score(derby, ann), 1);
}

// It takes the keys, and would cost whoever plays on a pitch.
TEST_F(ScoreRoadTest, ANoticeThatComesTooLateDisturbsNoOtherGame) {
    // Makes the list old, so that a new one, ten seconds away, is needed when the first game
    // starts. By then that game is over and another one running, which an alert would interrupt.
    advance(60);
    world.backend.disturb("GetRecommendedPoolTournaments", {.delay = 10});
    QuobbVariables()[365] = 1;
    startGame();
    endGame();
    QuobbVariables()[365] = 0;
    startGame();
    advance(30);
    EXPECT_FALSE(AlertPresenter::shared()->alert());
}

TEST_F(ScoreRoadTest, ALeaderboardIsReadFromItsParticipants) {
    corvane::TournamentsMatchup tournament{.id = "1", .title = "T"};
    // Sorted by place, with equal places in the order given (a before c) and those without one,
    // here d, at the end. Only whole numbers count as scores: +7 reads as 7, while 4.5 and an
    // empty text read as 0.
    for (auto [name, place, score] :
         {std::tuple{"a", 2, "12"}, {"b", 1, "+7"}, {"c", 2, "-3"}, {"d", 0, "4.5"}, {"e", 3, ""}})
        tournament.participants.push_back({.id = name,
                                           .username = name,
                                           .place = place ? std::optional(place) : std::nullopt,
                                           .score = score});
    std::string text;
    for (const auto& entry : leaderboardEntries(tournament))
        text += entry.username + std::to_string(entry.score) + " ";
    EXPECT_EQ(text, "b7 a12 c-3 e0 d0 ");
    // No gameId is set, so there is no statistic to name, and as no participant is the current
    // user the score is 0.
    EXPECT_EQ(statKey(tournament), "");
    EXPECT_EQ(currentUserScore(tournament), 0);
}

}  // namespace

}  // namespace diamondel
