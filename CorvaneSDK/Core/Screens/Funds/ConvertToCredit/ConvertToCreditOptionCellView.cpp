/*
 * Draws one offer for turning funds into credit: a tappable card with a pill on its upper right
 * corner that shows the converted amount. The cell takes colours and texts from the withdrawal
 * method and hands amount and icon to the pill, which lays an animated ring over itself. The
 * ring's angle is state of the pill's body, so turningRing() only works with what it is given.
 */
#include "CorvaneSDK/Core/Screens/Funds/ConvertToCredit/ConvertToCreditOptionCellView.hpp"

#include <cmath>

#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

// Light runs around the capsule once in ten seconds.
static View turningRing(const State<double>& turned) {
    // The first colour is also the last, so the gradient closes without a visible seam.
    const Gradient light = angularGradient(
        {CorvaneColor::corvanePrimary, CorvaneColor::corvaneSecondary, CorvaneColor::corvanePrimary});
    return geometryReader([=](const Geometry& pill) {
        // A square with this side covers the pill at any angle. For a pill of 120 by 40 that is
        // about 126.5; a square of 120 would leave the corners bare while it turns.
        const double diagonal = std::hypot(pill.size.width, pill.size.height);
        // The order matters: the light is turned first, then brought back to the pill's size and
        // masked, so the colours move while the outline stands still. A full turn ends where it
        // began, which hides the jump at each repetition. Hit testing is off so that the ring
        // doesn't catch taps meant for the button below.
        return View(light)
            .frame(diagonal, diagonal)
            .rotation(turned())
            .frame(pill.size.width, pill.size.height)
            .mask(capsule().strokeBorder(Color::black, 2))
            .animation(Animation::linear(10).repeating(false), turned())
            .allowsHitTesting(false)
            .onAppear([=] { turned = 360; });
    });
}

View ConvertToCreditPillView::body(Context& context) const {
    const View picture =
        CorvaneAsyncImage{.url = icon, .resize = ContentMode::fit, .placeholder = assetPlaceholder(icon)};
    // The amount stays on one line and shrinks to no less than half its size when it is too long
    // for the pill.
    return hstack({.spacing = 8},
                  {
                      picture.frame(25, 25),
                      text(amount)
                          .font(CorvaneFont::caption(Weight::bold))
                          .lineLimit(1)
                          .minimumScale(0.5)
                          .frame({.maxWidth = infinity, .alignment = Alignment::leading}),
                  })
        .padding(Edge::horizontal, 8)
        .frame({.height = 40})
        .foregroundColor(CorvaneColor::onSurface)
        .background(capsule().fill(CorvaneColor::surfaceDim))
        .overlay(turningRing(context.state(0.0)));
}

View ConvertToCreditOptionCellView::body(Context&) const {
    // Card and text colours each fall back to the app's own when the method brings no theme.
    const Color card = method.theme ? method.theme->cardColor : Color(CorvaneColor::surface);
    const Color ink = method.theme ? method.theme->cardTextColor : Color(CorvaneColor::onSurface);
    const View conditions = vstack({.alignment = HorizontalAlignment::leading, .spacing = 4},
                                   {text(method.conversionTerms), text(method.shortDescription)})
                                .font(CorvaneFont::caption);
    const View words = vstack({.alignment = HorizontalAlignment::leading, .spacing = 8},
                              {text(method.title).font(CorvaneFont::H5(Weight::bold)), conditions})
                           .padding(Edge::horizontal, 19);
    const View arrow = image("hero_right_arrow").resizable().tinted().frame(7.5, 12).padding(Edge::trailing);
    // Without an icon of its own the method gets "coin", which the pill uses both as the address
    // and to find the placeholder.
    const View pill = ConvertToCreditPillView{.amount = method.convertedDisplayAmount,
                                              .icon = method.iconUrl.value_or("coin")};
    // The pill is laid on after the clipping, or the part outside the card would be cut off. Its
    // frame is 50 high and moved up by 16, so it reaches from 16 above the card's top edge to 34
    // below it, and 8 past the right side.
    const View offer = hstack({words, spacer(), arrow})
                           .padding(Edge::horizontal, 8)
                           .padding(Edge::vertical, 24)
                           .frame({.maxWidth = infinity})
                           .foregroundColor(ink)
                           .background(card)
                           .clipShape(roundedRectangle(cornerRadius))
                           .overlay(roundedRectangle(cornerRadius).stroke(CorvaneColor::corvanePrimary, 2))
                           .overlay(pill.frame(120, 50).offset(8, -16), Alignment::topTrailing);
    return button(offer, action);
}

// Leaves iconUrl unset, so both previews also show the fallback icon.
static View preview(const std::optional<CreditWithdrawal::Theme>& theme, const std::string& amount) {
    const CreditWithdrawal offer{.id = "1",
                                 .title = "Arcade credit",
                                 .theme = theme,
                                 .conversionTerms = "100 points for each dollar",
                                 .convertedDisplayAmount = amount,
                                 .shortDescription = "To be used in every hall of the Arcade company"};
    return previewScreen(
        {ConvertToCreditOptionCellView{.method = offer, .action = [] {}, .cornerRadius = 16}});
}
// An empty theme here brings up the fallback colours.
static const Preview credit("Credit option", [] { return preview({}, "2,500"); });
static const Preview themed("Credit option, partner's colours", [] {
    return preview(CreditWithdrawal::Theme{.cardColor = Color::black,
                                           .cardTextColor = Color::white,
                                           .pillColor = Color::white,
                                           .pillTextColor = Color::black},
                   "2,500 points");
});

}  // namespace corvane
