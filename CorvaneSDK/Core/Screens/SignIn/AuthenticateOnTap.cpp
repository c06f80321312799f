/*
 * Wraps a control so that, while nobody is signed in, the control itself ignores touches and a tap
 * on its area opens the sign-in flow on the surrounding navigation stack. The call operator only
 * packs the control and its settings into a component, whose body reads the sign-in state whenever
 * it is built.
 */
#include "CorvaneSDK/Core/Screens/SignIn/AuthenticateOnTap.hpp"

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/OnboardingFlow.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

namespace {

struct Gate : Component<Gate> {
    AuthenticateOnTap gate;
    View control;

    View body(Context& context) const;
};

View Gate::body(Context& context) const {
    auto stack = context.environment<NavigationStack>();
    auto signIn = [=, this] {
        if (gate.analyticName) {
            // False is certain here, because this closure is attached only in the signed-out
            // branch below.
            std::vector<JSON::Field> properties{{"isLoggedIn", false}};
            properties.insert(properties.end(), gate.analyticProperties.begin(),
                              gate.analyticProperties.end());
            container().resolve<AnalyticsService>()->trackEvent(*gate.analyticName,
                                                                JSON::object(std::move(properties)));
        }
        stack->present(OnboardingFlow{.completion = gate.completion});
    };
    if (!container().resolve<AuthenticationService>()->isSignedIn.value())
        return control.allowsHitTesting(false).contentShape().onTap(signIn);
    // A session can exist while the player's id is still empty. The control is then dimmed and
    // disabled, and a tap opens no sign-in.
    const bool isKnown = !CorvaneUser::current().id.empty();
    return isKnown ? control : control.disabled().opacity(0.8);
}

}  // namespace

View AuthenticateOnTap::operator()(const View& control) const {
    return Gate{.gate = *this, .control = control};
}

}  // namespace corvane
