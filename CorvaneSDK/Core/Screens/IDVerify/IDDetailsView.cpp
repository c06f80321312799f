/*
 * Draws the form for the identity details and joins it to its view model, the navigation stack and
 * the popups. The fields are bound to the model's published values, so typing writes straight into
 * the model, and its valid() decides whether Continue can be pressed. The button and the
 * keyboard's NEXT end in the same submit step, after which the model's loading flag and popup
 * values drive what lies over the form. The previews at the end show the form in several of these
 * states.
 */
#include "CorvaneSDK/Core/Screens/IDVerify/IDDetailsView.hpp"

#include "CorvaneSDK/Core/Components/Controls/AutoFillAddress.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextField.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Controls/TextEntry.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/IDDetailsPopups.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<IDDetailsViewModel>;
// The places the keyboard focus can be. One value, address, covers the whole address block with
// its five bindings. The order in which NEXT visits them is set in body, not here.
enum class IDDetailsField { firstName, lastName, address, dob, email };

// The label comes from the style, so the text field's own title stays empty. The text is a
// binding, which lets the field write into the model.
View field(const std::string& label, const Binding<std::string>& text, bool showError = false) {
    return CorvaneTextField{.titleKey = "", .text = text}.apply(
        CorvaneTextFieldStyle{.label = label, .showError = showError});
}

View small(const char* words) {
    return text(words).font(CorvaneFont::bodySmall).lineSpacing(5);
}

// The model keeps bare digits and the mask adds the slashes: 06142001 is shown as 06/14/2001.
View birthday(const Model& model) {
    // Read once, so that the mark on the field and the sentence under it agree. When the date is
    // fine, an empty view takes the sentence's place.
    const bool isWrong = model->dobError();
    return vstack(
        {.alignment = HorizontalAlignment::leading, .spacing = 3},
        {
            CorvaneTextField{.titleKey = "MM/DD/YYYY", .text = model->dobDigits}
                .apply(CorvaneTextFieldStyle{.label = "Date of Birth", .showError = isWrong})
                .digits("XX/XX/XXXX")
                .keyboardType(KeyboardType::numberPad)
                .accessibilityIdentifier("dateOfBirth"),
            isWrong ? text("Please enter a valid date of birth. You must be 18 or older to continue.")
                          .font(CorvaneFont::caption)
                          .foregroundColor(CorvaneColor::error)
                          .lineSpacing(5)
                          .textAlignment(TextAlignment::leading)
                          .padding(Edge::horizontal, 12)
                    : View(),
        });
}

}  // namespace

