#include "Platform/Values/Coding.hpp"

#include <gtest/gtest.h>

#include <array>

using namespace platform;

namespace {

enum class Sport { baseball, tennis };
constexpr auto rawValues(Sport) {
    return std::array<std::string_view, 2>{"BASEBALL", "TENNIS"};
}

struct Player {
    std::string name;
    std::optional<int> number;

    static void code(auto& player, auto& field) {
        field("name", player.name);
        field("number", player.number);
    }
};

struct Team {
    Sport sport;
    Date founded;
    Decimal fee;
    std::vector<Player> players;
    std::optional<Sport> second;

    static void code(auto& team, auto& field) {
        field("sport", team.sport);
        field("founded", team.founded);
        field("fee", team.fee);
        field("players", team.players);
        field("second", team.second);
    }
};

TEST(Coding, ARecordComesBackAsItWas) {
    const std::string text =
        R"({"fee":12.50,"founded":86400.5,"players":[{"name":"Ann","number":7},{"name":"Bo"}],"sport":"TENNIS"})";
    Team team = decoded<Team>(JSON::parse(text));
    EXPECT_EQ(team.sport, Sport::tennis);
    EXPECT_EQ(team.founded, Date(86400.5));
    EXPECT_EQ(team.players[0].number, 7);
    EXPECT_EQ(team.players[1].number, std::nullopt);
    EXPECT_EQ(encoded(team), JSON::parse(text));
    EXPECT_EQ(encoded(team).find("second"), nullptr);
}

TEST(Coding, TheFirstFaultEndsReadingAndIsNamed) {
    const std::pair<const char*, const char*> cases[] = {
        {R"({"players":3})", "sport: missing"},
        {R"({"sport":null})", "sport: missing"},
        {R"({"sport":"tennis"})", "sport: unexpected \"tennis\""},
        {R"({"sport":"TENNIS","founded":"long ago"})", "founded: unexpected \"long ago\""},
        {R"({"sport":"TENNIS","founded":1,"fee":1,"players":[{"name":"Ann","number":"7"}]})",
         "players: number: unexpected \"7\""},
        {R"({"sport":"TENNIS","founded":1,"fee":1,"players":[{"name":"Ann","number":9999999999}]})",
         "players: number: unexpected 9999999999"},
        {R"({"sport":"TENNIS","founded":1,"fee":1,"players":{}})", "players: no list"},
        {"[]", "no record"},
    };
    for (auto [text, problem] : cases) {
        try {
            decoded<Team>(JSON::parse(text));
            ADD_FAILURE() << text;
        } catch (const DecodingError& error) {
            EXPECT_STREQ(error.what(), problem) << text;
        }
    }
}

}  // namespace
