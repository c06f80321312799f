#include "CorvaneSDK/Core/Components/Messages/NoInterwebsView.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/TrackScreenView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewDevices.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

static View advice(const std::string& words) {
    return hstack({.alignment = VerticalAlignment::top}, {
                                                             circle().frame(10, 10).padding(Edge::top, 5),
                                                             text(words).font(CorvaneFont::H6),
                                                             spacer(),
                                                         });
}

static View screenOf(const Action& close) {
    View content =
        vstack({
                   text("Your internet connection appears to be offline")
                       .font(CorvaneFont::H3(Weight::bold))
                       .textAlignment(TextAlignment::center)
                       .padding(Edge::vertical),
                   advice(localized("Make sure you are connected to the internet in Settings > Wi-Fi"))
                       .padding(Edge::bottom),
                   advice(localized("If connected via cellular check Settings > Cellular to make sure "
                                    "data connection is enabled for this app")),
                   symbol("wifi.slash").resizable().scaledToFit().frame({.height = 150}).padding(25),
                   spacer(),
               })
            .padding(Edge::horizontal, corvaneHorizontal);
    return CorvaneNavigationView{.leading = NavCloseButton{.action = close}, .content = content}.apply(
        onFloodlitGround);
}

View NoInterwebsView::body(Context& context) const {
    return screenOf(context.environment<DismissAction>().dismiss).apply(trackScreenView, "No Internet");
}

static const Preview noInternet("No internet", [] { return screenOf({}); });
static const Preview noInternetAnywhere("No internet, all phones", Size{1209, 926},
                                        [] { return screenOf({}).apply(allPreviewDevices); });

}  // namespace corvane
