#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Platform/Values/Decimal.hpp"
#include "Platform/Values/NumberText.hpp"

namespace corvane {

using namespace platform;

// Writes amounts in one fixed way: NumberFormatter::withDollarSymbol(1234.5_decimal) is "$1,234".
struct NumberFormatter {
    const char* pattern;
    Rounding rounding = Rounding::halfEven;

    std::string operator()(const Decimal& number) const;

    static const NumberFormatter withDollarSymbol;                  // $1,234; cents are cut, not rounded
    static const NumberFormatter withDollarSymbolAndCents;          // $1,234.50
    static const NumberFormatter withDollarSymbolAndCentsIfNeeded;  // $1,234.5
    static const NumberFormatter withCents;                         // 1,234.50
    static const NumberFormatter withThousandsSeparator;            // 1,234
    static const NumberFormatter jsonMoney;                         // 1234.50
};

std::string formattedMoney(const Decimal& amount);  // "$12" and "$12.50"
std::string dollars(const Decimal& amount);         // "$12.00" and "$12.50"

enum class Grouping { none, thousands };

// As people write it where the player lives.
std::string formattedWithoutTrailingZeros(const Decimal& number, int maximumFractionDigits,
                                          Grouping = Grouping::thousands);

// "+2.5" and "-1"; nothing for zero.
std::optional<std::string> nonZeroText(const Decimal& number);

// "1st", "2nd", "11th": in the sentences about places and rounds, which are English.
std::string ordinalString(int64_t number);

// Of a point spread: "+2.5", "-3" and "EVEN".
std::string spreadText(const Decimal& spread);

// Reads "$1,234.50"; nothing when there is no number in the text.
std::optional<Decimal> convertToDecimal(std::string_view text);

}  // namespace corvane
