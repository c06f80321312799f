/*
 * Shows what a sum of cash becomes as credit, asks for a last yes, and draws the card that fills
 * the offer's place beforehand. The sheet keeps no state of its own: the amounts, the offer and
 * isLoading come from its owner, and it closes through the isPresented binding. While isLoading is
 * set, both lines hold redacted filler and confirming does nothing. The close button only closes,
 * whereas confirming closes first and then runs the action.
 */
#include "CorvaneSDK/Core/Screens/Funds/ConvertToCredit/ConvertToCreditOverlaySheetView.hpp"

#include "CorvaneSDK/Core/Components/Controls/ConvertToCreditPlaceholderPill.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View ConvertToCreditOverlaySheetView::body(Context&) const {
    // Both amounts go through here, so they are redacted together. A long one may take two lines
    // and shrink to 70 percent of its size.
    const auto line = [this](const std::string& words) {
        return text(words).font(CorvaneFont::body).lineLimit(2).minimumScale(0.7).redacted(isLoading);
    };
    // Without an offer the lower line stays blank once loading is over.
    const std::string credit = creditWithdrawal ? creditWithdrawal->convertedDisplayAmount : "";
    const Gradient glow = radialGradient(
        {CorvaneColor::corvanePrimary.opacity(0.3), CorvaneColor::background}, UnitPoint::center, 20, 200);
    // The glow is clipped to the radius of 16 that the outline is drawn with, so the two have to
    // change together.
    const View card =
        vstack({.spacing = 27},
               {
                   line(isLoading ? "Placeholder Cash" : amount + " Cash"),
                   image("primary_chevrons").tinted().foregroundColor(CorvaneColor::corvanePrimary),
                   line(isLoading ? "Placeholder Converted Amount" : credit),
               })
            .textAlignment(TextAlignment::center)
            .padding(Edge::vertical, 40)
            .padding(Edge::horizontal, 20)
            .frame({.maxWidth = infinity})
            .background(rectangle().fill(glow))
            .clipShape(roundedRectangle(16))
            .overlay(
                roundedRectangle(16).stroke(CorvaneColor::onBackgroundVariant, 1).allowsHitTesting(false));
    // The button isn't disabled while loading, so the tap is dropped here. The action counts on
    // the sheet having closed itself, hence the order.
    const auto confirm = [this] {
        if (isLoading) return;
        isPresented = false;
        action();
    };
    return vstack({.spacing = 16},
                  {
                      CorvaneNavigationBarView{
                          .leading = NavCloseButton{.action = [this] { isPresented = false; }},
                          .title = NavText{.text = "CONFIRM TRANSFER"}},
                      card.padding(Edge::horizontal, 40),
                      button("Convert Funds", confirm)
                          .buttonStyle(CorvaneButtonStyle::primary)
                          .padding(Edge::horizontal, 25)
                          .padding(Edge::vertical, 25),
                  })
        .apply(onScreenGround);
}

View ConvertToCreditPlaceholderView::body(Context&) const {
    // The words are never read; they only give the redacted bars their different lengths.
    const View lines = vstack({.alignment = HorizontalAlignment::leading, .spacing = 8},
                              {
                                  text("Placeholder title"),
                                  text("This is a placeholder text"),
                                  text("This is also a placeholder text"),
                              })
                           .redacted();
    // The pill is moved 8 sideways and 16 up, beyond the card's corner. It has to come after
    // clipShape, which would cut off what sticks out.
    return hstack({lines, spacer()})
        .padding(16)
        .foregroundColor(CorvaneColor::onSurface)
        .background(CorvaneColor::surface)
        .clipShape(roundedRectangle(10))
        .overlay(roundedRectangle(10).strokeBorder(CorvaneColor::corvanePrimary, 3))
        .overlay(ConvertToCreditPlaceholderPill{}.frame(120, 50).offset(8, -16), Alignment::topTrailing);
}

static View preview(bool isLoading, const std::string& credit) {
    const CreditWithdrawal offer{.id = "1", .title = "Arcade", .convertedDisplayAmount = credit};
    return ConvertToCreditOverlaySheetView{.isPresented = Binding<bool>::constant(true),
                                           .amount = "$25.00",
                                           .creditWithdrawal = offer,
                                           .isLoading = isLoading,
                                           .action = [] {}};
}
static const Preview convert("Convert to credit", Size{390, 420},
                             [] { return preview(false, "2,500 arcade points"); });
// The credit given here isn't seen, because isLoading puts filler in its place.
static const Preview converting("Convert to credit, loading", Size{390, 420},
                                [] { return preview(true, ""); });
static const Preview placeholderCard("Convert to credit, placeholder",
                                     [] { return previewScreen({ConvertToCreditPlaceholderView{}}); });

}  // namespace corvane
