/*
 * Draws the rows from which a player picks a way to pay. Both bodies build just the left-hand
 * content, a picture or logo with its words, and hand it to cell(), which adds the arrow, the
 * background and the button around the whole row. An empty image name or caption becomes an empty
 * View, so one layout serves rows with and without them.
 */
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/AddOptionCellView.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

// The spacer pushes the arrow to the far edge. The height of 80 is a minimum, so a caption that
// wraps makes the row grow instead of being cut off.
static View cell(const View& content, const Action& action) {
    const View arrow = image("hero_right_arrow").resizable().tinted().frame(8, 12);
    const View row = hstack({.spacing = 12}, {content, spacer(), arrow})
                         .padding(Edge::horizontal, 16)
                         .frame({.maxWidth = infinity, .minHeight = 80})
                         .foregroundColor(CorvaneColor::onSurface)
                         .background(CorvaneColor::surfaceDim)
                         .clipShape(roundedRectangle(10));
    return button(row, action);
}

static View caption(const std::string& words) {
    return words.empty() ? View() : text(localized(words)).font(CorvaneFont::caption(Weight::medium));
}

View AddOptionCellView::body(Context&) const {
    const View picture =
        imageName.empty() ? View() : image(imageName).resizable().scaledToFit().frame(39, 39);
    const View words =
        vstack({.alignment = HorizontalAlignment::leading, .spacing = 6},
               {text(localized(title)).font(CorvaneFont::body(Weight::semibold)), caption(subtext)})
            .padding(Edge::vertical, 12);
    return cell(hstack({.spacing = 16}, {picture, words}), action);
}

View AddBraintreeOptionCellView::body(Context&) const {
    // Whatever isn't paypal gets the Venmo banner, so a third enumerator would need its own case
    // here.
    const char* logo = option == BraintreeOption::paypal ? "PaypalBanner" : "VenmoBanner";
    const View content = vstack({.alignment = HorizontalAlignment::leading, .spacing = 8},
                                {image(logo).resizable().scaledToFit().frame(100, 28), caption(subtext)});
    return cell(content, action);
}

// The rows cover both a filled and an empty caption, and one row has no picture.
static const Preview options("Payment options", [] {
    using enum AddBraintreeOptionCellView::BraintreeOption;
    return previewScreen({
        AddOptionCellView{
            .imageName = "creditCardIcon",
            .title = "Add Credit/Debit card",
            .subtext = "Visa, Mastercard, Discover, American Express, JCB, Diners Club, Union Pay",
            .action = [] {}},
        AddOptionCellView{.title = "Other Options", .action = [] {}},
        AddBraintreeOptionCellView{.option = paypal, .subtext = "No Fee | Instant", .action = [] {}},
        AddBraintreeOptionCellView{.option = venmo, .subtext = "", .action = [] {}},
    });
});

}  // namespace corvane
