/*
 * Derives gradient colours from a text alone: its characters become one number, whose multiples
 * choose each hue and saturation. Colours that come out too dark are then mixed with white until
 * dark letters can stand on them.
 */
#include "CorvaneSDK/Core/Components/Style/SeededGradient.hpp"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdint>

#include "Platform/Values/Text.hpp"

namespace corvane {

static char32_t firstScalar(std::string_view character) {
    const auto lead = static_cast<unsigned char>(character.front());
    // The count of leading ones is the sequence length, or 0 for ASCII, where the mask keeps all
    // seven bits and the loop below has nothing to add. The character must not be empty.
    const int length = std::countl_one(lead);
    char32_t scalar = lead & (0x7F >> length);
    for (const char next : character.substr(1, size_t(std::max(length, 1) - 1)))
        scalar = scalar << 6 | (next & 0x3F);
    return scalar;
}

// The same number on every device that a player may own.
static double seedNumber(std::string_view seed) {
    double number = 0;
    for (std::string_view character : characters(seed)) {
        // Wraps at 32 bits by way of unsigned arithmetic. "Hi" gives 72, then 2304 - 72 + 105 =
        // 2337.
        const auto shifted = std::int32_t(std::uint32_t(std::int64_t(number)) << 5);
        number = shifted - number + firstScalar(character);
    }
    // Without a sign, the remainders taken from it later can't be negative.
    return std::abs(number);
}

// Full brightness, as all the seeds have it.
static Color vivid(double hue, double saturation) {
    auto part = [&](double sector) {
        // Each channel is the same curve shifted along the circle. At hue 240 and full saturation,
        // red and green land at 3 and 1 and drop to 0, while blue lands at 5 and stays 1.
        double place = std::fmod(sector + hue / 60, 6);
        return 1 - saturation * std::clamp(std::min(place, 4 - place), 0.0, 1.0);
    };
    return {part(5), part(3), part(1)};
}

static double luminance(const Color& color) {
    const auto& c = color.in(ColorScheme::light);
    return 0.2126 * std::pow(c.red, 2.2) + 0.7152 * std::pow(c.green, 2.2) + 0.0722 * std::pow(c.blue, 2.2);
}

Gradient seededGradient(std::string_view seed, int colorCount, UnitPoint start, UnitPoint end) {
    const double number = seedNumber(seed);
    std::vector<Color> colors;
    for (int i = 0; i < colorCount; ++i) {
        // Runs from 0.9 to almost 1.05, hence the cap below. The seed "a" is 97: 194 leaves 14 and
        // gives 1.04, used as 1, with hue 97.
        const double saturation = (std::fmod(number * (i + 2), 15) + 90) / 100;
        Color color = vivid(std::fmod(number * (i + 1), 360), std::min(1.0, saturation));
        // Only blue and its neighbours are too dark for dark letters.
        while (luminance(color) < 0.21) color = color.mixed(Color::white, 0.05);
        colors.push_back(color);
    }
    return linearGradient(colors, start, end);
}

}  // namespace corvane
