/*
 * Writes floats by way of their shortest decimal text, so that a value such as 0.1 doesn't show
 * the stray digits of its binary form.
 */
#include "CorvaneSDK/Core/Models/Values/Float.hpp"

#include <charconv>
#include <cmath>

#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "Platform/Values/NumberText.hpp"

namespace corvane::Float {

using platform::Decimal;

std::string string(float number) {
    char text[64];
    // to_chars writes no terminating zero, so the end that it returns bounds the string.
    std::string shortest(text, std::to_chars(text, text + sizeof text, number).ptr);
    // Only digits and a minus sign: 3 becomes "3.0", while "1e+10" stays as it is.
    const bool looksWhole = shortest.find_first_not_of("-0123456789") == shortest.npos;
    return looksWhole ? shortest + ".0" : shortest;
}

std::string format(float number, int maximumFractionDigits) {
    const auto exact = Decimal::parse(string(number));
    // What has no decimal value, such as NaN, falls back to the plain text.
    return exact ? platform::numberText(*exact, 0, maximumFractionDigits) : string(number);
}

std::string toPercent(float share) {
    return format(share * 100, 2) + "%";
}

std::string odds(float number, float with) {
    if (number == 0 || with == 0) return "-";
    if (number == with) return "even";
    const float ratio = number / with;
    // 150 with 100 has the ratio 1.5 and gives "+150"; 100 with 150 has 0.667, and -100 / 0.667
    // gives "-150".
    return addPlusIfPositive(format(std::round(ratio >= 1 ? ratio * 100 : -100 / ratio), 0));
}

std::string spreadFormat(float spread) {
    return spread == 0 ? "" : "(" + addPlusIfPositive(format(spread, 2)) + ")";
}

}  // namespace corvane::Float
