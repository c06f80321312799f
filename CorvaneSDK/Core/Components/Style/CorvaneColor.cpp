/*
 * Defines the colour roles with a light and a dark value each, and turns a role into a real
 * colour. The lookup asks the host's override first and falls back to the standard colour. Finding
 * the colour for text on a ground goes through the same lookup on both sides, so it keeps working
 * under a theme. The override itself is kept once for the process.
 */
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"

#include <array>

#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Async/Process.hpp"

namespace corvane {

// The role's own name becomes its string, by which roles are compared and previews are keyed. The
// roles are constants set at compile time, so other static objects can use them without regard to
// the order of initialization.
#define ROLE(name, light, dark)                 \
    constexpr CorvaneColor CorvaneColor::name { \
        #name, Color(light), Color(dark)        \
    }

ROLE(background, 0xFFFFFF, 0x05040A);
ROLE(backgroundDim, 0xE4DEF2, 0x0D0A18);
// The two values of background, swapped.
ROLE(backgroundInverse, 0x05040A, 0xFFFFFF);
ROLE(backgroundSheet, 0xF8F6FD, 0x100C1F);
ROLE(surface, 0xF1EDFB, 0x17132A);
ROLE(surfaceDim, 0xE6E0F4, 0x0F0B1D);
ROLE(surfaceBright, 0xFAF8FF, 0x262040);
ROLE(corvanePrimary, 0x7A35F0, 0x8E4DFF);
ROLE(corvaneSecondary, 0xCDBFFA, 0x4A3A94);
ROLE(corvaneTertiary, 0x8A5100, 0xFFC247);
ROLE(onBackground, 0x140E29, 0xFFFFFF);
ROLE(onBackgroundVariant, 0x7A728C, 0x7C748E);
ROLE(onBackgroundInverse, 0xFFFFFF, 0x05040A);
ROLE(onBackgroundOutline, 0xD5CCE8, 0x3A3356);
ROLE(onSurface, 0x000000, 0xFFFFFF);
ROLE(onSurfaceVariant, 0x5D566E, 0xB5ADC9);
ROLE(onSurfaceBorder, 0x3B3357, 0xD9D0F2);
ROLE(onCorvanePrimary, 0xFFFFFF, 0xFFFFFF);
ROLE(onCorvaneSecondary, 0x000000, 0xFFFFFF);
ROLE(onCorvaneTertiary, 0xFFFFFF, 0x1B1233);
ROLE(error, 0xC2093B, 0xFF6159);
ROLE(warning, 0xA34100, 0xFF9A3D);
ROLE(success, 0x00703A, 0x2FCF85);
ROLE(liveGameGreen, 0x006E33, 0x2EE6A0);
ROLE(winnerGradientTop, 0x9FF0CE, 0x0B6B49);
ROLE(winnerGradientBottom, 0xDDFBEF, 0x05281D);
ROLE(loserGradientTop, 0xFFB3C2, 0x8A1230);
ROLE(loserGradientBottom, 0xFFE6EB, 0x2B0713);
ROLE(tiedGradientTop, 0xB5CCFF, 0x2A4BB0);
ROLE(tiedGradientBottom, 0xE8EFFF, 0x0E1838);

#undef ROLE

// The array is static, so the span stays valid after the call. A role defined above isn't listed
// by itself: it has to be added here too. As the array is constexpr, it must come after the
// definitions.
std::span<const CorvaneColor> CorvaneColor::all() {
    static constexpr std::array roles{
        background,
        backgroundDim,
        backgroundInverse,
        backgroundSheet,
        surface,
        surfaceDim,
        surfaceBright,
        corvanePrimary,
        corvaneSecondary,
        corvaneTertiary,
        onBackground,
        onBackgroundVariant,
        onBackgroundInverse,
        onBackgroundOutline,
        onSurface,
        onSurfaceVariant,
        onSurfaceBorder,
        onCorvanePrimary,
        onCorvaneSecondary,
        onCorvaneTertiary,
        error,
        warning,
        winnerGradientTop,
        winnerGradientBottom,
        loserGradientTop,
        loserGradientBottom,
        tiedGradientTop,
        tiedGradientBottom,
        success,
        liveGameGreen,
    };
    return roles;
}

// Asked anew at each use and not cached, which is how a new theme takes effect. An override that
// calls color() on the same role would call itself without end; it can read standard instead.
Color CorvaneColor::color() const {
    if (const auto& override = corvaneColorOverride())
        if (auto replaced = override(*this)) return *replaced;
    return standard;
}

Color corvaneForegroundColor(const Color& background) {
    using C = CorvaneColor;
    // Pointers to roles, not colours, so each call compares with what the theme gives at that
    // moment.
    static constexpr std::pair<const CorvaneColor*, const CorvaneColor*> pairs[] = {
        {&C::background, &C::onBackground},           {&C::surface, &C::onSurface},
        {&C::surfaceBright, &C::onSurface},           {&C::surfaceDim, &C::onSurface},
        {&C::corvanePrimary, &C::onCorvanePrimary},   {&C::corvaneSecondary, &C::onCorvaneSecondary},
        {&C::corvaneTertiary, &C::onCorvaneTertiary},
    };
    // The real colours are compared and the first match wins. If a theme gives background and
    // corvanePrimary the same colour, the answer is onBackground, as that pair comes first.
    for (const auto& [ground, content] : pairs)
        if (ground->color() == background) return *content;
    // For a ground that matches none of the pairs, such as a faded or a custom colour.
    return C::onBackground;
}

// Returns a reference, so assigning to it installs a theme. The local struct gives the part a type
// of its own, distinct from the one of the same name that holds the font override.
CorvaneColorOverride& corvaneColorOverride() {
    struct Installed {
        CorvaneColorOverride override;
    };
    return process().part<Installed>().override;
}

// The grey line keeps a swatch visible where its role has the colour of the screen.
static const Preview colors("Colors", [] {
    return previewScreen({forEach(CorvaneColor::all(), &CorvaneColor::name,
                                  [](const CorvaneColor& role) {
                                      return hstack({
                                          text(std::string(role.name)),
                                          spacer(),
                                          roundedRectangle(4).fill(role).frame(90, 18).overlay(
                                              roundedRectangle(4).stroke(Color::gray, 0.5)),
                                      });
                                  })},
                         5);
});

}  // namespace corvane
