#include "CorvaneSDK/Core/Components/Style/SeededGradient.hpp"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdint>

#include "Platform/Values/Text.hpp"

namespace corvane {

static char32_t firstScalar(std::string_view character) {
    const auto lead = static_cast<unsigned char>(character.front());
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
        const auto shifted = std::int32_t(std::uint32_t(std::int64_t(number)) << 5);
        number = shifted - number + firstScalar(character);
    }
    return std::abs(number);
}

static Color darkEnoughForWhite(double hue, double saturation) {
    auto part = [&](double sector) {
        double place = std::fmod(sector + hue / 60, 6);
        return 1 - saturation * std::clamp(std::min(place, 4 - place), 0.0, 1.0);
    };
    double red = part(5), green = part(3), blue = part(1);
    double luminance =
        0.2126 * std::pow(red, 2.2) + 0.7152 * std::pow(green, 2.2) + 0.0722 * std::pow(blue, 2.2);
    double brightness = std::min(1.0, std::sqrt(0.17 / luminance));
    return {red * brightness, green * brightness, blue * brightness};
}

Gradient seededGradient(std::string_view seed, int colorCount, UnitPoint start, UnitPoint end) {
    const double number = seedNumber(seed);
    std::vector<Color> colors;
    for (int i = 0; i < colorCount; ++i) {
        const double saturation = (std::fmod(number * (i + 2), 15) + 90) / 100;
        colors.push_back(darkEnoughForWhite(std::fmod(number * (i + 1), 360), std::min(1.0, saturation)));
    }
    return linearGradient(colors, start, end);
}

}  // namespace corvane
