/*
 * Checks Decimal from text through arithmetic, rounding and conversion to its order. Results hold
 * up to 38 significant digits; what lies beyond is rounded off. The exponent has its own, wider
 * range, so 1e100 is a value, while larger results are refused or throw and very small ones become
 * zero. Texts come out in one plain form, without exponent, trailing zeros or a sign on zero.
 */
#include "Platform/Values/Decimal.hpp"

#include <gtest/gtest.h>

#include <limits>
#include <random>

using namespace platform;

TEST(DecimalTest, ReadsWholeTextsOrNothing) {
    // A 39th digit is rounded: 38 nines followed by .5 become 1 with 38 zeros. Exponents fail
    // differently at the two ends, since 1e-300 becomes 0 but 1e999 is refused. The whole text
    // must be a number, so spaces, symbols and separators are refused.
    struct {
        const char* text;
        const char* value;  // null: refused
    } cases[] = {
        {"0", "0"},
        {"-0.00", "0"},
        {"12.50", "12.5"},
        {"-3", "-3"},
        {".5", "0.5"},
        {"12.", "12"},
        {"+7", "7"},
        {"0001200", "1200"},
        {"1e3", "1000"},
        {"2.5E-3", "0.0025"},
        {"1e+2", "100"},
        {"99999999999999999999999999999999999999", "99999999999999999999999999999999999999"},
        {"0.12345678901234567890123456789012345678", "0.12345678901234567890123456789012345678"},
        {"99999999999999999999999999999999999999.5", "100000000000000000000000000000000000000"},
        {"0.100000000000000000000000000000000000000000000000049", "0.1"},
        {"1e-300", "0"},
        {"", nullptr},
        {"-", nullptr},
        {".", nullptr},
        {"12abc", nullptr},
        {" 1", nullptr},
        {"1 ", nullptr},
        {"1.2.3", nullptr},
        {"--1", nullptr},
        {"1e", nullptr},
        {"1e+-3", nullptr},
        {"1e999", nullptr},
        {"1e99999999999", nullptr},
        {"$5", nullptr},
        {"1,000", nullptr},
        {"NaN", nullptr},
        {"0x10", nullptr},
    };
    for (const auto& [text, value] : cases) {
        auto number = Decimal::parse(text);
        EXPECT_EQ(number.has_value(), value != nullptr) << text;
        // Runs only when both exist; a mismatch has been reported above, and neither may be read
        // when empty.
        if (number && value) EXPECT_EQ(number->toString(), value) << text;
    }
    EXPECT_FALSE(Decimal::parse(std::string(1'000'000, '9')));
}

TEST(DecimalTest, TextsOfAllSizesComeBackUnchanged) {
    // The fixed seed gives the same texts in each run, so a failure can be repeated.
    std::mt19937 random(7);
    for (int round = 0; round < 20'000; ++round) {
        std::string text = random() % 2 ? "-" : "";
        // At most 19 + 18 = 37 digits, which stays within the 38 that are kept without rounding.
        size_t whole = random() % 20, fraction = random() % 19;
        if (whole == 0) text += "0";
        // Starts with 1 to 9, because a leading zero would not come back.
        for (size_t i = 0; i < whole; ++i)
            text += static_cast<char>('0' + (i == 0 ? 1 + random() % 9 : random() % 10));
        if (fraction > 0) text += ".";
        for (size_t i = 0; i < fraction; ++i) {
            // Ends with 1 to 9, because trailing zeros are dropped: "12.50" would return as
            // "12.5".
            text += static_cast<char>('0' + (i + 1 == fraction ? 1 + random() % 9 : random() % 10));
        }
        // Zero is written without a sign, so this text alone can't return unchanged.
        if (text == "-0") continue;
        ASSERT_EQ(Decimal::parse(text).value().toString(), text);
    }
}

TEST(DecimalTest, CalculatesExactly) {
    EXPECT_EQ(0.1_decimal + 0.2_decimal, 0.3_decimal);
    EXPECT_EQ(100_decimal - 99.99_decimal, 0.01_decimal);
    EXPECT_EQ(-1.5_decimal * 4, -6);
    EXPECT_EQ(25.3_decimal / 2, 12.65_decimal);
    EXPECT_EQ((Decimal(1) / 3).toString(), "0." + std::string(38, '3'));
    // The 38th digit is rounded, which turns the last 6 into 7.
    EXPECT_EQ((Decimal(2) / 3).toString(), "0." + std::string(37, '6') + "7");
    // The quotient was already cut to 38 threes, so multiplying gives 38 nines, not 1.
    EXPECT_EQ(Decimal(1) / 3 * 3, *Decimal::parse("0." + std::string(38, '9')));
    // The product has exactly 38 digits, the longest that still fits without rounding.
    EXPECT_EQ(12345678901234567890123456789_decimal * 1000000007,
              12345678987654320198765432019864197523_decimal);
    // The exact sum would need 61 digits, so the small number vanishes.
    EXPECT_EQ(1e30_decimal + 1e-30_decimal, 1e30_decimal);
    EXPECT_EQ(1e100_decimal - 1, 1e100_decimal);
    EXPECT_THROW(Decimal(1) / 0, std::domain_error);
    EXPECT_THROW(1e100_decimal * 1e100_decimal, std::overflow_error);
}

