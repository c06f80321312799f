/*
 * Pins the exact text that generated operations, scalars and table inputs put on the wire.
 * Expected strings are mostly compared whole, so key order, spacing and the form of numbers count
 * as much as the content. Operations hand out their document and their variables, while table
 * inputs are built up with set, field by field, and then turned into JSON. Both must keep a field
 * that is absent apart from one that is null.
 */
#include "GeneratedAPI/CreateBankDepositMutation.hpp"
#include "GeneratedAPI/CreateCardDepositMutation.hpp"
#include "GeneratedAPI/GroupFragment.hpp"
#include "GeneratedAPI/GroupInviteFragment.hpp"
#include "GeneratedAPI/PreloadGetGroupInvitesQuery.hpp"
#include "GeneratedAPI/PublicUser.hpp"
#include "GeneratedAPI/RecommendedMatchupsSubscription.hpp"
#include "GeneratedAPI/UpdateRecreationalMatchupMutation.hpp"
#include "GeneratedAPI/UserStatsV4Query.hpp"

#include <gtest/gtest.h>

#include "GeneratedAPI/TableInputs.hpp"

using namespace GraphSchema;

TEST(OperationTest, SendsTheDocumentWithEveryFragmentItReaches) {
    // The query itself spreads just GroupInviteFragment. That one leads to GroupFragment, and both
    // lead to PublicUser, so three definitions must follow, with PublicUser written once although
    // several paths reach it. They stand in alphabetical order, not in the order in which they are
    // reached.
    EXPECT_EQ(
        PreloadGetGroupInvitesQuery::operation.text(),
        R"(query PreloadGetGroupInvites($user_id: uuid!) { social_invites( order_by: { created_at: desc } where: { type: { _eq: GROUP }, invited_friend_id: { _eq: $user_id } } ) { __typename ...GroupInviteFragment } }
fragment GroupFragment on social_groups { __typename id name avatar_url public owner_user { __typename ...PublicUser } members { __typename user { __typename ...PublicUser } } public }
fragment GroupInviteFragment on social_invites { __typename id inviting_user { __typename ...PublicUser } invited_user { __typename ...PublicUser } group { __typename ...GroupFragment } }
fragment PublicUser on users { __typename id username avatar_url loyalty_points })");
}

TEST(OperationTest, TellsAbsentFromNullInsideNestedInputs) {
    // The two nullptr members sit at different depths, one in the input and one in a list within a
    // list, and both must come out as null instead of dropping out.
    const UpdateRecreationalMatchupMutation update{
        .input = {.geoPacket = nullptr,
                  .matchupId = "m1",
                  .participantGroups = std::vector{UpdateParticipantGroupsInput{
                      .groupId = "g1",
                      .participants =
                          std::vector{UpdateParticipantUsersInput{.tenantReward = nullptr, .userId = "u1"}}}},
                  .status = MatchupStatusEnum::canceledByOwner}};
    EXPECT_EQ(update.variables().toString(),
              R"({"input":{"geo_packet":null,"matchup_id":"m1","participant_groups":[{"group_id":"g1",)"
              R"("participants":[{"tenant_reward":null,"user_id":"u1"}]}],"status":"CANCELED_BY_OWNER"}})");
}

TEST(OperationTest, SendsNoVariablesWhenTheDocumentDeclaresNone) {
    const JSON body = request(RecommendedMatchupsSubscription{});
    EXPECT_EQ(body["operationName"], "RecommendedMatchups");
    EXPECT_EQ(body["query"], RecommendedMatchupsSubscription::operation.text());
    EXPECT_FALSE(body.find("variables"));
    // With nothing set, this query still sends an empty object, unlike the subscription above,
    // whose body has no such key at all.
    EXPECT_EQ(request(UserStatsV4Query{})["variables"], JSON::object({}));
}

TEST(OperationTest, FollowsTheDeclaredTypeOfAnAmount) {
    const Decimal amount = *Decimal::parse("12.345");
    const CreateCardDepositMutation card{.amount = amount, .token = "t"};
    // A Decimal travels as a string with two places, and the 5 in the third place of 12.345 does
    // not round it up.
    EXPECT_EQ(card.variables().toString(), R"({"amount":"12.34","token":"t"})");
    const CreateBankDepositMutation bank{.bankAccountId = "b", .amount = 12.5};
    // Here the amount is a bare number, not a string. Keys come out sorted, so amount precedes
    // bank_account_id although the members are initialised the other way round.
    EXPECT_EQ(bank.variables().toString(), R"({"amount":12.5,"bank_account_id":"b"})");
}

