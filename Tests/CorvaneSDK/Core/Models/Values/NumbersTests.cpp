/*
 * Checks that money in dollars reads the same whatever the locale, while plain numbers and
 * separators follow it, and that typed amounts can be read back. The table is run through once for
 * each locale, and the checks after the loop rely on the locale that its last round has left.
 */
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"

#include <gtest/gtest.h>

#include "Platform/Values/Region.hpp"

namespace corvane {

TEST(Numbers, MoneyIsWrittenTheSameForEverybody) {
    // Whole dollars are rounded down, not towards zero: -12.01 becomes -$13, while 12.99 becomes
    // $12. Money shows both cents or none, so 0.5 is $0.50.
    const struct {
        Decimal amount;
        const char *dollars, *cents, *ifNeeded, *money;
    } cases[] = {
        {0, "$0", "$0.00", "$0", "$0"},
        {0.5_decimal, "$0", "$0.50", "$0.5", "$0.50"},
        {12, "$12", "$12.00", "$12", "$12"},
        {12.99_decimal, "$12", "$12.99", "$12.99", "$12.99"},
        {-(12.01_decimal), "-$13", "-$12.01", "-$12.01", "-$12.01"},
        {1234.5_decimal, "$1,234", "$1,234.50", "$1,234.5", "$1,234.50"},
        {1000000, "$1,000,000", "$1,000,000.00", "$1,000,000", "$1,000,000"},
        {0.125_decimal, "$0", "$0.12", "$0.12", "$0.12"},
    };
    for (const char* language : {"en_US", "de_DE"}) {
        region().locale = language;
        for (const auto& expected : cases) {
            EXPECT_EQ(NumberFormatter::withDollarSymbol(expected.amount), expected.dollars);
            EXPECT_EQ(NumberFormatter::withDollarSymbolAndCents(expected.amount), expected.cents);
            EXPECT_EQ(NumberFormatter::withDollarSymbolAndCentsIfNeeded(expected.amount), expected.ifNeeded);
            EXPECT_EQ(formattedMoney(expected.amount), expected.money);
        }
    }
    // Still German here, hence the point for thousands and the comma for decimals.
    EXPECT_EQ(formattedWithoutTrailingZeros(1234.5_decimal, 2), "1.234,5");
    EXPECT_EQ(decimalSeparator(), ",");
    std::string places;
    // 11, 12, 13 and 111 take "th" although they end in 1, 2 or 3.
    for (int64_t place : {1, 2, 3, 4, 11, 12, 13, 21, 102, 111}) places += ordinalString(place) + " ";
    EXPECT_EQ(places, "1st 2nd 3rd 4th 11th 12th 13th 21st 102nd 111th ");
    region().locale = "en_US";
    EXPECT_EQ(formattedWithoutTrailingZeros(2.256_decimal, 2), "2.26");
    EXPECT_EQ(nonZeroText(2.5_decimal), "+2.5");
    EXPECT_EQ(nonZeroText(-1), "-1");
    EXPECT_EQ(nonZeroText(0), std::nullopt);
}

TEST(Numbers, TypedMoneyIsReadBack) {
    EXPECT_EQ(convertToDecimal("$1,234.50"), 1234.5_decimal);
    EXPECT_EQ(convertToDecimal("-$12"), Decimal(-12));
    EXPECT_EQ(convertToDecimal(""), std::nullopt);
    // Text without a digit is no amount, which differs from zero.
    EXPECT_EQ(convertToDecimal("USD"), std::nullopt);
}

}  // namespace corvane
