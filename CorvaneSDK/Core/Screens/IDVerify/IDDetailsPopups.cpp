/*
 * Puts four popups in front of the identity form, each opened by a published value of the view
 * model, so the model decides what is shown and the code here only words it and offers ways on.
 * Three have fixed words and buttons. The fourth depends on the kind of the error: explanation()
 * gives its text and answersTo() its buttons. Scanning, contacting support and leaving are actions
 * handed in by the owner of the form.
 */
#include "CorvaneSDK/Core/Screens/IDVerify/IDDetailsPopups.hpp"

#include <array>

#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

namespace {

// The news is centred while each tip fills the width and starts at the leading edge, so the
// bullets line up under each other. Font and line spacing are set on the whole stack and so hold
// for both.
View tips(const char* news, const std::vector<std::string>& helpful) {
    const auto line = [](const std::string& tip) {
        return text(localized(tip))
            .textAlignment(TextAlignment::leading)
            .frame({.maxWidth = infinity, .alignment = Alignment::leading});
    };
    return vstack({.spacing = 16},
                  {
                      text(news).textAlignment(TextAlignment::center),
                      CorvaneDivider{.color = CorvaneColor::onBackgroundInverse.opacity(0.2)},
                      text("Helpful Tips:"),
                      forEach(helpful, line),
                  })
        .font(CorvaneFont::body(Weight::medium))
        .lineSpacing(5);
}

// What the player may check before going on with a document.
View summary(const IDDetailsViewModel& model) {
    // Without a usable date the text is empty, and the summary's last line ends after "Date of
    // Birth:".
    const std::string born = model.dob() ? DateFormatter::monthDayYear(*model.dob()) : "";
    const std::string& more = model.addressContinued();
    // The space is added only along with a second line: "12 Oak St" and "Apt 4" give "12 Oak St
    // Apt 4", while an empty second line leaves "12 Oak St" as it is.
    const std::string street = model.address() + (more.empty() ? "" : " " + more);
    return vstack(
        {.spacing = 16},
        {
            text("If the information below looks correct, you may proceed to ID Scan, otherwise you "
                 "can go back and edit."),
            text(localized("Legal Name: %@ %@", {model.firstName(), model.lastName()})),
            text(localized("Address: %@ %@ %@ %@", {street, model.city(), model.state(), model.zip()})),
            text(localized("Date of Birth: %@", {born})),
        });
}

// Neither this switch nor the one in answersTo() has a default, so a new kind needs a case in
// both. The model is read only for the kinds that show the player's details again.
View explanation(const IDVerifyError& error, const IDDetailsViewModel& model) {
    switch (error.kind) {
        // These two kinds show the message the error carries. For the others a fixed text is
        // chosen and a message in the error is not shown.
        case IDVerifyError::invalidResult:
        case IDVerifyError::unknown:
            return text(localized(error.message));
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

// An empty title and action stand for a button that isn't needed.
struct Answer {
    std::string title = {};
    Action action = {};
};

// What can be done about an error, the best first.
std::array<Answer, 3> answersTo(IDVerifyError::Kind kind, const IDDetailsPopups& ways) {
    // The action is copied out of ways, since the button may be pressed after this call has
    // returned. The event is tracked before the scan opens, and only from the error popup: the
    // popup that offers a scan by itself uses the plain action.
    const auto scanNeeded = [scan = ways.scan] {
        container().resolve<AnalyticsService>()->trackEvent("IDScanNeededPressed");
        scan();
    };
    const Answer scan{"GO TO ID SCAN", scanNeeded}, contact{"CUSTOMER SERVICE", ways.contact},
        exit{"EXIT", ways.exit};
    // While the model is offering a scan, EXIT takes the place of EDIT INFO. EDIT INFO carries an
    // empty action because the form to edit already lies beneath the popup.
    const Answer edit = ways.viewModel->showIdScanButton() ? exit : Answer{"EDIT INFO", [] {}};
    // The array always holds three answers, so a list of two leaves the third with an empty title.
    // For a duplicate attempt with no scan on offer, the result is GO TO ID SCAN, EDIT INFO and an
    // empty one.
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

}  // namespace

View IDDetailsPopups::operator()(const View& form) const {
    // The popup's text and buttons are built even when there is no error, so an unknown one fills
    // in. It isn't seen, because the popup opens only while the model holds an error.
    const auto error = viewModel->showVerifyIdError().value_or(IDVerifyError{IDVerifyError::unknown});
    const auto [first, second, third] = answersTo(error.kind, *this);
    // The popup about a pending scan leaves the screen through onDismissed and not through its
    // button, whose action is empty. The error popup has no flag of its own: whether the optional
    // holds an error decides if it is open.
    return form
        .apply(OverlayPopup{{
            .title = "UNABLE TO VERIFY",
            .content =
                tips("We’re unable to verify your identity. You can try again or contact our support "
                     "for assistance.",
                     {"• All information matches your government ID",
                      "• If you've moved in the last 12 months, use your most recent permanent address"}),
            .primaryActionTitle = "Ok",
            .primaryAction = [] {},
            .secondaryActionTitle = "Contact support",
            .secondaryAction = contact,
            .isPresented = viewModel->showUnableToVerifyPopup,
        }})
        .apply(OverlayPopup{{
            .title = "VERIFYING YOUR ID",
            .content = tips("Your ID has been uploaded. Verification usually takes 1–2 minutes. We’ll notify "
                            "you as soon as it’s complete.",
                            {"• Keep the app or web page open for the notification"}),
            .primaryActionTitle = "Ok",
            .primaryAction = [] {},
            .isPresented = viewModel->showScanPendingPopup,
            .onDismissed = exit,
        }})
        .apply(OverlayPopup{{
            .title = "UNABLE TO VERIFY",
            .message = "We’re unable to verify your identity. Let’s try with your ID.",
            .primaryActionTitle = "Go To ID Scan",
            .primaryAction = scan,
            .secondaryActionTitle = "Exit",
            .secondaryAction = [] {},
            .isPresented = viewModel->showIdScanButton,
        }})
        .apply(OverlayPopup{{
            .title = "ID DETAILS",
            .content =
                explanation(error, *viewModel).font(CorvaneFont::bodySmall(Weight::bold)).lineSpacing(5),
            .primaryActionTitle = first.title,
            .primaryAction = first.action,
            .secondaryActionTitle = second.title,
            .secondaryAction = second.action,
            .tertiaryActionTitle = third.title,
            .tertiaryAction = third.action,
            .isPresented = isPresent(viewModel->showVerifyIdError),
        }});
}

}  // namespace corvane
