/*
 * Answers which colour and font a host's theme gives to a role or style, and puts these answers in
 * force for the whole SDK. An empty answer stands for "not themed". installTheme hooks both
 * lookups into global overrides, and derives the recolouring of drawings from the primary colour.
 */
#include "CorvaneSDK/PublicClient/ClientTheme.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/ThemedDrawings.hpp"
#include "Platform/UI/Drawing/NamedDrawings.hpp"

namespace corvane {

std::optional<Color> ClientTheme::color(const CorvaneColor& role) const {
    using Role = std::optional<Color> DynamicColorSet::*;
    // Pairs each role with a member pointer, so that one loop can read the same field from both
    // light and dark. A role that isn't listed gets no colour from the theme.
    static constexpr std::pair<const CorvaneColor*, Role> roles[] = {
        {&CorvaneColor::corvanePrimary, &DynamicColorSet::primary},
        {&CorvaneColor::corvaneSecondary, &DynamicColorSet::secondary},
        {&CorvaneColor::corvaneTertiary, &DynamicColorSet::tertiary},
        {&CorvaneColor::onCorvanePrimary, &DynamicColorSet::onPrimary},
        {&CorvaneColor::onCorvaneSecondary, &DynamicColorSet::onSecondary},
        {&CorvaneColor::onCorvaneTertiary, &DynamicColorSet::onTertiary},
    };
    for (const auto& [themed, field] : roles) {
        if (*themed != role) continue;
        if (!(light.*field) && !(dark.*field)) return {};
        // One side is enough: with a primary only in light, the dark side takes role.standard.
        return Color::of((light.*field).value_or(role.standard), (dark.*field).value_or(role.standard));
    }
    return {};
}

std::optional<Font> ClientTheme::font(const CorvaneFont& style) const {
    // Titles are narrow in the standard look; a host's family is as wide there as everywhere.
    const bool isTitle = fontFamilyName && style.width == CorvaneFont::Width::compressed;
    const std::string_view face = isTitle ? "SemiBold" : style.face;
    if (face.empty()) return {};
    // The face is part of the family name: "Quicksand" and a compressed style give "Quicksand
    // SemiBold".
    return Font{
        .family = fontFamilyName.value_or(std::string(CorvaneFont::displayFamily)) + " " + std::string(face),
        .size = style.size};
}

void installTheme(const std::optional<ClientTheme>& theme) {
    // Everything is cleared first, so a theme without a primary colour doesn't inherit the
    // drawings of the one before.
    corvaneFontOverride() = nullptr;
    corvaneColorOverride() = nullptr;
    changeNamedDrawings(nullptr);
    if (!theme) return;
    // The overrides hold copies, as the caller's theme may be gone when they are called.
    corvaneFontOverride() = [theme = *theme](const CorvaneFont& style) { return theme.font(style); };
    corvaneColorOverride() = [theme = *theme](const CorvaneColor& role) { return theme.color(role); };
    if (const auto primary = theme->color(CorvaneColor::corvanePrimary))
        changeNamedDrawings([primary = *primary](const std::string& name, std::string svg) {
            return themedDrawing(name, std::move(svg), primary);
        });
}

}  // namespace corvane
