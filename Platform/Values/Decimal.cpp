/*
 * Calculates with decimal numbers held as an integer of digits and a power of ten. Parsing,
 * rounding and the operators work out new digits and an exponent and pass them to make(), which
 * rounds to 38 digits, strips trailing zeros and checks the exponent. That leaves one form for
 * each value, which the defaulted == relies on. Work is done in 128 bits where the intermediate
 * result fits and in 512 bits otherwise.
 */
#include "Platform/Values/Decimal.hpp"

#include <algorithm>
#include <array>
#include <boost/multiprecision/cpp_int.hpp>
#include <charconv>
#include <cmath>
#include <limits>
#include <ostream>
#include <stdexcept>

namespace platform {

namespace {

using Wide = boost::multiprecision::uint512_t;

// The greatest 128-bit number is about 3.4 × 10^38, so any 38 digits fit, with room for a carry
// into a 39th.
constexpr int precision = 38;
// Digits finer than 10^-128 are rounded off, whereas an exponent above the highest is an error.
constexpr int lowestExponent = -128;
constexpr int highestExponent = 127;
constexpr size_t longestText = 1000;

// The power must fit the Integer type; an exponent of zero or less gives 1.
template <class Integer>
Integer powerOfTen(int exponent) {
    Integer power = 1;
    for (; exponent > 0; --exponent) power *= 10;
    return power;
}

// 10^38 - 1 is the greatest number of 38 digits.
constexpr unsigned __int128 digitLimit = [] {
    unsigned __int128 limit = 1;
    for (int i = 0; i < precision; ++i) limit *= 10;
    return limit;
}();

// Divides in 128 bits only until the rest fits 64, where division is cheaper. Zero has no digits
// and counts 0.
int digitCount(unsigned __int128 number) {
    int count = 0;
    for (; number >> 64 != 0; number /= 10) ++count;
    for (auto rest = static_cast<uint64_t>(number); rest != 0; rest /= 10) ++count;
    return count;
}

bool isDigit(char c) {
    return c >= '0' && c <= '9';
}

// Decides on the magnitude alone, so floor goes up for negative numbers: -2.1 becomes -3. With
// halfEven, 2.5 stays at 2 and 3.5 becomes 4.
template <class Integer>
bool roundsUp(Rounding mode, bool negative, bool lastIsOdd, unsigned firstDropped,
              const Integer& otherDropped) {
    bool nothingDropped = firstDropped == 0 && otherDropped == 0;
    switch (mode) {
        case Rounding::halfEven:
            return firstDropped > 5 || (firstDropped == 5 && (otherDropped != 0 || lastIsOdd));
        case Rounding::halfAway:
            return firstDropped >= 5;
        case Rounding::floor:
            return negative && !nothingDropped;
        case Rounding::ceiling:
            return !negative && !nothingDropped;
        case Rounding::down:
            return false;
    }
    return false;
}

// Cuts the last `count` digits off.
template <class Integer>
Integer dropDigits(const Integer& digits, int count, Rounding mode, bool negative) {
    // The count must be at least 1. Cutting 2 digits off 12345 gives unit 10, then 1234 with 5
    // left over; the first dropped digit is 4 and 123 is kept.
    Integer unit = powerOfTen<Integer>(count - 1);
    Integer withFirstDropped = digits / unit;
    Integer otherDropped = digits % unit;
    auto firstDropped = static_cast<unsigned>(withFirstDropped % 10);
    Integer kept = withFirstDropped / 10;
    if (roundsUp(mode, negative, kept % 2 != 0, firstDropped, otherDropped)) kept += 1;
    return kept;
}

// Reads "e-3", the end of a number's text.
std::optional<int> parseExponent(std::string_view text) {
    // The text must not be empty, since its first character is read at once.
    if (text.front() != 'e' && text.front() != 'E') return std::nullopt;
    text.remove_prefix(1);
    // from_chars takes a minus but no plus. The plus is skipped only before a digit, so "e+-3" is
    // refused.
    if (text.size() > 1 && text[0] == '+' && isDigit(text[1])) text.remove_prefix(1);
    int exponent = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), exponent);
    bool whole = error == std::errc() && end == text.data() + text.size();
    // With the limit on the text's length, this bound keeps the sum of exponents in parse() far
    // from overflowing an int.
    if (!whole || std::abs(exponent) > 10000) return std::nullopt;
    return exponent;
}

}  // namespace

