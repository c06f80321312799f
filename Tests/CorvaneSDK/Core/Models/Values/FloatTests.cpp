/*
 * Checks the texts for percentages, odds, spreads and plain floats, and that separators follow the
 * region's locale.
 */
#include "CorvaneSDK/Core/Models/Values/Float.hpp"

#include <gtest/gtest.h>

#include <limits>

#include "Platform/Values/Region.hpp"

namespace corvane {

TEST(Float, HostsWriteFiguresOfMatchups) {
    platform::region().locale = "en_US";
    EXPECT_EQ(Float::toPercent(0.1234f), "12.34%");
    EXPECT_EQ(Float::toPercent(0.5f), "50%");
    // The larger share over the smaller, times 100: 0.6 / 0.4 gives 150. The sign tells which side
    // is larger.
    EXPECT_EQ(Float::odds(0.6f, 0.4f), "+150");
    EXPECT_EQ(Float::odds(0.4f, 0.6f), "-150");
    EXPECT_EQ(Float::odds(0.5f, 0.5f), "even");
    EXPECT_EQ(Float::odds(0, 0.5f), "-");
    EXPECT_EQ(Float::odds(25, 2), "+1,250");
    EXPECT_EQ(Float::spreadFormat(3.5f), "(+3.5)");
    EXPECT_EQ(Float::spreadFormat(-7), "(-7)");
    EXPECT_EQ(Float::spreadFormat(0), "");
    EXPECT_EQ(Float::string(3), "3.0");
    EXPECT_EQ(Float::format(3e10f, 0), "30,000,000,000");
    EXPECT_EQ(Float::format(std::numeric_limits<float>::infinity(), 2), "inf");
    platform::region().locale = "de_DE";
    EXPECT_EQ(Float::format(1234.56f, 1), "1.234,6");
    // The region is shared, so later tests need it put back.
    platform::region().locale = "en_US";
}

}  // namespace corvane
