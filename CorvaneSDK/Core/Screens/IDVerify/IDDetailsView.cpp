#include "CorvaneSDK/Core/Screens/IDVerify/IDDetailsView.hpp"

#include "CorvaneSDK/Core/Components/Controls/AutoFillAddress.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextField.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Controls/TextEntry.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<IDDetailsViewModel>;
enum class IDDetailsField { firstName, lastName, address, dob, email };

View field(const std::string& label, const Binding<std::string>& text, bool showError = false) {
    return CorvaneTextField{.titleKey = "", .text = text}.apply(
        CorvaneTextFieldStyle{.label = label, .showError = showError});
}

View small(const std::string& words) {
    return text(words).font(CorvaneFont::bodySmall).lineSpacing(5);
}

View tips(const std::string& news, const std::vector<std::string>& helpful) {
    const auto line = [](const std::string& tip) {
        return text("• " + tip)
            .textAlignment(TextAlignment::leading)
            .frame({.maxWidth = infinity, .alignment = Alignment::leading});
    };
    return vstack({.spacing = 16},
                  {
                      text(news).textAlignment(TextAlignment::center),
                      CorvaneDivider{},
                      text("Helpful Tips:"),
                      forEach(helpful, line),
                  })
        .font(CorvaneFont::body(Weight::medium))
        .lineSpacing(5);
}

// What the player may check before going on with a document.
View summary(const Model& model) {
    const std::string place = model->address() + " " + model->addressContinued() + " " + model->city() + " " +
                              model->state() + " " + model->zip();
    const std::string born = model->dob() ? DateFormatter::monthDayYear(*model->dob()) : "";
    return vstack(
        {.spacing = 16},
        {
            text("If the information below looks correct, you may proceed to ID Scan, otherwise you "
                 "can go back and edit."),
            text("Legal Name: " + model->firstName() + " " + model->lastName()),
            text("Address: " + place),
            text("Date of Birth: " + born),
        });
}

View explanation(const IDVerifyError& error, const Model& model) {
    switch (error.kind) {
        case IDVerifyError::invalidResult:
        case IDVerifyError::unknown:
            return text(error.message);
        case IDVerifyError::scanRequired:
            return text("ID Scan is required to continue.");
        case IDVerifyError::tooManyAttempts:
            return text("Too many attempts at ID verification.");
        case IDVerifyError::birthdayNotMatched:
        case IDVerifyError::idNotFound:
            return summary(model);
        case IDVerifyError::userFlagged:
            return text("Please contact customer service to verify ID.");
        case IDVerifyError::idProcessingError:
            return text("Please retry. If you continue to recieve this error contact customer service.");
        case IDVerifyError::duplicateAttempt:
            return text("You cannot submit the same info multiple times.");
    }
}

struct Answer {
    std::string title;
    Action action;
};

// What can be done about an error, the best first.
struct Answers {
    Answer scan, contact, exit, edit;

    std::vector<Answer> to(IDVerifyError::Kind kind) const {
        switch (kind) {
            case IDVerifyError::scanRequired:
                return {scan, exit};
            case IDVerifyError::tooManyAttempts:
                return {contact, scan, exit};
            case IDVerifyError::userFlagged:
                return {contact, exit};
            case IDVerifyError::birthdayNotMatched:
            case IDVerifyError::idNotFound:
            case IDVerifyError::duplicateAttempt:
                return {scan, edit};
            case IDVerifyError::idProcessingError:
            case IDVerifyError::invalidResult:
            case IDVerifyError::unknown:
                return {contact, edit};
        }
    }
};

}  // namespace

