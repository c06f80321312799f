#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "Platform/UI/Drawing/Font.hpp"

namespace corvane {

using namespace platform;

// A text style of the type scale: CorvaneFont::h7, CorvaneFont::caption(Weight::semibold),
// CorvaneFont::quote(CorvaneFont::Size::L). Like colours, styles become real fonts at each use. They bring
// the room between their lines with them.
class CorvaneFont {
 public:
    enum class Width : unsigned char { standard, compressed, monospaced };
    enum class Size : unsigned char { XS = 14, S = 18, M = 20, L = 32, XL = 40, XXL = 48 };

    constexpr CorvaneFont(double size, Weight weight, Width width = Width::standard, bool italic = false)
        : size(size), weight(weight), width(width), italic(italic) {}
    // A face of the display family.
    constexpr CorvaneFont(double size, std::string_view face) : size(size), face(face) {}

    constexpr CorvaneFont operator()(Weight other) const {
        CorvaneFont style = *this;
        style.weight = other;
        return style;
    }
    constexpr CorvaneFont operator()(Size other) const {
        CorvaneFont style = *this;
        style.size = double(other);
        return style;
    }

    Font font() const;
    operator Font() const { return font(); }
    Font standardFont() const;  // when no theme replaces it

    bool operator==(const CorvaneFont&) const = default;

    // These come in the weight that the caller chooses.
    static const CorvaneFont H1, H2, H3, H4, H5, H6, body, bodySmall, caption;
    static const CorvaneFont quote;
    static const CorvaneFont h1, h2, h3, h4, h5, h6, h7, h8, h9, h10, h11, h12, h13, h14, h15, h16, h17, h18,
        h19, h20, h21, h22, h23, h24;
    static const CorvaneFont buttonText, displayLarge, largeTitle, headline, sectionHeader, pageTitle;

    static constexpr std::string_view displayFamily = "Bauziet Norm";

    double size;
    std::string_view face;
    Weight weight = Weight::regular;
    Width width = Width::standard;
    bool italic = false;
};

// What a host's theme sets a style in; nothing keeps the standard font. One at a time, empty at the start.
using CorvaneFontOverride = std::function<std::optional<Font>(const CorvaneFont&)>;
CorvaneFontOverride& corvaneFontOverride();

}  // namespace corvane
