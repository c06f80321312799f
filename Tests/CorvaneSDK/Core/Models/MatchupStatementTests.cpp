/*
 * Checks the sentences that tell a player what has to happen for a matchup to be won. The first
 * tests compare fixed wording for two players with a spread, for two teams, and for a game among
 * friends. The last one ignores the wording: it builds matchups over a grid of spreads and
 * figures, lets comesTrue() read each sentence back, and compares the answer with
 * currentStanding(). A new phrase there has to be one that comesTrue() can read, or that test
 * fails.
 */
#include "CorvaneSDK/Core/Models/MatchupStatement.hpp"

#include <gtest/gtest.h>

#include "Tests/CorvaneSDK/Core/Models/ReadStatement.hpp"
#include "Tests/CorvaneSDK/Core/Models/SignedInTest.hpp"

namespace corvane {

struct MatchupStatementTest : SignedInTest {
    static Metric metric(const char* id, const char* one, const char* many,
                         Metric::ComparisonType comparison) {
        return {.id = id, .displayName = one, .pluralDisplayName = many, .comparisonType = comparison};
    }
    // The last name doubles as the id, so two players need different last names to count as
    // different players.
    static Player player(const char* first, const char* last) {
        return {.id = last, .firstName = first, .lastName = last, .sport = Sport::baseball};
    }
};

TEST_F(MatchupStatementTest, TellsInWordsWhatASpreadMeans) {
    using enum Metric::ComparisonType;
    const Metric hits = metric("HITS", "Hit", "Hits", greaterThan);
    const Metric errors = metric("ERRORS", "Error", "Errors", lessThan);
    // This metric and the strokes below share one comparison type, yet their sentences differ
    // ("finish position", "round score"), so the wording depends on more than the comparison.
    const Metric place =
        metric("FINISH_POSITION", "Finish position", "Finish positions", lessThanAgainstItself);
    const Metric round = metric("STROKES", "Stroke", "Strokes", lessThanAgainstItself);
    const Metric darts = metric("SCORES_180S", "180", "180s", greaterThan);
    // Some sentences restate the spread for whole numbers. Hits with +0.5 win when own + 0.5 >
    // other, which is "as many or more". A place with -3 wins when own - 3 < other, so up to 2
    // positions worse is enough. Strokes with +1.5 need a lead above 1.5, which is "more than 1
    // stroke". A quarter spread has no sentence at all and gives an empty string.
    const struct {
        Metric metric;
        Decimal spread;
        std::string sentence;
    } cases[] = {
        {hits, 0, "If M. Reyes has more hits than T. Okafor."},
        {hits, -1, "If M. Reyes has over 1 more hit than T. Okafor."},
        {hits, -1.5_decimal, "If M. Reyes has over 1.5 more hits than T. Okafor."},
        {hits, 0.5_decimal, "If M. Reyes has as many or more hits than T. Okafor."},
        {hits, 2.5_decimal, "If M. Reyes's hits plus 2.5 are more than T. Okafor's."},
        {hits, 0.25_decimal, ""},
        {errors, 0, "If M. Reyes has fewer errors than T. Okafor."},
        {errors, -2, "If M. Reyes's errors minus 2 are less than T. Okafor's."},
        {place, -1, "If M. Reyes's finish position is better than or equal to T. Okafor's."},
        {place, -3, "If M. Reyes's finish position is better or within 2 positions worse than T. Okafor's."},
        {round, 1.5_decimal, "If M. Reyes's round score is more than 1 stroke better than T. Okafor's."},
        {darts, 0, "If M. Reyes scores more 180s than T. Okafor."},
        {darts, 1, "If M. Reyes's 180s plus 1 are more than T. Okafor's."},
    };
    for (const auto& [metric, spread, sentence] : cases) {
        // Both sides use the same metric, and with includePronoun off the sentence starts at "If"
        // instead of "You win if".
        const TheStatement terms{.perspective = {.id = "1"},
                                 .player1 = player("Mateo", "Reyes"),
                                 .player1Metric = metric,
                                 .player2 = player("Tunde", "Okafor"),
                                 .player2Metric = metric,
                                 .spread = spread,
                                 .includePronoun = false};
        EXPECT_EQ(terms.create(), sentence) << metric.id << " " << spread;
    }
}

TEST_F(MatchupStatementTest, SaysOfTeamsByHowMuchTheyMayLose) {
    const Team otters{.id = "1", .fullName = "Otters", .sport = Sport::baseball};
    const Team foxes{.id = "2", .fullName = "Foxes", .sport = Sport::baseball};
    const auto sentence = [&](const Decimal& spread) {
        return TheStatement::teamStatement(otters, foxes, spread, true);
    };
    EXPECT_EQ(sentence(0), "You win if the Otters win.");
    EXPECT_EQ(sentence(-1), "You win if the Otters win by more than 1 point.");
    // A positive spread lets the team lose narrowly: with 3.5, losing by 3 still wins the matchup
    // and losing by 4 does not.
    EXPECT_EQ(sentence(3.5_decimal), "You win if the Otters win, or lose by less than 3.5 points.");
    // Without the pronoun the sentence takes another form, which names both teams and has no full
    // stop.
    EXPECT_EQ(TheStatement::teamStatement(otters, foxes, 0, false), "If the Otters beats the Foxes");
}

TEST_F(MatchupStatementTest, TellsOfAGameAmongFriendsToWhomItConcerns) {
    const auto sentence = [](const std::vector<std::string>& creators, const std::vector<std::string>& others,
                             CorvaneMatchupStatus status) {
        const auto side = [](const std::vector<std::string>& names) {
            // An empty list of names makes a side that nobody has joined yet; it still needs an
            // id, so it gets a fixed one.
            CorvaneMatchupGroup side{.id = names.empty() ? "open" : names.front()};
            for (const auto& name : names)
                side.participants.push_back({.user = {.id = name, .username = name}});
            side.recreationalGameDetails.emplace();
            return side;
        };
        // The first creator is read with front(), so the list of creators must not be empty, while
        // the list of others may be.
        CorvaneMatchup matchup{.id = "1",
                               .creatorId = creators.front(),
                               .participantGroups = {side(creators), side(others)},
                               .status = status};
        matchup.recreationGameExtension = {
            .gameId = "1", .buyInAmount = 0, .game = {.id = "1", .name = "Darts"}};
        return statement(matchup);
    };
    using enum CorvaneMatchupStatus;
    // The signed-in player is on neither side here, but the matchup is open with a free side, so
    // the sentence addresses them as the one who would take it.
    EXPECT_EQ(sentence({"ann"}, {}, open), "You win if you beat ann at Darts") << "as soon as they accept";
    // More than one player on each side turns "You" into "Your team" and the opponents' names into
    // "your friends".
    EXPECT_EQ(sentence({"me", "dean"}, {"ann", "bob"}, locked),
              "Your team wins if you beat your friends at Darts");
    // The matchup is locked and "me" does not take part, so the sentence speaks of both sides by
    // username. "team" is simply the username of the second player.
    EXPECT_EQ(sentence({"ann"}, {"team"}, locked), "team win if they beat ann at Darts");
}

// --- The sentence is the bet: it has to come true exactly when the matchup is won ---

TEST_F(MatchupStatementTest, ComesTrueExactlyWhenTheMatchupIsWon) {
    using enum Metric::ComparisonType;
    const Metric hits = metric("HITS", "Hit", "Hits", greaterThan);
    const Metric errors = metric("ERRORS", "Error", "Errors", lessThan);
    const struct {
        // Counts move by 1, averages and percentages here by a quarter, because wording that suits
        // whole numbers can be false between them. With spread 0.5 and 10 against 10.25 the side
        // wins, as 10.5 is more, yet "as many or more" would not be true.
        Metric own, other;
        Decimal step = 1;  // between two figures that can be reached
        bool isOnTeams = false;
    } terms[] = {
        {hits, hits},
        {hits, metric("RUNS", "Run", "Runs", greaterThan)},
        {errors, errors},
        {errors, metric("FOULS", "Foul", "Fouls", lessThan)},
        {Metric::finishPosition, Metric::finishPosition},
        {Metric::strokes, Metric::strokes},
        {metric("GRID", "Grid position", "Grid positions", lessThanAgainstItself),
         metric("GRID", "Grid position", "Grid positions", lessThanAgainstItself)},
        {metric("SCORES_180S", "180", "180s", greaterThan),
         metric("SCORES_180S", "180", "180s", greaterThan)},
        {metric("HIGHEST_CHECKOUT", "Checkout", "Checkout", greaterThan),
         metric("HIGHEST_CHECKOUT", "Checkout", "Checkout", greaterThan)},
        {metric("AVERAGE_3_DARTS", "Average", "Average", greaterThan),
         metric("AVERAGE_3_DARTS", "Average", "Average", greaterThan), 0.25_decimal},
        {metric("CHECKOUT_PERCENTAGE", "Percentage", "Percentage", greaterThan),
         metric("CHECKOUT_PERCENTAGE", "Percentage", "Percentage", greaterThan), 0.25_decimal},
        {hits, hits, 1, true},
    };
    // Makes one side of a matchup with a single user, whose figure is stored as the stats of
    // either a team or a player. The two kinds of details are exclusive, so isOnTeams decides
    // which sort of sentence is tested.
    const auto side = [](const char* user, const Metric& metric, const Decimal& value, const Decimal& spread,
                         bool isOnTeams) {
        CorvaneMatchupGroup group{.id = user, .participants = {{.user = {.id = user, .username = user}}}};
        if (isOnTeams)
            group.professionalTeamDetails = {
                .createdAt = Date::now(),
                .metric = metric,
                .schedule = {.id = "1", .date = Date::now(), .sport = Sport::baseball},
                .team = {.id = user, .fullName = user, .sport = Sport::baseball},
                .spread = spread,
                .stats = {.value = value}};
        else
            group.professionalPlayerDetails = {.createdAt = Date::now(),
                                               .metric = metric,
                                               .player = player(user, user),
                                               .spread = spread,
                                               .stats = {.value = value}};
        return group;
    };
    // The own figure stays at 10 while the other runs from 3 to 17. The gap reaches 7 in both
    // directions, beyond the largest spread of 5, so each spread is tried on both sides of the
    // point where the result turns.
    const Decimal own = 10;
    for (const auto& [metric, otherMetric, step, isOnTeams] : terms) {
        // Half steps matter because a whole spread can end level and a half spread cannot when the
        // figures are whole: 10 - 1 against 9 is a tie, 10 - 1.5 against 9 is a loss.
        for (Decimal spread = -5; spread <= 5; spread += 0.5_decimal) {
            for (Decimal other = 3; other <= 17; other += step) {
                // The two sides carry opposite spreads, as they are two views of one bet. The
                // signed-in player stands second, which also checks that the sentence is told from
                // their side and not from the creator's.
                const CorvaneMatchup matchup{
                    .id = "1",
                    .creatorId = "ann",
                    .participantGroups = {side("ann", otherMetric, other, -spread, isOnTeams),
                                          side("me", metric, own, spread, isOnTeams)}};
                const std::string sentence = statement(matchup);
                // comesTrue() returns an empty optional for a sentence it cannot read, and that
                // equals neither true nor false, so unknown wording fails as well. A tie is not a
                // win, so the sentence must be false then.
                ASSERT_EQ(comesTrue(sentence, own, other), matchup.currentStanding() == WinState::win)
                    << sentence << " " << own << " : " << other << " with " << spread;
            }
        }
    }
}

}  // namespace corvane
