/*
 * Takes a Social Security Number and birth date, sends them to the backend and shows the outcome.
 * The view draws on the published fields of its model, and Continue calls submit, which checks
 * both entries before a request goes out. A settled outcome moves the state to success or failure
 * through become, whereas a connection problem leaves the state alone and puts a message in the
 * banner. Reaching success shows a snack bar and pops the screen; failure raises a popup whose
 * primary button returns the form to entry.
 */
#include "CorvaneSDK/Core/Screens/IDVerify/SSNFormView.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/IdentityRequests.hpp"
#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Controls/TextEntry.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/BirthDate.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/BirthDateField.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/LatestRecord.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"

namespace corvane {

using enum SSNFormViewState;

void SSNFormViewModel::init() {
    // Starts from the birth date CorvaneUser already holds, if there is one, so the player needs
    // to add just the number.
    dob = CorvaneUser::dateOfBirth();
}

// No number has these parts.
bool SSNFormViewModel::isValidSSN() {
    const std::string_view digits = ssn().reveal();
    // The length test must stay first: && stops there, so the index and the substr calls don't run
    // on a shorter text. 123456789 passes, with 45 as its middle and 6789 as its end; 123006789
    // fails on the middle 00.
    const bool isValid = digits.size() == 9 && !digits.starts_with("000") && !digits.starts_with("666") &&
                         digits[0] != '9' && digits.substr(3, 2) != "00" && digits.substr(5) != "0000";
    ssnError = !isValid;
    return isValid;
}

void SSNFormViewModel::submit() {
    errorMessage = std::nullopt;
    if (!dob()) errorMessage = "Please enter your date of birth";
    // Runs even when the date is missing, because it also sets ssnError for the field. With both
    // entries wrong, the message about the number replaces the one about the date.
    if (!isValidSSN()) errorMessage = "Please enter a valid SSN";
    if (errorMessage()) return;
    // The date is copied here, so the one sent and the one stored on success are the same even if
    // the field changes while the request is under way.
    submission.start([this, dob = *dob()]() -> Async<> {
        const PlayersVisit visit;
        bool isAccepted = false, isDoubtful = false;
        std::optional<std::string> problem;  // of a refusal, the reason can't help them to try again
        try {
            isAccepted = co_await api->mutation(SetUserTaxInformation{.ssn = ssn(), .dob = dob});
        } catch (const APIError& error) {
            // Errors part three ways: a lost answer has to be looked up, a graphQL error leaves
            // problem empty and so counts as a refusal, and the rest keep their own text for the
            // banner.
            isDoubtful = answerWasLost(error);
            if (isDoubtful)
                problem = "The connection was lost before the answer came. Please try again";
            else if (error.kind() != APIError::Kind::graphQL)
                problem = error.what();
        }
        // Needed only in doubt, since the backend may have stored the number before the connection
        // broke.
        const auto record = isDoubtful ? co_await latestRecord(api) : std::nullopt;
        // Stands after the last await and before the first write to the form, the stored birth
        // date or the user service.
        visit.requireStillHere();
        // The record overrules the lost answer: with taxInfoCollected true the message is dropped
        // and the form goes on to success; false, or no record, leaves the player on the form with
        // the message.
        if (record) isAccepted = record->taxInfoCollected;
        if (problem && !isAccepted) {
            errorMessage = problem;
            co_return;
        }
        if (isAccepted) {
            // Cleared on acceptance alone; after a refusal the number stays in the field for
            // another attempt.
            ssn = SecretText();
            CorvaneUser::setDateOfBirth(dob);
            container().resolve<UserService>()->refresh();
        }
        become(isAccepted ? success : failure);
    });
}

void SSNFormViewModel::tryAgain() {
    become(enterSSN);
}

void SSNFormViewModel::become(SSNFormViewState next) {
    // Indexed by the state being left, so the order must match SSNFormViewState and the event has
    // to go out before state changes. A move from enterSSN to failure sends SSNEntry.
    constexpr const char* left[] = {"SSNEntry", "SSNSuccess", "SSNFailure"};
    analytics->trackEvent(left[std::size_t(state())]);
    state = next;
    showSSNErrorPopup = next == failure;
}

static const char* explanation(SSNFormViewState state) {
    switch (state) {
        case enterSSN:
            return "Before you can withdraw funds, we’ll need your Social Security Number to meet federal "
                   "tax "
                   "requirements.\n\nPlease enter your Social Security Number and date of birth below.";
        case success:
            return "Thank you for submitting your Social Security Number. Check your email for more details "
                   "about why we collect your SSN.";
        case failure:
            return "There was an error processing your SSN.";
    }
}

View SSNFormView::body(Context& context) const {
    const auto model = viewModel ? viewModel : context.owned<SSNFormViewModel>();
    auto stack = context.environment<NavigationStack>();
    const auto ended = [=](SSNFormViewState state) {
        if (state != success) return;
        container().resolve<CorvaneSnackBarManager>()->show(
            {.message = "SSN verification successful", .style = CorvaneSnackBar::Style::success});
        stack->pop();
    };
    const View form =
        vstack({.spacing = 16},
               {
                   text("One Last Step").font(CorvaneFont::H2(Weight::medium)).padding(Edge::top, 25),
                   text(explanation(model->state()))
                       .font(CorvaneFont::bodySmall)
                       .lineSpacing(5)
                       .padding(Edge::horizontal, 16)
                       .padding(Edge::bottom, 15),
                   model->errorMessage() ? View(ErrorBannerView{.text = *model->errorMessage()}) : View(),
                   secureField("", model->ssn)
                       .apply(CorvaneTextFieldStyle{.label = "SSN", .showError = model->ssnError()})
                       .digits("XXX-XX-XXXX")
                       .keyboardType(KeyboardType::numberPad)
                       .accessibilityIdentifier("ssn"),
                   BirthDateField{.label = "Date of Birth",
                                  .placeholder = "MM/DD/YYYY",
                                  .birthDate = model->dob,
                                  .showError = model->dob() && !isAdult(model->dob())},
                   button("Continue",
                          [=] {
                              keyboard().dismiss();
                              model->submit();
                          })
                       .buttonStyle(CorvaneButtonStyle::primary)
                       .padding(Edge::top, 25),
                   image("poweredByCorvane").resizable().tinted().frame(105, 26).padding(Edge::bottom, 25),
               });
    return CorvaneNavigationView{
        .leading = NavBackButton{.action =
                                     [=, this] {
                                         // Going back reports the state of that moment; completion
                                         // may be empty, hence the test.
                                         if (completion) completion(model->state());
                                         stack->pop();
                                     }},
        .title = NavText{.text = "SSN VERIFICATION"},
        .content = scrollView(
            {.indicators = false},
            form.textAlignment(TextAlignment::center).padding(Edge::horizontal, corvaneHorizontal))}
        .foregroundColor(CorvaneColor::onBackground)
        .background(View(CorvaneColor::backgroundDim).ignoresSafeArea())
        .apply(dismissKeyboardOnTap)
        .apply(loadingOverlayWhile, model->submission.isLoading(), "Submitting your tax info...")
        .apply(OverlayPopup{{
            .title = "UNABLE TO VERIFY SSN",
            .message =
                "We’re unable to verify your SSN. You can try again or contact our support for assistance.",
            .primaryActionTitle = "Ok",
            .primaryAction = [=] { model->tryAgain(); },
            .secondaryActionTitle = "Contact Support",
            .secondaryAction = [=] { stack->present(Screen::contactUs()); },
            .isPresented = model->showSSNErrorPopup,
        }})
        .onChange(model->state(), ended);
}

// The stack has to be supplied because body looks for one in the environment.
static View preview(const std::function<void(SSNFormViewModel&)>& arrange) {
    auto model = make<SSNFormViewModel>();
    arrange(*model);
    return SSNFormView{.viewModel = model}.environment(make<NavigationStack>());
}
static const Preview taxForm("Tax form", [] { return preview([](auto&) {}); });
static const Preview wrongNumber("Tax form, wrong number", [] {
    return preview([](auto& model) {
        model.ssnError = true;
        model.errorMessage = "Please enter a valid SSN";
    });
});

}  // namespace corvane
