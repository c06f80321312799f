/*
 * Checks the texts of enumeration cases, the JSON form of plain structs and the agreement between
 * hash and equality. The three enumerations take their texts by different routes: from the case
 * names, from rawValues, or from receivedValues when reading. Game and Player contain each other,
 * so encoding and decoding have to descend through nested records and lists. Step shows the other
 * way, where a type names its own members.
 */
#include "Platform/Values/Coding.hpp"

#include <gtest/gtest.h>

#include <unordered_set>

#include "Platform/Values/Indirect.hpp"

using namespace platform;

namespace {

// No list of texts belongs to this type, so the case names serve, with a trailing underscore
// dropped: default_ is "default".
enum class Result : uint8_t { win, lostNarrowly, default_ };
enum class Sport : uint8_t { baseball, tableTennis };
// The parameter only selects the enumeration. Texts belong to cases by position, so the order here
// must follow the declaration. They replace the case names in both directions.
constexpr auto rawValues(Sport) {
    return std::array<std::string_view, 2>{"BASEBALL", "TABLE_TENNIS"};
}
enum class Status : uint8_t { notStarted, completed, unknown };
// These texts count for reading only; writing uses the case name, as in "status":"completed"
// below. The third case has no text here and is what fromReceivedValue returns for a text it
// doesn't find.
constexpr auto receivedValues(Status) {
    return std::array<std::string_view, 2>{"PENDING", "COMPLETE"};
}

// Game holds Player by value and therefore needs it complete, so Player can only refer to a Game
// declared in advance.
struct Game;

struct Player {
    std::string id;
    std::string name = {};
    // An empty value is left out of the JSON and may be missing when read, as with "bo" below. A
    // missing name, by contrast, is a fault.
    Indirect<std::vector<Game>> games = {};

    const std::string& identity() const { return id; }
    // Equality looks at the id alone, so a hash that took in the name would separate equal
    // players.
    friend bool operator==(const Player& a, const Player& b) { return a.id == b.id; }
};

struct Game {
    Date start;
    Player winner;
    std::vector<Player> others = {};
    std::optional<Decimal> stake = {};
    std::optional<Result> result = {};
    Sport sport = Sport::baseball;
    Status status = Status::unknown;
    std::map<std::string, std::string> labels = {};
    int32_t rounds = 0;
    bool private_ = false;

    // Compares member by member, but winner and others go through Player's operator, which ignores
    // names and games.
    bool operator==(const Game&) const = default;
};

struct Step {
    std::string id = "new";
    std::string words = {};

    // Takes step and field as templates, so one list serves writing and reading. The id isn't
    // passed to field: it is neither written nor read and keeps "new".
    static void code(auto& step, auto& field) { field("text", step.words); }
};

}  // namespace

TEST(EnumerationTest, HasATextForEachCase) {
    EXPECT_EQ(allCases<Result>.size(), 3);
    EXPECT_EQ(rawValue(Result::lostNarrowly), "lostNarrowly");
    EXPECT_EQ(rawValue(Result::default_), "default");
    EXPECT_EQ(fromRawValue<Result>("default"), Result::default_);
    EXPECT_EQ(fromRawValue<Result>("WIN"), std::nullopt);
    EXPECT_EQ(rawValue(Sport::tableTennis), "TABLE_TENNIS");
    EXPECT_EQ(fromRawValue<Sport>("tableTennis"), std::nullopt);
    EXPECT_EQ(fromReceivedValue<Status>("COMPLETE"), Status::completed);
    EXPECT_EQ(fromReceivedValue<Status>("completed"), Status::unknown);
}

TEST(CodingTest, ARecordComesBackAsItWas) {
    const Game game{
        .start = Date(60.5),
        .winner = {.id = "ann", .games = std::vector{Game{.start = Date(), .winner = {.id = "bo"}}}},
        .others = {{.id = "cy", .name = "Cy"}},
        .stake = 12.50_decimal,
        .result = Result::lostNarrowly,
        .sport = Sport::tableTennis,
        .status = Status::completed,
        .labels = {{"field", "2"}},
        .rounds = 9,
        .private_ = true};
    // An empty stake or result is left out rather than written as null, as the inner game shows.
    const JSON json = JSON::parse(R"({"start":60.5,"winner":{"id":"ann","name":"","games":[
            {"start":0,"winner":{"id":"bo","name":""},"others":[],"sport":"BASEBALL","status":"unknown",
             "labels":{},"rounds":0,"private":false}]},
        "others":[{"id":"cy","name":"Cy"}],"stake":12.5,"result":"lostNarrowly","sport":"TABLE_TENNIS",
        "status":"completed","labels":{"field":"2"},"rounds":9,"private":true})");
    EXPECT_EQ(encoded(game), json);
    EXPECT_EQ(decoded<Game>(json), game);
    // The comparison above sees only the winner's id, so the nested games need a check of their
    // own.
    EXPECT_EQ(decoded<Game>(json).winner.games, game.winner.games);
}

TEST(CodingTest, ARecordMayListItsMembersItself) {
    EXPECT_EQ(encoded(Step{.id = "1", .words = "Throw"}), JSON::parse(R"({"text":"Throw"})"));
    EXPECT_EQ(decoded<Step>(JSON::parse(R"({"id":"2","text":"Throw"})")).id, "new");
}

TEST(CodingTest, TheFirstFaultEndsReadingAndIsNamed) {
    const std::string good =
        R"("start":0,"winner":{"id":"a","name":""},"others":[],"sport":"BASEBALL","status":"PENDING","labels":{},"rounds":1,"private":false)";
    // Where a name occurs twice the later value counts, so each addition overrides the good one.
    // 3000000000 exceeds the int32_t limit of 2147483647, and 1e999 exceeds a double. Members are
    // read in declared order, which is why {"winner":3} fails on start first.
    const std::pair<std::string, std::string> cases[] = {
        {"{" + good + R"(,"stake":null,"more":1})", ""},
        {"{" + good + R"(,"stake":"5"})", "stake: unexpected string"},
        {"{" + good + R"(,"result":"WIN"})", "result: unexpected string"},
        {"{" + good + R"(,"rounds":3000000000})", "rounds: unexpected number"},
        {"{" + good + R"(,"start":1e999})", "start: unexpected number"},
        {"{" + good + R"(,"others":[{"id":"b","name":""},{"id":"c"}]})", "others[1].name: missing"},
        {"{" + good + R"(,"others":{}})", "others: no list"},
        {R"({"winner":3})", "start: missing"},
        {"[]", "no record"},
    };
    for (const auto& [text, problem] : cases) {
        // Made anew for each case, so that an earlier message can't pass for this one.
        std::string found;
        try {
            decoded<Game>(JSON::parse(text));
        } catch (const DecodingError& error) {
            found = error.what();
        }
        EXPECT_EQ(found, problem) << text;
    }
}

TEST(CodingTest, RecordsHashLikeTheyCompare) {
    const auto game = [](const char* name, std::optional<Decimal> stake) {
        return Game{.start = Date(), .winner = {.id = "ann", .name = name}, .stake = stake};
    };
    // Same id and same amount: the differing name and the extra zero in 2.50 don't count, so one
    // game remains.
    std::unordered_set<Game, RecordHash> games{game("Ann", 2.5_decimal), game("Anna", 2.50_decimal)};
    EXPECT_EQ(games.size(), 1);
    // No stake and a stake of zero are different values, so both are added to the first: 1 + 2 =
    // 3.
    games.insert({game("Ann", {}), game("Ann", 0)});
    EXPECT_EQ(games.size(), 3);
}
