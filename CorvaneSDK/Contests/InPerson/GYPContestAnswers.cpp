/*
 * Draws the row of answers to an invitation and the popups that follow from them. The buttons
 * carry out little themselves: accepting and passing set a field in GYPContestAnswersViewModel,
 * and the sheet or popup attached in body() opens on that field. Only after the question is
 * confirmed does declineMatchup() run, and its progress and failure come back through the model's
 * declining, which drives the loading cover and the error popup.
 */
#include "CorvaneSDK/Contests/InPerson/GYPContestAnswers.hpp"

#include "CorvaneSDK/Contests/InPerson/GYPContestAnswersViewModel.hpp"
#include "CorvaneSDK/Core/Components/Matchups/AcceptContestSheet.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestCardPieces.hpp"
#include "CorvaneSDK/Core/Components/Matchups/GYPState.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<GYPContestAnswersViewModel>;
using Role = CorvaneColor;

// The tap accepts nothing yet. It puts the contest into showContestToAccept, which
// AcceptContestOnCard below is bound to.
View acceptButton(const Model& model, const GamesMatchup& contest) {
    const View title = text(model->acceptButtonTitle(contest))
                           .font(CorvaneFont::h6)
                           .lineLimit(1)
                           .minimumScale(0.7)
                           .padding(Edge::horizontal, 10);
    return button(title.apply(onBottomPanel, Role::corvanePrimary, Role::onCorvanePrimary),
                  [=] { model->showContestToAccept = MatchupType(contest); })
        .accessibilityIdentifier("accept matchup button");
}

// Asks first: the invitation is declined by the popup's primary action, not by this tap.
View passButton(const Model& model) {
    return button(image("icon_rej")
                      .resizable()
                      .frame(25, 25)
                      .apply(onBottomPanel, Role::corvaneSecondary, Role::onCorvaneSecondary),
                  [=] { model->showDeclinePopup = true; })
        .frame({.width = 60})
        .accessibilityLabel("Pass");
}

// Another one against the same people.
View similarButton(const Model& model, const GamesMatchup& contest,
                   const std::shared_ptr<NavigationStack>& stack) {
    // The line break is set by hand so that both words fit the fixed width of 100.
    const View title = text("CREATE\nSIMILAR").font(CorvaneFont::h7).textAlignment(TextAlignment::center);
    return button(title.apply(onBottomPanel, Role::corvaneSecondary, Role::onCorvaneSecondary),
                  [=] {
                      model->trackEvent("GYPCreateSimilarContestPressed", contest);
                      // The new contest starts from a GYPState made of this one, on the stack that
                      // the card stands in.
                      stack->present(Screen::gypCreateContest(platform::make<GYPState>(contest)));
                  })
        .frame({.width = 100});
}

}  // namespace

View GYPContestAnswers::body(Context& context) const {
    // The closures below copy this shared pointer, so the model is still there when a button is
    // tapped after body() has returned.
    const auto model = context.owned<GYPContestAnswersViewModel>();
    const auto stack = context.environment<NavigationStack>();
    // An unset showDeclineButton counts as false. The flag picks the button beside ACCEPT: true
    // puts Pass before it, false puts CREATE SIMILAR after it, so the two never stand together.
    const bool canDecline = contest.showDeclineButton.value_or(false);
    // The loading cover follows declining.isLoading() and its setter does nothing, so it can't be
    // closed from the outside while the request runs; it goes away when loading ends.
    return hstack({.spacing = 0},
                  {
                      canDecline ? passButton(model) : View(),
                      acceptButton(model, contest),
                      canDecline ? View() : similarButton(model, contest, stack),
                  })
        .apply(AcceptContestOnCard{.contest = model->showContestToAccept,
                                   .isAccepted = model->showMatchupAccepted})
        .apply(OverlayPopup{{.style = OverlayPopupStyle::legacy,
                             .title = "Are you sure you want to pass on this matchup?",
                             .primaryActionTitle = "YES, I'M SURE",
                             .primaryAction = [=, this] { model->declineMatchup(contest, declined); },
                             .secondaryActionTitle = "CANCEL",
                             .secondaryAction = [] {},
                             .isPresented = model->showDeclinePopup}})
        .apply(FailurePopup{
            .style = OverlayPopupStyle::legacy, .title = "Error", .problem = model->declining.errorMessage})
        .apply(CorvaneFullScreenCover{
            .isPresented = {[=] { return model->declining.isLoading(); }, [](bool) {}},
            .backgroundStyle = Color::clear,
            .allowTapToDismiss = false,
            .content = [] {
                // The empty view is there only to carry the loading popup; the cover behind it is
                // clear, so the card stays visible.
                return View().apply(loadingOverlayPopup, std::string("Declining matchup..."));
            }});
}

}  // namespace corvane
