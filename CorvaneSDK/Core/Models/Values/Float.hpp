#pragma once

#include <string>

// Percentages, odds and point spreads as hosts write them beside matchups, for players of any language.
namespace corvane::Float {

std::string string(float number);  // in the same way everywhere: "3.0"
std::string format(float number, int maximumFractionDigits);
std::string toPercent(float share);          // 0.125 is "12.5%"
std::string odds(float number, float with);  // "+150", "-150", "even"; "-" where either is 0
std::string spreadFormat(float spread);      // "(+3.5)", and nothing for 0

}  // namespace corvane::Float