View IDDetailsView::body(Context& context) const {
    using enum IDDetailsField;
    const Model model = viewModel ? viewModel : context.owned<IDDetailsViewModel>(procedure);
    auto stack = context.environment<NavigationStack>();
    auto dismiss = context.environment<DismissAction>();
    auto focus = context.state(std::optional<IDDetailsField>());
    const auto analytics = container().resolve<AnalyticsService>();

    const auto submit = [=] {
        focus = std::nullopt;
        keyboard().dismiss();
        model->submitToIDComply();
    };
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
    const auto scan = [=] {
        analytics->trackEvent("IDScanNeededPressed");
        stack->present(Screen::idComplyView());
    };
    const auto contact = [=] { stack->present(Screen::contactUs()); };

    const View birthday =
        vstack({.alignment = HorizontalAlignment::leading, .spacing = 3},
               {
                   CorvaneTextField{.titleKey = "MM/DD/YYYY", .text = model->dobDigits}
                       .apply(CorvaneTextFieldStyle{.label = "Date of Birth", .showError = model->dobError()})
                       .digits("XX/XX/XXXX")
                       .keyboardType(KeyboardType::numberPad)
                       .accessibilityIdentifier("dateOfBirth")
                       .focused(focus, dob),
                   model->dobError()
                       ? text("Please enter a valid date of birth. You must be 18 or older to continue.")
                             .font(CorvaneFont::caption)
                             .foregroundColor(CorvaneColor::error)
                             .lineSpacing(5)
                             .padding(Edge::horizontal, 12)
                       : View(),
               });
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
            birthday,
            field("Email", model->email, model->showEmailError()).focused(focus, email),
            small("Information should match your government ID")
                .frame({.maxWidth = infinity, .alignment = Alignment::leading}),
            button("Continue",
                   [=] {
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

    const auto error = model->showVerifyIdError().value_or(IDVerifyError{IDVerifyError::unknown});
    const Answer exit{"EXIT", [=] { dismiss(); }}, edit{"EDIT INFO", [] {}};
    auto answers = Answers{.scan = {"GO TO ID SCAN", scan},
                           .contact = {"CUSTOMER SERVICE", contact},
                           .exit = exit,
                           .edit = model->showIdScanButton() ? exit : edit}
                       .to(error.kind);
    answers.resize(3);
    return CorvaneNavigationView{.leading = NavCloseButton{.action = [=] { dismiss(); }},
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
        .apply(loadingOverlayPopup,
               model->isLoading() ? std::optional<std::string>("Submitting your info...") : std::nullopt)
        .apply(OverlayPopup{{
            .title = "UNABLE TO VERIFY",
            .content =
                tips("We’re unable to verify your identity. You can try again or contact our support "
                     "for assistance.",
                     {"All information matches your government ID",
                      "If you've moved in the last 12 months, use your most recent permanent address"}),
            .primaryActionTitle = "Ok",
            .primaryAction = [] {},
            .secondaryActionTitle = "Contact support",
            .secondaryAction = contact,
            .isPresented = model->showUnableToVerifyPopup,
        }})
        .apply(OverlayPopup{{
            .title = "VERIFYING YOUR ID",
            .content = tips("Your ID has been uploaded. Verification usually takes 1–2 minutes. We’ll notify "
                            "you as soon as it’s complete.",
                            {"Keep the app or web page open for the notification"}),
            .primaryActionTitle = "Ok",
            .primaryAction = [] {},
            .isPresented = model->showScanPendingPopup,
            .onDismissed = [=] { dismiss(); },
        }})
        .apply(OverlayPopup{{
            .title = "UNABLE TO VERIFY",
            .message = "We’re unable to verify your identity. Let’s try with your ID.",
            .primaryActionTitle = "Go To ID Scan",
            .primaryAction = scan,
            .secondaryActionTitle = "Exit",
            .secondaryAction = [] {},
            .isPresented = model->showIdScanButton,
        }})
        .apply(OverlayPopup{{
            .title = "ID DETAILS",
            .content = explanation(error, model).font(CorvaneFont::bodySmall(Weight::bold)).lineSpacing(5),
            .primaryActionTitle = answers[0].title,
            .primaryAction = answers[0].action,
            .secondaryActionTitle = answers[1].title,
            .secondaryAction = answers[1].action,
            .tertiaryActionTitle = answers[2].title,
            .tertiaryAction = answers[2].action,
            .isPresented = isPresent(model->showVerifyIdError),
        }});
}

// --- Previews ---

static View preview(const std::function<void(IDDetailsViewModel&)>& arrange) {
    auto model = make<IDDetailsViewModel>(CorvaneIDVerificationProcedure::fullKYCVerification);
    model->firstName = "Maximiliana";
    model->lastName = "Featherstonehaugh-Cholmondeley";
    model->address = "1060 West Addison Street";
    model->city = "Chicago";
    model->state = "IL";
    model->zip = "60613";
    model->dobDigits = "06142001";
    arrange(*model);
    return IDDetailsView{.viewModel = model}.environment(make<NavigationStack>());
}
static const Preview details("Identity details", [] { return preview([](auto&) {}); });
static const Preview minor("Identity details, too young",
                           [] { return preview([](auto& model) { model.dobDigits = "06142020"; }); });
static const Preview refused("Identity details, refused", [] {
    return preview([](auto& model) { model.showUnableToVerifyPopup = true; });
});
static const Preview pending("Identity details, pending",
                             [] { return preview([](auto& model) { model.showScanPendingPopup = true; }); });
static const Preview tooOften("Identity details, too often", [] {
    return preview(
        [](auto& model) { model.showVerifyIdError = IDVerifyError{IDVerifyError::tooManyAttempts}; });
});
static const Preview notFound("Identity details, not found", [] {
    return preview([](auto& model) { model.showVerifyIdError = IDVerifyError{IDVerifyError::idNotFound}; });
});

}  // namespace corvane
