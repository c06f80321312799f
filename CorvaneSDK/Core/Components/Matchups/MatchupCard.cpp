#include "CorvaneSDK/Core/Components/Matchups/MatchupCard.hpp"

#include "CorvaneSDK/Core/Components/Matchups/AcceptContestSheet.hpp"
#include "CorvaneSDK/Core/Components/Matchups/GYPCompletedContestCard.hpp"
#include "CorvaneSDK/Core/Components/Matchups/GYPMatchupCard.hpp"
#include "CorvaneSDK/Core/Components/Matchups/GYPOpenContestCards.hpp"
#include "CorvaneSDK/Core/Components/Matchups/SportsMatchupCard.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Tournaments/TournamentCard.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View MatchupCard::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    const auto open = [=, matchup = matchup] { openDetails(*matchup, stack); };
    const auto side = matchup->currentUserGroup();
    if (matchup->type == CorvaneMatchupType::tournament) {
        if (!matchup->tournamentDetails) return {};
        return button(TournamentCard{.tournament = *matchup->tournamentDetails}, open);
    }
    if (side && side->recreationalGameDetails)
        return button(GYPMatchupCard{.matchup = *matchup, .cornerRadius = 20}, open);

    const auto accepting = context.state(std::optional<MatchupType>());
    const auto isAccepted = context.state(false);
    const auto accept = [=, matchup = matchup] { accepting = MatchupType(*matchup); };
    return SportsMatchupCard{.matchup = matchup, .accept = accept}
        .clipShape(roundedRectangle(8))
        .contentShape()
        .onTap(open)
        .apply(AcceptContestOnCard{.contest = accepting, .isAccepted = isAccepted});
}

static View card(const MatchupType& contest) {
    using enum GamesMatchup::Status;
    if (const auto matchup = contest.matchup()) return MatchupCard{.matchup = matchup};
    const GamesMatchup& game = *contest.games();
    if (game.status == open) return GYPPendingContestCard{.contest = game};
    if (game.status == confirmed || game.status == pendingOutcomes)
        return GYPUpcomingContestCard{.contest = game};
    return GYPCompletedContestCard{.contest = game};
}

// The shadow is that of a plain shape: the card's own would be worked out anew at each step of a scrolled list.
View ContestCard::body(Context&) const {
    const bool isGameCard = contest.matchup() && contest.isRecreationalGame();
    View ground = roundedRectangle(isGameCard ? 20 : 8).fill(CorvaneColor::surface);
    return card(contest).background(
        ground.shadow({.color = Color::black.opacity(0.35), .radius = 8, .offset = {0, 4}}));
}

}  // namespace corvane
