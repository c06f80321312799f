/*
 * Runs the sign-in on a navigation stack of its own and, once it succeeds, pushes the welcome if
 * that is due or else dismisses itself, unless doNotDismiss is set. In the presented case the
 * completion waits until the flow has disappeared.
 */
#include "CorvaneSDK/Core/Screens/SignIn/OnboardingFlow.hpp"

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/SDKInitializerView.hpp"
#include "CorvaneSDK/Core/Screens/Welcome/WelcomeViewModel.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View OnboardingFlow::body(Context& context) const {
    auto stack = context.owned<NavigationStack>();
    auto dismiss = context.environment<DismissAction>();

    auto signedIn = [=, this] {
        // Only one of them tells that it is over: the welcome, or the flow when it goes.
        if (WelcomeViewModel::isDue())
            stack->push(doNotDismiss ? Screen::welcome(completion, false) : Screen::welcome({}, true));
        else if (!doNotDismiss)
            dismiss();
    };
    return NavigationStackView{.stack = stack, .root = SDKInitializerView{.completion = signedIn}}
        .onDisappear([this] {
            // The sign-in state is read on leaving, since the flow can also be closed before
            // anyone has signed in.
            if (!doNotDismiss && container().resolve<AuthenticationService>()->isSignedIn.value())
                completion();
        });
}

}  // namespace corvane
