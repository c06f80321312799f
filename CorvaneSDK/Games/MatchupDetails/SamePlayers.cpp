/*
 * Tells whether a matchup's players or their sides differ from what the user saw, by comparing
 * sorted maps from user id to group id, so order doesn't matter.
 */
#include "CorvaneSDK/Games/MatchupDetails/SamePlayers.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"

namespace corvane {

std::map<std::string, std::string> places(const std::vector<CorvaneMatchupGroup>& groups) {
    std::map<std::string, std::string> places;
    for (const auto& group : groups)
        for (const auto& participant : group.participants) places[participant.user.id] = group.id;
    return places;
}

ChangedMeanwhile playersHaveChanged() {
    return ChangedMeanwhile("The players have");
}

Async<> requireSamePlayers(CorvaneMatchup seen, Published<std::optional<CorvaneMatchup>>& shown,
                           std::shared_ptr<GraphQLAPI> api) {
    // The coroutine suspends here, so the caller must keep shown alive until it ends; seen is its
    // own copy.
    const auto latest = co_await fetchMatchup(api, seen.id, CorvaneUser::current().id);
    // A matchup that isn't found passes as unchanged.
    if (!latest || places(latest->participantGroups) == places(seen.participantGroups)) co_return;
    shown = latest;
    throw playersHaveChanged();
}

}  // namespace corvane
