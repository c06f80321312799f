/*
 * Covers the screen while a payment URL is set and sends the player to the system browser, as the
 * page itself isn't drawn here. The shared url decides everything: NuveiPage derives the cover's
 * visibility from it, and NuveiWebView closes by clearing it. Neither view learns how the payment
 * ended.
 */
#include "CorvaneSDK/Core/Screens/Funds/AddFunds/NuveiWebView.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingPlus.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

View NuveiPage::operator()(const View& screen) const {
    // Visibility has no state of its own. Writing false clears the URL; writing true does nothing,
    // since there would be no page to show.
    const Binding<bool> isPresented{[url = url] { return url().has_value(); },
                                    [url = url](bool shown) {
                                        if (!shown) url = std::nullopt;
                                    }};
    return screen.fullScreenCover(isPresented, [url = url] { return NuveiWebView{.url = url}; }, {}, site);
}

View NuveiWebView::body(Context& context) const {
    // Starts as true, so the waiting text shows from the beginning and the error only after an
    // attempt to open has failed.
    auto isOpened = context.state(true);
    const auto close = [this] { url = std::nullopt; };
    const auto open = [this, isOpened] {
        // Each attempt overwrites the result, so a later success replaces the error text. Without
        // a URL the text stays as it was.
        if (url()) isOpened = container().resolve<SystemBrowser>()->open(*url());
    };
    const View explanation =
        vstack({.spacing = 12},
               {
                   isOpened() ? View(AnimatedLoadingIcon{})
                              : symbol("exclamationmark.circle").resizable().frame(36, 36),
                   text(isOpened() ? "Finish in your browser" : "The page can't be opened")
                       .font(CorvaneFont::H4(Weight::bold))
                       .padding(Edge::top, 12),
                   text(isOpened() ? "The payment page is open there. Come back when you are done: "
                                     "what you have paid arrives here by itself."
                                   : "Nothing on this device opens web pages. Nothing was paid.")
                       .font(CorvaneFont::bodySmall),
               })
            .textAlignment(TextAlignment::center);
    // The page opens as soon as this view appears; the first button only repeats that. DONE does
    // the same as the close button and neither confirms nor cancels a payment.
    return CorvaneNavigationView{
        .leading = NavCloseButton{.action = close},
        .title = NavText{.text = "Secure payment"},
        .content = vstack({.spacing = 16},
                          {
                              spacer(),
                              explanation,
                              spacer(),
                              button("OPEN THE PAGE AGAIN", open).buttonStyle(CorvaneButtonStyle::secondary),
                              button("DONE", close).buttonStyle(CorvaneButtonStyle::primary),
                          })
                       .padding(Edge::horizontal, corvaneHorizontal)
                       .padding(Edge::bottom, 35)}
        .foregroundColor(CorvaneColor::onBackground)
        .apply(floodlit, CorvaneColor::background, CorvaneColor::corvanePrimary)
        .onAppear(open);
}

// The view opens its URL on appearing, so this preview needs a SystemBrowser in the container too.
static const Preview page("Payment page", [] {
    return NuveiWebView{.url =
                            Binding<std::optional<URL>>::constant(URL::parse("https://pay.example.org/1"))};
});

}  // namespace corvane
