#include "CorvaneSDK/Core/Components/Style/SeededGradient.hpp"

#include <cmath>
#include <cstdint>

namespace corvane {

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
    std::uint32_t number = 0;
    for (unsigned char letter : seed) number = number * 31 + letter;
    // Steps of the golden angle keep neighbours in the alphabet, and the colours of one text, well apart.
    constexpr double goldenAngle = 137.508;
    std::vector<Color> colors;
    for (int i = 0; i < colorCount; ++i)
        colors.push_back(darkEnoughForWhite(std::fmod((number + i * 0.3) * goldenAngle, 360), 0.9));
    return linearGradient(colors, start, end);
}

}  // namespace corvane
