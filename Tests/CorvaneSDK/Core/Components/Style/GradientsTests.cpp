#include "CorvaneSDK/Core/Components/Style/Gradients.hpp"

#include <gtest/gtest.h>

using namespace corvane;

namespace {

Color::Components first(const char* seed) {
    return seededGradient(seed, 2).stops.at(0).color.in(ColorScheme::light);
}

}  // namespace

TEST(GradientsTest, ATextAlwaysGetsItsOwnColours) {
    EXPECT_EQ(seededGradient("AB", 2), seededGradient("AB", 2));
    EXPECT_NE(first("AB"), first("BA"));
    EXPECT_TRUE(seededGradient("AB", 0).stops.empty());
    // Nothing seeds as 0: red at full brightness.
    EXPECT_FLOAT_EQ(first("").red, 1);
    EXPECT_FLOAT_EQ(first("").green, 0.105f);
    // "A" is 65: a hue of 65 degrees, between yellow and green.
    EXPECT_FLOAT_EQ(first("A").green, 1);
    EXPECT_GT(first("A").red, 0.9f);
    EXPECT_LT(first("A").blue, 0.1f);
}

TEST(GradientsTest, OnlyAScoreEarnsAMedal) {
    EXPECT_EQ(medalGradient(1, "7").stops.size(), 3);
    EXPECT_EQ(medalGradient(4, "7"), medalGradient(1, std::nullopt));
}
