/*
 * Recolours the violet parts of an SVG text to the hue of a host's primary colour. Each six-digit
 * hex colour is split into hue, brightest and darkest channel; if the hue is violet, it is
 * replaced and the colour is put together again. Keeping the two extremes preserves the drawing's
 * lights and shadows.
 */
#include "CorvaneSDK/Core/Components/Style/ThemedDrawings.hpp"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>

namespace corvane {

namespace {

struct Shade {
    double hue;  // in sixths of the circle, from red over green and blue
    double brightest, darkest;
};

Shade shadeOf(double red, double green, double blue) {
    const auto [darkest, brightest] = std::minmax({red, green, blue});
    // The floor avoids a division by zero for greys, whose hue comes out as 0.
    const double colour = std::max(brightest - darkest, 1e-9);
    const double hue = brightest == red     ? (green - blue) / colour
                       : brightest == green ? 2 + (blue - red) / colour
                                            : 4 + (red - green) / colour;
    // Reds that lean to blue come out below 0; adding 6 brings them back onto the circle.
    return {std::fmod(hue + 6, 6), brightest, darkest};
}

std::uint32_t colorOf(const Shade& shade) {
    const auto channel = [&](double middle) {
        // The shorter way round the circle: hue 5.5 is 0.5 from red at 0, not 5.5.
        const double away = std::abs(std::remainder(shade.hue - middle, 6));
        // Full within one sixth of the channel's middle, gone from two sixths on.
        const double part = std::clamp(2 - away, 0.0, 1.0);
        return std::uint32_t(std::lround(255 * (shade.darkest + (shade.brightest - shade.darkest) * part)));
    };
    return channel(0) << 16 | channel(2) << 8 | channel(4);
}

}  // namespace

std::string themedDrawing(const std::string& name, std::string svg, const Color& primary) {
    constexpr double blueViolet = 4.05, purple = 4.9, grey = 0.05;
    constexpr std::size_t digits = 6;
    // Drawings with this in their name keep their colours. The missing first letter lets it match
    // in either case.
    if (name.find("orvane") != name.npos) return svg;
    const Color::Components& host = primary.in(ColorScheme::light);
    const double hue = shadeOf(host.red, host.green, host.blue).hue;
    for (std::size_t at = 0; (at = svg.find('#', at)) != svg.npos; ++at) {
        char* const first = svg.data() + at + 1;
        std::uint32_t color = 0;
        // Anything but six hex digits after the sign is skipped, such as a short code or a
        // reference to an id like "#mask".
        if (svg.size() < at + 1 + digits ||
            std::from_chars(first, first + digits, color, 16).ptr != first + digits)
            continue;
        Shade shade = shadeOf((color >> 16) / 255.0, (color >> 8 & 255) / 255.0, (color & 255) / 255.0);
        // The last test leaves near-greys alone, as their hue says little.
        const bool isViolet =
            shade.hue > blueViolet && shade.hue < purple && shade.brightest - shade.darkest > grey;
        if (!isViolet) continue;
        // With a pure red host, 6633FF has hue 4.25 and extremes of 1 and 0.2, and becomes FF3333.
        shade.hue = hue;
        color = colorOf(shade);
        // Digits are written from the last to the first, lowest four bits first. The length stays
        // the same, so the search position remains valid.
        for (char* digit = first + digits; digit != first; color >>= 4)
            *--digit = "0123456789ABCDEF"[color & 15];
    }
    return svg;
}

}  // namespace corvane
