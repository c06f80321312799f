/*
 * Checks how players, teams and schedules are built from backend JSON and how they behave
 * afterwards. The mapping tests put JSON together from the shared pieces below, read it into a
 * generated fragment and hand that to a from() function. The others build the models directly and
 * look at the kind of a schedule, its outcome, the text of spreads, the stored form of a status
 * and the placeholders.
 */
#include "CorvaneSDK/Core/Models/Sports.hpp"

#include <gmock/gmock.h>

#include <set>

#include "GeneratedAPI/PlayerFragment.hpp"
#include "GeneratedAPI/ScheduleFragment.hpp"
#include "GeneratedAPI/TeamFragment.hpp"
#include "Platform/Values/Coding.hpp"

using namespace corvane;
using namespace testing;

namespace {

template <class Fragment>
Fragment read(const std::string& json) {
    return GraphSchema::read<Fragment>(JSON::parse(json));
}

const std::string sport = R"({"id":"nba","name":"Basketball","icon_url":"i","priority":2,"intervals":[]})";
// The scores are equal as numbers but not as text, which the tie in the player test relies on. The
// text of sport is built in here, so sport has to be defined first.
const std::string schedule =
    R"({"id":"s1","sport_id":"nba","date":"2026-01-02T03:04:05Z","status":"IN_PROGRESS",
    "projections_pending":false,"players":[],"home_score":"3","away_score":"3.0","sport":)" +
    sport + "}";

// The value for active is pasted in without quotes and has to be a JSON literal such as true,
// while comparison is a plain word that gets its quotes here.
std::string metric(const std::string& id, const std::string& active, const std::string& comparison) {
    return R"({"id":")" + id + R"(","display_name":"Point","short_name":"pts","max_value":50,"active":)" +
           active + R"(,"comparison_type":")" + comparison + "\"}";
}

}  // namespace

