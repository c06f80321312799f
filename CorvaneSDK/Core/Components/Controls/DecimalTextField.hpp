#pragma once

#include <functional>
#include <optional>
#include <string>

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "Platform/UI/Component.hpp"
#include "Platform/Values/Decimal.hpp"

namespace corvane {

// How an amount is shown, and what may be typed: a sign, nine digits, a point and the fraction.
struct DecimalTextFieldFormat {
    std::function<std::string(const Decimal&)> formatter;
    KeyboardType keyboardType = KeyboardType::decimalPad;
    std::string fraction = "[0-9]{0,2}";  // a regular expression

    static const DecimalTextFieldFormat decimal, money, moneyNoCents, moneyWithCentsIfNeeded, spread;
};

struct DecimalTextFieldStyle {
    double minWidth;
    double minHeight;
    CorvaneFont font;
    bool editable = false;  // a pencil in place of the border

    static const DecimalTextFieldStyle bigly, medium, small;
};

struct DecimalRange {
    Decimal lower, upper;

    Decimal clamp(const Decimal& amount) const { return std::min(std::max(amount, lower), upper); }
    // While somebody types, 5 may be on its way to 50.
    DecimalRange whileTyping() const { return {std::min(lower, Decimal(0)), upper}; }
};

// An amount that a tap empties and the keyboard fills. What is typed stays as it was typed until the field is
// left; the formatted amount covers it meanwhile.
struct DecimalTextField : Component<DecimalTextField> {
    Binding<Decimal> amount;
    std::optional<DecimalRange> range = {};
    DecimalTextFieldFormat format;
    DecimalTextFieldStyle style;

    View body(Context& context) const;
};

// Whole dollars in very large letters.
struct DecimalTextFieldVariant : Component<DecimalTextFieldVariant> {
    Binding<Decimal> amount;
    std::optional<DecimalRange> range = {};

    View body(Context& context) const;
};

}  // namespace corvane
