#pragma once

#include <optional>
#include <string>

#include "Platform/UI/Drawing/Color.hpp"
#include "Platform/UI/Drawing/Font.hpp"

namespace corvane {

using namespace platform;

class CorvaneColor;
class CorvaneFont;

// The roles that a host may colour; an empty one keeps the standard colour. Backgrounds and surfaces always do, so that
// everything on them can be read.
struct DynamicColorSet {
    std::optional<Color> primary = {}, secondary = {}, tertiary = {};
    std::optional<Color> onPrimary = {}, onSecondary = {}, onTertiary = {};

    bool operator==(const DynamicColorSet&) const = default;
};

// How a host makes the competitions screens look like its own; CorvaneClient tells how it words them.
//
//     ClientTheme::universal({.primary = Color(0x0D5C63), .onPrimary = Color::white}, "Quicksand");
struct ClientTheme {
    DynamicColorSet light = {}, dark = {};
    // Of titles, headings and large figures, in place of the standard ones. The system has the family, or the host brings
    // it along.
    std::optional<std::string> fontFamilyName = {};

    static ClientTheme universal(const DynamicColorSet& colors,
                                 std::optional<std::string> fontFamilyName = {}) {
        return {colors, colors, std::move(fontFamilyName)};
    }

    std::optional<Color> color(const CorvaneColor& role) const;
    std::optional<Font> font(const CorvaneFont& style) const;

    bool operator==(const ClientTheme&) const = default;
};

// From now on screens are drawn in this theme; with none they go back to the standard look.
void installTheme(const std::optional<ClientTheme>& theme);

}  // namespace corvane
