#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"

#include <string>

#include "Platform/Async/Process.hpp"

namespace corvane {

using Style = CorvaneFont;
using enum Weight;
using enum CorvaneFont::Width;

constexpr Style Style::H1{40, regular}, Style::H2{32, regular}, Style::H3{28, regular},
    Style::H4{24, regular};
constexpr Style Style::H5{20, regular}, Style::H6{18, regular};
constexpr Style Style::body{16, regular}, Style::bodySmall{14, regular}, Style::caption{12, regular};
constexpr Style Style::quote{20, light, standard, true};

constexpr Style Style::h1{28, "Bold"}, Style::h2{18, "Bold"}, Style::h3{15, "Bold"},
    Style::h4{13, "SemiBold"};
constexpr Style Style::h5{13, medium}, Style::h6{14, bold}, Style::h7{11, semibold}, Style::h8{10, semibold};
constexpr Style Style::h9{20, "SemiBold"}, Style::h10{40, "SemiBold"}, Style::h11{60, "SemiBold"};
constexpr Style Style::h12{15, semibold}, Style::h13{13, semibold}, Style::h14{11, bold},
    Style::h15{9, semibold};
constexpr Style Style::h16{30, semibold}, Style::h17{20, "Regular"}, Style::h18{60, "SemiBold"};
constexpr Style Style::h19{50, semibold, monospaced}, Style::h20{22, semibold, monospaced};
constexpr Style Style::h21{12, semibold, monospaced}, Style::h22{30, semibold, monospaced};
constexpr Style Style::h23{86, heavy, standard, true}, Style::h24{28, "Bold Italic"};

constexpr Style Style::buttonText{16, bold}, Style::displayLarge{80, regular};
constexpr Style Style::largeTitle{56, medium, compressed}, Style::headline{44, medium, compressed};
constexpr Style Style::sectionHeader{32, medium, compressed}, Style::pageTitle{24, medium, compressed};

Font CorvaneFont::font() const {
    const auto& override = corvaneFontOverride();
    Font font = (override ? override(*this) : std::nullopt).value_or(standardFont());
    font.lineSpacing = 5;
    return font;
}

Font CorvaneFont::standardFont() const {
    if (!face.empty()) return {.family = std::string(displayFamily) + " " + std::string(face), .size = size};
    return {.size = size,
            .weight = weight,
            .italic = italic,
            .monospaced = width == Width::monospaced,
            .compressed = width == Width::compressed};
}

CorvaneFontOverride& corvaneFontOverride() {
    struct Installed {
        CorvaneFontOverride override;
    };
    return process().part<Installed>().override;
}

}  // namespace corvane
