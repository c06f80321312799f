/*
 * Checks how countries are looked up by code and how their flags are made.
 */
#include "CorvaneSDK/Core/Models/Country.hpp"

#include <gtest/gtest.h>

#include <set>

namespace corvane {

TEST(CountryTest, AreFoundByTheirCodesOnly) {
    // A set drops duplicates, so the count also proves the codes distinct.
    std::set<std::string_view> codes;
    for (const Country& country : Country::allCases()) codes.insert(country.rawValue);
    EXPECT_EQ(codes.size(), 242u);
    EXPECT_EQ(Country::fromRawValue("GB")->name, "United Kingdom");
    for (const char* text : {"gb", "GBR", "United Kingdom", ""})
        EXPECT_FALSE(Country::fromRawValue(text)) << text;
}

TEST(CountryTest, HaveFlags) {
    EXPECT_EQ(Country::fromRawValue("US")->emojiFlag(), "🇺🇸");
    // Flags accept lower case, unlike the lookup above.
    EXPECT_EQ(Country::emojiFlag("zw"), "🇿🇼");
    EXPECT_EQ(Country::emojiFlag(""), "");
}

}  // namespace corvane
