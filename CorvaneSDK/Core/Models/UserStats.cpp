/*
 * Picks the signed-in player's side of a contest by looking for them among the users of both
 * teams.
 */
#include "CorvaneSDK/Core/Models/UserStats.hpp"

#include <algorithm>

namespace corvane {

CorvaneUserTeam UserStatsContestV4::currentUserTeam() const {
    const auto holdsUser = [](const CorvaneUserTeam& team) {
        return std::ranges::find(team.users, CorvaneUser::current()) != team.users.end();
    };
    // The opponent's team needs both conditions, so a player found in both teams gets the owner's.
    return !holdsUser(ownerTeam) && holdsUser(opponentTeam) ? opponentTeam : ownerTeam;
}

}  // namespace corvane
