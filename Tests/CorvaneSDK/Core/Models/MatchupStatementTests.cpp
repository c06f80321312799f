#include "CorvaneSDK/Core/Models/MatchupStatement.hpp"

#include <gtest/gtest.h>

#include "Tests/CorvaneSDK/Core/Models/SignedInTest.hpp"

namespace corvane {

struct MatchupStatementTest : SignedInTest {
    static Metric metric(const char* id, const char* one, const char* many,
                         Metric::ComparisonType comparison) {
        return {.id = id, .displayName = one, .pluralDisplayName = many, .comparisonType = comparison};
    }
    static Player player(const char* first, const char* last) {
        return {.id = last, .firstName = first, .lastName = last, .sport = Sport::baseball};
    }
};

TEST_F(MatchupStatementTest, TellsInWordsWhatASpreadMeans) {
    using enum Metric::ComparisonType;
    const Metric hits = metric("HITS", "Hit", "Hits", greaterThan);
    const Metric errors = metric("ERRORS", "Error", "Errors", lessThan);
    const Metric place =
        metric("FINISH_POSITION", "Finish position", "Finish positions", lessThanAgainstItself);
    const Metric round = metric("STROKES", "Stroke", "Strokes", lessThanAgainstItself);
    const Metric darts = metric("SCORES_180S", "180", "180s", greaterThan);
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
    EXPECT_EQ(sentence(3.5_decimal), "You win if the Otters win, or lose by less than 3.5 points.");
    EXPECT_EQ(TheStatement::teamStatement(otters, foxes, 0, false), "If the Otters beats the Foxes");
}

}  // namespace corvane
