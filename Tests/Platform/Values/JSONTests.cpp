/*
 * Checks JSON from parsing through lookup to writing, and values built in code. Numbers that were
 * read keep their written digits but are compared by value. Objects are written with their names
 * in order, whatever order they came in. Lookups that find nothing yield null instead of failing,
 * so they can be chained, whereas bad text and numbers JSON can't hold throw JSONError.
 */
#include "Platform/Values/JSON.hpp"

#include <gtest/gtest.h>

#include <limits>

using namespace platform;

namespace {

// Returns why the text was refused. If it is read after all, the test is marked as failed here, so
// the value returned then doesn't matter. The message is cut to 50 characters because some texts
// are very long.
JSONError::Reason failure(std::string_view text) {
    try {
        JSON::parse(text);
    } catch (const JSONError& error) {
        return error.reason;
    }
    ADD_FAILURE() << "was read: " << text.substr(0, 50);
    return {};
}

}  // namespace

TEST(JSONTest, KeepsEveryDigitAndWritesNamesInOrder) {
    // Numbers keep 25.50 and 1e3 as they were read. A repeated name keeps its last value. Escapes
    // are undone where the character can stand for itself: a surrogate pair becomes one character
    // and \/ a plain slash, while control characters stay escaped.
    struct {
        const char *read, *written;
    } cases[] = {
        {R"( {"b": 25.50, "a": 1e3 , "a long name behind": [ ] , "": {}} )",
         R"({"":{},"a":1e3,"a long name behind":[],"b":25.50})"},
        {"12345678901234567890.12345678901234567890", "12345678901234567890.12345678901234567890"},
        {"[-0, 18446744073709551616, 0.1E-5]", "[-0,18446744073709551616,0.1E-5]"},
        {R"("a \"quote\", \u00e9\ud83d\ude00, \u0001\n\/")", "\"a \\\"quote\\\", é😀, \\u0001\\n/\""},
        {R"({"name":1,"other":2,"name":3})", R"({"name":3,"other":2})"},
        {"null", "null"},
        {"[true,false,null]", "[true,false,null]"},
        {R"("a text that needs memory of its own")", R"("a text that needs memory of its own")"},
    };
    for (const auto& [read, written] : cases) {
        JSON value = JSON::parse(read);
        EXPECT_EQ(value.toString(), written);
        EXPECT_EQ(JSON::parse(value.toString()), value) << read;
        EXPECT_EQ(JSON::parse(value.toPrettyString()), value) << read;
    }
}

