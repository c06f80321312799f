/*
 * Builds the code step of the sign-in inside the shared SignInScreen frame. The text, the error
 * and the loading state come from a view model that the number step hands over, so the view keeps
 * no state of its own. Continue verifies the code, and the back button pops the stack.
 */
#include "CorvaneSDK/Core/Screens/SignIn/PhoneCodeEntryView.hpp"

#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/TrackScreenView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/SignInScreen.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Preview.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View PhoneCodeEntryView::body(Context& context) const {
    auto stack = context.environment<NavigationStack>();
    // Although model is a reference, the closures below capture it by copy, so each shares
    // ownership of the view model and can outlive this component.
    const auto& model = viewModel;

    // The field only marks that there is an error; its words go to the frame as the problem.
    View field = textField("Confirmation Code", model->code)
                     .accessibilityIdentifier("confirmationCode")
                     .keyboardType(KeyboardType::numberPad)
                     .apply(CorvaneTextFieldStyle{.label = "Confirmation Code",
                                                  .showError = model->codeError().has_value()});
    View resend = button("RESEND CODE", [=] {
                      model->resendCode();
                  }).buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground));
    // A resend clears this flag before it starts, so the line vanishes while the next code is
    // being asked for.
    View news = !model->codeWasResent() ? View()
                                        : text("A new code is on its way.")
                                              .font(CorvaneFont::bodySmall(Weight::regular))
                                              .foregroundColor(CorvaneColor::success);

    // Typing clears the error of the last attempt. leaveCodeEntry() hangs on the disappearance
    // rather than on the back button, so it runs whichever way the screen goes.
    return SignInScreen{
        .leading = NavBackButton{.action = [=] { stack->pop(); }},
        .title = "Verify your phone",
        .explanation = localized("Enter the 6-digit code sent to %@", {model->maskedPhoneNumber()}),
        .problem = model->codeError(),
        .answer = vstack({.spacing = 25}, {field, resend, news}),
        .isLoading = model->isLoading(),
        .onContinue = [=] { model->verifyCode(); }}
        .onChange(model->code(), [=] { model->codeError = std::nullopt; })
        .onDisappear([=] { model->leaveCodeEntry(); })
        .apply(trackScreenView, "PhoneAuthCodeEntry");
}

// Puts a stack into the environment because body() looks one up there.
static View preview(const std::string& code, const std::optional<std::string>& error = {}) {
    auto model = make<SDKInitializerViewModel>(Action());
    model->phoneNumber = "(555) 123-4567";
    model->code = code;
    model->codeError = error;
    return PhoneCodeEntryView{.viewModel = model}.environment(make<NavigationStack>());
}
static const Preview codeEntry("Sign in, code", [] { return preview(""); });
static const Preview wrongCode("Sign in, wrong code",
                               [] { return preview("123", "Wrong phone number or verification code."); });

}  // namespace corvane
