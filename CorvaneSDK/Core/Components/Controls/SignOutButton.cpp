/*
 * Draws a button that signs the player out through the authentication service.
 */
#include "CorvaneSDK/Core/Components/Controls/SignOutButton.hpp"

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View SignOutButton::body(Context&) const {
    return button("Sign out of Corvane",
                  [] {
                      // A tap handler can't wait, so a task does the waiting. The service is
                      // resolved on the tap, not when the button is drawn, and nothing of the
                      // button is captured.
                      Task([]() -> Async<> {
                          co_await container().resolve<AuthenticationService>()->signOut();
                      });
                  })
        .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground));
}

}  // namespace corvane