TEST(JSONTest, RefusesBadText) {
    // Among these are a leading zero, a point without digits, a second value, a byte that isn't
    // UTF-8, half a surrogate pair and a comment.
    for (const char* text : {"", " ", "{", "[1,]", "{\"a\":}", "01", "1.", "nul", "\"a", "[1] 2", "{'a':1}",
                             "NaN", "\"\xff\"", "\"\\ud800\"", "// note\n1"}) {
        EXPECT_EQ(failure(text), JSONError::Reason::malformed) << text;
    }
    auto nested = [](size_t depth) { return std::string(depth, '[') + std::string(depth, ']'); };
    // 256 levels are the limit; one more is refused.
    EXPECT_EQ(JSON::parse(nested(256)).toString(), nested(256));
    EXPECT_EQ(failure(nested(257)), JSONError::Reason::tooDeep);
    // Depth is checked on the way in, so the missing closing brackets are never reached.
    EXPECT_EQ(failure(std::string(10'000, '[')), JSONError::Reason::tooDeep);
}

TEST(JSONTest, ReadsSafely) {
    JSON answer =
        JSON::parse(R"({"id":7,"price":"12.50","rate":0.5,"tags":["new"],"gone":null,"on":true,"big":1e3})");
    EXPECT_EQ(answer["id"].integer(), 7);
    // An exponent doesn't matter as long as the value is whole: 1e3 is 1000, while 0.5 has no
    // integer.
    EXPECT_EQ(answer["big"].integer(), 1000);
    EXPECT_FALSE(answer["rate"].integer());
    EXPECT_EQ(answer["rate"].number(), 0.5);
    // A decimal may also come from a string, but integer() refuses the same string further down.
    EXPECT_EQ(answer["price"].decimal(), 12.5_decimal);
    EXPECT_EQ(JSON("99999999999999999999999999999999999999").decimal()->toString().size(), 38u);
    // Decimal itself can hold this number; here 38 nines are accepted and the next power of ten
    // isn't.
    EXPECT_FALSE(JSON("-1e38").decimal());
    EXPECT_EQ(answer["on"].boolean(), true);
    EXPECT_EQ(answer["tags"][0].string(), "new");

    EXPECT_TRUE(answer["gone"].isNull());
    // Only find tells a member that is null from one that is absent; the brackets give null for
    // both.
    EXPECT_NE(answer.find("gone"), nullptr);
    EXPECT_EQ(answer.find("a name that isn't there"), nullptr);
    EXPECT_TRUE(answer["id"]["deeper"][3]["still"].isNull());
    EXPECT_TRUE(answer["tags"][1].isNull());
    EXPECT_TRUE(answer["tags"][-1].isNull());
    EXPECT_FALSE(answer["id"].string());
    EXPECT_FALSE(answer["price"].integer());
    EXPECT_TRUE(answer["id"].elements().empty());
}

TEST(JSONTest, FindsEveryNameInLargeObjects) {
    std::string text = "{";
    auto name = [](int i) {
        // 7919 shares no factor with 1000, so the 1000 remainders all differ and no name repeats.
        // They also arrive out of order: 0, 919, 838. Every third name is long.
        return (i % 3 ? "short" : "a name with some length ") + std::to_string(i * 7919 % 1000);
    };
    for (int i = 0; i < 1000; ++i) text += "\"" + name(i) + "\":" + std::to_string(i) + (i < 999 ? "," : "}");
    JSON value = JSON::parse(text);
    EXPECT_EQ(value.members().size(), 1000u);
    for (int i = 0; i < 1000; ++i) EXPECT_EQ(value[name(i)].integer(), i);
}

TEST(JSONTest, PartsOutliveTheWhole) {
    JSON part, copy;
    {
        JSON whole = JSON::parse(R"({"user":{"name":"a person with a long name","scores":[1,2,[3]]}})");
        part = whole["user"];
        copy = whole;
        // The list is built from left to right, so part and the name are taken before whole is
        // moved away.
        part = JSON::array({part, whole["user"]["name"], std::move(whole)});
    }
    EXPECT_EQ(part[0]["name"].string(), "a person with a long name");
    EXPECT_EQ(part[1].string(), "a person with a long name");
    // Moving whole must leave the earlier copy as it was.
    EXPECT_EQ(part[2], copy);
    // The source lies inside the value being replaced, so a separate JSON is made before the
    // assignment.
    copy = JSON(copy["user"]["scores"]);
    EXPECT_EQ(copy.toString(), "[1,2,[3]]");
}

TEST(JSONTest, BuildsObjects) {
    // Distinguishes three states: an absent input is left out of the object, a null one is written
    // as null, and a name is written as text. An empty optional is left out as a member, but
    // inside a list it becomes null and keeps its place.
    NullableInput<std::string> absent, null = nullptr, name = "Ann";
    std::optional<int> none, seven = 7;
    JSON value = JSON::object({
        {"number", 100000},
        {"fraction", 25.5},
        {"money", 12.50_decimal},
        {"absent", absent},
        {"null", null},
        {"name", name},
        {"none", none},
        {"seven", seven},
        {"list", std::vector<std::optional<std::string>>{"a", std::nullopt}},
        {"nested",
         JSON::object({{"yes", true}, {"text", std::string("a text that needs memory of its own")}})},
    });
    EXPECT_EQ(
        value.toString(),
        R"({"fraction":25.5,"list":["a",null],"money":12.5,"name":"Ann","nested":)"
        R"({"text":"a text that needs memory of its own","yes":true},"null":null,"number":100000,"seven":7})");
    EXPECT_EQ(JSON::object({}).toString(), "{}");
    EXPECT_EQ(JSON::array({1, "two", nullptr}).toString(), R"([1,"two",null])");
    EXPECT_EQ(JSON(1e5).toString(), "100000");
    EXPECT_EQ(JSON(1e300).number(), 1e300);
    // JSON has no way to write infinity.
    EXPECT_THROW(JSON::array({std::numeric_limits<double>::infinity()}), JSONError);
}

TEST(JSONTest, WhatIsWrittenCanBeReadAgainWhateverTheTextsHold) {
    std::string bytes;
    // Every byte value once, in falling order, so the upper half never forms valid UTF-8.
    for (int byte = 255; byte >= 0; byte--) bytes += static_cast<char>(byte);
    JSON value = JSON::object({{bytes, "Zoë"}, {"cut", "Zo\xc3"}});
    JSON again = JSON::parse(value.toString());
    // The lone first byte of a two-byte character is replaced by U+FFFD.
    EXPECT_EQ(again["cut"].string(), "Zo\uFFFD");
    // The repaired name now starts with U+FFFD and sorts behind "cut". It is looked up by position
    // because it no longer equals bytes.
    EXPECT_EQ(again.members().back().value.string(), "Zoë");
    EXPECT_EQ(JSON::parse(again.toPrettyString()), again);
}

TEST(JSONTest, ComparesNumbersByValue) {
    EXPECT_EQ(JSON::parse("[1.0, 1e2]"), JSON::parse("[1, 100]"));
    EXPECT_NE(JSON::parse("[1]"), JSON::parse("[\"1\"]"));
    EXPECT_NE(JSON::parse("{}"), JSON::parse("[]"));
    // As doubles these two would be equal, so the comparison must use all digits.
    EXPECT_NE(JSON::parse("12345678901234567890.1"), JSON::parse("12345678901234567890.2"));
}
