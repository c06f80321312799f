/*
 * Checks the run-time description of operations and types. Lookups by name must lead back to the
 * very entry, variables are held against the declared types, and answers against the selection of
 * their operation. Errors are compared as text, since they name the path to the offending value.
 */
#include "GeneratedAPI/Runtime/Schema.hpp"

#include <gtest/gtest.h>

#include <algorithm>

#include "GeneratedAPI/SetSelfExclusionMutation.hpp"

using namespace GraphSchema;

namespace {

// Turns acceptance and refusal alike into text that can be compared. The name must belong to a
// known operation, because the result of the lookup is dereferenced. An exception other than
// VariablesError passes through and fails the test.
std::string objection(std::string_view operation, const char* variables) {
    try {
        checkVariables(*findOperation(operation), JSON::parse(variables));
    } catch (const VariablesError& error) {
        return error.what();
    }
    return "none";
}

// The least that a backend can answer.
JSON leastAnswer(const Selection& selection) {
    using Kind = Selection::Kind;
    const auto least = [](const Selection::Field& field) -> JSON {
        switch (field.kind) {
            case Kind::text:
            case Kind::enumeration:
                return "";
            case Kind::boolean:
                return false;
            case Kind::date:
                return "2024-03-01T12:00:00Z";
            case Kind::json:
                return JSON::object({});
            case Kind::object:
                // Objects go back through the enclosing function, so the required fields at deeper
                // levels are filled as well.
                return leastAnswer(*field.object);
            default:
                return 0;
        }
    };
    std::vector<JSON::Field> members;
    for (const auto& field : selection.fields) {
        // Optional fields are left out. A required list gets one element, because an empty one
        // would leave the selection of its elements untried.
        if (field.required)
            members.emplace_back(field.key, field.list ? JSON::array({least(field)}) : least(field));
    }
    return select(JSON::object(std::move(members)), selection);
}

}  // namespace

TEST(SchemaTest, KnowsEveryOperationAndCanAnswerIt) {
    // Without this an empty table would let the loop pass with nothing checked.
    ASSERT_FALSE(allOperations().empty());
    for (const Operation* operation : allOperations()) {
        // Comparing addresses also catches two operations of the same name, as the lookup can
        // return just one of them.
        EXPECT_EQ(findOperation(operation->name), operation);
        EXPECT_NO_THROW(check(leastAnswer(*operation->answer), *operation->answer)) << operation->name;
    }
    EXPECT_FALSE(findOperation("DropTables"));
}

TEST(SchemaTest, FindsTypesByTheirExactNames) {
    using Kind = SchemaType::Kind;
    for (const SchemaType& type : allTypes()) EXPECT_EQ(findType(type.name), &type);
    EXPECT_EQ(findType("users")->kind, Kind::object);
    EXPECT_EQ(findType("OrderByEnum")->kind, Kind::enumeration);
    EXPECT_EQ(findType("Contact")->kind, Kind::input);
    // Case, a trailing space and the singular are not forgiven.
    for (const char* unknown : {"", "Users", "users ", "user", "uuid"})
        EXPECT_FALSE(findType(unknown)) << unknown;
}

TEST(SchemaTest, ChecksVariablesAgainstTheSchema) {
    EXPECT_EQ(objection("UpdateUserScore", R"({"params":{"score":1,"matchup_id":"m","geo_packet":"g"}})"),
              "none");
    EXPECT_EQ(objection("UpdateUserScore", R"({"params":{"score":1,"matchup_id":"m"}})"),
              "variables.params.geo_packet is missing");
    EXPECT_EQ(objection("UpdateUserScore", R"({"params":{"score":1.5,"matchup_id":"m","geo_packet":"g"}})"),
              "variables.params.score is no Int");
    // A null element counts as missing. The path says [] without an index, so it does not tell
    // which element it was.
    EXPECT_EQ(objection("PublicMatchups", R"({"sports":["NBA",null]})"), "variables.sports[] is missing");
    EXPECT_EQ(objection("PublicMatchups", R"({"order_by":"Newest"})"),
              "variables.order_by is no case of OrderByEnum");
    EXPECT_EQ(objection("PublicMatchups", R"({"offset":3})"), "variables has no member offset");
    // An operation that requires no variables takes null in place of an object.
    EXPECT_EQ(objection("GetMetrics", "null"), "none");
}

TEST(SchemaTest, AcceptsWhatTheProgramSends) {
    const SetSelfExclusionMutation exclusion{.name = Users_settings_types_enum::userSelfExcluded,
                                             .date = *Date::parse("2024-03-01T12:00:00Z"),
                                             .isAlertOnly = false,
                                             .value = "true"};
    // Joins both halves: what a generated mutation writes, its enum and date included, must pass
    // the check that the tests above try with handwritten JSON.
    EXPECT_NO_THROW(checkVariables(exclusion.operation, exclusion.variables()));
}
