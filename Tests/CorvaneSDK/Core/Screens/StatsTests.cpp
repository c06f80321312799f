/*
 * Records finished or running matchups in a test backend, then reads the statistics screens as the
 * signed-in player sees them. Changes go straight into the backend's own records; time passes only
 * when a test advances it, so each check follows an advance long enough for the answer to arrive.
 * The table test at HeadToHeadLine needs neither backend nor screen and pins down how figures are
 * rounded and who counts as ahead.
 */
#include <gmock/gmock.h>

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Screens/Stats/HeadToHeadStatsView.hpp"
#include "CorvaneSDK/Core/Screens/Stats/StatsLists.hpp"
#include "Tests/CorvaneSDK/Contests/ContestsTest.hpp"

namespace corvane {

namespace {

// The members at the bottom are initialised before the constructor body runs, so ann already
// exists in the backend when she is signed in.
struct StatsScreenTest : PlayingScreenTest {
    StatsScreenTest() {
        world.backend.games = {{.id = "DARTS", .name = "Darts"}, {.id = "POOL", .name = "Pool"}};
        signIn(ann);
        advance(2);
    }

    // Adds a matchup of one against one and ends it at once. The winner's group is put first,
    // because groups[0] is the one declared winning; swapping the two would turn the result round.
    // daysAgo is converted to seconds, so 40 becomes 3,456,000.
    void play(const standin::Player& winner, const standin::Player& loser, const std::string& game,
              double daysAgo = 0) {
        auto& matchup = world.backend.matchups.emplace_back(
            standin::Matchup{.creatorId = winner.id,
                             .gameId = game,
                             .stake = 5,
                             .groups = {{.playerIds = {winner.id}}, {.playerIds = {loser.id}}},
                             .createdAt = Date::now() - daysAgo * 24 * 60 * 60});
        world.backend.end(matchup, matchup.groups[0].id);
    }
    // The navigation stack is what lets a test follow links to further screens and come back with
    // "Back".
    void open(const View& screen) {
        show(NavigationStackView{.root = screen});
        advance(2);
    }
    void openStats() {
        open(Screen::profile().view);
        tapAndWait("STATS");
    }

    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15550000001"});
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15550000002"});
    standin::Player& cleo = world.backend.add({.username = "cleo", .phoneNumber = "+15550000003"});
};

}  // namespace

// Against bob ann has two wins and a loss, 2-1-0, and against cleo one loss, 0-1-0. The game
// between bob and cleo must count in neither line. Two wins of three are 66.67%, shown as 66%, and
// at a stake of 5 they net 5 + 5 - 5 = $5.
TEST_F(StatsScreenTest, FiguresMatchTheGamesPlayed) {
    play(ann, bob, "DARTS");
    play(ann, bob, "DARTS", 40);
    play(bob, ann, "POOL");
    play(cleo, ann, "POOL");
    play(bob, cleo, "POOL");
    openStats();
    EXPECT_TRUE(shows("YOUR TOP OPPONENTS")) << outline();

    tapAndWait("View all opponents");
    EXPECT_TRUE(shows("2-1-0")) << outline();
    EXPECT_TRUE(shows("0-1-0")) << outline();

    tapAndWait("2-1-0");
    EXPECT_TRUE(shows("Head-to-Head Stats")) << outline();
    EXPECT_TRUE(shows("66%")) << outline();
    EXPECT_TRUE(shows("$5")) << outline();
}

TEST_F(StatsScreenTest, OnlyTheChosenPeriodAndPlayerCount) {
    play(ann, bob, "DARTS");
    play(ann, bob, "POOL", 40);
    auto games = make<UserStatsYourGamesViewModel>();
    // Reads the view model afresh at each call, so the same helper serves after every change of
    // filter or player.
    const auto names = [&] {
        std::vector<std::string> names;
        for (const auto& game : games->stats()) names.push_back(game.name);
        return names;
    };
    // Two choices in a row: the answer to the first has come too late.
    games->selectedTimeFilter = TimePeriodFilter::year;
    // No time passes between the two choices. The year would include the 40-day-old Pool game, so
    // finding only Darts proves that the later choice wins.
    games->selectedTimeFilter = TimePeriodFilter::week;
    advance(2);
    EXPECT_THAT(names(), testing::ElementsAre("Darts"));

    games->selectedTimeFilter = TimePeriodFilter::allTime;
    advance(2);
    EXPECT_EQ(names().size(), 2);

    // The view model outlives the sign-out. It must drop ann's figures by itself, and cleo has
    // played nothing.
    finished(auth()->signOut());
    signIn(cleo);
    advance(2);
    EXPECT_THAT(names(), testing::IsEmpty());
}

TEST_F(StatsScreenTest, LeadsToAllMatchupsThatHaveEnded) {
    play(ann, bob, "DARTS");
    openStats();
    tapAndWait("View all matchups");
    EXPECT_TRUE(shows("Search Matchups")) << outline();
    // Without this, an empty list with a search field would pass as well.
    EXPECT_FALSE(shows("You currently have no matchup activity."));
}

// A matchup with pending outcomes still counts as live. Each one involves ann, but only the first
// is against bob, so the second must stay out of this comparison.
TEST_F(StatsScreenTest, TheComparisonShowsWhatTheTwoArePlayingNow) {
    world.backend.matchups.push_back({.creatorId = bob.id,
                                      .gameId = "DARTS",
                                      .status = "PENDING_OUTCOMES",
                                      .groups = {{.playerIds = {bob.id}}, {.playerIds = {ann.id}}}});
    world.backend.matchups.push_back({.creatorId = ann.id,
                                      .gameId = "POOL",
                                      .status = "PENDING_OUTCOMES",
                                      .groups = {{.playerIds = {ann.id}}, {.playerIds = {cleo.id}}}});
    open(HeadToHeadStatsView{.vsUser = {.id = bob.id, .username = "bob"}});
    EXPECT_TRUE(shows("LIVE MATCHUPS")) << outline();
    EXPECT_TRUE(shows("Darts"));
    EXPECT_FALSE(shows("Pool")) << "that is cleo's";
    // Index 0 is bob's matchup, pushed first. It is ended and then published so that the screen
    // already open hears of it.
    world.backend.end(world.backend.matchups[0], world.backend.matchups[0].groups[0].id);
    world.backend.publish();
    advance(2);
    EXPECT_FALSE(shows("LIVE MATCHUPS")) << outline();
}

TEST_F(StatsScreenTest, TheBackendSaysWhyThereAreNoFigures) {
    // The return type is spelled out because the body only throws and would otherwise be deduced
    // as void. The handler is set before the screen opens, so the first request already meets the
    // refusal.
    world.backend.on({"UserStatsV4"}, [](const standin::Call&) -> JSON {
        throw standin::Refusal("Figures are back after midnight.");
    });
    openStats();
    EXPECT_TRUE(shows("Figures are back after midnight.")) << outline();
}

TEST_F(StatsScreenTest, ANewcomerSeesOnlyTheTotals) {
    openStats();
    EXPECT_TRUE(shows("WINS")) << outline();
    EXPECT_FALSE(shows("YOUR TOP OPPONENTS"));
}

TEST_F(ContestsTest, TheStatisticsTellWhomThePlayerBackedInWhichSport) {
    auto& hits = challenge(ann);
    // Bob takes the other side before the matchup ends, so that ann's win is one over a real
    // opponent and counts as 1-0-0.
    hits.groups[1].playerIds = {bob.id};
    world.backend.end(hits, hits.groups[0].id);
    const std::pair<View, const char*> screens[] = {{UserStatsYourPlayersView{}, "Mateo Reyes"},
                                                    {UserStatsYourGamesView{}, "Baseball"}};
    for (const auto& [screen, name] : screens) {
        open({"", screen});
        EXPECT_TRUE(shows(name)) << outline();
        EXPECT_TRUE(shows("1-0-0"));
    }
}

// The sign of isAhead follows wins and losses, not the value displayed: 66.67% with only a loss is
// still behind. Level scores count as ahead, and no games at all give no answer. Amounts are
// rounded downwards, so -12.99 becomes -$13 while 1234.99 becomes $1,234; a percentage that is not
// a number reads 0%.
TEST(HeadToHeadLineTest, SaysWhoIsAhead) {
    using enum HeadToHeadCellStyle;
    const struct {
        HeadToHeadStatsV3 stats;
        HeadToHeadCellStyle style;
        std::string value;
        std::optional<bool> isAhead;
    } cases[] = {
        {{}, earnings, "0", std::nullopt},
        {{.userWins = 2, .userLosses = 2, .userTies = 1}, winLossTie, "2-2-1", true},
        {{.userTies = 3}, winLossTie, "0-0-3", true},
        {{.userLosses = 1, .earnings = -12.99_decimal}, earnings, "-$13", false},
        {{.userWins = 1, .earnings = 1234.99_decimal}, earnings, "$1,234", true},
        {{.userLosses = 1, .winPercentage = 66.67}, winPercentage, "66%", false},
        {{.userWins = 1, .winPercentage = std::numeric_limits<double>::quiet_NaN()},
         winPercentage,
         "0%",
         true},
    };
    for (const auto& [stats, style, value, isAhead] : cases) {
        const auto line = HeadToHeadLine::of(stats, style);
        EXPECT_EQ(line.value, value);
        EXPECT_EQ(line.isAhead, isAhead) << value;
    }
}

TEST_F(StatsScreenTest, TwoQuickTapsOpenOneList) {
    play(ann, bob, "DARTS");
    openStats();
    // The place is taken once, before the first tap can change the layout. No time passes between
    // the taps, so the second arrives before the first has settled.
    const Point way = frame("View all opponents").center();
    for (int tap = 0; tap < 2; ++tap) {
        scene->pointer({PointerEvent::Phase::down, way});
        scene->pointer({PointerEvent::Phase::up, way});
    }
    advance(2);
    EXPECT_TRUE(shows("Your Opponents")) << outline();
    // A single step back must reach the statistics; a second copy of the list would still be in
    // the way.
    tapAndWait("Back");
    EXPECT_TRUE(shows("YOUR MATCHUPS STATS")) << outline();
}

}  // namespace corvane
