#include "Platform/Values/Text.hpp"

#include <gtest/gtest.h>

#include "Platform/Values/Regex.hpp"

using namespace platform;

TEST(TextTest, CountsWhatAPersonSees) {
    const std::string family = "👨‍👩‍👧‍👦", flag = "🇺🇸", accent = "e\u0301";
    const std::string text = "a" + family + flag + accent + "\r\nz";
    EXPECT_EQ(characterCount(text), 6u);
    EXPECT_EQ(characterCount("plain"), 5u);
    EXPECT_EQ(characterCount(""), 0u);
    EXPECT_EQ(firstCharacters(text, 3), "a" + family + flag);
    EXPECT_EQ(lastCharacters(text, 3), accent + "\r\nz");
    EXPECT_EQ(lastCharacters("abc", 5), "abc");
    EXPECT_EQ(firstCharacters("abc", 0), "");
    EXPECT_EQ(firstCharacters("abc", 9), "abc");
    EXPECT_EQ(characters(flag + "b"), (std::vector<std::string_view>{flag, "b"}));
}

TEST(TextTest, ComparesWithoutCase) {
    EXPECT_TRUE(containsIgnoringCase("Home Run Derby", "run d"));
    EXPECT_TRUE(containsIgnoringCase("HAUPTSTRASSE", "straße"));
    EXPECT_FALSE(containsIgnoringCase("Home Run", "homerun"));
    EXPECT_TRUE(equalsIgnoringCase("ÉTÉ", "été"));
    EXPECT_EQ(uppercased("2nd élan"), "2ND ÉLAN");
    EXPECT_EQ(trimmed(" \n a b\t"), "a b");
    EXPECT_EQ(trimmed(" \n"), "");
}

TEST(RegexTest, MatchesAnywhereWithinATimeLimit) {
    Regex email = ".+@.+[.].+";
    EXPECT_TRUE(email.matches("write to a@b.c now"));
    EXPECT_FALSE(email.matches("a@b."));
    EXPECT_FALSE(Regex::compile("(unclosed"));
    EXPECT_THROW(Regex("(unclosed"), std::invalid_argument);
    EXPECT_FALSE(Regex("(a+)+$").matches(std::string(40, 'a') + "b"));
}
