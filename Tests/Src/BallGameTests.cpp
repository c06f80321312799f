#include <SDL2/SDL.h>
#include <gmock/gmock.h>

#include <algorithm>
#include <csignal>

#include "Platform/Async/Random.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Storage/AppFolders.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/UI/Drawing/Picture.hpp"
#include "Platform/UI/Drawing/Surface.hpp"
#include "Programs/Neighbourhood/QuickHands.hpp"
#include "Src/SrcPSDL/Window.hpp"
#include "StandIn/FullDisk.hpp"
#include "Tests/Src/EngineTest.hpp"

using namespace platform;
using testing::Contains;
using testing::StartsWith;

namespace {

constexpr std::int32_t enter = 13, escape = 27;
constexpr std::size_t record = 112;

struct BallGameTest : EngineTest {
    void play() { PlayGame({.folder = resourceFolder() / "Game", .visible = false}); }

    // One key a second, then the window is closed.
    void playWith(const std::vector<std::int32_t>& keys) {
        for (std::size_t i = 0; i < keys.size(); ++i) press(keys[i], double(i + 1));
        mainQueue().after(double(keys.size()) + 1, [] { PS_Quit(); });
        play();
    }

    struct Result {
        std::int32_t home, visitors, homeRuns, strikeouts;
    };
    // Nine innings. Few frames a second are enough, since nobody looks.
    Result wholeGame(std::int32_t lateness) {
        told().clear();
        randomSource().seed(7);
        const QuickHands hands(lateness);
        press(enter, 1);
        press(enter, 2);
        mainQueue().after(3, [] { QuobbVariables()[QuickHands::pace] = 3; });
        auto watching = mainQueue().repeating(5, [] {
            if (engine().currentRoom == 1) PS_Quit();
        });
        play();
        const ScriptVariables& now = QuobbVariables();
        return {now[QuickHands::home], now[QuickHands::visitors], now[QuickHands::homeRuns],
                now[QuickHands::strikeouts]};
    }
    static void closeWindow(double when) {
        mainQueue().after(when, [] {
            SDL_Event close{.type = SDL_WINDOWEVENT};
            close.window.event = SDL_WINDOWEVENT_CLOSE;
            close.window.windowID = SDL_GetWindowID(PG_Window());
            SDL_PushEvent(&close);
        });
    }
    // It stands up above their head, so their figure is taller than others are.
    static bool someoneHoldsABat(Point there) {
        return std::ranges::any_of(engine().picture.items, [there](const auto& item) {
            const double height = item.bounds.height / item.bounds.width;
            return height > 1.5 && height < 1.7 && item.bounds.contains(there);
        });
    }
    // It is the only small thing on the field.
    static bool ballIsAt(Point there) {
        return std::ranges::any_of(engine().picture.items, [there](const auto& item) {
            return item.bounds.width < 20 && item.bounds.height < 20 && item.bounds.contains(there);
        });
    }
    static void letHomeBat() {
        QuobbVariables()[257] = 2;       // halfInning
        engine().interpreter.call(252);  // beginHalf
    }
    // How well the bat meets the ball: 0 is a home run, and 9 a foul.
    static void hit(std::int32_t meet) {
        QuobbVariables()[131] = meet;
        engine().interpreter.call(230);  // hitBall
    }
    static std::int64_t times(const std::string& event) { return std::ranges::count(told(), event); }
};

TEST_F(BallGameTest, AWholeGameReachesTheAppPlayByPlay) {
    const Result end = wholeGame(0);
    EXPECT_THAT(told(), testing::IsSupersetOf({"tell 9008 0 1 0", "room 4"}));
    EXPECT_EQ(times("tell 9004 1 0 0"), end.homeRuns);
    EXPECT_EQ(times("tell 9004 4 0 0"), end.strikeouts);
    EXPECT_EQ(times("tell 9004 8 0 0"), end.home);
    EXPECT_THAT(told(),
                Contains("tell 9008 1 " + std::to_string(end.home) + " " + std::to_string(end.visitors)));
    EXPECT_EQ(told().back(), "room 1");
    EXPECT_GT(end.home, end.visitors) << "these are quick hands";
    EXPECT_GE(end.strikeouts, 5);
}

// Nobody could end a half inning whose batters never fail.
TEST_F(BallGameTest, AlsoWhoeverPitchesOnlyToTheMiddleGetsThemOut) {
    constexpr std::size_t aimColumn = 150, aimRow = 151, difficulty = 420;
    constexpr std::int32_t setup = 3, hard = 2;
    const auto aiming = mainQueue().repeating(1 / 60.0, [] {
        ScriptVariables& now = QuobbVariables();
        now[aimColumn] = now[aimRow] = 0;
        if (engine().currentRoom == setup) now[difficulty] = hard;
    });
    const std::int32_t runs = wholeGame(0).visitors;
    EXPECT_TRUE(runs > 0 && runs < 30) << runs;
}

TEST_F(BallGameTest, WhoIsLateScoresLess) {
    const Result good = wholeGame(0);
    startAgain();
    const Result poor = wholeGame(9);
    EXPECT_GT(good.home - good.visitors, poor.home - poor.visitors);
}

// The batter is thrown out at first. Who stood on third has come home, unless that ended the turn.
TEST_F(BallGameTest, ARunScoresOnAGroundOut) {
    constexpr std::size_t outs = 105, onThird = 108, news = 136;
    constexpr std::int32_t thrownOut = 6;
    struct Case {
        std::int32_t batting, outs, home, visitors;
    };
    for (const Case& one : {Case{1, 1, 1, 0}, Case{0, 0, 0, 1}, Case{1, 2, 0, 0}}) {
        startAgain();
        told().clear();
        ScriptVariables& now = QuobbVariables();
        mainQueue().after(3.5, [&] {
            now[QuickHands::batting] = one.batting;
            now[outs] = one.outs;
            now[onThird] = 2;
            randomSource().seed(1);  // the ball stays on the ground
            hit(6);
        });
        std::int32_t what = 0;
        mainQueue().after(6, [&] { what = now[news]; });
        playWith({enter, enter, 'x', 'x', 'x'});
        EXPECT_EQ(what, thrownOut);
        EXPECT_EQ(now[QuickHands::home], one.home);
        EXPECT_EQ(now[QuickHands::visitors], one.visitors);
        EXPECT_EQ(times("tell 9004 8 0 0"), one.home);
    }
}

TEST_F(BallGameTest, TheBallLiesOnTheTeeUntilItIsHit) {
    mainQueue().after(3.5, letHomeBat);
    std::vector<bool> seen;
    for (const double when : {5.5, 6.2, 8.5, 14.5})
        mainQueue().after(when, [&] { seen.push_back(ballIsAt({320, 372})); });
    press(enter, 5.82);  // much too late
    mainQueue().after(8, [] { hit(0); });
    playWith({enter, 't', enter, 'x', 'x', 'x', 'x', 'x', 'x', 'x', 'x', 'x', 'x', 'x'});
    EXPECT_EQ(QuobbVariables()[QuickHands::homeRuns], 1);
    EXPECT_THAT(seen, testing::ElementsAre(true, true, false, true));
}

TEST_F(BallGameTest, TheCatcherHidesNoBallThatCanBeHit) {
    constexpr std::size_t column = 124, row = 125, again = 154, locator = 387;
    constexpr std::int32_t thrown = 1;
    ScriptVariables& now = QuobbVariables();
    mainQueue().after(3.5, [&] {
        now[locator] = 0;
        letHomeBat();
        now[column] = 0;
        now[row] = now[again] = 1;  // low over the middle of the plate
    });
    int white = 0;
    auto watching = mainQueue().repeating(0.05, [&] {
        if (now[QuickHands::phase] != thrown || now[QuickHands::moment] > 0) return;
        Surface seen(PG_GameFrame.size(), 1);
        seen.show(engine().picture);
        white = 0;
        for (int y = 388; y < 398; ++y)
            for (int x = 315; x < 325; ++x)
                white += (seen.pixels()[y * seen.stride() / 4 + x] & 0xC0C0C0) == 0xC0C0C0;
    });
    playWith({enter, enter, 'x', 'x', 'x', 'x', 'x'});
    EXPECT_GT(white, 50) << "of the hundred pixels in the middle of the ball";
}

TEST_F(BallGameTest, NoBallHangsInTheAirWhenTheTeamsChange) {
    constexpr std::size_t strikes = 104, outs = 105;
    constexpr std::int32_t ball = 20, strike = 227;
    ScriptVariables& now = QuobbVariables();
    mainQueue().after(3.5, [&] {
        now[strikes] = now[outs] = 2;
        engine().actors.dress(ball, "ball");
        engine().interpreter.call(strike);
    });
    bool seen = true;
    mainQueue().after(5.2, [&] { seen = ballIsAt({320, 430}); });
    playWith({enter, enter, 'x', 'x', 'x'});
    EXPECT_EQ(now[QuickHands::batting], 1);
    EXPECT_FALSE(seen) << "where the catcher was";
}

// He would run through the next batter, also when the player can't wait.
TEST_F(BallGameTest, TheNextBatterComesWhenARunnerHasLeftThePlate) {
    constexpr std::size_t batter = 126;
    constexpr std::int32_t ready = 0, wayToTheBench = 80;
    ScriptVariables& now = QuobbVariables();
    std::int32_t runner = 0, stillToRun = -1;
    mainQueue().after(4, [&] {
        runner = now[batter];
        hit(0);
    });
    const auto hammering = mainQueue().repeating(0.5, [&] {
        if (runner) PK_QueueKey(enter);
    });
    const auto watching = mainQueue().repeating(1 / 60.0, [&] {
        const bool isNext = runner && now[QuickHands::phase] == ready && now[batter] != runner;
        if (isNext && stillToRun < 0) stillToRun = engine().actors.timeLeft(runner);
    });
    playWith({enter, enter, 'x', 'x', 'x', 'x', 'x', 'x', 'x', 'x'});
    EXPECT_GT(stillToRun, 0) << "and not later";
    EXPECT_LE(stillToRun, wayToTheBench);
}

TEST_F(BallGameTest, TheBatterOnTheTitleLooksAtThePitcherWhereverHeRanBefore) {
    mainQueue().after(3.5, [] {
        const Spot second(-9, 153, 0);
        engine().actors.put(1, Spot(72, 78, 0));
        engine().actors.then(1, {.to = second, .towards = second, .time = 20});
    });
    playWith({enter, enter, 'x', 'x', escape, 'l', 'x'});
    Surface seen(PG_GameFrame.size(), 1);
    seen.show(engine().picture);
    const std::uint32_t brimOfHisCap = seen.pixels()[327 * seen.stride() / 4 + 186];
    EXPECT_EQ(brimOfHisCap & 0xFFFFFF, 0xA32A36u);
}

TEST_F(BallGameTest, TheBatterHasTheBatAlsoAfterAFoul) {
    mainQueue().after(3.5, letHomeBat);
    mainQueue().after(6, [] { hit(9); });
    std::vector<bool> seen;
    for (const double when : {5.5, 10.0})
        mainQueue().after(when, [&] { seen.push_back(someoneHoldsABat({246, 400})); });
    playWith({enter, enter, 'x', 'x', 'x', 'x', 'x', 'x', 'x', 'x'});
    EXPECT_THAT(seen, testing::ElementsAre(true, true));
}

TEST_F(BallGameTest, WhoTapsTwiceSeesWhereTheyAre) {
    press(enter, 1.1);
    playWith({enter});
    EXPECT_EQ(engine().currentRoom, 3) << "where the game is set up";
}

TEST_F(BallGameTest, AGameIsLeftOnlyAfterAQuestionAndCanBeSaved) {
    playWith({enter, enter, escape, enter, escape, 'l', enter, enter, escape, 's', 'g'});
    EXPECT_EQ(times("room 4"), 3);
    EXPECT_EQ(times("tell 9008 0 1 0"), 2);
    EXPECT_THAT(told(), Contains("tell 9008 2 0 0")) << "the saved game was loaded";
    EXPECT_THAT(told(), testing::Not(Contains(StartsWith("tell 9008 1")))) << "none was played to its end";
}

TEST_F(BallGameTest, ASavedGameIsOfferedUntilItIsOver) {
    constexpr std::int32_t gameOver = 258;
    constexpr std::size_t saved = 113;
    const ScriptVariables& now = QuobbVariables();
    std::int32_t afterAnother = 0, afterItsEnd = 1;
    const auto end = [] { engine().interpreter.call(gameOver); };
    mainQueue().after(7.5, end);
    mainQueue().after(8.2, [&] { afterAnother = now[saved]; });
    mainQueue().after(10.5, end);
    playWith({enter, enter, escape, 's', enter, enter, 'x', 'g', 'x', 'x'});
    afterItsEnd = now[saved];
    EXPECT_NE(afterAnother, 0);
    EXPECT_EQ(afterItsEnd, 0);
}

// Also when the third out has just been made, so that the next half begins.
TEST_F(BallGameTest, WhoeverCantSaveIsAskedWhatToDo) {
    constexpr std::size_t outs = 105, unsaved = 114;
    constexpr std::int32_t newsIsTold = 3;
    ScriptVariables& now = QuobbVariables();
    std::optional<standin::FullDisk> disk;
    std::int32_t stopped = 0, unsavedInTheNextGame = 1;
    mainQueue().after(3.9, [&] {
        disk.emplace();
        now[QuickHands::phase] = newsIsTold;
        now[outs] = 3;
    });
    mainQueue().after(5.5, [&] { stopped = now[QuickHands::stopped]; });
    mainQueue().after(9.5, [&] {
        unsavedInTheNextGame = now[unsaved];
        disk.reset();
    });
    playWith({enter, enter, 'x', escape, 's', 'l', enter, enter, escape, 's', 'g'});
    EXPECT_EQ(stopped, QuickHands::asked);
    EXPECT_EQ(unsavedInTheNextGame, 0) << "nobody has tried to save it";
    EXPECT_THAT(told(), Contains("tell 9008 2 0 0")) << "there is room again";
}

TEST_F(BallGameTest, WhatGoesWithTheProgramIsNotSaidToBeSaved) {
    replaceFile(folder / "no folder", "");
    setenv("XDG_DATA_HOME", (folder / "no folder/data").c_str(), true);
    startAgain();
    setLogListener([](const LogLine&) {});
    playWith({enter, enter, escape, 's'});
    EXPECT_EQ(engine().currentRoom, 4) << "they are asked what to do";
}

TEST_F(BallGameTest, WhoClosesTheWindowFindsTheirGameAgain) {
    mainQueue().after(4, [] {
        QuobbVariables()[QuickHands::home] = 3;
        QuobbVariables()[106] = 1;  // on first
    });
    playWith({enter, enter, 'x', 'x', 'x'});
    startAgain();
    playWith({'g', 'x'});
    EXPECT_EQ(engine().currentRoom, 4);
    EXPECT_EQ(QuobbVariables()[QuickHands::home], 3);
    EXPECT_EQ(QuobbVariables()[106], 1);
    EXPECT_FALSE(someoneHoldsABat({522, 280})) << "on first base";
}

TEST_F(BallGameTest, WhoClosesTheWindowInTheMiddleOfAGameIsAskedAndMissesNothing) {
    constexpr std::size_t saved = 113, time = 121, flight = 123;
    constexpr std::int32_t struck = 2;
    ScriptVariables& now = QuobbVariables();
    press(enter, 1);
    press(enter, 2);
    mainQueue().after(4, [&] {
        now[QuickHands::phase] = struck;
        now[time] = 0;
        now[flight] = 600;
    });
    closeWindow(5);
    bool isAsked = false;
    mainQueue().after(6, [&] { isAsked = IsMobileMenuOpen(); });
    press(enter, 9);  // resume
    std::int32_t played = 0;
    mainQueue().after(10, [&] { played = now[time]; });
    closeWindow(11);
    closeWindow(12);
    play();
    EXPECT_TRUE(isAsked);
    EXPECT_NEAR(played, 120, 5) << "nothing happens while the question stands there";
    EXPECT_NEAR(mainQueue().now(), 12, 0.1) << "whoever closes it once more means it";

    startAgain();
    std::int32_t found = 0;
    mainQueue().after(1, [&] { found = QuobbVariables()[saved]; });
    closeWindow(2);
    play();
    EXPECT_EQ(found, 1);
    EXPECT_NEAR(mainQueue().now(), 2, 0.1) << "nothing is lost before a game";
}

TEST_F(BallGameTest, WhoClosesTheWindowIsPromisedNoSavedGameThatWontBeThere) {
    constexpr std::size_t unsaved = 114;
    std::optional<standin::FullDisk> disk;
    std::vector<std::int32_t> warned;
    mainQueue().after(3, [&] { disk.emplace(); });
    for (const double when : {4, 7}) {
        closeWindow(when);
        mainQueue().after(when + 1, [&] {
            EXPECT_TRUE(IsMobileMenuOpen());
            warned.push_back(QuobbVariables()[unsaved]);
            disk.reset();
        });
        press(enter, when + 2);  // resume
    }
    press(enter, 1);
    press(enter, 2);
    mainQueue().after(10, PS_Quit);
    play();
    EXPECT_THAT(warned, testing::ElementsAre(1, 0)) << "then there is room again";
}

TEST_F(BallGameTest, ASavedGameGoesOnByTheRulesItWasPlayedBy) {
    const auto rules = [] {
        std::vector<std::int32_t> values;
        for (const std::size_t rule : {365, 377, 381, 387, 399, 420})
            values.push_back(QuobbVariables()[rule]);
        return values;
    };
    playWith({enter, 't', 'd', 'i', 's', 'l', 'e', enter, 'x'});
    EXPECT_THAT(rules(), testing::ElementsAre(1, 1, 0, 0, 12, 3));
    startAgain();
    playWith({'g', 'x'});
    EXPECT_THAT(rules(), testing::ElementsAre(1, 1, 0, 0, 12, 3));

    startAgain();
    replaceFile(appFolders().documents.path() / "SaveData/qvgames.ini",
                "[Saved game]\nHalfInning=3\nHalfInnings=18\nDifficulty=1\n");
    playWith({'g', 'x'});
    EXPECT_THAT(rules(), testing::ElementsAre(0, 0, 1, 1, 18, 1)) << "nobody could keep all of them once";
}

TEST_F(BallGameTest, TheTitleTellsTheResultOnlyOfAGameThatWasPlayedToItsEnd) {
    constexpr std::int32_t gameOver = 258;
    constexpr std::size_t played = 111;
    std::int32_t afterItsEnd = 0;
    mainQueue().after(3.2, [] { engine().interpreter.call(gameOver); });
    mainQueue().after(3.8, [&] { afterItsEnd = QuobbVariables()[played]; });
    playWith({enter, enter, 'x', enter, enter, escape, 'l', 'x'});
    EXPECT_EQ(afterItsEnd, 1);
    EXPECT_EQ(QuobbVariables()[played], 0) << "the next one was left";
}

// The game has had its last play, and the player has hit five home runs.
void endGame() {
    constexpr std::size_t outs = 105, halfInning = 257;
    constexpr std::int32_t newsIsTold = 3;
    ScriptVariables& now = QuobbVariables();
    now[QuickHands::phase] = newsIsTold;
    now[QuickHands::homeRuns] = 5;
    now[halfInning] = 18;
    now[outs] = 3;
}

TEST_F(BallGameTest, ARecordIsKeptWhenTheWindowIsClosedAfterTheLastPlay) {
    mainQueue().after(3.9, endGame);
    playWith({enter, enter, 'x'});
    startAgain();
    playWith({'x'});
    EXPECT_EQ(QuobbVariables()[record], 5);
}

TEST_F(BallGameTest, WhatAFullDiskRefusesAfterAGameIsKeptAsSoonAsThereIsRoom) {
    std::optional<standin::FullDisk> disk;
    mainQueue().after(3.9, [&] {
        disk.emplace();
        endGame();
    });
    std::int32_t room = 0;
    mainQueue().after(8, [&] {
        room = engine().currentRoom;
        disk.reset();
    });
    mainQueue().after(18, PS_Quit);
    press(enter, 1);
    press(enter, 2);
    play();
    EXPECT_EQ(room, 1) << "the game is over";
    startAgain();
    playWith({'x'});
    EXPECT_EQ(QuobbVariables()[record], 5);
}

TEST_F(BallGameTest, WhoeverEndsTheProgramWhileTheGameRunsLosesNothing) {
    const std::pair<const char*, void (*)()> ways[] = {
        {"its display goes away", [] { std::exit(1); }},
        {"its terminal is closed", [] { std::raise(SIGHUP); }},
        {"it is asked to end", [] { std::raise(SIGTERM); }},
    };
    std::int32_t runs = 0;
    for (const auto& [way, end] : ways) {
        ++runs;
        const auto endIt = [&] {
            std::signal(SIGHUP, SIG_DFL);  // whoever runs the tests may ignore it
            mainQueue().after(3.5, [&] {
                QuobbVariables()[QuickHands::home] = runs;
                end();
            });
            playWith({enter, enter, 'x', 'x'});
            std::_Exit(1);
        };
        EXPECT_EXIT(endIt(), testing::ExitedWithCode(1), "") << way;
        startAgain();
        playWith({'g', 'x'});
        EXPECT_EQ(QuobbVariables()[QuickHands::home], runs) << way;
        startAgain();
    }
}

TEST_F(BallGameTest, ASavedGameThatMakesNoSenseCanStillBePlayed) {
    const std::string keys[] = {"HalfInning", "HalfInnings", "Difficulty", "TeeBall", "Home",
                                "Visitors",   "HomeRuns",    "Outs",       "Bases"};
    const std::string values[] = {"-7", "2147483647", "99999999999999", "", "x", "0", "2"};
    for (const std::string& nonsense : values) {
        startAgain();
        std::string file = "[Saved game]\n";
        for (const std::string& key : keys) file += key + "=" + nonsense + "\n";
        const auto saved = appFolders().documents.path() / "SaveData/qvgames.ini";
        std::filesystem::create_directories(saved.parent_path());
        replaceFile(saved, file + "HalfInning=3");
        const QuickHands hands;
        playWith({'g', enter, 'x', 'x', 'x', 'x', 'x', 'x', 'x', 'x', 'x', 'x', 'x', 'x'});
        const ScriptVariables& now = QuobbVariables();
        EXPECT_TRUE(now[QuickHands::home] >= 0 && now[QuickHands::home] < 1020) << nonsense;
        EXPECT_TRUE(now[399] >= 12 && now[399] <= 18) << nonsense;
    }
}

// Or whoever plays for money would stop the game before each out, and look at each ball until it is above the plate.
TEST_F(BallGameTest, NeitherAPictureNorATimeOutChangesWhatBecomesOfABall) {
    constexpr std::size_t outs = 105, time = 121, flight = 123, hit = 133;
    constexpr std::int32_t thrown = 1, struck = 2, space = 32;
    ScriptVariables& now = QuobbVariables();
    std::int32_t outsAfterwards = 0, momentOfTheNextTry = 0;
    mainQueue().after(3, [&] {
        now[QuickHands::phase] = struck;
        now[time] = now[hit] = 0;
        now[flight] = 60;
    });
    press('p', 3.5);
    mainQueue().after(4.5, [&] {
        outsAfterwards = now[outs];
        now[QuickHands::batting] = 1;
        now[QuickHands::phase] = thrown;
        now[time] = 60;
        now[flight] = 70;
    });
    press(space, 4.55);
    press(enter, 6);
    mainQueue().after(7, [&] { momentOfTheNextTry = now[QuickHands::moment]; });
    playWith({enter, enter, 'x', 'x', 'x', 'x'});
    EXPECT_EQ(outsAfterwards, 1);
    EXPECT_NEAR(momentOfTheNextTry, 80, 6) << "he winds up once more";
}

TEST_F(BallGameTest, WhoHammersTheKeyThrowsBadly) {
    constexpr std::size_t miss = 146;
    auto hammering = mainQueue().repeating(0.04, [] {
        if (engine().currentRoom == 4) PK_QueueKey(enter);
    });
    playWith({enter, enter, 'x', 'x', 'x'});
    EXPECT_GT(QuobbVariables()[miss], 10);
}

TEST_F(BallGameTest, WhoSwingsBehindTheBallHasSwung) {
    constexpr std::size_t strikes = 104, news = 136, early = 148;
    constexpr std::int32_t told = 3, missed = 1, looked = 2;
    ScriptVariables& now = QuobbVariables();
    mainQueue().after(3.5, letHomeBat);
    auto hands = mainQueue().repeating(0.05, [&] {
        if (now[QuickHands::phase] == told && now[news] == looked) PK_QueueKey(enter);
        if (now[news] == missed) PS_Quit();
    });
    playWith({enter, enter, 'x', 'x', 'x', 'x', 'x', 'x', 'x', 'x'});
    EXPECT_EQ(now[news], missed);
    EXPECT_EQ(now[strikes], 1) << "it is called once";
    EXPECT_LT(now[early], -12);
}

TEST_F(BallGameTest, SavingTakesNothingBack) {
    constexpr std::size_t strikes = 104, outs = 105, time = 121, flight = 123, hit = 133;
    constexpr std::int32_t struck = 2;
    ScriptVariables& now = QuobbVariables();
    const auto flyOut = [&](std::int32_t outsBefore) {
        return [&now, outsBefore] {
            now[QuickHands::phase] = struck;
            now[time] = now[hit] = 0;
            now[flight] = 60;
            now[outs] = outsBefore;
        };
    };
    mainQueue().after(3.9, flyOut(1));
    std::int32_t outsOfTheSaved = 0, strikesOfTheSaved = 0;
    mainQueue().after(6.5, [&] {
        outsOfTheSaved = now[outs];
        now[QuickHands::phase] = 0;
        now[strikes] = 2;
    });
    mainQueue().after(9.5, [&] { strikesOfTheSaved = now[strikes]; });
    mainQueue().after(9.9, flyOut(2));
    playWith({enter, enter, 'x', escape, 's', 'g', escape, 's', 'g', escape, 's', 'g'});
    EXPECT_EQ(outsOfTheSaved, 2);
    EXPECT_EQ(strikesOfTheSaved, 2);
    EXPECT_EQ(now[outs], 0);
    EXPECT_EQ(now[QuickHands::batting], 1) << "the third out ended the visitors' half";
}

TEST_F(BallGameTest, EachScreenshotShowsTheWholeWindowAndLiesAmongThePlayersPictures) {
    playWith({enter, enter, 'p', 'p'});
    const auto pictures = folder / "Pictures", last = appFolders().documents.path() / "Screenshot.png";
    for (const char* name : {"Screenshot.png", "Screenshot 2.png"}) {
        auto picture = Picture::load(pictures / name);
        ASSERT_TRUE(picture) << name;
        EXPECT_EQ(picture->size(), (Size{1040, 480}));
    }
    EXPECT_EQ(readFile(pictures / "Screenshot 2.png"), readFile(last));
    EXPECT_NE(readFile(pictures / "Screenshot.png"), readFile(last));
}

}  // namespace
