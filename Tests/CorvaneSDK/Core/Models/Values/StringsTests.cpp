/*
 * Checks the text helpers: formats of typed details, masking and prefixes of numbers, search, and
 * metadata as JSON, along with small helpers for collections and device names. Input that can't be
 * used gives false, an empty optional or the unchanged text, and the tests pin down which of these
 * it is.
 */
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"

#include <gtest/gtest.h>

#include <functional>

#include "CorvaneSDK/Core/Models/Values/Collections.hpp"
#include "CorvaneSDK/Core/Models/Values/DeviceModel.hpp"

namespace corvane {

TEST(Strings, Formats) {
    const struct {
        std::function<bool(const std::string&)> test;
        std::vector<std::string> valid, invalid;
    } cases[] = {
        {isValidEmail, {"ann@example.com", " a@b.c "}, {"ann@example", "ann@example.", "@b.c", ""}},
        {isValidPhoneNumberFormat, {"(555) 123-4567"}, {"(555)123-4567", "555-123-4567", "(555) 123-45678"}},
        {isValidRoutingNumber, {"021000021"}, {"02100002", "0210000211", "02100002a"}},
        {isValidAccountNumber,
         {"1234567", "12345678901234567"},
         {"123456", "123456789012345678", "1234 567"}},
        {containsSpecialCharacter, {"a b", "é", "!"}, {"aB3", ""}},
        {isAlphanumeric, {"", "Ann Lee, 3rd!", "Zoë"}, {"a\nb", "a😀"}},
    };
    // The text is printed on failure, since a row holds several.
    for (const auto& [test, valid, invalid] : cases) {
        for (const auto& text : valid) EXPECT_TRUE(test(text)) << text;
        for (const auto& text : invalid) EXPECT_FALSE(test(text)) << text;
    }
    // An unclosed bracket is no valid pattern, and it counts as no match instead of throwing.
    EXPECT_FALSE(matches("a", "["));
}

TEST(Strings, Numbers) {
    EXPECT_EQ(maskAccountNumber("123456789"), "*****6789");
    EXPECT_EQ(maskAccountNumber("123"), "123");
    EXPECT_EQ(digitsWithUsaPrefix("(555) 123-4567"), "15551234567");
    // Just the leading 1 goes; the space behind it stays.
    EXPECT_EQ(digitsDropUsaPrefix("1 555"), " 555");
    EXPECT_EQ(addPlusIfPositive("0"), "+0");
    // This isn't a number, so it gets no sign.
    EXPECT_EQ(addPlusIfPositive("1-2"), "1-2");
}

TEST(Strings, SearchAndMetadata) {
    using Found = std::vector<TextRange>;
    // Ranges count bytes and exclude their end: ë takes two bytes in UTF-8, so the first name
    // fills 0 to 4 and the second starts at 6.
    EXPECT_EQ(ranges("Zoë, zoë", "zoë", LetterCase::ignored), (Found{{0, 4}, {6, 10}}));
    // Matches don't overlap, so the search goes on behind the first one.
    EXPECT_EQ(ranges("aaa", "aa"), (Found{{0, 2}}));
    EXPECT_EQ(ranges("a.c", "."), (Found{{1, 2}}));

    EXPECT_EQ(jsonString({}), "{}");
    EXPECT_EQ(jsonString({{"a", "\"b\""}}), R"({"a":"\"b\""})");
    // The byte FF can't occur in UTF-8, so there is no JSON for it.
    EXPECT_EQ(jsonString({{"a", "\xFF"}}), std::nullopt);
    EXPECT_EQ(jsonStringToDictionary(R"({"a":"b"})"), (Dictionary{{"a", "b"}}));
    for (const char* text : {"{\"a\":1}", "[]", "{", ""})
        EXPECT_EQ(jsonStringToDictionary(text), std::nullopt);
}

TEST(Strings, CollectionsAndDevices) {
    std::vector<int> numbers{1, 1, 2, 1, 3};
    EXPECT_EQ(deduped(numbers), (std::vector{1, 2, 3}));
    // The first of each key stays: 1 for the odd numbers, 2 for the even ones.
    EXPECT_EQ(deduped(numbers, [](int number) { return number % 2; }), (std::vector{1, 2}));
    EXPECT_FALSE(at(numbers, 5));
    EXPECT_FALSE(at(numbers, -1));
    EXPECT_EQ(*at(numbers, 4), 3);
    EXPECT_TRUE(containsAnyOf(numbers, {7, 3}));
    EXPECT_FALSE(containsAnyOf(numbers, {}));

    EXPECT_EQ(deviceModelName("iPhone14,2"), "iPhone 13 Pro");
    EXPECT_EQ(deviceModelName("iPad14,2"), "iPad mini (6th generation)");
    // An unknown identifier comes back as it is.
    EXPECT_EQ(deviceModelName("iPhone14"), "iPhone14");
}

}  // namespace corvane