TEST(SportsMappingTest, PlayersBringWhatCanBePlayedOn) {
    const auto player = Player::from(read<GraphSchema::PlayerFragment>(
        R"({"id":"p1","first_name":"Ann","last_name":"Lee","corvane_position":"G","is_available":true,
        "current_status":"Active","ranking":4,"available_corvane":true,"player_projected_game_stats":[{"metric_id":"a","value":"12.25"}],
        "player_game_stats":[],"player_stats":[{"value":3,"provider_player_id":"x","metric":null}],"player_metrics":[{"metric":)" +
        metric("a", "true", "GREATER_THAN") + R"(},{"metric":)" + metric("b", "false", "LESS_THAN") +
        R"(},{"metric":)" + metric("c", "true", "MEDIAN") + R"(}],"sport":)" + sport + R"(,"schedule":)" +
        schedule + "}"));
    // The JSON has a corvane_position but no position, and the one does not stand in for the
    // other.
    EXPECT_EQ(player.position, "");
    // Metric b is left out because it is not active. Metric c stays although its comparison is a
    // word the model does not know; it is kept as unknown.
    EXPECT_THAT(player.positionMetrics, ElementsAre(Field(&Metric::id, "a"), Field(&Metric::id, "c")));
    // No plural name was sent, so the display name serves for both.
    EXPECT_EQ(player.positionMetrics[0].pluralDisplayName, "Point");
    EXPECT_EQ(player.positionMetrics[1].comparisonType, Metric::ComparisonType::unknown);
    EXPECT_EQ(player.projectedStats->at(0).value, 12.25_decimal);
    // The entry whose metric is null does not become an average, and the list is present but
    // empty, not missing.
    EXPECT_THAT(*player.seasonAvgStats, IsEmpty());
    EXPECT_EQ(player.schedule->status, Schedule::Status::inProgress);
    EXPECT_EQ(player.schedule->venue, "");
    // "3" and "3.0" are compared as numbers and not as text, hence a tie.
    EXPECT_EQ(player.schedule->homeScoreValue(), WinState::tie);
    EXPECT_EQ(decoded<Player>(encoded(player)), player);
}

TEST(SportsMappingTest, GamesEndUnderTwoWords) {
    const auto status = [](const std::string& word) {
        std::string json = schedule;
        // The word must occur in the shared JSON: if find() came back with npos, replace() would
        // throw.
        json.replace(json.find("IN_PROGRESS"), std::string("IN_PROGRESS").size(), word);
        return Schedule::from(read<GraphSchema::ScheduleFragment>(json)).status;
    };
    EXPECT_EQ(status("COMPLETED"), Schedule::Status::completed);
    EXPECT_EQ(status("COMPLETE"), Schedule::Status::completed);
    EXPECT_EQ(status("PENDING"), Schedule::Status::notStarted);
    EXPECT_EQ(status("POSTPONED"), Schedule::Status::unknown);
}

TEST(SportsMappingTest, TeamsMayHaveAShorterNameOfTheirOwn) {
    // The replacement is raw JSON, so that null can be passed as well as a quoted string.
    const auto abbreviation = [](const std::string& replacement) {
        return Team::
            from(read<GraphSchema::TeamFragment>(
                     R"({"id":"t1","full_name":"Boston","name":"B","abbreviation":"BOS","abbreviation_override":)" +
                     replacement + R"(,"sport":)" + sport + "}"))
                .abbreviation;
    };
    EXPECT_EQ(abbreviation("null"), "BOS");
    // An empty override counts as none, just like null, and the usual abbreviation is kept.
    EXPECT_EQ(abbreviation(R"("")"), "BOS");
    EXPECT_EQ(abbreviation(R"("BST")"), "BST");
}

TEST(SportsTest, AScheduleIsAGameAMatchOrARound) {
    // The result is the index of the alternative that type() picks, so reordering the alternatives
    // breaks these numbers.
    const auto kind = [](bool home, bool away, size_t players, std::optional<std::string> round) {
        const Team team{.id = "t", .sport = Sport::hockey};
        Schedule schedule{.id = "s", .date = Date(), .roundName = round, .sport = Sport::hockey};
        if (home) schedule.homeTeam = team;
        if (away) schedule.awayTeam = team;
        schedule.players = std::vector(players, Player::placeholders()[0]);
        return schedule.type().index();
    };
    // Two teams take precedence over two players. With one team missing, exactly two players make
    // a match; with three, the round name decides, and even a blank one is enough. If nothing
    // fits, the index is 0.
    EXPECT_EQ(kind(true, true, 2, "1"), 1);
    EXPECT_EQ(kind(false, true, 2, "1"), 2);
    EXPECT_EQ(kind(false, true, 3, ""), 3);
    EXPECT_EQ(kind(true, false, 1, {}), 0);
}

TEST(SportsTest, OutcomesNeedTwoNumbers) {
    const auto outcomes = [](std::optional<std::string> home, std::optional<std::string> away) {
        const Schedule schedule{
            .id = "s", .date = Date(), .homeScore = home, .awayScore = away, .sport = Sport::hockey};
        return std::pair(schedule.homeScoreValue(), schedule.awayScoreValue());
    };
    // As text "10" would sort before "9", so the win shows that numbers are compared.
    EXPECT_EQ(outcomes("10", "9"), std::pair(std::optional(WinState::win), std::optional(WinState::loss)));
    // The trailing space makes the second score unreadable as a number, and then the home side has
    // no outcome either.
    EXPECT_EQ(outcomes("3", "3 ").first, std::nullopt);
    EXPECT_EQ(outcomes("3", {}).first, std::nullopt);
    EXPECT_EQ(outcomes("", "1").first, std::nullopt);
}

TEST(SportsTest, SpreadsStandBesideNames) {
    const Team team{.id = "t", .sport = Sport::hockey, .abbreviation = "ABC"};
    EXPECT_EQ(team.spreadText(3.5_decimal), "ABC +3.5");
    EXPECT_EQ(team.spreadText(-7), "ABC -7");
    // A spread of 0 is written out as EVEN beside a team but is left off beside a player, while a
    // missing spread gives no text for a team at all.
    EXPECT_EQ(team.spreadText(0), "ABC EVEN");
    EXPECT_EQ(team.spreadText({}), std::nullopt);
    // The first letter takes two bytes in UTF-8, so the initial has to be cut by character and not
    // by byte.
    const Player player{.id = "p", .firstName = "Élodie", .lastName = "Roy", .sport = Sport::golf};
    EXPECT_EQ(player.nameWithSpread(0), "É. Roy");
    EXPECT_EQ(player.nameWithSpread(2.5_decimal), "É. Roy (+2.5)");
    EXPECT_EQ(player.nameWithSpread(-1), "É. Roy (-1)");
}

TEST(SportsTest, WrittenStatusesReadBack) {
    const auto status = [](const char* text) { return decoded<Schedule::Status>(JSON(text)); };
    // Both the backend's word and the model's own lower-case word can be read, but case counts:
    // "Completed" is unknown.
    EXPECT_EQ(status("COMPLETE"), Schedule::Status::completed);
    EXPECT_EQ(status("completed"), Schedule::Status::completed);
    EXPECT_EQ(status("Completed"), Schedule::Status::unknown);
}

TEST(SportsTest, PlaceholdersKeepTheirIdentity) {
    const auto& players = Player::placeholders();
    std::set<std::string> ids;
    for (const Player& player : players) ids.insert(player.id);
    EXPECT_EQ(ids.size(), 9);
    EXPECT_EQ(players[2].schedule->id, Schedule::placeholders()[0].id);
    // Both calls return the same list, so references into it stay good and the ids do not change
    // between calls.
    EXPECT_EQ(&Player::placeholders(), &players);
}
