/*
 * Asks a player for email, zip code and birth date and sends them to the backend. The fields write
 * straight into the model; Continue calls submit(), which validates, sends the mutation and brings
 * the local player record up to date. Success sets the model's dismiss flag, which the view
 * watches to close itself and later passes to onDismiss. Failures are thrown inside the
 * submission, and the view shows its error message as a banner.
 */
#include "CorvaneSDK/Core/Screens/IDVerify/AccountVerificationView.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/UserRequests.hpp"
#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextField.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneTextFieldStyle.hpp"
#include "CorvaneSDK/Core/Components/Controls/TextEntry.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/TrackScreenView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/BirthDateField.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"

namespace corvane {

void AccountVerificationViewModel::init() {
    // Set up before submit() can run, so that the first failure is logged too.
    submission.onFailure(LoggedFailure{.log = "Failed to verify account: "});
}

bool AccountVerificationViewModel::validate() {
    // One gap is marked at a time, in the order of the form. With neither email nor zip,
    // isMissingEmail alone becomes true; once the email is there, the next press marks the zip,
    // and then the birth date.
    isMissingEmail = email().empty();
    isMissingZip = !isMissingEmail() && zip().empty();
    isMissingDOB = !isMissingEmail() && !isMissingZip() && !dob();
    return !isMissingEmail() && !isMissingZip() && !isMissingDOB();
}

void AccountVerificationViewModel::submit() {
    // Counts presses that validate() turns down as well.
    container().resolve<AnalyticsService>()->trackEvent("DemographicSubmission");
    if (!validate()) return;
    submission.start([this]() -> Async<> {
        const PlayersVisit visit;
        // validate() has returned true, so dob() holds a date here and may be dereferenced.
        const auto answer =
            co_await api->mutation(UpdateUserFreeToPlay{.dob = *dob(), .email = email(), .zip = zip()});
        // A refusal comes as an ordinary answer and is made an exception here, so that it takes
        // the same way as a failed request. The backend's own message goes before the general one.
        if (!answer.success)
            throw APIError(answer.message.empty() ? "Something went wrong, please try again later."
                                                  : answer.message);
        // Must come before the record is touched: after the wait another player may be here, and
        // this email and zip would end up in their record.
        visit.requireStillHere();
        // Whoever goes on at once isn't asked for it again.
        const auto user = container().resolve<UserService>();
        // Changed in a copy and sent as a whole, so that subscribers hear of it. Without a private
        // part nothing is changed here, and the refresh below has to bring the new values.
        CorvaneUser player = user->currentUser.value();
        if (player.private_) {
            player.private_->email = email();
            player.private_->zip = zip();
            user->currentUser.send(player);
        }
        user->refresh();
        dismiss = true;
    });
}

View AccountVerificationView::body(Context& context) const {
    // The email and zip given to the view are starting values; from then on the form reads and
    // writes the model's own.
    auto model = context.owned<AccountVerificationViewModel>(email, zip);
    auto dismiss = context.environment<DismissAction>();

    // The mark needs an empty text as well as the flag, so it goes with the first character typed,
    // although the flag stays until the next submit().
    const auto field = [](const std::string& title, const Binding<std::string>& text, bool isMissing) {
        return CorvaneTextField{.titleKey = title, .text = text}.apply(
            CorvaneTextFieldStyle{.showError = isMissing && text().empty()});
    };
    // Cleared by the onChange below when the email or zip is edited. Joining the two into one text
    // lets a single handler watch both.
    const auto error = model->submission.errorMessage();

    const View form = vstack(
        {.spacing = 16},
        {
            text("Before the fun begins...")
                .font(CorvaneFont::H2(Weight::medium))
                .lineSpacing(5)
                .padding(Edge::top, 25),
            text("One quick step: share a few basics so we can customize your experience and keep everything "
                 "running smoothly.")
                .font(CorvaneFont::bodySmall)
                .lineSpacing(5)
                .padding(Edge::bottom, 24),
            field("Email", model->email, model->isMissingEmail()),
            field("Your Zip Code", model->zip, model->isMissingZip()).digits("XXXXX"),
            BirthDateField{.placeholder = "Birth Date",
                           .birthDate = model->dob,
                           .showError = model->isMissingDOB() && !model->dob()},
            error ? View(ErrorBannerView{.text = *error}) : View(),
            button("Continue", [=] { model->submit(); })
                .buttonStyle(CorvaneButtonStyle::primary)
                .padding(Edge::top, 16),
            image("poweredByCorvane")
                .resizable()
                .tinted()
                .frame(105, 26)
                .foregroundColor(CorvaneColor::onBackgroundVariant)
                .padding(Edge::bottom, 25),
        });
    return CorvaneNavigationView{
        .leading = NavCloseButton{.action = dismiss},
        .title = NavText{.text = "ACCOUNT SETUP"},
        .content = scrollView({.indicators = false},
                              form.textAlignment(TextAlignment::center).padding(Edge::horizontal, 16))}
        .foregroundColor(CorvaneColor::onBackground)
        .background(View(CorvaneColor::backgroundSheet).ignoresSafeArea())
        .apply(dismissKeyboardOnTap)
        .apply(loadingOverlayWhile, model->submission.isLoading(), "Submitting...")
        .apply(trackScreenView, "DemographicCollection")
        .onChange(model->email() + "\n" + model->zip(),
                  [=] { model->submission.errorMessage = std::nullopt; })
        .onChange(model->dismiss(), dismiss)
        .onDisappear([=, this] {
            // True after a successful submit(), false when the player closed the form without one.
            if (onDismiss) onDismiss(model->dismiss());
        });
}

static const Preview accountSetup("Account setup", [] {
    return AccountVerificationView{.email = "ann@example.org", .zip = ""};
});

}  // namespace corvane