template <class Integer>
Decimal Decimal::make(bool negative, Integer digits, int exponent) {
    int excess = 0;
    // digitLimit is 10^38, so this counts the digits beyond 38.
    for (Integer rest = digits; rest >= digitLimit; rest /= 10) ++excess;
    // An exponent below the lowest forces more digits off: 1234 × 10^-130 loses two and becomes 12
    // × 10^-128.
    excess = std::max(excess, lowestExponent - exponent);
    // The most digits each type can hold. Cutting more leaves zero, and the power of ten needed
    // for it would no longer fit.
    constexpr int mostDigits = sizeof(Integer) == sizeof(Digits) ? 39 : 155;
    if (excess > mostDigits) return {};
    if (excess > 0) {
        digits = dropDigits(digits, excess, Rounding::halfAway, negative);
        exponent += excess;
    }
    Decimal result;
    // Zero drops its sign and exponent here, so there is no negative zero to differ from zero.
    if (digits == 0) return result;
    auto left = static_cast<Digits>(digits);
    // Also absorbs a carry: 38 nines rounded up become 10^38, which is stored as 1 with a greater
    // exponent.
    while (left % 10 == 0) {
        left /= 10;
        ++exponent;
    }
    if (exponent > highestExponent) throw std::overflow_error("the number is too great for a decimal");
    result.upper = static_cast<uint64_t>(left >> 64);
    result.lower = static_cast<uint64_t>(left);
    result.exponent = static_cast<int16_t>(exponent);
    result.negative = negative;
    return result;
}

std::optional<Decimal> Decimal::parse(std::string_view text) {
    if (text.size() > longestText) return std::nullopt;
    bool negative = text.starts_with('-');
    if (negative || text.starts_with('+')) text.remove_prefix(1);

    Digits digits = 0;
    int exponent = 0;
    bool anyDigit = false, afterPoint = false, full = false, roundUp = false;
    for (; !text.empty(); text.remove_prefix(1)) {
        char c = text.front();
        if (c == '.' && !afterPoint) {
            afterPoint = true;
            continue;
        }
        if (!isDigit(c)) break;
        anyDigit = true;
        // From 10^37 on there are 38 digits and no more are taken; the first one left out decides
        // the rounding. Leading zeros don't use up room.
        if (!full && digits >= digitLimit / 10) {
            full = true;
            roundUp = c >= '5';
        }
        if (!full) digits = digits * 10 + static_cast<unsigned>(c - '0');
        // A digit left out before the point raises the exponent, a digit kept after it lowers it,
        // and one left out after it does neither. "12.5" gives 125 and -1.
        exponent += (full ? 1 : 0) - (afterPoint ? 1 : 0);
    }
    if (!anyDigit) return std::nullopt;
    if (roundUp) ++digits;
    if (!text.empty()) {
        auto power = parseExponent(text);
        if (!power) return std::nullopt;
        exponent += *power;
    }
    // A number that is too great is reported like malformed text, not by an exception.
    try {
        return make(negative, digits, exponent);
    } catch (const std::overflow_error&) {
        return std::nullopt;
    }
}

std::optional<Decimal> Decimal::fromDouble(double number) {
    // The shortest text of a double takes at most 24 characters.
    std::array<char, 32> text;
    auto end = std::to_chars(text.data(), text.data() + text.size(), number).ptr;
    // "inf" and "nan" contain no digit, so parse() returns nothing. So does 1e300, being too
    // great, while 1e-300 becomes zero.
    return parse({text.data(), end});
}

std::string Decimal::toString() const {
    std::string text;
    // The digits come out last first and are reversed afterwards. Zero gives no text here and is
    // caught at the end.
    for (Digits rest = digits(); rest != 0; rest /= 10)
        text += static_cast<char>('0' + static_cast<int>(rest % 10));
    std::reverse(text.begin(), text.end());
    if (exponent >= 0) {
        text.append(static_cast<size_t>(exponent), '0');
    } else {
        auto fraction = static_cast<size_t>(-exponent);
        // For 5 × 10^-3, three zeros make "0005", and the point goes before the last three digits:
        // "0.005".
        if (text.size() <= fraction) text.insert(0, fraction + 1 - text.size(), '0');
        text.insert(text.size() - fraction, 1, '.');
    }
    if (text.empty()) return "0";
    if (negative) text.insert(0, 1, '-');
    return text;
}

