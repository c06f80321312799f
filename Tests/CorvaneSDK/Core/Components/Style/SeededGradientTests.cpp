/*
 * Checks that a text's gradient is repeatable, depends on the order of its letters and leaves the
 * ink on it readable.
 */
#include "CorvaneSDK/Core/Components/Style/SeededGradient.hpp"

#include <gtest/gtest.h>

#include "Platform/UI/Drawing/Contrast.hpp"

using namespace corvane;

TEST(SeededGradientTest, ATextAlwaysGetsItsOwnColours) {
    EXPECT_EQ(seededGradient("AB"), seededGradient("AB"));
    EXPECT_NE(seededGradient("AB"), seededGradient("BA"));
    EXPECT_TRUE(seededGradient("AB", 0).stops.empty());
    // Hues of 281 and 202 degrees, here as on any phone.
    const Gradient gradient = seededGradient("AB");
    // 281 degrees lies between blue (240) and magenta (300), so green is weakest; 202 lies between
    // cyan (180) and blue, so red is.
    const auto purple = gradient.stops[0].color.in(ColorScheme::light),
               blue = gradient.stops[1].color.in(ColorScheme::light);
    EXPECT_TRUE(purple.blue > purple.red && purple.red > purple.green);
    EXPECT_TRUE(blue.blue > blue.green && blue.green > blue.red);
}

TEST(SeededGradientTest, InitialsCanBeRead) {
    // All 676 pairs of capitals, at every stop.
    for (char a = 'A'; a <= 'Z'; ++a)
        for (char b = 'A'; b <= 'Z'; ++b)
            for (const GradientStop& stop : seededGradient(std::string{a, b}).stops)
                EXPECT_GE(contrast(seededGradientInk, stop.color, ColorScheme::light), 4.5) << a << b;
}
