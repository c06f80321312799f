/*
 * Checks the functions that write numbers, either by a pattern or by the person's locale. A
 * pattern fixes symbol, separators and digits whatever the locale is; the other functions read
 * region() on each call, so a changed locale shows at once.
 */
#include "Platform/Values/NumberText.hpp"

#include <gtest/gtest.h>

#include "Platform/Async/Process.hpp"
#include "Platform/Values/Region.hpp"

using namespace platform;

TEST(NumberTextTest, WritesAmountsExactly) {
    // The sign is decided after rounding: -0.004 becomes "$0.00" by halfEven, but floor makes it
    // -0.01 and keeps the minus. Without "#,##" in the pattern, digits aren't grouped.
    struct {
        Decimal number;
        const char* pattern;
        Rounding rounding;
        const char* text;
    } cases[] = {
        {1234.5_decimal, "$#,##0.00", Rounding::halfEven, "$1,234.50"},
        {-3.25_decimal, "$#,##0.00", Rounding::halfEven, "-$3.25"},
        {0.125_decimal, "$#,##0.00", Rounding::halfEven, "$0.12"},
        {0.125_decimal, "$#,##0.00", Rounding::halfAway, "$0.13"},
        {-0.004_decimal, "$#,##0.00", Rounding::halfEven, "$0.00"},
        {-0.004_decimal, "$#,##0.00", Rounding::floor, "-$0.01"},
        {-12.01_decimal, "$#,##0", Rounding::floor, "-$13"},
        {-12.99_decimal, "$#,##0", Rounding::down, "-$12"},
        {12.01_decimal, "$#,##0", Rounding::ceiling, "$13"},
        {90071992547409931234567.89_decimal, "#,##0.##", Rounding::halfEven,
         "90,071,992,547,409,931,234,567.89"},
        {1234567.891_decimal, "0.00", Rounding::halfEven, "1234567.89"},
    };
    for (const auto& c : cases) EXPECT_EQ(numberText(c.number, c.pattern, c.rounding), c.text);
}

TEST(NumberTextTest, FollowsThePersonsLanguage) {
    restartProcess();
    region().locale = "en_US";
    EXPECT_EQ(moneyText(1234.5_decimal), "$1,234.50");
    EXPECT_EQ(moneyText(-5), "-$5.00");
    EXPECT_EQ(moneyText(-0.001_decimal), "$0.00");
    EXPECT_EQ(numberText(1234.256_decimal, 0, 2), "1,234.26");
    // The two counts are the least and greatest number of decimals, and false turns grouping off.
    EXPECT_EQ(numberText(1234, 2, 2, false), "1234.00");
    EXPECT_EQ(ordinalText(22), "22nd");
    EXPECT_EQ(decimalSeparator(), ".");
    region().locale = "de_DE";
    EXPECT_EQ(numberText(1234.5_decimal, 0, 2), "1.234,5");
    EXPECT_EQ(decimalSeparator(), ",");
    // The pattern keeps its point and comma under the German locale.
    EXPECT_EQ(numberText(1234.5_decimal, "$#,##0.00"), "$1,234.50");
    restartProcess();
}
