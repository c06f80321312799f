/*
 * Builds the cards of contests that still await something from the player: an answer, more
 * invitations or results. Both cards wrap GYPContestCard, choose its bottom strip from the
 * player's part in the contest and pass the result through answering(). Buttons do little
 * themselves: they set flags on the view model, and the sheets, popups and covers attached by
 * answering() appear in response. The strip and answering() therefore have to be given the same
 * model, or a tap would bring up nothing.
 */
#include "CorvaneSDK/Core/Components/Matchups/GYPOpenContestCards.hpp"

#include "CorvaneSDK/Core/Components/Matchups/AcceptContestSheet.hpp"
#include "CorvaneSDK/Core/Components/Matchups/GYPOpenContestCardViewModel.hpp"
#include "CorvaneSDK/Core/Components/Matchups/GYPState.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Sharing/GYPTeamUpShareView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<GYPOpenContestCardViewModel>;
using Role = CorvaneColor;

// Padding and frame come before the background, so that the ground colour fills the full width and
// height of the button and not just the area behind the words.
View stripButton(const View& label, const Role& ground, const Role& ink, const Action& action) {
    return button(label.font(CorvaneFont::h6)
                      .textAlignment(TextAlignment::center)
                      .padding(Edge::horizontal, 10)
                      .frame({.maxWidth = infinity, .minHeight = 45})
                      .foregroundColor(ink)
                      .background(ground),
                  action);
}

View acceptButton(const Model& model, const GamesMatchup& contest) {
    return stripButton(text(model->acceptButtonTitle(contest)).lineLimit(1).minimumScale(0.7),
                       Role::corvanePrimary, Role::onCorvanePrimary,
                       [=] { model->showContestToAccept = MatchupType(contest); })
        .accessibilityIdentifier("accept matchup button");
}

// Declines nothing yet. It raises the question in answering(), and the matchup is declined when
// the player confirms there.
View passButton(const Model& model) {
    return button(
               image("icon_rej").resizable().frame(25, 25).frame(60, 45).background(Role::corvaneSecondary),
               [=] { model->showDeclinePopup = true; })
        .accessibilityLabel("Pass");
}

// Another one against the same people.
View similarButton(const Model& model, const GamesMatchup& contest,
                   const std::shared_ptr<NavigationStack>& stack) {
    return stripButton(text("CREATE\nSIMILAR"), Role::corvaneSecondary, Role::onCorvaneSecondary,
                       [=] {
                           model->trackEvent("GYPCreateSimilarContestPressed", contest);
                           // The new state is made from this contest, so it starts with the same
                           // game, the player's former stake and the other players to share to.
                           stack->present(Screen::gypCreateContest(platform::make<GYPState>(contest)));
                       })
        .frame({.maxWidth = 100});
}

View answers(const Model& model, const GamesMatchup& contest, const std::shared_ptr<NavigationStack>& stack) {
    // An unset flag counts as false. The strip has two buttons either way: pass and accept when
    // declining is offered, otherwise accept and create similar.
    const bool canDecline = contest.showDeclineButton.value_or(false);
    return hstack({.spacing = 0}, {
                                      canDecline ? passButton(model) : View(),
                                      acceptButton(model, contest),
                                      canDecline ? View() : similarButton(model, contest, stack),
                                  });
}

View status(const GamesMatchup& contest) {
    // One state alone reads as waiting; any other that reaches this strip asks for results.
    const bool isWaiting = contest.currentUserState() == GamesMatchupUserState::awaitingOpponentResults;
    // The amount is optional. Without it the strip shows just the words on the left.
    const auto stake = contest.currentUserWagerAmount();
    return hstack(
               {
                   text(isWaiting ? "WAITING FOR OPPONENT" : "ENTER RESULTS").font(CorvaneFont::h6),
                   spacer(),
                   stake ? View(text(localized("%@ MATCHUP", {formattedMoney(*stake)})).font(CorvaneFont::h7))
                         : View(),
               })
        .lineLimit(1)
        .minimumScale(0.7)
        .padding(Edge::horizontal, 16)
        .frame({.minHeight = 45})
        .foregroundColor(Role::onCorvaneSecondary)
        .background(Role::corvaneSecondary);
}

