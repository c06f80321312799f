/*
 * Draws two cards: one says that a tournament is full, the other offers another attempt. Both pass
 * a list of views to the same card function, which sets width, padding, glow and border for them.
 * They keep no state, so texts, fee and action are whatever the caller gives.
 */
#include "CorvaneSDK/Core/Components/Messages/TournamentBanners.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/Values/NumberText.hpp"

namespace corvane {

static View card(const Views& content) {
    auto outline = roundedRectangle(16);
    Gradient glow = radialGradient({Color::of(Color(0x8E4DFF, 0.1), Color(0x8E4DFF, 0.4)),
                                    Color::of(Color(0x0B216A, 0.07), Color(0x0B216A, 0.6))},
                                   UnitPoint::center, 50, 250);
    // The border lies over the content, so it must let touches through, or it could take the taps
    // meant for a button on the card.
    return vstack({.alignment = HorizontalAlignment::leading}, content)
        .padding()
        .frame({.maxWidth = infinity, .alignment = Alignment::leading})
        .background(outline.fill(glow))
        .overlay(outline.strokeBorder(CorvaneColor::onSurfaceBorder.opacity(0.15)).allowsHitTesting(false));
}

static View title(const std::string& words) {
    return text(words).font(CorvaneFont::H5(Weight::bold)).foregroundColor(CorvaneColor::onBackground);
}
static View detail(const std::string& words) {
    return text(words).font(CorvaneFont::bodySmall).foregroundColor(CorvaneColor::onSurfaceVariant);
}

View TournamentFullBanner::body(Context&) const {
    return card({title(localized("Tournament Is Full")),
                 detail(localized("%@ Players (Max)", {std::to_string(maxPlayers)}))});
}

View PlayAgainBanner::body(Context&) const {
    // Without a fee the title is left out and the rest stays. The button is half as wide as the
    // screen, 195 on one of 390; the second frame spans the card, so that the button doesn't stick
    // to the leading edge.
    return card({
        entryFee ? title(moneyText(*entryFee)) : View(),
        detail(replaysRemaining),
        button("Play Again", onPlayAgain)
            .buttonStyle(CorvaneButtonStyle::primaryBold)
            .frame({.width = screen().size().width / 2})
            .frame({.maxWidth = infinity}),
    });
}

static const Preview tournamentBanners("Tournament banners", [] {
    return previewScreen({
        TournamentFullBanner{.maxPlayers = 100},
        PlayAgainBanner{
            .entryFee = 2.5_decimal, .replaysRemaining = "3 Replays remaining.", .onPlayAgain = [] {}},
        PlayAgainBanner{
            .entryFee = std::nullopt, .replaysRemaining = "0 Replays remaining.", .onPlayAgain = [] {}}
            .disabled(),
    });
});

}  // namespace corvane