TEST(ScalarTest, HasItsOwnFormOnTheWire) {
    const auto amount = [](const char* text) { return encode(*Decimal::parse(text)).toString(); };
    EXPECT_EQ(amount("3"), R"("3.00")");
    EXPECT_EQ(amount("-5.5"), R"("-5.50")");
    // 0.125 lies halfway between 0.12 and 0.13 and goes to the lower one.
    EXPECT_EQ(amount("0.125"), R"("0.12")");
    EXPECT_EQ(amount("1234567.891"), R"("1234567.89")");
    // Longitude goes first in the coordinates, the reverse of the order of the members, and both
    // get six places. The value is a string that holds JSON, hence text().
    EXPECT_EQ(encode(Geography{.latitude = 40.5, .longitude = -73.25}).text(),
              R"({"type": "Point","coordinates": [-73.250000,40.500000]})");
    const Date date = *Date::parse("2024-03-01T12:00:00.250Z");
    // Comparing after a round trip leaves the written form open but demands that the quarter of a
    // second survives it.
    EXPECT_EQ(Date::parse(encode(date).text()), date);
}

TEST(TableInputTest, LeavesOutWhatCannotBeNull) {
    using Conflict = Locations_on_conflict;
    Conflict conflict;
    conflict.set(Conflict::Fields::constraint, Locations_constraint::locationsPkey);
    conflict.set(Conflict::Fields::updateColumns, std::vector<SchemaEnumValue<Locations_update_column>>{});
    EXPECT_EQ(conflict.toJSON().toString(), R"({"constraint":"locations_pkey","update_columns":[]})");
    // An empty list was a value and was sent as []. Setting nullopt takes the field out again, key
    // and all.
    conflict.set(Conflict::Fields::updateColumns, std::nullopt);
    EXPECT_EQ(conflict.toJSON().toString(), R"({"constraint":"locations_pkey"})");
}

TEST(TableInputTest, SendsWhatWasSet) {
    using Share = Social_shares_insert_input;
    Share share;
    share.set(Share::Fields::type, "GAMES_MATCHUP").set(Share::Fields::gamesMatchupId, "m1");
    // Unlike nullopt above, nullptr is a value to send: the key stays, with null.
    share.set(Share::Fields::receivingUserId, nullptr);
    EXPECT_EQ(share.toJSON().toString(),
              R"({"games_matchup_id":"m1","receiving_user_id":null,"type":"GAMES_MATCHUP"})");
    EXPECT_EQ(share.get(Share::Fields::type), "GAMES_MATCHUP");
    EXPECT_TRUE(share.get(Share::Fields::active).isAbsent());
    EXPECT_FALSE(share.get(Share::Fields::receivingUserId).isAbsent());

    Share same = share;
    share.set(Share::Fields::active, true);
    EXPECT_NE(share, same);
    // Empty braces unset the field, so the share equals the copy taken before active was set.
    share.set(Share::Fields::active, {});
    EXPECT_EQ(share, same);

    using Amount = Numeric_comparison_exp;
    const std::vector<Decimal> amounts{5, 10};
    // Elements of a list take the same wire form as a single Decimal, strings with two places.
    EXPECT_EQ(Amount().set(Amount::Fields::_in, amounts).toJSON().toString(), R"({"_in":["5.00","10.00"]})");
}

TEST(TableInputTest, NestsFiltersAndRows) {
    using Matchups = Matchup_bool_exp;
    using Ids = Uuid_comparison_exp;
    const Matchups one = Matchups().set(Matchups::Fields::id, Ids().set(Ids::Fields::_eq, "m1"));
    Matchups filter;
    // The empty second filter must keep its place in the list as {}, and the same holds for the
    // empty row further down.
    filter.set(Matchups::Fields::_and, std::vector{one, Matchups()}).set(Matchups::Fields::_not, one);
    EXPECT_EQ(filter.toJSON().toString(), R"({"_and":[{"id":{"_eq":"m1"}},{}],"_not":{"id":{"_eq":"m1"}}})");

    using Share = Social_shares_insert_input;
    using Contest = Contests_obj_rel_insert_input;
    const Contest contest = Contest().set(Contest::Fields::data, Contests_insert_input());
    EXPECT_EQ(Share().set(Share::Fields::contest, contest).toJSON().toString(), R"({"contest":{"data":{}}})");
}
