#pragma once

#include <compare>
#include <concepts>
#include <cstdint>
#include <functional>
#include <iosfwd>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

enum class Rounding { halfEven, halfAway, floor, ceiling, down };

// An exact decimal number of up to 38 digits: money, scores, odds. Results with more digits are rounded half
// away from zero. Equal numbers are equal values, however they were written: 12.50 is 12.5.
class Decimal {
 public:
    constexpr Decimal() = default;

    template <std::integral Integer>
    constexpr Decimal(Integer number) : Decimal(number < 0, magnitude(number)) {}

    // Reads the whole text or nothing: "12.5", "-3", ".5", "1e-3"; no blanks, signs of money or grouping.
    static std::optional<Decimal> parse(std::string_view text);

    // The shortest decimal that reads back as the same double; nothing for infinities and NaN.
    static std::optional<Decimal> fromDouble(double number);

    // Digits, point and minus only, without exponent, grouping or trailing zeros.
    std::string toString() const;
    double toDouble() const;
    int64_t toInteger() const;  // cut towards zero; the nearest int64_t when it doesn't fit

    Decimal rounded(int fractionDigits, Rounding = Rounding::halfAway) const;
    Decimal absolute() const;

    bool isZero() const { return digits() == 0; }
    bool isNegative() const { return negative; }

    Decimal operator-() const;
    friend Decimal operator+(const Decimal&, const Decimal&);
    friend Decimal operator-(const Decimal& left, const Decimal& right) { return left + -right; }
    friend Decimal operator*(const Decimal&, const Decimal&);
    friend Decimal operator/(const Decimal&, const Decimal&);  // throws std::domain_error for a zero divisor
    Decimal& operator+=(const Decimal& other) { return *this = *this + other; }
    Decimal& operator-=(const Decimal& other) { return *this = *this - other; }
    Decimal& operator*=(const Decimal& other) { return *this = *this * other; }
    Decimal& operator/=(const Decimal& other) { return *this = *this / other; }

    friend bool operator==(const Decimal&, const Decimal&) = default;
    friend std::strong_ordering operator<=>(const Decimal&, const Decimal&);
    friend std::ostream& operator<<(std::ostream&, const Decimal&);

 private:
    using Digits = unsigned __int128;

    template <std::integral Integer>
    static constexpr uint64_t magnitude(Integer number) {
        return number < 0 ? -static_cast<uint64_t>(number) : static_cast<uint64_t>(number);
    }

    constexpr Decimal(bool negative, uint64_t magnitude) : lower(magnitude), negative(negative) {
        while (lower != 0 && lower % 10 == 0) {
            lower /= 10;
            ++exponent;
        }
    }

    template <class Integer>
    static Decimal make(bool negative, Integer digits, int exponent);

    Digits digits() const { return Digits(upper) << 64 | lower; }

    // The value is digits × 10^exponent. The last digit is never zero, so each number has one form only. The digits
    // are kept in halves, since Clang 19 misplaces parameters of coroutines that need the alignment of the whole.
    uint64_t upper = 0;
    uint64_t lower = 0;
    int16_t exponent = 0;
    bool negative = false;

    friend struct std::hash<Decimal>;
};

// 0.05_decimal is exactly five hundredths.
Decimal operator""_decimal(const char* text);

}  // namespace platform

template <>
struct std::hash<platform::Decimal> {
    size_t operator()(const platform::Decimal& number) const noexcept {
        return std::hash<uint64_t>()(number.lower ^ number.upper * 0x9E3779B97F4A7C15 ^
                                     static_cast<uint64_t>(number.exponent) << 48 ^ number.negative);
    }
};
