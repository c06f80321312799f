/*
 * Checks the translation between models and JSON in both directions: which variables a request
 * writes, and which model comes of an answer whose members are missing, null or unfamiliar. Queue
 * and server take no part; answer turns a JSON text into a generated view, and the converters
 * under test make a model of it. Most expectations pin down a fallback that callers rely on.
 */
#include <gmock/gmock.h>

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/PaymentRequests.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/SportsRequests.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/StatsRequests.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/UserRequests.hpp"
#include "CorvaneSDK/Core/Models/PaymentMethods.hpp"
#include "CorvaneSDK/Core/Models/SYWTeamMatchup.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "GeneratedAPI/CreditCardFragment.hpp"
#include "GeneratedAPI/PublicMatchupsQuery.hpp"
#include "GeneratedAPI/UserGamesStatsQuery.hpp"
#include "GeneratedAPI/UserStatsV4Query.hpp"
#include "Platform/Values/Coding.hpp"

using namespace corvane;
using namespace testing;

namespace {

// View can't be deduced from the text, so each caller has to name it.
template <class View>
View answer(const std::string& json) {
    return GraphSchema::read<View>(JSON::parse(json));
}

// Kept as text because the feed answers below are put together from pieces. Its lists are empty
// but present.
const std::string matchup =
    R"({"id":"m1","status":"OPEN","subtype":"GROUP_VS_GROUP","type":"RECREATIONAL_GAME",
    "leaderboard":[],"currentUserPlace":[],"pool_tournament_rewards":[],"participant_groups":[],"participant_groups_aggregate":{}})";

}  // namespace

TEST(RequestsTest, NobodyIsAskedForUnderAnIdThatIsNone) {
    const std::string id = "a3c1f0a6-0000-4000-8000-00000000abcd";
    // A real id passes unchanged. An empty one is replaced by a well-formed UUID, since the
    // variable must parse as one, and a missing one gives a new value at each call, so it can't
    // keep matching the same user.
    EXPECT_EQ(currentUserVariable(id), id);
    EXPECT_TRUE(UUID::parse(currentUserVariable("")));
    EXPECT_NE(currentUserVariable(std::nullopt), currentUserVariable(std::nullopt));
}

TEST(RequestsTest, ABirthdayIsSentAsTheDayThatThePlayerChose) {
    // The date is a moment, the start of that day. It has to be taken apart in the same calendar
    // it was made in; a shift of a few hours could turn the 5th into the 4th. The empty zip is
    // sent as it is.
    const UpdateUserFreeToPlay update{
        .dob = CalendarDay{1990, 3, 5}.start(), .email = "ann@example.org", .zip = ""};
    EXPECT_EQ(update.operation().variables(), JSON::parse(R"({"params":
        {"dob_day":5,"dob_month":3,"dob_year":1990,"email":"ann@example.org","zip":""}})"));
}

TEST(PublicFeedTest, AsksForEverythingThatIsntFiltered) {
    const JSON sent =
        publicMatchupsQuery({.limit = 20, .sports = std::vector<std::string>{"nba"}}).variables();
    EXPECT_EQ(sent["order_by"], "NewestToOldest");
    EXPECT_EQ(sent["sports"], JSON::parse(R"(["nba"])"));
    // The cursor has to be present and null: find shows the first, isNull the second.
    EXPECT_TRUE(sent.find("cursor") && sent["cursor"].isNull());
}

TEST(PublicFeedTest, TheLastMatchupSaysWhereThePageEnds) {
    // Gives the number of matchups and the cursor afterwards. publicMatchups changes the cursor it
    // is given, so the lambda works on a copy of its own.
    const auto page = [](const std::string& entries, std::optional<std::string> cursor) {
        const auto matchups = publicMatchups(
            answer<GraphSchema::PublicMatchupsQuery::Data>(R"({"matchup_public_feed":[)" + entries + "]}"),
            cursor);
        return std::to_string(matchups.size()) + " " + cursor.value();
    };
    const std::string full = R"({"cursor":"c1","matchup":)" + matchup + "}",
                      open = R"({"matchup":)" + matchup + "}";
    // Two entries hold a matchup, so the count is 2; the null and the entry with just a cursor are
    // passed over. The second matchup has no cursor of its own, which leaves c1, and c2 doesn't
    // count because no matchup comes with it.
    EXPECT_EQ(page(full + "," + open + R"(,null,{"cursor":"c2"})", "c0"), "2 c1");
    // Without any matchup the cursor stays where it was, at c0.
    EXPECT_EQ(page(R"({"cursor":"c2"})", "c0"), "0 c0");
}

