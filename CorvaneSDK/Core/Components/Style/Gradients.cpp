/*
 * Turns a text into a repeatable row of colours, and a tournament place into a medal's colours.
 * For the seeded kind, seedNumber folds the characters into one number, multiples of it give hue,
 * saturation and brightness, and color converts these to red, green and blue. Nothing is stored,
 * so equal arguments give equal gradients.
 */
#include "CorvaneSDK/Core/Components/Style/Gradients.hpp"

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

namespace {

// The first code point of a character.
char32_t codePoint(std::string_view character) {
    // The character must not be empty, as its first byte is read unchecked.
    const auto first = static_cast<unsigned char>(character[0]);
    if (first < 0x80) return first;
    const int length = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
    // Keeps the payload bits of the lead byte. For the bytes C3 A9 the length is 2, the mask 0x1F
    // leaves 3, and the loop appends 0x29 to make 0xE9.
    char32_t point = first & (0xFF >> (length + 1));
    for (int i = 1; i < length && size_t(i) < character.size(); ++i)
        point = point << 6 | (static_cast<unsigned char>(character[i]) & 0x3F);
    return point;
}

double seedNumber(std::string_view text) {
    double seed = 0;
    for (const std::string_view character : characters(text)) {
        // The shift is done unsigned and cut to 32 bits, so long texts wrap instead of
        // overflowing. Shifted minus seed is 31 times the seed until then: "ab" gives 97, then
        // 3104 - 97 + 98 = 3105.
        const auto shifted = static_cast<int32_t>(static_cast<uint32_t>(static_cast<int64_t>(seed)) << 5);
        seed = shifted - seed + codePoint(character);
    }
    return seed;
}

Color color(double hue, double saturation, double brightness) {
    const auto part = [&](double offset) {
        const double position = std::fmod(offset + hue * 6, 6);
        const double shade = std::clamp(std::min(position, 4 - position), 0.0, 1.0);
        // Brightness arrives as 1.05 or more, so full channels need the cap at 1.
        return std::min(1.0, brightness * (1 - saturation * shade));
    };
    return Color(part(5), part(3), part(1));
}

}  // namespace

Gradient seededGradient(std::string_view seed, int colorCount, UnitPoint start, UnitPoint end) {
    const double number = seedNumber(seed);
    // The seed can be negative and fmod keeps the sign, hence the absolute value.
    const auto spread = [&](int factor, double range) { return std::abs(std::fmod(number * factor, range)); };
    std::vector<Color> colors;
    for (int i = 1; i <= colorCount; ++i)
        colors.push_back(
            color(spread(i, 360) / 360, (spread(i + 1, 15) + 90) / 100, (spread(i + 2, 15) + 105) / 100));
    return linearGradient(colors, start, end);
}

Gradient medalGradient(int64_t place, const std::optional<std::string>& score) {
    const auto gradient = [](std::initializer_list<Color> colors) {
        return linearGradient(colors, UnitPoint::topLeading, UnitPoint::bottomTrailing);
    };
    if (score && place == 1) return gradient({Color(0xC18021), Color(0xF6C470), Color(0xCF7F00)});
    if (score && place == 2) return gradient({Color(0xF7F7F7), Color(0xA4A6AF), Color(0xB8BEC9)});
    if (score && place == 3) return gradient({Color(0xBF4F35), Color(0xE2755D), Color(0xBD4D34)});
    return gradient({CorvaneColor::corvanePrimary, CorvaneColor::corvaneSecondary});
}

}  // namespace corvane