// With what the answers bring up.
View answering(const View& card, const Model& model, const GamesMatchup& contest, const Action& declined) {
    // The steps of declining follow one another through the model: the question calls
    // declineMatchup(), the cover stands while declining is loading, and a failure shows up as an
    // errorMessage, which opens the second popup. The declined action is handed on to
    // declineMatchup(), so each card decides what follows.
    return card
        .apply(AcceptContestOnCard{.contest = model->showContestToAccept,
                                   .isAccepted = model->showMatchupAccepted})
        .apply(OverlayPopup{{.style = OverlayPopupStyle::legacy,
                             .title = "Are you sure you want to pass on this matchup?",
                             .primaryActionTitle = "YES, I'M SURE",
                             .primaryAction = [=] { model->declineMatchup(contest, declined); },
                             .secondaryActionTitle = "CANCEL",
                             .secondaryAction = [] {},
                             .isPresented = model->showDeclinePopup}})
        .apply(OverlayPopup{{.style = OverlayPopupStyle::legacy,
                             .title = model->declining.errorMessage().value_or(""),
                             .primaryActionTitle = "OK",
                             .primaryAction = [] {},
                             .isPresented = isPresent(model->declining.errorMessage)}})
        .apply(CorvaneFullScreenCover{
            .isPresented = {[=] { return model->declining.isLoading(); }, [](bool) {}},
            .backgroundStyle = Color::clear,
            .allowTapToDismiss = false,
            .content = [] {
                // An empty view carries the overlay, because the cover needs content and the clear
                // background leaves the card visible behind it.
                return View().apply(loadingOverlayPopup, std::string("Declining matchup..."));
            }});
}

}  // namespace

// A participant can invite more people from here; anybody else gets the buttons to answer with.
// What answering() adds is attached in both cases, but the invite button sets none of its flags,
// just showInvitation for the cover below.
View GYPPendingContestCard::body(Context& context) const {
    // The flags have to outlast a single call of body(), since a tap sets them and a later drawing
    // shows what they bring up. That is why the model is taken from the context and not made here
    // as a local.
    const auto model = context.owned<GYPOpenContestCardViewModel>();
    const auto stack = context.environment<NavigationStack>();
    const View invite = stripButton(text("SEND MORE INVITES"), Role::corvanePrimary, Role::onCorvanePrimary,
                                    [=] { model->showInvitation = true; });
    return GYPContestCard{.contest = contest,
                          .strip = contest.isCurrentUserInMatchup() ? invite : answers(model, contest, stack),
                          .cornerRadius = cornerRadius}
        .apply(answering, model, contest, [] {})
        .apply(CorvaneFullScreenCover{.isPresented = model->showInvitation, .content = [=, this] {
                                          return GYPTeamUpShareView{.contest = contest};
                                      }});
}

// An upcoming contest can still hold an open invitation to a team. Then the answers replace the
// status strip, and joining or passing works as on the pending card. Unlike there, declining leads
// back to the root of the navigation stack.
View GYPUpcomingContestCard::body(Context& context) const {
    const auto model = context.owned<GYPOpenContestCardViewModel>();
    const auto stack = context.environment<NavigationStack>();
    return GYPContestCard{
        .contest = contest,
        .strip = contest.canJoinInvitedTeam() ? answers(model, contest, stack) : status(contest),
        .tapEvent = "GYPAcceptedUpcomingContestsViewContestPressed",
        .cornerRadius = cornerRadius}
        .apply(answering, model, contest, [stack] { stack->popToRoot(); });
}

}  // namespace corvane
