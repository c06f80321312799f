/*
 * Makes the screens of the identity check, each a name paired with its view, and hands closures
 * and procedures on to the views unchanged.
 */
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/AccountVerificationView.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/IDComplyView.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/IDDetailsView.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/IDVerificationNavigationStackView.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/SSNFormView.hpp"

namespace corvane {

Screen Screen::idComplyView() {
    return {"idComplyView", IDComplyView{}};
}

Screen Screen::accountVerification(const Closure<void(bool finished)>& onDismiss) {
    const auto& known = CorvaneUser::current().private_;
    // Without private details, or with one of them missing, the view starts with empty text.
    return {"accountVerification", AccountVerificationView{.email = known ? known->email.value_or("") : "",
                                                           .zip = known ? known->zip.value_or("") : "",
                                                           .onDismiss = onDismiss}};
}

// Brings its own navigation stack and reports the outcome, whereas idDetails() shows the bare form
// on the caller's stack and reports nothing.
Screen Screen::idVerification(CorvaneIDVerificationProcedure procedure,
                              const Closure<void(bool verified)>& onDismiss) {
    return {"idVerification",
            IDVerificationNavigationStackView{.procedure = procedure, .onDismiss = onDismiss}};
}

Screen Screen::idDetails(const std::shared_ptr<NavigationStack>& baseNavStack,
                         CorvaneIDVerificationProcedure procedure) {
    // The form presents its scan and contact screens on the stack in its environment, so the
    // caller's is put there.
    return {"idDetails", IDDetailsView{.procedure = procedure}.environment(baseNavStack)};
}

// Whoever goes back without a number leaves what asks for it, too.
Screen Screen::ssnForm(const Closure<void(SSNFormViewState)>& completion) {
    return {"ssnForm", SSNFormView{.completion = completion}, false};
}

}  // namespace corvane
