/*
 * Checks the ready-made number formatters, the texts offered by Decimal itself and the reading of
 * typed amounts. Some formats follow the locale in region(), while those with a fixed dollar
 * symbol stay the same everywhere. Tests that set the locale restart the process state before and
 * after, so that the setting doesn't reach other tests.
 */
#include "Platform/Values/NumberFormatter.hpp"

#include <gtest/gtest.h>

#include "Platform/Async/Process.hpp"
#include "Platform/Values/Region.hpp"

using namespace platform;

TEST(NumberFormatterTest, WritesMoneyExactly) {
    // Whole dollars are rounded down, so -12.01 becomes -$13 and 12.99 becomes $12; cents round
    // ties to even. For 1234.5, ifNeeded writes one digit, but formattedMoney writes both cents or
    // none. The JSON form has neither symbol nor separators. The last amount has 25 digits, more
    // than a double could carry.
    struct {
        Decimal amount;
        const char *cents, *whole, *ifNeeded, *money, *json;
    } cases[] = {
        {0, "$0.00", "$0", "$0", "$0", "0.00"},
        {1234.5_decimal, "$1,234.50", "$1,234", "$1,234.5", "$1,234.50", "1234.50"},
        {12.99_decimal, "$12.99", "$12", "$12.99", "$12.99", "12.99"},
        {-12.01_decimal, "-$12.01", "-$13", "-$12.01", "-$12.01", "-12.01"},
        {0.125_decimal, "$0.12", "$0", "$0.12", "$0.12", "0.12"},
        {0.135_decimal, "$0.14", "$0", "$0.14", "$0.14", "0.14"},
        {1000000, "$1,000,000.00", "$1,000,000", "$1,000,000", "$1,000,000", "1000000.00"},
        {90071992547409931234567.89_decimal, "$90,071,992,547,409,931,234,567.89",
         "$90,071,992,547,409,931,234,567", "$90,071,992,547,409,931,234,567.89",
         "$90,071,992,547,409,931,234,567.89", "90071992547409931234567.89"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(NumberFormatter::withDollarSymbolAndCents().string(c.amount), c.cents);
        EXPECT_EQ(NumberFormatter::withDollarSymbol().string(c.amount), c.whole);
        EXPECT_EQ(NumberFormatter::withDollarSymbolAndCentsIfNeeded().string(c.amount), c.ifNeeded);
        EXPECT_EQ(c.amount.formattedMoney(), c.money);
        EXPECT_EQ(NumberFormatter::jsonMoney().string(c.amount), c.json);
    }
    EXPECT_EQ(NumberFormatter::withCents().string(1234.5_decimal), "1,234.50");
    EXPECT_EQ(NumberFormatter::withThousandsSeparator().string(1234.5_decimal), "1,234");
}

TEST(NumberFormatterTest, FollowsThePersonsLanguage) {
    restartProcess();
    region().locale = "en_US";
    EXPECT_EQ(NumberFormatter::currency().string(1234.5_decimal), "$1,234.50");
    EXPECT_EQ(NumberFormatter::currency().string(-5), "-$5.00");
    EXPECT_EQ((2.256_decimal).formattedWithoutTrailingZeros(2), "2.26");
    EXPECT_EQ((1234.5_decimal).formattedWithoutTrailingZeros(2), "1,234.5");
    EXPECT_EQ(NumberFormatter::ordinal().string(22), "22nd");
    region().locale = "de_DE";
    EXPECT_EQ((1234.5_decimal).formattedWithoutTrailingZeros(2), "1.234,5");
    EXPECT_EQ(NumberFormatter::decimal(0, 2).decimalSeparator(), ",");
    // Still in the US form, although the locale is German now.
    EXPECT_EQ(NumberFormatter::withDollarSymbolAndCents().string(1234.5_decimal), "$1,234.50");
    restartProcess();
}

TEST(NumberFormatterTest, SignsNonZeroNumbers) {
    restartProcess();
    region().locale = "en_US";
    EXPECT_EQ(Decimal(0).nonZeroText(), std::nullopt);
    EXPECT_EQ((2.5_decimal).nonZeroText(), "+2.5");
    EXPECT_EQ(Decimal(-1).nonZeroText(), "-1");
    // The sign comes from the number before rounding, so a tiny amount shows as "+0" and only a
    // true zero gives nothing.
    EXPECT_EQ((0.001_decimal).nonZeroText(), "+0");
    restartProcess();
}

TEST(NumberFormatterTest, ReadsTypedMoney) {
    // Symbol and separators are skipped, unlike in Decimal::parse, which refuses both.
    EXPECT_EQ(NumberFormatter::convertToDecimal("$1,234.50"), 1234.5_decimal);
    EXPECT_EQ(NumberFormatter::convertToDecimal("-$12"), Decimal(-12));
    EXPECT_EQ(NumberFormatter::convertToDecimal("no amount"), std::nullopt);
    EXPECT_EQ(NumberFormatter::convertToDecimal(""), std::nullopt);
}
