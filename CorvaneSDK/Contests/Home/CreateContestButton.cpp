/*
 * Draws the round plus and, when it is pressed, records the event and presents the screen for a
 * new matchup. The button and AuthenticateOnTap are given the same action, so both ways lead to
 * the same event and screen.
 */
#include "CorvaneSDK/Contests/Home/CreateContestButton.hpp"

#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/AuthenticateOnTap.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View CreateContestButton::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    const auto create = [=] {
        container().resolve<AnalyticsService>()->trackEvent("CreateAContestPressed");
        stack->present(Screen::createSportsMatchup());
    };
    // Clear up to a radius of 10 and darkest at 25. The circle's radius is 28, so the shade is
    // full just where the white border, 3 wide, begins.
    const View rim =
        circle().fill(radialGradient({Color::clear, Color::black.opacity(0.5)}, UnitPoint::center, 10, 25));
    // The inner frame sizes the picture, the outer one the disc. Each further background lies
    // behind the one before, so the rim shades the colour. The border lets touches through to the
    // button.
    const View plus = image("corvane_plus")
                          .tinted()
                          .resizable()
                          .frame(20, 20)
                          .frame(56, 56)
                          .foregroundColor(CorvaneColor::onCorvanePrimary)
                          .background(rim)
                          .background(circle().fill(CorvaneColor::corvanePrimary))
                          .overlay(circle().strokeBorder(Color::white, 3).allowsHitTesting(false))
                          .shadow({.color = Color::black.opacity(0.5), .radius = 5, .offset = {0, 2}})
                          .accessibilityLabel("Create matchup");
    return button(plus, create).apply(AuthenticateOnTap{.completion = create});
}

}  // namespace corvane