TEST(StatsTest, ReadsWhatThereIs) {
    const auto empty = userStatsV4(answer<GraphSchema::UserStatsV4Query::Data>(R"({"user_stats_v4":{}})"));
    EXPECT_EQ(empty.wins, 0);
    EXPECT_THAT(empty.recentContests, IsEmpty());

    const auto stats = userStatsV4(
        answer<GraphSchema::UserStatsV4Query::Data>(R"({"user_stats_v4":{"wins":3,"tenContests":[null,
        {"id":"c1","type":"SPORT","userTeams":[{"winner":true,"users":[null,{"id":"ann","username":"Ann","avatarUrl":"a","createdByThisUser":true}]},
         {"winner":false}],"opposingTeams":[]},{"id":"c2","type":"sport"}]}})"));
    // The list has three elements and the null is dropped. ASSERT, because the lines below use
    // both indexes.
    ASSERT_EQ(stats.recentContests.size(), 2);
    // Upper and lower case make the difference here: "SPORT" is read as syw, "sport" as gyp.
    EXPECT_EQ(stats.recentContests[0].type, StatsContestType::syw);
    // Unlike a null contest, a null user isn't dropped but keeps its place as an empty
    // CorvaneUser.
    EXPECT_EQ(stats.recentContests[0].ownerTeam,
              (CorvaneUserTeam{.winner = true, .users = {CorvaneUser(), {.id = "ann"}}}));
    EXPECT_EQ(stats.recentContests[1].type, StatsContestType::gyp);
    // Statistics that are missing altogether give no value, while the empty object at the top of
    // this test gave zeros.
    EXPECT_EQ(userGamesStats(answer<GraphSchema::UserGamesStatsQuery::Data>("{}")), std::nullopt);
}

TEST(PaymentTest, CardsFallBackToWhatIsSafe) {
    // Completes a card from the members that a case is about. They follow directly after a comma,
    // so there must be at least one.
    const auto card = [](const std::string& members) {
        return CreditDebitCard::from(answer<GraphSchema::CreditCardFragment>(
            R"({"id":"1","provider_token":"t","exp_month":1,"exp_year":2030,"last4":"4242","default_card":true,"first_name":"A",
            "last_name":"B","address":"","city":"","state":"","zip":"",)" +
            members + "}"));
    };
    // "debit" becomes credit, and "VISA" isn't recognised because the issuer is compared with its
    // exact spelling, "Visa". The missing provider gives aerosync.
    const auto unknown = card(R"("type":"debit","issuer":"VISA")");
    EXPECT_EQ(unknown.type, PaymentType::credit);
    EXPECT_EQ(unknown.issuer, CardIssuer::unknown);
    EXPECT_EQ(unknown.status, PaymentMethodStatus::unknown) << "invalid ones get deleted";
    // A status that is present but unfamiliar ends up the same as a missing one.
    EXPECT_EQ(card(R"("type":"credit","issuer":"Visa","status":"REVIEWED")").status,
              PaymentMethodStatus::unknown);
    EXPECT_EQ(unknown.providerName, PaymentProviderName::aerosync);
    const auto known = card(R"("type":"credit","issuer":"Visa","status":"VALID","provider_name":"Nuvei")");
    EXPECT_EQ(known.issuer, CardIssuer::visa);
    EXPECT_EQ(known.status, PaymentMethodStatus::valid);
    EXPECT_EQ(known.providerName, PaymentProviderName::nuvei);
}

TEST(PaymentTest, ThePaymentPageGetsOnlyWhatItNeeds) {
    const NuveiGetUrlMutation request{.amount = 12.5_decimal,
                                      .geoPacket = "g",
                                      .parentUrl = "",
                                      .type = GraphSchema::NuveiTransactionType::withdrawal,
                                      .paymentMethod = GraphSchema::NuveiPaymentMethod::ccCard,
                                      .appReturnLink = "",
                                      .upoId = {}};
    // The amount goes out as a number, not as text. Empty strings are sent as they are, the
    // missing upoId as null, and each enum value in the spelling that the server expects.
    EXPECT_EQ(request.operation().variables()["input"],
              JSON::parse(R"({"amount":12.5,"appReturnLink":"","geo_packet":"g","parent_url":"",
                              "paymentMethod":"cc_card","type":"WITHDRAWAL","upoId":null})"));
}

TEST(SYWTeamMatchupTest, KnowsNoOtherKindOfMatchup) {
    const SYWTeamMatchup matchup{.id = "m1",
                                 .status = SYWTeamMatchup::Status::open,
                                 .creatorId = "ann",
                                 .createdAt = Date(1),
                                 .updatedAt = Date(2),
                                 .ownerSide = {"s", "t", "m", 3.5_decimal},
                                 .opponentSide = {"s", "u", "m", -3.5_decimal},
                                 .reward = {.rewardId = "cup", .title = "", .descriptor = "", .iconUrl = ""}};
    // Goes through text and not just through a JSON value, so the decimals and dates have to
    // survive being written and parsed.
    const std::string written = encoded(matchup).toString();
    EXPECT_EQ(decoded<SYWTeamMatchup>(JSON::parse(written)), matchup);
    std::string other = written;
    // The model has no member for the kind of matchup; it is written as a constant and checked
    // when reading. 29 is the length of the name that is replaced. If the name weren't in the
    // text, find would give npos and replace would throw, so this line also shows that it was
    // written.
    other.replace(other.find("PROFESSIONAL_SPORTS_TEAM_STAT"), 29, "PROFESSIONAL_SPORTS_PLAYER_STAT");
    EXPECT_THROW(decoded<SYWTeamMatchup>(JSON::parse(other)), DecodingError);
}
