#pragma once

#include "CorvaneSDK/Core/Models/UserStats.hpp"
#include "GeneratedAPI/FriendStatsV3Query.hpp"
#include "GeneratedAPI/UserGamesStatsQuery.hpp"
#include "GeneratedAPI/UserOpponentStatsQuery.hpp"
#include "GeneratedAPI/UserPlayerStatsQuery.hpp"
#include "GeneratedAPI/UserStatsV4Query.hpp"

// How the answers about statistics read. A list that the backend doesn't have is none; one without entries is
// empty.
namespace corvane {

UserStatsV4 userStatsV4(const GraphSchema::UserStatsV4Query::Data& data);
std::optional<std::vector<UserStatsGame>> userGamesStats(const GraphSchema::UserGamesStatsQuery::Data& data);
std::optional<std::vector<UserStatsPlayer>> userPlayerStats(
    const GraphSchema::UserPlayerStatsQuery::Data& data);
std::optional<std::vector<UserStatsOpponent>> userOpponentStats(
    const GraphSchema::UserOpponentStatsQuery::Data& data);
std::optional<HeadToHeadStatsV3> friendStatsV3(const GraphSchema::FriendStatsV3Query::Data& data);

}  // namespace corvane
