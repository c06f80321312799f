/*
 * Builds the two support screens: the contact page brings its own navigation stack, while a single
 * ticket is a bare view that needs one around it.
 */
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Screens/CustomerSupport/ContactUsView.hpp"
#include "CorvaneSDK/Core/Screens/CustomerSupport/CustomerSupportSingleRequestView.hpp"

namespace corvane {

namespace {

// Its questions open one by one, wherever it stands.
struct CustomerSupportNavigationStackView : Component<CustomerSupportNavigationStackView> {
    View body(Context&) const { return NavigationStackView{.root = ContactUsView{}}; }
};

}  // namespace

Screen Screen::contactUs() {
    return {"contactUs", CustomerSupportNavigationStackView{}};
}

Screen Screen::customerSupportTicket(const CustomerSupportRequest& request) {
    // The ID is part of the name, so two tickets differ: 4711 gives
    // customerSupportSingleRequestView4711.
    return {"customerSupportSingleRequestView" + request.id,
            CustomerSupportSingleRequestView{.request = request}};
}

}  // namespace corvane
