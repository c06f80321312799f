#pragma once

#include <string>
#include <string_view>

#include "Platform/Values/Decimal.hpp"

namespace platform {

// Exact amounts as people read them; none passes through a floating-point number on its way.

// By a pattern of Unicode for the United States: "$#,##0.00" gives "$1,234.50" and "-$3.25".
std::string numberText(const Decimal& number, std::string_view pattern, Rounding = Rounding::halfEven);

// As it is written in the person's language.
std::string moneyText(const Decimal& amount, std::string_view currency = "USD");
std::string numberText(const Decimal& number, int leastFractionDigits, int mostFractionDigits,
                       bool grouped = true);
std::string ordinalText(int64_t number);  // "1st"
std::string decimalSeparator();

}  // namespace platform
