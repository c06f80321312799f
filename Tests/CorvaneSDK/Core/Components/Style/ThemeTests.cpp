/*
 * Checks the colours and fonts of the SDK, first as they come and then with a host's theme or
 * colour override installed. Both are state of the whole process that later lookups read, so a
 * test installs first and looks up afterwards, and the fixture resets the process when it ends.
 * Readability is measured as a contrast of at least 4.5, in the light and the dark scheme.
 */
#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/ReadableColor.hpp"
#include "CorvaneSDK/Core/Components/Style/ThemedDrawings.hpp"
#include "CorvaneSDK/Core/Models/Values/HexColor.hpp"
#include "CorvaneSDK/PublicClient/ClientTheme.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/UI/Drawing/Contrast.hpp"

namespace corvane {

class ThemeTest : public testing::Test {
 protected:
    // Without this a theme or override set by one test would still colour the next.
    ~ThemeTest() override { restartProcess(); }
};

TEST_F(ThemeTest, TextCanBeReadOnWhateverItStands) {
    using C = CorvaneColor;
    // Each entry pairs texts with grounds: every text is measured on every ground of its own
    // entry, and on no other. A combination missing here is not checked.
    const std::pair<std::vector<C>, std::vector<C>> texts[] = {
        {{C::onBackground, C::onBackgroundVariant, C::corvanePrimary, C::corvaneTertiary, C::error,
          C::warning, C::success, C::liveGameGreen},
         {C::background}},
        {{C::onBackground},
         {C::backgroundDim, C::backgroundSheet, C::surface, C::surfaceDim, C::surfaceBright}},
        {{C::onBackground},
         {C::winnerGradientTop, C::winnerGradientBottom, C::loserGradientTop, C::loserGradientBottom,
          C::tiedGradientTop, C::tiedGradientBottom}},
        {{C::onBackgroundInverse},
         {C::backgroundInverse, C::onBackgroundVariant, C::error, C::warning, C::success}},
        {{C::onSurface, C::onSurfaceVariant, C::corvaneTertiary, C::liveGameGreen, C::error, C::warning,
          C::success},
         {C::surface, C::surfaceDim, C::surfaceBright, C::backgroundSheet}},
        {{C::onCorvanePrimary}, {C::corvanePrimary}},
        {{C::onCorvaneSecondary}, {C::corvaneSecondary}},
        {{C::onCorvaneTertiary}, {C::corvaneTertiary}},
    };
    for (auto scheme : {ColorScheme::light, ColorScheme::dark}) {
        for (const auto& [contents, grounds] : texts)
            for (const C& text : contents)
                for (const C& ground : grounds)
                    EXPECT_GE(contrast(text, ground, scheme), 4.5)
                        << text.name << " on " << ground.name
                        << (scheme == ColorScheme::dark ? ", dark" : ", light");
    }
    // The table is written by hand and would not notice a new colour; this count does.
    EXPECT_EQ(C::all().size(), 30u);
}

TEST_F(ThemeTest, DrawingsTakeTheHostsHue) {
    // Only the first fill differs. White, the gradient reference and the green keep their values.
    const std::string violet = "fill='#8D4BFF' stroke='#FFFFFF' fill='url(#g)' fill='#34C759'",
                      orange = "fill='#FFA54B' stroke='#FFFFFF' fill='url(#g)' fill='#34C759'";
    // The result takes just the hue, about 30 degrees, from the host's orange. Its strongest and
    // weakest channels stay FF and 4B, as in #8D4BFF.
    EXPECT_EQ(themedDrawing("userAvatar", violet, Color(0xFF8000)), orange);
    // The logo keeps its own colours whatever the host's are.
    EXPECT_EQ(themedDrawing("corvaneLogo", violet, Color(0xFF8000)), violet);
}

TEST_F(ThemeTest, AThemeReplacesWhatItNamesAndNothingElse) {
    // The dark half leaves out primary, so that role must keep its standard colour in dark only.
    installTheme(ClientTheme{.light = {.primary = hexColor("#0D5C63"), .onPrimary = Color::red},
                             .dark = {.onPrimary = Color::red},
                             .fontFamilyName = "Acme"});

    EXPECT_EQ(CorvaneColor::onCorvanePrimary.color(), Color::red);
    EXPECT_EQ(CorvaneColor::corvanePrimary.color().in(ColorScheme::light),
              Color(0x0D5C63).in(ColorScheme::light));
    EXPECT_EQ(CorvaneColor::corvanePrimary.color().in(ColorScheme::dark),
              CorvaneColor::corvanePrimary.standard.in(ColorScheme::dark));
    EXPECT_EQ(CorvaneColor::error.color(), CorvaneColor::error.standard);
    // The family name is joined with the name of the weight: "Acme" gives "Acme Bold" here and
    // "Acme SemiBold" for the page title. h5 names no family and is not given one.
    EXPECT_EQ(CorvaneFont::h1.font(), (Font{.family = "Acme Bold", .size = 28, .lineSpacing = 5}));
    EXPECT_EQ(CorvaneFont::pageTitle.font(), (Font{.family = "Acme SemiBold", .size = 24, .lineSpacing = 5}));
    EXPECT_EQ(CorvaneFont::h5.font(), (Font{.size = 13, .weight = Weight::medium, .lineSpacing = 5}));

    // An empty theme takes the former one away completely, instead of being merged into it.
    installTheme({});
    EXPECT_EQ(CorvaneColor::onCorvanePrimary.color(), CorvaneColor::onCorvanePrimary.standard);
    EXPECT_EQ(CorvaneFont::h1.font(), (Font{.family = "Bauziet Norm Bold", .size = 28, .lineSpacing = 5}));
}

TEST_F(ThemeTest, WordsInAHostsColoursCanBeRead) {
    using C = CorvaneColor;
    // A colour that is readable already must come back unchanged, not merely similar.
    for (auto scheme : {ColorScheme::light, ColorScheme::dark})
        for (const C& role : {C::corvanePrimary, C::corvaneTertiary})
            EXPECT_EQ(readable(role).in(scheme), role.color().in(scheme)) << role.name << " is fine as it is";

    const Color orange(0xF8730D), navy(0x16189B), white(0xFDFEFF);
    installTheme(ClientTheme::universal({.primary = orange, .secondary = navy, .onSecondary = white}));
    for (auto scheme : {ColorScheme::light, ColorScheme::dark}) {
        // Without a second argument the ground is the background; the next line names navy as the
        // ground.
        EXPECT_GE(contrast(readable(C::corvanePrimary), C::background, scheme), 4.5);
        EXPECT_GE(contrast(readable(C::liveGameGreen, navy), navy, scheme), 4.5);
    }
    // Orange reads well enough on the dark background, so it is not adjusted there.
    EXPECT_EQ(readable(orange).in(ColorScheme::dark), orange.in(ColorScheme::dark));
}

TEST_F(ThemeTest, ForegroundFollowsTheGround) {
    EXPECT_EQ(corvaneForegroundColor(CorvaneColor::corvaneTertiary), CorvaneColor::onCorvaneTertiary.color());
    // Pink is no role of the palette, so the text falls back to onBackground.
    EXPECT_EQ(corvaneForegroundColor(Color::pink), CorvaneColor::onBackground.color());
    // Gives surface the colour of background and has nothing to say about other roles. The text on
    // surface then follows what is really drawn and becomes onBackground.
    corvaneColorOverride() = [](const CorvaneColor& role) {
        return role == CorvaneColor::surface ? std::optional(CorvaneColor::background.standard)
                                             : std::nullopt;
    };
    EXPECT_EQ(corvaneForegroundColor(CorvaneColor::surface), CorvaneColor::onBackground.color());
}

TEST_F(ThemeTest, HexadecimalColours) {
    EXPECT_EQ(hexColor("#FF8800"), Color(0xFF8800));
    // Space around the digits, their case and a missing # make no difference.
    EXPECT_EQ(hexColor(" ff8800\n"), Color(0xFF8800));
    // With eight digits the first two are the opacity: 0x80 is 128 of 255.
    EXPECT_EQ(hexColor("80FF8800"), Color(0xFF8800, 128 / 255.0));
    // Three or five digits are refused, and so are letters past F. "-12345" has the right length,
    // but a sign is not a digit.
    for (const char* text : {"", "#FFF", "12345", "GGGGGG", "FF88G0", "-12345"})
        EXPECT_EQ(hexColor(text), std::nullopt) << text;
}

}  // namespace corvane
