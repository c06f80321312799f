/*
 * Writes decimals as money, spreads and ordinals, and reads a decimal out of typed or formatted
 * text. The named formatters pair a pattern with a rounding, and the functions choose among them
 * or put a sign in front.
 */
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"

namespace corvane {

// Rounds down, so $1,234.99 is shown as "$1,234" and never as more than there is.
constexpr NumberFormatter NumberFormatter::withDollarSymbol{"$#,##0", Rounding::floor};
constexpr NumberFormatter NumberFormatter::withDollarSymbolAndCents{"$#,##0.00"};
constexpr NumberFormatter NumberFormatter::withDollarSymbolAndCentsIfNeeded{"$#,##0.##"};
constexpr NumberFormatter NumberFormatter::withCents{"#,##0.00"};
constexpr NumberFormatter NumberFormatter::withThousandsSeparator{"#,##0"};
constexpr NumberFormatter NumberFormatter::jsonMoney{"0.00"};

std::string NumberFormatter::operator()(const Decimal& number) const {
    return numberText(number, pattern, rounding);
}

std::string formattedMoney(const Decimal& amount) {
    // An amount without cents equals itself rounded to no places: 25 gives "$25", and 25.5 gives
    // "$25.50".
    bool whole = amount == amount.rounded(0);
    return (whole ? NumberFormatter::withDollarSymbol : NumberFormatter::withDollarSymbolAndCents)(amount);
}

std::string dollars(const Decimal& amount) {
    return NumberFormatter::withDollarSymbolAndCents(amount);
}

std::string formattedWithoutTrailingZeros(const Decimal& number, int maximumFractionDigits,
                                          Grouping grouping) {
    // A minimum of 0 fraction digits is what drops the zeros: 2.50 becomes "2.5".
    return numberText(number, 0, maximumFractionDigits, grouping == Grouping::thousands);
}

std::optional<std::string> nonZeroText(const Decimal& number) {
    if (number.isZero()) return {};
    std::string text = formattedWithoutTrailingZeros(number, 2);
    // A negative number brings its own sign; only the plus has to be added.
    return number.isNegative() ? text : "+" + text;
}

std::string ordinalString(int64_t number) {
    // The tens decide first, because 11, 12 and 13 take "th": 112 has tens 1 and is "112th", while
    // 22 has tens 2 and is "22nd".
    const int64_t ones = number % 10, tens = number % 100 / 10;
    const char* ending = tens == 1 ? "th" : ones == 1 ? "st" : ones == 2 ? "nd" : ones == 3 ? "rd" : "th";
    return std::to_string(number) + ending;
}

std::string spreadText(const Decimal& spread) {
    if (spread.isZero()) return "EVEN";
    // At most one fraction digit, and none for whole numbers: 3.5 gives "+3.5" and -7 gives "-7".
    std::string text = NumberFormatter{"#,##0.#"}(spread);
    return spread.isNegative() ? text : "+" + text;
}

std::optional<Decimal> convertToDecimal(std::string_view text) {
    std::string digits;
    // Drops currency signs, spaces and thousands separators: "$1,234.50" becomes "1234.50". The
    // decimal separator must be a point, since a comma is dropped as well and "3,5" reads as 35.
    for (char letter : text)
        if ((letter >= '0' && letter <= '9') || letter == '.' || letter == '-') digits += letter;
    return Decimal::parse(digits);
}

}  // namespace corvane