View IDDetailsView::body(Context& context) const {
    using enum IDDetailsField;
    // The procedure of this view counts only if it makes its own model. A model that is handed in
    // keeps the procedure it was made with.
    const Model model = viewModel ? viewModel : context.owned<IDDetailsViewModel>(procedure);
    // Whoever shows this view has to put a stack into its environment, because the scan and
    // contact screens are presented on it.
    auto stack = context.environment<NavigationStack>();
    // Serves both the close button and the exit of the popups.
    auto dismiss = context.environment<DismissAction>();
    // Empty while no field has the focus. The closures below copy this handle, not its value, so
    // they read and set the same state.
    auto focus = context.state(std::optional<IDDetailsField>());
    const auto analytics = container().resolve<AnalyticsService>();

    // The keyboard goes first, so that it doesn't cover the loading overlay or a popup that
    // follows.
    const auto submit = [=] {
        focus = std::nullopt;
        keyboard().dismiss();
        // The model checks the details again, which matters for NEXT: from the email field it gets
        // here even while Continue is disabled, and an incomplete form is then simply not sent.
        model->submitToIDComply();
    };
    // Goes from first name to last name to address, and from date of birth to email to submitting.
    // With the focus on the address, or nowhere, it does nothing.
    const auto next = [=] {
        if (focus() == firstName)
            focus = lastName;
        else if (focus() == lastName)
            focus = address;
        else if (focus() == dob)
            focus = email;
        else if (focus() == email)
            submit();
    };
    const auto scan = [=] { stack->present(Screen::idComplyView()); };
    const auto contact = [=] { stack->present(Screen::contactUs()); };

    // The date's error follows the typing, but the email's is judged by the model on submitting,
    // so its mark can appear only after an attempt.
    const View form = vstack(
        {.spacing = 16},
        {
            text("Just making sure it’s really you")
                .font(CorvaneFont::H2(Weight::medium))
                .lineSpacing(5)
                .padding(Edge::top, 25)
                .padding(Edge::horizontal, 10),
            small("To comply with federal and state regulations and ensure a secure experience, we need to "
                  "verify your identity before allowing you to send or receive money.")
                .padding(Edge::bottom, 24),
            field("Legal First Name", model->firstName).focused(focus, firstName),
            field("Legal Last Name", model->lastName).focused(focus, lastName),
            AutoFillAddressView{.address = model->address,
                                .addressContinued = model->addressContinued,
                                .city = model->city,
                                .state = model->state,
                                .zip = model->zip}
                .focused(focus, address),
            birthday(model).focused(focus, dob),
            field("Email", model->email, model->showEmailError()).focused(focus, email),
            small("Information should match your government ID")
                .frame({.maxWidth = infinity, .alignment = Alignment::leading}),
            button("Continue",
                   [=] {
                       // Tracked here and not in submit, so the event counts presses of Continue
                       // and leaves out submissions made with NEXT.
                       analytics->trackEvent("BasicInfoSubmitPressed");
                       submit();
                   })
                .buttonStyle(CorvaneButtonStyle::primaryBold)
                .disabled(!model->valid()),
            image("poweredByCorvane")
                .resizable()
                .tinted()
                .scaledToFit()
                .frame(103, 25)
                .foregroundColor(CorvaneColor::onBackgroundVariant),
        });
    // The popups are applied last and so wrap the loading overlay as well. That overlay stays for
    // the whole submission, including the wait for the player's status after the details were
    // accepted.
    return CorvaneNavigationView{.leading = NavCloseButton{.action = dismiss},
                                 .title = NavText{.text = "VERIFICATION"},
                                 .content = scrollView(form.textAlignment(TextAlignment::center)
                                                           .padding(Edge::horizontal, 16)
                                                           .padding(Edge::bottom, 25))}
        .foregroundColor(CorvaneColor::onBackground)
        .background(View(CorvaneColor::backgroundDim).ignoresSafeArea())
        .apply(dismissKeyboardOnTap)
        .apply(corvaneKeyboardToolbar,
               [=] {
                   // Below the street its suggestions are the way on.
                   return button("NEXT", next)
                       .buttonStyle(CorvaneButtonStyle::secondarySmall)
                       .apply(hidden, focus() == address);
               })
        .apply(loadingOverlayWhile, model->isLoading(), "Submitting your info...")
        .apply(IDDetailsPopups{.viewModel = model, .scan = scan, .contact = contact, .exit = dismiss});
}

// --- Previews ---

static View preview(const std::function<void(IDDetailsViewModel&)>& arrange) {
    // The email is left empty, so valid() is false and Continue stays disabled until one is typed.
    auto model = make<IDDetailsViewModel>(CorvaneIDVerificationProcedure::fullKYCVerification);
    model->firstName = "Maximiliana";
    model->lastName = "Featherstonehaugh-Cholmondeley";
    model->address = "1060 West Addison Street";
    model->city = "Chicago";
    model->state = "IL";
    model->zip = "60613";
    model->dobDigits = "06142001";
    // Arranged twice, as the model shows a status half a second after it arrives and sets its
    // three popup flags anew. A flag set here may be cleared at 0.5 seconds and is set again at 1.
    // The delayed closure holds its own copies of the model pointer and of arrange.
    arrange(*model);
    mainQueue().after(1, [=] { arrange(*model); });  // the player's status has put the popups away
    return IDDetailsView{.viewModel = model}.environment(make<NavigationStack>());
}
static const Preview details("Identity details", [] { return preview([](auto&) {}); });
// 14 June 2020 is a real day, so it is the age that fails here and not the date.
static const Preview minor("Identity details, too young",
                           [] { return preview([](auto& model) { model.dobDigits = "06142020"; }); });
static const Preview refused("Identity details, refused", [] {
    return preview([](auto& model) { model.showUnableToVerifyPopup = true; });
});
static const Preview pending("Identity details, pending",
                             [] { return preview([](auto& model) { model.showScanPendingPopup = true; }); });
// The one kind of error that fills all three buttons.
static const Preview tooOften("Identity details, too often", [] {
    return preview(
        [](auto& model) { model.showVerifyIdError = IDVerifyError{IDVerifyError::tooManyAttempts}; });
});
// Shows the made-up name, address and date again inside the popup.
static const Preview notFound("Identity details, not found", [] {
    return preview([](auto& model) { model.showVerifyIdError = IDVerifyError{IDVerifyError::idNotFound}; });
});

}  // namespace corvane
