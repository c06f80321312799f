/*
 * Picks the card that suits a matchup: tournament, games or sports. The type is tested first, then
 * the player's own side, and whatever remains is drawn as a sports matchup.
 */
#include "CorvaneSDK/Core/Components/Matchups/MatchupCard.hpp"

#include "CorvaneSDK/Core/Components/Matchups/AcceptContestSheet.hpp"
#include "CorvaneSDK/Core/Components/Matchups/GYPMatchupCard.hpp"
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
        // A tournament without details has nothing to show, so its place in the list stays empty
        // instead of falling through to the sports card.
        if (!matchup->tournamentDetails) return {};
        return button(TournamentCard{.tournament = *matchup->tournamentDetails}, open);
    }
    if (side && side->recreationalGameDetails)
        return button(GYPMatchupCard{.matchup = *matchup, .cornerRadius = 20}, open);

    const auto accepting = context.environment<ContestToAccept>().chosen;
    const auto accept = [=, matchup = matchup] {
        // Without a ContestToAccept to write into, accepting leads to the details. The cast makes
        // both branches void.
        accepting ? void(*accepting = MatchupType(*matchup)) : open();
    };
    return SportsMatchupCard{.matchup = matchup, .accept = accept}
        .clipShape(roundedRectangle(8))
        .contentShape()
        .onTap(open);
}

}  // namespace corvane
