/*
 * Defines the text styles and turns a style into a font for drawing. As with the colours, the
 * host's override is asked first and the standard font fills in when it has no answer. The
 * standard font comes from a named display face or is put together from weight, slant and width.
 * The line spacing is set last, whichever way the font came about.
 */
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"

#include <string>

#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Async/Process.hpp"

namespace corvane {

using Style = CorvaneFont;
using enum Weight;
using enum CorvaneFont::Width;

// Names differ by case alone: H1 is a regular of 40, h1 a bold display face of 28.
constexpr Style Style::H1{40, regular}, Style::H2{32, regular}, Style::H3{28, regular},
    Style::H4{24, regular};
constexpr Style Style::H5{20, regular}, Style::H6{18, regular};
constexpr Style Style::body{16, regular}, Style::bodySmall{14, regular}, Style::caption{12, regular};
constexpr Style Style::quote{20, light, standard, true};

// A string names a face of the display family, while an enumerator is a weight of the system font.
// So h4 and h13 are both 13 and semibold, yet come from different families.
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

// The override is tested before the call, since calling an empty std::function throws. The spacing
// of 5 also replaces one that the override has set.
Font CorvaneFont::font() const {
    const auto& override = corvaneFontOverride();
    Font font = (override ? override(*this) : std::nullopt).value_or(standardFont());
    font.lineSpacing = 5;
    return font;
}

Font CorvaneFont::standardFont() const {
    // The face's name already says how heavy and slanted it is, so weight, italic and width are
    // left out. For h24 the family is the display family's name followed by "Bold Italic", at size
    // 28.
    if (!face.empty()) return {.family = std::string(displayFamily) + " " + std::string(face), .size = size};
    // The face for headings has a crooked "q" in its light italics.
    return {.family = italic && weight == Weight::light ? "System Text Light Italic" : "",
            .size = size,
            .weight = weight,
            .italic = italic,
            .monospaced = width == Width::monospaced,
            .compressed = width == Width::compressed};
}

// Assign to the reference to install an override. A style looks it up each time it makes a font,
// so fonts made before keep what they had.
CorvaneFontOverride& corvaneFontOverride() {
    struct Installed {
        CorvaneFontOverride override;
    };
    return process().part<Installed>().override;
}

static const Preview fonts("Fonts", [] {
    // One line per style, cut off at the end, so the largest sizes don't wrap and push the others
    // away.
    auto line = [](const char* name, const CorvaneFont& style) {
        return text(std::string(name) + " Play 12.50").font(style).lineLimit(1).truncation(Truncation::tail);
    };
    using F = CorvaneFont;
    // Some styles are called with a weight or a size, which shows their variants beside the plain
    // ones.
    return previewScreen(
        {
            line("largeTitle", F::largeTitle),
            line("headline", F::headline),
            line("sectionHeader", F::sectionHeader),
            line("pageTitle", F::pageTitle),
            line("h1", F::h1),
            line("h24", F::h24),
            line("h2", F::h2),
            line("h9", F::h9),
            line("h17", F::h17),
            line("H4", F::H4(Weight::bold)),
            line("H6", F::H6),
            line("body", F::body(Weight::medium)),
            line("bodySmall", F::bodySmall),
            line("caption", F::caption(Weight::semibold)),
            line("quote", F::quote(F::Size::L)),
            line("h20", F::h20),
            line("buttonText", F::buttonText),
            line("h6", F::h6),
            line("h7", F::h7),
            line("h8", F::h8),
            line("h10", F::h10),
            text("Two lines of body text stand five points apart, so that longer texts are easy on the eye.")
                .font(F::body),
        },
        8);
});

}  // namespace corvane
