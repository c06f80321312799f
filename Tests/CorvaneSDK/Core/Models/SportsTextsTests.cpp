/*
 * Checks the short texts shown beside a game or a player: when and against whom a game is played,
 * and a projected or average figure. The fixture fixes region, time zone and clock, and holds one
 * game between two teams and a player of the away team. The tests change these objects step by
 * step, so the order of the lines within a test matters.
 */
#include "CorvaneSDK/Core/Models/SportsTexts.hpp"

#include <gtest/gtest.h>

#include "Platform/Async/MainQueue.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Values/Region.hpp"

namespace corvane {

class SportsTextsTest : public testing::Test {
 protected:
    SportsTextsTest() {
        // Region and clock are shared by the whole process, so it is restarted before each test
        // and again after it, to keep one test's settings from reaching the next.
        restartProcess();
        // With UTC the game's 19:05Z reads as 7:05 PM wherever the test runs.
        region() = Region("en_US", "UTC");
        mainQueue().useTestClock(Date::parse("2025-06-13T12:00:00Z")->since1970());
    }
    ~SportsTextsTest() override { restartProcess(); }

    // Members are initialised in the order of their declaration, and game and player copy these
    // teams, so the teams have to come first.
    Team boston{.id = "1", .sport = Sport::basketball, .abbreviation = "BOS"};
    Team losAngeles{.id = "2", .sport = Sport::basketball, .abbreviation = "LAL"};
    Schedule game{.id = "g",
                  .date = *Date::parse("2025-06-13T19:05:00Z"),
                  .status = Schedule::Status::notStarted,
                  .homeTeam = boston,
                  .awayTeam = losAngeles,
                  .sport = Sport::basketball};
    Player player{
        .id = "p", .firstName = "Ann", .lastName = "Lee", .sport = Sport::basketball, .team = losAngeles};
};

TEST_F(SportsTextsTest, AGameIsSeenFromOneSide) {
    // The home team reads "vs" and the away team "@", each followed by the opponent. A player is
    // placed by their team, and without one just the time is left.
    EXPECT_EQ(gameSummary(game, boston), "7:05 PM vs LAL");
    EXPECT_EQ(gameSummary(game, player), "7:05 PM @ BOS");
    player.team = {};
    EXPECT_EQ(gameSummary(game, player), "7:05 PM");
    game.status = Schedule::Status::inProgress;
    // Once the game runs, its start time is dropped and the status description stands alone, blank
    // if there is none.
    EXPECT_EQ(gameSummary(game, boston), "");
    game.statusDescription = "3rd Quarter";
    EXPECT_EQ(gameSummary(game, boston), "3rd Quarter");
}

TEST_F(SportsTextsTest, ProjectionsComeBeforeAverages) {
    Metric points{.id = "pts", .shortName = "pts"};
    player.seasonAvgStats = std::vector<PlayerStat>{{.metricId = "pts", .value = 12}};
    EXPECT_EQ(projectionOrSeasonAvg(player, points, {.interval = 1}), "SZN AVG: 12");
    EXPECT_EQ(projectionOrSeasonAvgMetricDetailed(player, points, {.interval = 1}), "PTS SZN AVG: 12");

    // The average is still there, but a projection takes precedence over it from here on.
    player.projectedStats = std::vector<PlayerStat>{{.metricId = "pts", .value = 25.25_decimal}};
    EXPECT_EQ(projectionOrSeasonAvg(player, points, {.interval = 1}), "PROJECTED: 25.3");
    // The order of rounding shows here: half of 25.25 is 12.625, which would read 12.6, while half
    // of the rounded 25.3 is 12.65, which gives 12.7.
    EXPECT_EQ(projectionOrSeasonAvg(player, points, {.interval = 3}, true), "Proj: 12.7");
    EXPECT_EQ(projectionOrSeasonAvgMetricDetailed(player, points, {.interval = 3}), "PTS Proj: 12.7");

    // Neither list has a figure for this metric, so dashes stand in its place. A missing player
    // gives the same text, even where the metric's name would otherwise come first.
    EXPECT_EQ(projectionOrSeasonAvg(player, Metric{.id = "reb"}, {.interval = 1}), "PROJECTED: --");
    EXPECT_EQ(projectionOrSeasonAvgMetricDetailed({}, points, {.interval = 1}), "PROJECTED: --");
}

}  // namespace corvane
