/*
 * Checks the typed views through which answers in JSON are read. Reading checks the answer as a
 * whole and throws an AnswerError with the path to what is wrong, so accessors can then hand out
 * plain values, optionals and nested views. Views compare by the fields they select and stay
 * usable after the answer is gone. The last test covers the step before reading, in which an
 * entity is cut down to what a document selects.
 */
#include <gtest/gtest.h>

#include "GeneratedAPI/CompletedCorvaneMatchupsTriggerSubscription.hpp"
#include "GeneratedAPI/CorvaneBucksTransactionHistoryQuery.hpp"
#include "GeneratedAPI/GetGroupQuery.hpp"
#include "GeneratedAPI/GetRecommendedPoolTournamentsQuery.hpp"
#include "GeneratedAPI/GroupFragment.hpp"
#include "GeneratedAPI/PreloadGetUserQuery.hpp"
#include "GeneratedAPI/PrivateUser.hpp"
#include "GeneratedAPI/PublicUser.hpp"
#include "Platform/Services/Log.hpp"

using namespace GraphSchema;

namespace {

// These two fields are required of a user. The optional ones, such as username and avatar_url, are
// left out on purpose.
JSON user(const char* id) {
    return JSON::object({{"id", id}, {"loyalty_points", 1}});
}

// Members come in as any JSON, so that tests can also pass something that is no list.
JSON group(const char* id, JSON members) {
    return JSON::object({{"id", id},
                         {"name", "Friends"},
                         {"public", true},
                         {"owner_user", user("owner")},
                         {"members", std::move(members)}});
}

// Lets good and bad answers be compared as text. Anything thrown other than an AnswerError passes
// through and fails the test.
std::string failure(auto read) {
    try {
        read();
    } catch (const AnswerError& error) {
        return error.what();
    }
    return "none";
}

}  // namespace

TEST(ViewTest, ReadsThroughFragments) {
    const auto data = read<GetGroupQuery::Data>(JSON::object(
        {{"social_groups_by_pk", group("g1", JSON::array({JSON::object({{"user", user("u1")}})}))}}));
    const std::optional<GroupFragment> group = data.socialGroupsByPk();
    ASSERT_TRUE(group);
    // The underscore is there because public is a keyword in C++.
    EXPECT_TRUE(group->public_());
    EXPECT_EQ(group->avatarUrl(), std::nullopt);
    const PublicUser member = group->members().at(0).user();
    EXPECT_EQ(member.id(), "u1");
    EXPECT_EQ(member.loyaltyPoints(), 1);
}

TEST(ViewTest, OutlivesTheAnswerItCameFrom) {
    std::optional<PublicUser> owner;
    {
        const auto answer = JSON::object({{"social_groups_by_pk", group("g1", JSON::array({}))}});
        // The answer, the data and the group all end with this block, so the view of the owner
        // must itself keep alive what it reads from.
        owner = read<GetGroupQuery::Data>(answer).socialGroupsByPk()->ownerUser();
    }
    EXPECT_EQ(owner->id(), "owner");
}

TEST(ViewTest, FailsAsAWholeWhenSomethingRequiredIsMissing) {
    // No accessor is called here: the error has to come from reading itself, however deep the
    // fault lies.
    const auto readMembers = [](JSON members) {
        return failure([&] {
            read<GetGroupQuery::Data>(
                JSON::object({{"social_groups_by_pk", group("g1", std::move(members))}}));
        });
    };
    const auto member = [](JSON user) { return JSON::object({{"user", std::move(user)}}); };
    EXPECT_EQ(readMembers(JSON::array({member(user("u1"))})), "none");
    // The first member is complete and the second lacks its points, so the path counts from zero
    // and says members[1].
    EXPECT_EQ(readMembers(JSON::array({member(user("u1")), member(JSON::object({{"id", "u2"}}))})),
              "social_groups_by_pk.members[1].user.loyalty_points: is missing");
    // A null in place of a required element is reported as missing, not as a value of the wrong
    // kind.
    EXPECT_EQ(readMembers(JSON::array({nullptr})), "social_groups_by_pk.members[0]: is missing");
    EXPECT_EQ(readMembers("nobody"), "social_groups_by_pk.members: is no list");
    EXPECT_EQ(readMembers(JSON::array({member("u1")})),
              "social_groups_by_pk.members[0].user: has a value of the wrong kind");
}

TEST(ViewTest, KeepsNullsOfNullableLists) {
    const auto data = read<GetRecommendedPoolTournamentsQuery::Data>(JSON::parse(
        R"({"get_recommended_pool_tournaments":[null,{"matchupId":"m1","isUserPresent":false}]})"));
    const auto rows = data.getRecommendedPoolTournaments();
    ASSERT_TRUE(rows);
    ASSERT_EQ(rows->size(), 2);
    // The null keeps its place as an empty optional. If it were dropped, the size would be 1 and
    // m1 would move to index 0.
    EXPECT_FALSE(rows->at(0));
    EXPECT_EQ(rows->at(1)->matchupId(), "m1");
    // A nullable list that is absent reads as an empty optional, which callers can tell from a
    // list without elements.
    EXPECT_FALSE(
        read<GetRecommendedPoolTournamentsQuery::Data>(JSON::object({})).getRecommendedPoolTournaments());
}

