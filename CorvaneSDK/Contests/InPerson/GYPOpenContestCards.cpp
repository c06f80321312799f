/*
 * Builds the two cards for games without a result, both around GYPContestCard and differing in the
 * strip they hand it. A pending game offers more invites to those in it and answers to the rest.
 * An upcoming one offers answers to whoever can still join an invited team, and otherwise shows
 * the state of the game and the stake.
 */
#include "CorvaneSDK/Contests/InPerson/GYPOpenContestCards.hpp"

#include "CorvaneSDK/Contests/InPerson/GYPContestAnswers.hpp"
#include "CorvaneSDK/Contests/InPerson/GYPContestCard.hpp"
#include "CorvaneSDK/Contests/InPerson/GYPTeamUpShareView.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestCardPieces.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

using Role = CorvaneColor;

// Any state but awaitingOpponentResults reads as a call to enter results. Without a stake an empty
// view takes the summary's place.
static View status(const GamesMatchup& contest) {
    const bool isWaiting = contest.currentUserState() == GamesMatchupUserState::awaitingOpponentResults;
    const auto stake = contest.currentUserWagerAmount();
    const View summary =
        stake
            ? View(ContestCardAtStakeSummary{.atStake = *stake, .foregroundColor = Role::onCorvaneSecondary})
            : View();
    return hstack({
                      text(isWaiting ? "WAITING FOR OPPONENT" : "ENTER RESULTS").font(CorvaneFont::h6),
                      spacer(),
                      summary,
                  })
        .lineLimit(1)
        .minimumScale(0.7)
        .padding(Edge::horizontal, 16)
        .apply(onBottomPanel, Role::corvaneSecondary, Role::onCorvaneSecondary);
}

View GYPPendingContestCard::body(Context& context) const {
    // The button sets this flag and the cover at the end reads it, so both must hold the same
    // state.
    const auto invites = context.state(false);
    const View inviteMore = button(text("SEND MORE INVITES")
                                       .font(CorvaneFont::h6)
                                       .apply(onBottomPanel, Role::corvanePrimary, Role::onCorvanePrimary),
                                   [=] { invites = true; });
    return GYPContestCard{
        .contest = contest,
        .strip = contest.isCurrentUserInMatchup() ? inviteMore : GYPContestAnswers{.contest = contest},
        .cornerRadius = cornerRadius}
        .apply(CorvaneFullScreenCover{.isPresented = invites,
                                      .content = [this] { return GYPTeamUpShareView{.contest = contest}; }});
}

View GYPUpcomingContestCard::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    // Declining here also takes the player back to the root of the stack, which the pending card
    // does not ask for.
    const GYPContestAnswers answers{.contest = contest, .declined = [stack] { stack->popToRoot(); }};
    // The check for an open invitation comes first, so someone who can still join is not asked for
    // results.
    return GYPContestCard{.contest = contest,
                          .strip = contest.canJoinInvitedTeam() ? View(answers) : status(contest),
                          .tapEvent = "GYPAcceptedUpcomingContestsViewContestPressed",
                          .cornerRadius = cornerRadius};
}

}  // namespace corvane
