/*
 * Draws the legal sentence with its two links, and the pop-up that asks a player to accept changed
 * terms. The pop-up's body hands the view model's state to a plain drawing function, which the
 * previews feed with constants instead. A tap on CONTINUE leads to agreeToTos, which picks the
 * moment of acceptance, sends it to the backend and, once that has worked, refreshes the user and
 * clears the caller's flag. Loading and error text both come from the one submission, so a failed
 * attempt shows its banner and can be repeated.
 */
#include "CorvaneSDK/Core/Components/Messages/TermsAndConditions.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/UserRequests.hpp"
#include "CorvaneSDK/Authentication/PlayersVisit.hpp"
#include "CorvaneSDK/Core/Components/Controls/CheckBox.hpp"
#include "CorvaneSDK/Core/Components/Controls/SignOutButton.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingPlus.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/Values/DateText.hpp"

namespace corvane {

static Text link(const std::string& title, const std::string& url) {
    return text(title).link(url).underline();
}

// The pieces are joined into a single text, so that the sentence wraps as one paragraph with the
// links inside it. Nothing is put between mainText and the first link, so mainText has to bring
// its own trailing space.
View TermsAndConditionsText::body(Context&) const {
    return (text(localized(mainText)) + link(localized(termsTitle), termsLink) + text(" and ") +
            link(localized(privacyPolicyTitle), privacyPolicyLink))
        .frame({.maxWidth = infinity, .alignment = Alignment::leading})
        .font(CorvaneFont::bodySmall)
        .foregroundColor(CorvaneColor::onBackground)
        .tint(CorvaneColor::onBackground)
        .textAlignment(TextAlignment::leading);
}

// The backend writes moments without a zone and means UTC.
std::optional<Date> momentOfTerms(const std::string& lastChanged) {
    // The X reads a zone at the end of the text, which is the Z appended below, meaning UTC. The
    // two belong together: with only one of them, text and pattern wouldn't match.
    static const std::string pattern =
        std::string(DateFormatter::yearMonthDayHourMinuteSecondMillisecond.pattern) + "X";
    // The POSIX locale keeps the device's region and clock settings out of the parsing.
    return dateFromText(lastChanged + "Z", pattern, "en_US_POSIX");
}

void TermsAndConditionsPopupViewModel::init() {
    // The player sees only the returned sentence, through errorMessage; the exception's own words
    // go to the log.
    agreement.onFailure([this](const std::exception& error) {
        log->debug(std::string("agreeToTos Error = ") + error.what());
        return "Your answer couldn't be saved. Please try again.";
    });
}

void TermsAndConditionsPopupViewModel::agreeToTos(const Action& onSuccess) {
    // By a clock that is behind they would have agreed to the old terms, and be asked again and again.
    const Date changed = momentOfTerms(config->termsAndConditionsLastChanged()).value_or(Date());
    // The later of the two moments wins. If the terms changed at 1000 and the clock says 940, 1001
    // is sent; if it says 1500, 1500 is sent.
    const Date agreed = std::max(Date::now(), changed + 1);
    agreement.start([=, this]() -> Async<> {
        // Created before the wait, so that it stands for the player who tapped and not for whoever
        // is there when the answer arrives.
        const PlayersVisit visit;
        // An answer of false counts as a failure, too. The throw skips the refresh and onSuccess,
        // so the pop-up stays open and shows the banner.
        if (!co_await api->mutation(UpdateTosAcceptTimestampMutation{user->userId(), agreed}))
            throw APIError::noData();
        visit.requireStillHere();  // the next player is asked themselves
        user->refresh();           // the next flow that opens goes by their record
        onSuccess();
    });
}

static View popup(const Binding<bool>& checked, bool loading, const std::optional<std::string>& problem,
                  const Action& agree) {
    View question = hstack(
        {.alignment = VerticalAlignment::top, .spacing = 12},
        {CheckBoxView{.checked = checked}.frame(18, 18),
         text("By checking this box, you are confirming that you have read, understood and "
              "agree to the updated ") +
             link(localized("Terms of Service"), "https://" + settings().termsOfServiceUrl) + text("."),
         spacer(0)});
    // The spinner takes the button's place while a request is under way, so a second tap can't
    // start another one.
    View answer =
        loading ? View(LoadingPlus{})
                : button("CONTINUE", agree).buttonStyle(CorvaneButtonStyle::primaryBold).disabled(!checked());
    return vstack(
               {.spacing = 0},
               {
                   text("TERMS & CONDITIONS").font(CorvaneFont::h7).textAlignment(TextAlignment::center),
                   text("We have updated our Terms & Conditions...")
                       .font(CorvaneFont::h2)
                       .textAlignment(TextAlignment::center)
                       .padding(Edge::vertical, 25),
                   text("We wanted to give you a heads up that we have updated our terms and conditions to "
                        "reflect the latest changes in this feature:")
                       .font(CorvaneFont::h4)
                       .frame({.maxWidth = infinity, .alignment = Alignment::leading})
                       .padding(Edge::bottom, 15),
                   question.padding(Edge::bottom, 25),
                   problem ? ErrorBannerView{.text = *problem}.padding(Edge::bottom, 25) : View(),
                   answer,
                   SignOutButton{}.padding(Edge::top, 25),
               })
        .textAlignment(TextAlignment::leading)
        .padding(Edge::top, 25);
}

View TermsAndConditionsPopup::body(Context& context) const {
    auto model = context.owned<TermsAndConditionsPopupViewModel>();
    // The flag is cleared only in the success action, so the pop-up outlasts a failed attempt.
    return popup(model->isChecked, model->isLoading(), model->agreement.errorMessage(),
                 [=, this] { model->agreeToTos([this] { isTermsAndConditionsUpdated = false; }); });
}

// Constant bindings hold each state still: a tap on the check box changes nothing here.
static View preview(bool checked, bool loading, const std::optional<std::string>& problem = {}) {
    return previewScreen({
        OverlayPopupView{.style = OverlayPopupStyle::legacy,
                         .content = popup(Binding<bool>::constant(checked), loading, problem, [] {}),
                         .isPresented = Binding<bool>::constant(true)},
        TermsAndConditionsText{
            .mainText = "By tapping Continue I acknowledge that I have read and agree to the ",
            .termsTitle = "Terms & Conditions",
            .termsLink = "https://example.com/terms",
            .privacyPolicyTitle = "Privacy Policy",
            .privacyPolicyLink = "https://example.com/privacy"},
    });
}
static const Preview terms("Terms", [] { return preview(false, false); });
static const Preview acceptedTerms("Terms, accepted", [] { return preview(true, false); });
static const Preview termsOnTheirWay("Terms, on their way", [] { return preview(true, true); });
static const Preview lostTerms("Terms, not saved", [] {
    return preview(true, false, "Your answer couldn't be saved. Please try again.");
});

}  // namespace corvane