// Going through text leaves the rounding to from_chars, which picks the nearest double.
double Decimal::toDouble() const {
    std::string text = toString();
    double number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

int64_t Decimal::toInteger() const {
    constexpr auto greatest = std::numeric_limits<int64_t>::max();
    constexpr auto least = std::numeric_limits<int64_t>::min();
    Decimal whole = rounded(0, Rounding::down);
    // Both limits are tested before the multiplication, which would otherwise overflow. Past them
    // the magnitude fits, and rounding to whole numbers has left no negative exponent.
    if (whole >= greatest) return greatest;
    if (whole <= least) return least;
    auto magnitude = static_cast<int64_t>(whole.digits()) * powerOfTen<int64_t>(whole.exponent);
    return negative ? -magnitude : magnitude;
}

Decimal Decimal::rounded(int fractionDigits, Rounding mode) const {
    // The number of digits to cut: 12.345 to 2 places is 12345 × 10^-3, so one, giving 12.35.
    // Negative places round to tens and hundreds: 1250 to -2 places gives 1300.
    int excess = -fractionDigits - exponent;
    if (excess <= 0) return *this;
    // Cutting off more than all digits leaves what cutting off one more than all leaves.
    int count = std::min(excess, precision + 1);
    // The exponent rises by the whole excess even if count was capped: the ceiling of 10^-100 to 0
    // places is 1.
    return make(negative, dropDigits(digits(), count, mode, negative), exponent + excess);
}

Decimal Decimal::absolute() const {
    return negative ? -*this : *this;
}

Decimal Decimal::operator-() const {
    Decimal result = *this;
    // Zero must stay without a sign to remain equal to zero.
    result.negative = !negative && !isZero();
    return result;
}

Decimal operator+(const Decimal& left, const Decimal& right) {
    if (left.isZero()) return right;
    if (right.isZero()) return left;
    const Decimal& fine = left.exponent < right.exponent ? left : right;
    const Decimal& coarse = &fine == &left ? right : left;
    int distance = coarse.exponent - fine.exponent;
    // Past 76 places the finer number is less than 10^-39 of the coarser one, too little to change
    // 38 digits.
    if (distance > 2 * precision) return coarse;

    auto sum = [&]<class Integer>(Integer finer, Integer coarser) {
        // Brings both to the finer exponent: for 12.5 + 3, the 3 becomes 30, and 30 + 125 gives
        // 155 × 10^-1.
        coarser *= powerOfTen<Integer>(distance);
        if (fine.negative == coarse.negative) {
            return Decimal::make<Integer>(fine.negative, finer + coarser, fine.exponent);
        }
        // The integers are unsigned, so the smaller is taken from the greater, whose sign the
        // result gets.
        if (finer > coarser) return Decimal::make<Integer>(fine.negative, finer - coarser, fine.exponent);
        return Decimal::make<Integer>(coarse.negative, coarser - finer, fine.exponent);
    };
    // A coarser number below 2^64 times at most 10^18 stays under 2 × 10^37, so adding 38 digits
    // still fits 128 bits.
    bool fits = coarse.upper == 0 && distance < 19;
    return fits ? sum(fine.digits(), coarse.digits()) : sum(Wide(fine.digits()), Wide(coarse.digits()));
}

Decimal operator*(const Decimal& left, const Decimal& right) {
    bool negative = left.negative != right.negative;
    int exponent = left.exponent + right.exponent;
    if (left.upper == 0 && right.upper == 0) {
        return Decimal::make(negative, left.digits() * right.digits(), exponent);
    }
    return Decimal::make<Wide>(negative, Wide(left.digits()) * Wide(right.digits()), exponent);
}

Decimal operator/(const Decimal& left, const Decimal& right) {
    if (right.isZero()) throw std::domain_error("a decimal was divided by zero");
    // The quotient has at least 39 digits, so the remainder lost by integer division can't affect
    // rounding half away from zero.
    constexpr int extra = 2 * precision + 1;  // leaves more than 38 digits, whatever the divisor
    return Decimal::make<Wide>(left.negative != right.negative,
                               Wide(left.digits()) * powerOfTen<Wide>(extra) / Wide(right.digits()),
                               left.exponent - right.exponent - extra);
}

std::strong_ordering operator<=>(const Decimal& left, const Decimal& right) {
    if (left == right) return std::strong_ordering::equal;
    if (left.negative != right.negative) {
        return left.negative ? std::strong_ordering::less : std::strong_ordering::greater;
    }
    // Most numbers differ in length already, and a difference is dear.
    if (!left.isZero() && !right.isZero()) {
        // The position of the leading digit: 12.5 has 3 digits and exponent -1, so 2; 0.05 gives
        // -1. The greater position is the greater magnitude, which reverses the order for negative
        // numbers.
        const int leftPlaces = digitCount(left.digits()) + left.exponent;
        const int rightPlaces = digitCount(right.digits()) + right.exponent;
        if (leftPlaces != rightPlaces)
            return (leftPlaces < rightPlaces) != left.negative ? std::strong_ordering::less
                                                               : std::strong_ordering::greater;
    }
    Decimal difference = left - right;
    return difference.isNegative() ? std::strong_ordering::less : std::strong_ordering::greater;
}

std::ostream& operator<<(std::ostream& stream, const Decimal& number) {
    return stream << number.toString();
}

// Receives the literal's characters as written, so no double comes between and 0.1 stays exact.
Decimal operator""_decimal(const char* text) {
    auto number = Decimal::parse(text);
    if (!number) throw std::invalid_argument("not a decimal: " + std::string(text));
    return *number;
}

}  // namespace platform
