/*
 * Sends the player to a payment page in the system browser and covers the app with a waiting
 * screen meanwhile. One optional URL drives both parts: a value raises the cover, and none takes
 * it away, whether the close button or the cover itself clears it.
 */
#include "CorvaneSDK/Core/Screens/Funds/PaymentPage/NuveiWebView.hpp"

#include "CorvaneSDK/Core/Components/Presentation/OutsidePageView.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Services/NotificationCentre.hpp"

namespace corvane {

View NuveiPage::operator()(const View& screen) const {
    // Presents the optional URL as a bool. Setting true does nothing, since there is no URL to go
    // with it.
    const Binding<bool> isPresented{[url = url] { return url().has_value(); },
                                    [url = url](bool shown) {
                                        if (!shown) url = std::nullopt;
                                    }};
    return screen.fullScreenCover(isPresented, [url = url] { return NuveiWebView{.url = url}; }, {}, site);
}

View NuveiWebView::body(Context& context) const {
    // Starts as true so that the first drawing, before onAppear, doesn't report a failure.
    auto isOpened = context.state(true);
    const auto open = [this, isOpened] {
        if (url()) isOpened = container().resolve<SystemBrowser>()->open(*url());
    };
    return OutsidePageView{
        .title = "Secure payment",
        .headline = isOpened() ? "Finish in your browser" : "The page can't be opened",
        .explanation = isOpened() ? "The payment page is open there. Come back when you are done: what has "
                                    "moved shows up here automatically."
                                  : "Nothing on this device opens web pages. No money has moved.",
        .isWaiting = isOpened(),
        .openAgain = open,
        .close = [this] { url = std::nullopt; }}
        .onReceive(notificationCentre().publisher(Notification::browserDidFail),
                   [=](Unit) { isOpened = false; })
        .onAppear(open);
}

}  // namespace corvane
