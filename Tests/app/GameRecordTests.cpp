/*
 * Plays the engine's part in a game and checks what the app makes of it. Tests set engine
 * variables and send event codes and room changes to the bridge; the results are read from stored
 * games, analytics events and log lines. These live in shared objects, so the fixture empties
 * events and log once a player is in. The last two tests run the real game through PlayGame and
 * hold the engine's own variables against the record or the clock.
 */
#include <gmock/gmock.h>

#include "CorvaneSDK/Core/Providers/Analytics.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Programs/Neighbourhood/QuickHands.hpp"
#include "Src/Engine.hpp"
#include "Tests/Support/GameTest.hpp"
#include "app/CorvaneGameBridge.hpp"
#include "app/FirestoreManager.hpp"
#include "app/GameStatsViewModel.hpp"
#include "app/QelmLogger.hpp"

using namespace platform;
using namespace diamondel;
using testing::ElementsAre;

namespace {

// The codes for tell(); the index says what happened. With gameEvent, 0 starts a game, 1 ends it
// with both scores as arguments and 2 ends it without; with statistic, 1 is a home run.
constexpr int gameEvent = 9008, statistic = 9004;

// The engine's side of a game, without the engine.
struct GameRecordTest : GameTest {
    // Keeps only what track() gets, name and parameters in one string, so that a test can compare
    // a whole sequence in its order.
    struct Events : ::corvane::AnalyticsClient {
        void start(const std::string&) override {}
        void identify(const std::optional<std::string>&, const JSON&) override {}
        void track(const std::string& name, const JSON& parameters) override {
            sent.push_back(name + " " + parameters.toString());
        }
        void screen(const std::string&, const JSON&) override {}
        std::vector<std::string> sent;
    };

    GameRecordTest() {
        setLogListener([](const LogLine&) {});
        container().add<::corvane::AnalyticsClient>(Scope::application, [this] { return events; });
        comes(ann);
    }

    // The second lets the sign-in take effect before events and log are emptied; lines left over
    // from it would upset the tests that compare them exactly.
    void comes(const standin::Player& player) {
        finished(auth()->signOut());
        signIn(player);
        mainQueue().advance(1);
        events->sent.clear();
        QelmLogger::shared()->clearLogs();
    }
    void tell(int code, int index, int arg1 = 0, int arg2 = 0) {
        CorvaneGameBridge::shared()->sendKludge2001Event(code, index, arg1, arg2);
    }
    void enter(int room) { CorvaneGameBridge::shared()->processRoomChange(room); }
    // Settles first, so that a save set off by the last event is done before the games are read.
    std::vector<BaseballGame> history() {
        mainQueue().settle();
        return finished(FirestoreManager::shared()->fetchGames(10));
    }
    std::vector<std::string> log() {
        std::vector<std::string> lines;
        for (const auto& entry : QelmLogger::shared()->logs())
            lines.push_back(entry.category + ": " + entry.message);
        return lines;
    }

