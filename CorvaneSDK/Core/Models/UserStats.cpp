#include "CorvaneSDK/Core/Models/UserStats.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

const CorvaneUserTeam& UserStatsContestV4::currentUserTeam() const {
    const CorvaneUser user = container().resolve<UserService>()->currentUser.value();
    const auto holdsUser = [&](const CorvaneUserTeam& team) {
        return std::ranges::find(team.users, user) != team.users.end();
    };
    return !holdsUser(ownerTeam) && holdsUser(opponentTeam) ? opponentTeam : ownerTeam;
}

}  // namespace corvane