TEST(ViewTest, KeepsEnumValuesThatItDoesNotKnow) {
    const auto rewardType = [](const char* text) {
        return SchemaEnumValue<Matchup_reward_type_enum>(std::string_view(text));
    };
    const auto matchup =
        read<CompletedCorvaneMatchupsTriggerSubscription::Data>(
            JSON::parse(
                R"({"matchup":[{"id":"m1","participant_groups":[],"reward_type":"POINTS","status":"OPEN"}]})"))
            .matchup()[0];
    EXPECT_EQ(matchup.status(), Matchup_status_enum::open);
    EXPECT_EQ(matchup.status().known(), Matchup_status_enum::open);
    EXPECT_EQ(matchup.rewardType(), rewardType("POINTS"));
    // The enum has no case for this text, so known() is empty. The text itself is kept, which is
    // why the value can be compared above and goes back out unchanged below.
    EXPECT_EQ(matchup.rewardType()->known(), std::nullopt);
    EXPECT_EQ(encode(*matchup.rewardType()).toString(), R"("POINTS")");
}

TEST(ViewTest, ReadsAnUnreadableAmountAsZeroAndSaysSo) {
    std::vector<std::string> errors;
    platform::setLogListener([&](const platform::LogLine& line) { errors.push_back(line.message); });
    const auto data = read<CorvaneBucksTransactionHistoryQuery::Data>(
        JSON::parse(R"({"transactions_aggregate":{"aggregate":{"sum":{"corvane_bucks":"a lot"}}}})"));
    // The listener refers to a local vector and must not outlive it. Removing it before the
    // accessor runs also shows that the message comes from reading the answer, not from asking for
    // the amount.
    platform::setLogListener({});
    EXPECT_EQ(data.transactionsAggregate().aggregate()->sum()->corvaneBucks(), Decimal(0));
    ASSERT_EQ(errors.size(), 1);
    // Just the end of the message is pinned, the path to the field. The words before it are free
    // to change.
    EXPECT_TRUE(errors[0].ends_with("transactions_aggregate.aggregate.sum.corvane_bucks")) << errors[0];
}

TEST(ViewTest, IsEqualWhenWhatItSelectsIs) {
    const auto userWith = [](const char* members) {
        return read<PublicUser>(JSON::parse(std::string(R"({"id":"u1","loyalty_points":1)") + members + "}"));
    };
    // A null username equals an absent one, and email does not count because PublicUser does not
    // select it.
    EXPECT_EQ(userWith(""), userWith(R"(,"username":null,"email":"not selected")"));
    EXPECT_NE(userWith(""), userWith(R"(,"username":"ann")"));

    const auto record = [](const char* text) { return read<PrivateUser>(JSON::parse(text)); };
    const auto known = record(R"({"balance":"12.50","tos_accept_timestamp":"2024-03-01T12:00:00Z"})");
    // Values are compared, not their spelling: 12.5 equals "12.50", and 13:00 at an offset of one
    // hour is the same instant as 12:00 UTC.
    EXPECT_EQ(known, record(R"({"balance":12.5,"tos_accept_timestamp":"2024-03-01T13:00:00.000+01:00"})"));
    EXPECT_NE(known, record(R"({"balance":12.51,"tos_accept_timestamp":"2024-03-01T12:00:00Z"})"));
    EXPECT_NE(known, record(R"({"balance":"12.50"})"));

    const auto groupOf = [](JSON members) { return read<GroupFragment>(group("g1", std::move(members))); };
    const JSON ann = JSON::object({{"user", user("ann")}}), bob = JSON::object({{"user", user("bob")}});
    EXPECT_EQ(groupOf(JSON::array({ann, bob})), groupOf(JSON::array({ann, bob})));
    // The order of a list is part of its value, so the same two members swapped make a different
    // group.
    EXPECT_NE(groupOf(JSON::array({ann, bob})), groupOf(JSON::array({bob, ann})));
    EXPECT_NE(groupOf(JSON::array({ann})), groupOf(JSON::array({ann, bob})));
}

TEST(SelectionTest, CutsAnEntityDownToWhatADocumentAsksFor) {
    const JSON entity = JSON::parse(R"({"users_by_pk":{"id":"u1","loyalty_points":2,"password":"secret",
        "private":{"email":"ann@example.com","balance":"1.50","dob":"2000-01-01"}}})");
    const JSON answer = select(entity, *PreloadGetUserQuery::operation.answer);
    // The entity has no __typename; it is added from the selection, here and in the nested object.
    EXPECT_EQ(answer["users_by_pk"]["__typename"], "users");
    EXPECT_FALSE(answer["users_by_pk"].find("password"));
    // A selected field that the entity lacks still gets its key, whereas one that is not selected,
    // such as password, is dropped.
    EXPECT_TRUE(answer["users_by_pk"].find("username"));
    EXPECT_EQ(answer["users_by_pk"]["private"]["__typename"], "users_private");
    EXPECT_FALSE(answer["users_by_pk"]["private"].find("dob"));
    // What is left after the cut must still be complete enough to be read as the data of the
    // query.
    EXPECT_EQ(read<PreloadGetUserQuery::Data>(answer).usersByPk()->private_()->balance(),
              Decimal::parse("1.5"));
}
