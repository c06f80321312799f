/*
 * Checks that a three-stop medal gradient takes both a high place and a score.
 */
#include "CorvaneSDK/Core/Components/Style/MedalGradient.hpp"

#include <gtest/gtest.h>

using namespace corvane;

TEST(MedalGradientTest, OnlyAScoreEarnsAMedal) {
    EXPECT_EQ(medalGradient(1, "7").stops.size(), 3);
    EXPECT_EQ(medalGradient(4, "7"), medalGradient(1, std::nullopt));
}
