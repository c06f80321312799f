#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string_view>

#include "Platform/UI/Drawing/Color.hpp"

namespace corvane {

using namespace platform;

// A colour by its role: CorvaneColor::warning. It becomes a real colour each time it is used, so a host's
// theme reaches every screen that is drawn from then on.
//
// The status colours can be read on every ground, and onBackgroundInverse on them. Dark surfaces are too bright
// for text in corvanePrimary, which has to be dark enough for white titles.
class CorvaneColor {
 public:
    constexpr CorvaneColor(std::string_view name, Color light, Color dark)
        : name(name), standard(Color::of(light, dark)) {}

    Color color() const;
    operator Color() const { return color(); }
    Color opacity(double factor) const { return color().opacity(factor); }

    bool operator==(const CorvaneColor& other) const { return name == other.name; }

    static std::span<const CorvaneColor> all();

    static const CorvaneColor background, backgroundDim, backgroundInverse, backgroundSheet;
    static const CorvaneColor surface, surfaceDim, surfaceBright;
    static const CorvaneColor corvanePrimary, corvaneSecondary, corvaneTertiary;
    static const CorvaneColor onBackground, onBackgroundVariant, onBackgroundInverse, onBackgroundOutline;
    static const CorvaneColor onSurface, onSurfaceVariant, onSurfaceBorder;
    static const CorvaneColor onCorvanePrimary, onCorvaneSecondary, onCorvaneTertiary;
    static const CorvaneColor error, warning, success, liveGameGreen;
    static const CorvaneColor winnerGradientTop, winnerGradientBottom;
    static const CorvaneColor loserGradientTop, loserGradientBottom;
    static const CorvaneColor tiedGradientTop, tiedGradientBottom;

    std::string_view name;
    Color standard;  // when no theme replaces it
};

// The colour for what stands on the given one.
Color corvaneForegroundColor(const Color& background);

// What a host's theme puts in a role's place; nothing keeps the standard colour. One at a time, empty at the
// start.
using CorvaneColorOverride = std::function<std::optional<Color>(const CorvaneColor&)>;
CorvaneColorOverride& corvaneColorOverride();

}  // namespace corvane
