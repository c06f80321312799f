/*
 * Builds a whole page that tells the player how things stand with a page opened elsewhere. It
 * keeps no state: the caller sets the texts and isWaiting, and gets the answers through openAgain
 * and close. News and buttons are made first and then placed in a CorvaneNavigationView.
 */
#include "CorvaneSDK/Core/Components/Presentation/OutsidePageView.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingPlus.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

View OutsidePageView::body(Context&) const {
    // Both signs are 36 by 36, so the words below keep their place when waiting turns into
    // failure.
    const View sign =
        isWaiting ? View(AnimatedLoadingIcon{}) : symbol("exclamationmark.circle").resizable().frame(36, 36);
    const View news =
        vstack({.spacing = 12},
               {
                   sign,
                   text(localized(headline)).font(CorvaneFont::H4(Weight::bold)).padding(Edge::top, 12),
                   text(localized(explanation)).font(CorvaneFont::bodySmall),
               })
            .textAlignment(TextAlignment::center);
    // Both answers are offered whether waiting or failed. Neither changes anything here: it is up
    // to close to take this page away, and openAgain leaves it standing unless the caller does
    // more.
    const View answers =
        vstack({.spacing = 16},
               {
                   button("OPEN THE PAGE AGAIN", openAgain).buttonStyle(CorvaneButtonStyle::secondaryBold),
                   button("DONE", close).buttonStyle(CorvaneButtonStyle::primaryBold),
               });
    // The two spacers share the free height, which centres the news above the answers. The button
    // in the bar and DONE run the same action, so the caller can't tell them apart.
    return CorvaneNavigationView{.leading = NavCloseButton{.action = close},
                                 .title = NavText{.text = title},
                                 .content = vstack({.spacing = 0}, {spacer(), news, spacer(), answers})
                                                .padding(Edge::horizontal, corvaneHorizontal)
                                                .padding(Edge::bottom, 35)}
        .apply(onFloodlitGround);
}

static View preview(bool isWaiting) {
    return OutsidePageView{.title = "Secure payment",
                           .headline = isWaiting ? "Finish in your browser" : "The page can't be opened",
                           .explanation = "What you have paid arrives here by itself.",
                           .isWaiting = isWaiting,
                           .openAgain = [] {},
                           .close = [] {}};
}
static const Preview waiting("Page outside", [] { return preview(true); });
static const Preview failed("Page outside, failed", [] { return preview(false); });

}  // namespace corvane
