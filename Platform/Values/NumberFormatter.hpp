#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "Platform/Values/Decimal.hpp"

namespace platform {

// Writes exact decimals for people; no amount ever passes through a floating-point number. Any thread may use
// it.
class NumberFormatter {
 public:
    // Both patterns, as in "$#,##0.00;-$#,##0.00", in the given language or the region's.
    explicit NumberFormatter(std::string_view pattern, Rounding = Rounding::halfEven,
                             std::string locale = "");

    std::string string(const Decimal& number) const;
    std::string decimalSeparator() const;

    static const NumberFormatter& withDollarSymbolAndCents();          // $1,234.50
    static const NumberFormatter& withDollarSymbol();                  // $1,234, rounded down
    static const NumberFormatter& withDollarSymbolAndCentsIfNeeded();  // $1,234.5
    static const NumberFormatter& withCents();                         // 1,234.50
    static const NumberFormatter& withThousandsSeparator();            // 1,234
    static const NumberFormatter& jsonMoney();                         // 1234.50, for the backend

    // In the region's language.
    static NumberFormatter currency(std::string_view code = "USD");
    static NumberFormatter decimal(int minimumFractionDigits, int maximumFractionDigits);
    static NumberFormatter ordinal();  // 1st

    // Reads what a person typed: "$1,234.50" is 1234.5. Everything but digits, point and minus is ignored.
    static std::optional<Decimal> convertToDecimal(std::string_view typed);

 private:
    struct State;
    explicit NumberFormatter(std::shared_ptr<const State> state) : state(std::move(state)) {}

    std::shared_ptr<const State> state;
};

}  // namespace platform