    std::shared_ptr<Events> events = std::make_shared<Events>();
    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    standin::Player& bo = world.backend.add({.username = "bo", .phoneNumber = "+15557654321"});
};

TEST_F(GameRecordTest, AGameIsRecordedFromItsStartToItsScores) {
    QuobbVariables()[399] = 18;
    QuobbVariables()[420] = 3;
    tell(gameEvent, 0, 4, 9);
    enter(4);
    tell(statistic, 1);
    // Statistics still reach the ledger and the analytics, but no longer the counts: the ledger
    // ends with 3 entries and two HOMERUNS events go out, yet homeRuns is 1 and runs is 0.
    QuobbVariables()[365] = 1;  // tee-ball from here on
    tell(statistic, 1);
    tell(statistic, 8);
    tell(statistic, 2);
    // The record keeps the half second, while game_ended reports whole seconds: 90.5 becomes 90.
    mainQueue().advance(90.5);
    tell(gameEvent, 1, 0, 5);
    enter(1);

    auto games = history();
    ASSERT_EQ(games.size(), 1u);
    const BaseballGame& game = games[0];
    EXPECT_EQ(game.gameMode, BaseballGame::GameMode::season);
    EXPECT_EQ(game.field, BaseballGame::Field::duneFlats);
    EXPECT_EQ(game.config->innings, "9");
    EXPECT_EQ(game.config->difficulty, Difficulty::medium);
    EXPECT_EQ(game.statLedger.size(), 3u);
    EXPECT_EQ(game.statCount(Stat::homeRuns), 1);
    EXPECT_EQ(game.statCount(Stat::runs), 0);
    EXPECT_TRUE(game.completedFullGame);
    EXPECT_EQ(game.myScore, 0);
    EXPECT_EQ(*game.endedAt - game.createdAt, 90.5);
    EXPECT_THAT(
        events->sent,
        ElementsAre(
            R"(game_started {"difficulty":"Medium","errors_enabled":true,"field":"Dune Flats",)"
            R"("game_mode":"Season Game","game_type":"Regular","innings":"9","pitch_locator_enabled":false,)"
            R"("swing_spot_enabled":true})",
            R"(stat_recorded {"stat_type":"HOMERUNS"})", R"(stat_recorded {"stat_type":"HOMERUNS"})",
            R"(stat_recorded {"stat_type":"RUNS"})",
            R"(game_ended {"completed_full_game":true,"duration_seconds":90,"my_score":0,"their_score":5,)"
            R"("total_home_runs":1,"total_runs":0,"total_strikeouts":0})"));
}

TEST_F(GameRecordTest, WhatTheAppDoesntKnowChangesNothing) {
    tell(statistic, 1);  // no game yet
    tell(gameEvent, 0, 2, 12);
    std::string id = GameStatsViewModel::shared()->activeGame()->id;
    // None of these three leaves a log line or an entry in the ledger, though a game is running.
    tell(gameEvent, 7);
    tell(9200, 0);
    tell(statistic, 9);
    EXPECT_THAT(log(), ElementsAre("Stats: Stat Received HOMERUNS", "Game: Game Started " + id + ", , "));
    EXPECT_TRUE(GameStatsViewModel::shared()->activeGame()->statLedger.empty());

    // Ends the game without scores. It is stored all the same, as not completed and with no score
    // instead of 0.
    tell(gameEvent, 2);
    EXPECT_FALSE(GameStatsViewModel::shared()->activeGame());
    auto games = history();
    ASSERT_EQ(games.size(), 1u);
    EXPECT_FALSE(games[0].completedFullGame);
    EXPECT_EQ(games[0].myScore, std::nullopt);
}

TEST_F(GameRecordTest, TheBridgeReadsTheEngineWithinItsBounds) {
    auto bridge = CorvaneGameBridge::shared();
    // 511 is the last index the bridge reads; 512 and -1 give 0 instead of reaching beyond the
    // variables.
    QuobbVariables()[511] = 7;
    EXPECT_EQ(bridge->getEngineVariable(511), 7);
    EXPECT_EQ(bridge->getEngineVariable(512), 0);
    EXPECT_EQ(bridge->getEngineVariable(-1), 0);

    bridge->pressSpaceIfRoom3Or4();
    EXPECT_EQ(PK_NextKey(), 0);
    enter(3);
    bridge->pressSpaceIfRoom3Or4();
    EXPECT_EQ(PK_NextKey(), ' ');
}

TEST_F(GameRecordTest, GamesBelongToWhoPlayedThem) {
    auto& store = *FirestoreManager::shared();
    // Turns the clock on after each save, so that the next game is created a second later and
    // newest first is a definite order.
    auto save = [&](BaseballGame game) {
        finished(store.saveGame(game));
        mainQueue().advance(1);
        return game.id;
    };
    std::string first = save({}), second = save({});
    comes(bo);
    std::string foreign = save({});
    finished(auth()->signOut());
    // Saving works without a player, under the anonymous id; reading does not, and throws.
    std::string anonymous = save({});
    EXPECT_THROW(finished(store.fetchGames(5)), FirestoreError);
    EXPECT_THROW(finished(store.fetchGame(first)), FirestoreError);

    comes(ann);
    auto ids = [&](int limit) {
        std::vector<std::string> found;
        for (const auto& game : finished(store.fetchGames(limit))) found.push_back(game.id);
        return found;
    };
    EXPECT_THAT(ids(5), ElementsAre(second, first));
    EXPECT_THAT(ids(1), ElementsAre(second));
    EXPECT_TRUE(finished(store.fetchGame(first)));
    // A game of somebody else reads like one that doesn't exist. That holds for the anonymous one
    // too, though it was saved on the same device.
    EXPECT_FALSE(finished(store.fetchGame(foreign)));
    EXPECT_FALSE(finished(store.fetchGame(anonymous)));

    std::string id = store.anonymousUserID();
    startAgain();
    EXPECT_EQ(FirestoreManager::shared()->anonymousUserID(), id);
}

TEST_F(GameRecordTest, ADocumentTellsWhoseItIsAndWhere) {
    userDefaults().set("CORVANE_ENVIRONMENT", "ENV_SANDBOX");
    BaseballGame game;
    finished(FirestoreManager::shared()->saveGame(game));
    std::string anonymous = "anonymous_" + FirestoreManager::shared()->anonymousUserID();
    restartProcess();

    DocumentDatabase database(appFolders().support.path() / "diamondel.sqlite");
    JSON document = *finished(database.read("baseball_games", game.id));
    // The whole document is compared: what has no value yet, such as the end or the scores, has no
    // key at all instead of a null.
    EXPECT_EQ(document, JSON::object({{"id", game.id},
                                      {"createdAt", game.createdAt.sinceReference()},
                                      {"statLedger", JSON::array({})},
                                      {"completedFullGame", false},
                                      {"corvaneTournamentIDs", JSON::array({})},
                                      {"userId", ann.id},
                                      {"corvaneUserId", ann.id},
                                      {"anonymousUserId", anonymous},
                                      {"environment", "sandbox"}}));
}

TEST_F(GameRecordTest, TheLogKeepsTheLatestLinesAtABearableLength) {
    auto& logger = *QelmLogger::shared();
    EXPECT_EQ(logger.exportText(), "");
    std::string flags;
    // One flag is a single letter to the reader but 8 bytes long, two code points of 4 bytes.
    for (int i = 0; i < 300; ++i) flags += "🇨🇭";
    for (int i = 0; i < 499; ++i) logger.log(std::to_string(i));
    // With 499 numbers before it and one line after it, 501 lines are logged and 500 kept: 0 drops
    // out, 1 comes first, and this one lands at index 498.
    logger.log(flags, "Score");
    logger.log("last");
    EXPECT_EQ(logger.logs().size(), 500u);
    EXPECT_EQ(logger.logs().front().message, "1");
    // Cut after 250 of its 300 letters, at 2000 bytes, and not through the middle of a flag.
    EXPECT_EQ(logger.logs()[498].message, flags.substr(0, 250 * 8));
    EXPECT_THAT(logger.exportText(), testing::EndsWith("] General: last"));
    logger.clearLogs();
    EXPECT_TRUE(logger.logs().empty());
}

TEST_F(GameRecordTest, AGameThatIsPlayedFillsTheRecord) {
    const QuickHands hands;
    // PlayGame comes back only after PS_Quit, so whatever is to happen during the game is queued
    // beforehand.
    for (int second : {1, 2}) mainQueue().after(second, [] { PK_QueueKey('\r'); });
    mainQueue().after(3, [] { QuobbVariables()[QuickHands::pace] = 3; });
    auto untilItsEnd = mainQueue().repeating(5, [] {
        if (engine().currentRoom == 1) PS_Quit();
    });
    PlayGame({.folder = resourceFolder() / "Game", .visible = false});
    const auto games = history();
    ASSERT_EQ(games.size(), 1u);
    EXPECT_EQ(games[0].statCount(Stat::homeRuns), QuobbVariables()[QuickHands::homeRuns]);
    EXPECT_EQ(games[0].statCount(Stat::strikeouts), QuobbVariables()[QuickHands::strikeouts]);
    EXPECT_EQ(games[0].myScore, QuobbVariables()[QuickHands::home]);
}

TEST_F(GameRecordTest, FramesKeepTheirTimeWhileTheBackendHangs) {
    for (const char* operation : {"GetRecommendedPoolTournaments", "UpdateUserScore"})
        world.backend.disturb(operation, {.delay = 1000, .times = 100});
    for (int second : {1, 2}) mainQueue().after(second, [] { PK_QueueKey('\r'); });
    constexpr std::size_t framesOfWaiting = 121;  // for the player's first throw
    std::int32_t before = 0, after = 0;
    mainQueue().after(4, [&] { before = QuobbVariables()[framesOfWaiting]; });
    mainQueue().after(14, [&] { after = QuobbVariables()[framesOfWaiting]; });
    mainQueue().after(15, [] { PS_Quit(); });
    PlayGame({.folder = resourceFolder() / "Game", .visible = false});
    // Ten seconds at 60 frames each lie between the readings; one frame more or less depends on
    // which side of it a reading falls.
    EXPECT_NEAR(after - before, 600, 1);
}

}  // namespace
