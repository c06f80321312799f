/*
 * Checks the list of a player's past contests: how search text, sport and stake narrow it, how it
 * follows the backend, and how the filter sheet repairs amounts. The fixture ends one Darts game
 * with a stake of 5 and ties one baseball challenge, so each filter has something to keep and
 * something to drop. Most tests open the screen, work it as a player would and compare the summary
 * from shown().
 */
#include "CorvaneSDK/Core/Screens/Stats/YourContests.hpp"

#include "CorvaneSDK/Core/Components/FilterSheet/FilterSheetView.hpp"
#include "Tests/CorvaneSDK/Contests/ContestsTest.hpp"

namespace corvane {

struct YourContestsTest : ContestsTest {
    YourContestsTest() {
        world.backend.games = {{.id = "DARTS", .name = "Darts"}};
        auto& darts = world.backend.matchups.emplace_back(standin::Matchup{
            .creatorId = ann.id, .stake = 5, .groups = {{.playerIds = {ann.id}}, {.playerIds = {bob.id}}}});
        world.backend.end(darts, darts.groups[0].id);
        // This one is added last, which a later test relies on when it removes it with pop_back().
        auto& hits = challenge(ann);
        hits.groups[1].playerIds = {bob.id};
        hits.status = "CLOSED_TIE";
    }
    void open() { ContestsTest::open({"", UserStatsYourContestsView{}}); }
    std::string shown() {
        // The order of the words is fixed here, so the result tells which contests are visible but
        // not how the screen sorts them.
        return std::string(shows("Darts") ? "game " : "") + (shows("M. Reyes") ? "sport " : "");
    }
};

TEST_F(YourContestsTest, AreNarrowedToSportsAndStakes) {
    open();
    EXPECT_EQ(shown(), "game sport ") << outline();
    enter("Search Matchups", "da");
    EXPECT_EQ(shown(), "game ") << outline();
    tapAndWait("Clear filters");
    EXPECT_EQ(shown(), "game sport ");

    tapAndWait("Filters");
    tap("Baseball");
    tapAndWait("DONE");
    EXPECT_EQ(shown(), "sport ") << "it has no stake, and nobody has asked for one" << outline();
    tapAndWait("Clear filters");

    tapAndWait("Filters");
    tap("from");
    tapAndWait("DONE");
    EXPECT_EQ(shown(), "game sport ") << "nothing was typed into it" << outline();

    // The Darts stake is 5, so a lower bound of 5 still includes it and 6 leaves nothing. The
    // baseball challenge has no stake and drops out as soon as an amount is typed.
    const std::pair<const char*, const char*> ranges[] = {{"5", "game "}, {"6", ""}};
    for (const auto& [least, found] : ranges) {
        tapAndWait("Filters");
        tap("from");
        type(least);
        tapAndWait("DONE");
        EXPECT_EQ(shown(), found) << outline();
        tapAndWait("Clear filters");
    }
    EXPECT_EQ(shown(), "game sport ");
}

TEST_F(YourContestsTest, FollowWhatIsPlayedAndRecoverFromAFailure) {
    // So many repetitions keep the request failing through the whole first wait; the empty
    // disturbance below ends that.
    world.backend.disturb("CompletedCorvaneMatchups", {.status = 500, .times = 1000});
    open();
    advance(60);
    const std::string problem = "That was an error fetching the data. Please try again later.";
    EXPECT_TRUE(shows(problem)) << outline();
    world.backend.disturb("CompletedCorvaneMatchups", {});
    world.backend.matchups.pop_back();
    world.backend.publish();
    advance(60);
    EXPECT_FALSE(shows(problem));
    EXPECT_EQ(shown(), "game ") << outline();

    finished(auth()->signOut());
    advance(1);
    EXPECT_EQ(shown(), "");
}

TEST_F(YourContestsTest, AChoiceCanBeTakenBackBeforeItCounts) {
    open();
    for (const char* answer : {"RESET", "CLEAR ALL"}) {
        tapAndWait("Filters");
        tap("Baseball");
        tapAndWait(answer);
        // An answer may leave the sheet open or close it; both ways have to end on the unfiltered
        // list.
        if (shows("DONE")) tapAndWait("DONE");
        EXPECT_TRUE(shows("Filters")) << answer << outline();
        EXPECT_EQ(shown(), "game sport ");
    }
}

TEST_F(YourContestsTest, AmountsThatAreNoRangeAreRepaired) {
    auto model = make<FilterSheetViewModel>();
    EXPECT_FALSE(model->amountRange()) << "nobody has narrowed it";
    // The lower bound is at least 1 and the upper one lies above it: 0 to 0 becomes 1 to 2, and 9
    // to 3 becomes 9 to 10. A proper range such as 2 to 7 stays as it is.
    const struct {
        Decimal min, max, lower, upper;
    } cases[] = {{0, 0, 1, 2}, {5, 5, 5, 6}, {9, 3, 9, 10}, {2, 7, 2, 7}};
    for (const auto& [min, max, lower, upper] : cases) {
        model->filterByAmountMin = min;
        model->filterByAmountMax = max;
        const auto range = model->amountRange();
        ASSERT_TRUE(range);
        EXPECT_EQ(range->lower, lower);
        EXPECT_EQ(range->upper, upper);
        EXPECT_EQ(model->filterByAmountMax(), upper) << "which the field shows, too";
    }
}

}  // namespace corvane