TEST(DecimalTest, RoundsInEachMode) {
    // At two places 0.125 is a tie: halfEven keeps the even 2, halfAway goes to 3. 0.1250001 is
    // past the tie and goes up in both. Floor and ceiling follow the sign, so -0.001 becomes -0.01
    // by floor. Ceiling lifts even 1e-60 to 0.01.
    struct {
        Decimal number;
        const char *halfEven, *halfAway, *floor, *ceiling, *down;
    } cases[] = {
        {0.125_decimal, "0.12", "0.13", "0.12", "0.13", "0.12"},
        {-0.125_decimal, "-0.12", "-0.13", "-0.13", "-0.12", "-0.12"},
        {0.135_decimal, "0.14", "0.14", "0.13", "0.14", "0.13"},
        {0.1250001_decimal, "0.13", "0.13", "0.12", "0.13", "0.12"},
        {-0.001_decimal, "0", "0", "-0.01", "0", "0"},
        {1e-60_decimal, "0", "0", "0", "0.01", "0"},
        {7_decimal, "7", "7", "7", "7", "7"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(c.number.rounded(2, Rounding::halfEven).toString(), c.halfEven) << c.number;
        EXPECT_EQ(c.number.rounded(2, Rounding::halfAway).toString(), c.halfAway) << c.number;
        EXPECT_EQ(c.number.rounded(2, Rounding::floor).toString(), c.floor) << c.number;
        EXPECT_EQ(c.number.rounded(2, Rounding::ceiling).toString(), c.ceiling) << c.number;
        EXPECT_EQ(c.number.rounded(2, Rounding::down).toString(), c.down) << c.number;
    }
    // Negative places round to the left of the point. 12.5 hundreds go to 13 here, where halfEven
    // would give 12.
    EXPECT_EQ(Decimal(1250).rounded(-2), 1300);
}

TEST(DecimalTest, ConvertsToIntegersAndDoubles) {
    constexpr auto greatest = std::numeric_limits<int64_t>::max();
    constexpr auto least = std::numeric_limits<int64_t>::min();
    // The fraction is cut toward zero, and values outside int64_t are held at its nearest limit
    // instead of wrapping.
    EXPECT_EQ((12.99_decimal).toInteger(), 12);
    EXPECT_EQ((-12.99_decimal).toInteger(), -12);
    EXPECT_EQ((1e30_decimal).toInteger(), greatest);
    EXPECT_EQ((-1e30_decimal).toInteger(), least);
    EXPECT_EQ(Decimal(greatest).toInteger(), greatest);
    EXPECT_EQ(Decimal(least).toInteger(), least);
    EXPECT_EQ((0.1_decimal).toDouble(), 0.1);
    EXPECT_EQ((-1e100_decimal).toDouble(), -1e100);
    // Gives the short decimal 0.1, not the long binary fraction the double really holds.
    EXPECT_EQ(Decimal::fromDouble(0.1), 0.1_decimal);
    EXPECT_FALSE(Decimal::fromDouble(std::numeric_limits<double>::infinity()));
    EXPECT_FALSE(Decimal::fromDouble(std::numeric_limits<double>::quiet_NaN()));
}

TEST(DecimalTest, OrdersByValue) {
    // Strictly ascending, so the positions alone tell the expected answer for each pair, equal
    // ones included. The numbers differ in sign, size and number of digits, so comparing digits
    // without their exponent would fail: 0.11 has more than 10 but is smaller.
    std::vector<Decimal> ascending = {-1e30_decimal, -2,           -1.5_decimal, 0,           1e-9_decimal,
                                      0.1_decimal,   0.11_decimal, 10,           1e30_decimal};
    for (size_t i = 0; i < ascending.size(); ++i) {
        for (size_t j = 0; j < ascending.size(); ++j) {
            EXPECT_EQ(ascending[i] < ascending[j], i < j) << ascending[i] << " " << ascending[j];
            EXPECT_EQ(ascending[i] == ascending[j], i == j);
        }
    }
}
