/*
 * Builds the number step of the sign-in: the phone field, the terms and a Continue button that
 * asks the view model to send a code. When the model calls back, the code step is pushed onto the
 * same stack with the same model, which is how the number carries over. A number that is already
 * known is locked, and tapping it explains why.
 */
#include "CorvaneSDK/Core/Screens/SignIn/PhoneNumberEntryView.hpp"

#include "CorvaneSDK/Core/Components/Messages/TermsAndConditions.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/TrackScreenView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewDevices.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/CorvanePhoneNumberField.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/PhoneCodeEntryView.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/SignInScreen.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/UI/Preview.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View PhoneNumberEntryView::body(Context& context) const {
    auto stack = context.environment<NavigationStack>();
    auto dismiss = context.environment<DismissAction>();
    auto cannotBeEdited = context.state(false);
    const auto& model = viewModel;

    View field = CorvanePhoneNumberField{.phoneNumber = model->phoneNumber,
                                         .showError = model->phoneError().has_value()}
                     .disabled(model->shouldLockPhoneNumber())
                     .padding(Edge::bottom, 20);
    // The tap handler is put around the disabled field, and contentShape makes the whole area
    // count, including the padding below it.
    if (model->shouldLockPhoneNumber()) field = field.contentShape().onTap([=] { cannotBeEdited = true; });

    // The settings are expected to hold both addresses without a scheme; one that already had it
    // would end up with two.
    View terms = TermsAndConditionsText{
        .mainText =
            "By tapping Continue and creating an account, I acknowledge that I have read and agree to "
            "Corvane’s ",
        .termsTitle = "Terms & Conditions",
        .termsLink = "https://" + settings().termsOfServiceUrl,
        .privacyPolicyTitle = "Privacy Policy",
        .privacyPolicyLink = "https://" + settings().privacyPolicyUrl,
    };

    // The event counts presses, so it goes out before the model has looked at the number, even if
    // that is empty.
    auto next = [=] {
        container().resolve<AnalyticsService>()->trackEvent("PhoneAuthEntryContinuePressed");
        // The callback doesn't run if sending fails or if the number was changed in the meantime;
        // the player then stays on this step.
        model->startPhoneLogin([=] { stack->push(PhoneCodeEntryView{.viewModel = model}); });
    };
    // The stack's views are empty as long as nothing has been pushed over this step. When the code
    // step is popped, isInFront turns true again and SignInScreen gives the focus back to the
    // field.
    return SignInScreen{.leading = NavCloseButton{.action = dismiss},
                        .title = "Challenge your friends, compete, and win!",
                        .explanation = "Verify your phone number to continue.",
                        .problem = model->phoneError(),
                        .answer = field,
                        .smallPrint = terms,
                        .isLoading = model->isLoading(),
                        .isInFront = stack->views().empty(),
                        .onContinue = next}
        .onChange(model->phoneNumber(), [=] { model->phoneError = std::nullopt; })
        .apply(OverlayPopup{{.style = OverlayPopupStyle::legacy,
                             .title = "This phone number cannot be edited. If your phone number has changed "
                                      "please reach out to support.",
                             .primaryActionTitle = "OK",
                             .primaryAction = [] {},
                             .isPresented = cannotBeEdited}})
        .apply(trackScreenView, "SignInPhone");
}

// Here known sets the lock directly, where the model's init() derives it from the player's stored
// number.
static View preview(const std::string& number, bool known = false,
                    const std::optional<std::string>& error = {}) {
    auto model = make<SDKInitializerViewModel>(Action());
    model->phoneNumber = number;
    model->shouldLockPhoneNumber = known;
    model->phoneError = error;
    return PhoneNumberEntryView{.viewModel = model}.environment(make<NavigationStack>());
}
static const Preview signIn("Sign in", [] { return preview(""); });
static const Preview signInAnywhere("Sign in, all phones", Size{1209, 926},
                                    [] { return preview("").apply(allPreviewDevices); });
// This number comes unformatted, so it depends on the formatting that the field does on appearing.
static const Preview knownNumber("Sign in, known number", [] { return preview("+15551234567", true); });
static const Preview failure("Sign in, failure", [] {
    return preview("(555) 123-4567", false, "The sign-in service can't be reached. Please try again later.");
});

}  // namespace corvane
