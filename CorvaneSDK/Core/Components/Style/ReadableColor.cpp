/*
 * Moves an ink towards the ground's own foreground colour in steps of a tenth until the contrast
 * reaches 4.5.
 */
#include "CorvaneSDK/Core/Components/Style/ReadableColor.hpp"

#include "Platform/UI/Drawing/Contrast.hpp"

namespace corvane {

Color readable(const Color& ink, const Color& ground) {
    constexpr double enough = 4.5, step = 0.1;
    const Color safe = corvaneForegroundColor(ground);
    const auto in = [&](ColorScheme scheme) {
        // The unmixed ink is tried first, so one with enough contrast stays unchanged.
        for (double part = 0; part < 1; part += step)
            if (const Color mixed = ink.mixed(safe, part); contrast(mixed, ground, scheme) >= enough)
                return mixed;
        return safe;
    };
    // Each scheme is searched separately, as ink and ground may differ between them.
    return Color::of(in(ColorScheme::light), in(ColorScheme::dark));
}

}  // namespace corvane
