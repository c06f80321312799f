/*
 * Decides whether the welcome screen is due and, on either way out, tracks an event and stores the
 * flag that keeps it from being due again.
 */
#include "CorvaneSDK/Core/Screens/Welcome/WelcomeViewModel.hpp"

#include "Platform/Storage/UserDefaults.hpp"

namespace corvane {

static constexpr auto viewedWelcomeScreen = "viewedWelcomeScreen";

bool WelcomeViewModel::isDue() {
    return !userDefaults().boolean(viewedWelcomeScreen) &&
           !container().resolve<ConfigurationService>()->welcomeScreenBackgroundUrl().empty();
}

void WelcomeViewModel::closeTapped() {
    leave("WelcomeScreenXPressed");
}

void WelcomeViewModel::ctaTapped() {
    // Disables the view's button, so a second tap isn't tracked.
    buttonTapped = true;
    leave("WelcomeScreenCTAPressed");
}

void WelcomeViewModel::leave(const std::string& event) {
    analytics->trackEvent(event);
    userDefaults().set(viewedWelcomeScreen, true);
}

}  // namespace corvane
