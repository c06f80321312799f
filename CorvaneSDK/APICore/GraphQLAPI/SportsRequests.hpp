#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/CorvaneReward.hpp"
#include "CorvaneSDK/Core/Models/SportsSides.hpp"
#include "GeneratedAPI/CancelPvPMatchupMutation.hpp"
#include "GeneratedAPI/CancelTvTMatchupMutation.hpp"
#include "GeneratedAPI/GetRecommendedPlayersQuery.hpp"
#include "GeneratedAPI/GetRecommendedTeamsQuery.hpp"
#include "GeneratedAPI/SYWCreatePlayerVsPlayerMatchupMutation.hpp"
#include "GeneratedAPI/SYWCreateTeamVsTeamMatchupMutation.hpp"
#include "GeneratedAPI/TeamVTeamMetricsQuery.hpp"
#include "Platform/Device/Location.hpp"

// What the SDK asks about professional sports, and how the answers read. A list that the backend doesn't have
// is none; one in which nothing can be used is empty.
namespace corvane {

struct RecommendedPlayersFilter {
    std::vector<Sport> sports;
    int64_t limit;
    std::optional<std::string> metricId = {};
    std::optional<std::string> playerToCompareId = {};
    std::optional<std::string> roundName = {};
    std::optional<std::string> scheduleId = {};
    std::optional<std::string> searchText = {};
    GraphSchema::RecommendedPlayersSortPriorityOrder sortPriorityOrder =
        GraphSchema::RecommendedPlayersSortPriorityOrder::allGames;
    std::optional<std::string> teamId = {};
};
GraphSchema::GetRecommendedPlayersQuery recommendedPlayersQuery(const RecommendedPlayersFilter& filter);

// With the ranking that they have among the recommended ones.
std::optional<std::vector<Player>> recommendedPlayers(
    const GraphSchema::GetRecommendedPlayersQuery::Data& data);

// All that can be played on, each with its next games, in the order in which players see them.
Async<std::vector<Sport>> fetchActiveSports(std::shared_ptr<GraphQLAPI> api, std::string tenantId);

// Each team as the game that it plays.
std::optional<std::vector<Schedule>> recommendedTeams(
    const GraphSchema::GetRecommendedTeamsQuery::Data& data);

// The ids of what teams of a sport can be measured by.
std::vector<std::string> teamMetrics(const GraphSchema::TeamVTeamMetricsQuery::Data& data);

// --- Matchups on them ---

// Both give the new matchup's id. The other side gets the opposite spread, and nobody finds the matchup by themselves.
struct SYWCreatePlayerVsPlayerMatchupMutation {
    PlayerVsPlayerDTO sides;
    Decimal ownerSpread;
    CorvaneReward reward;
    Coordinate place;
    std::string geoPacket;

    GraphSchema::SYWCreatePlayerVsPlayerMatchupMutation operation() const;
    std::string result(const GraphSchema::SYWCreatePlayerVsPlayerMatchupMutation::Data& data) const;
};
struct SYWCreateTeamVsTeamMatchupMutation {
    TeamVsTeamDTO sides;
    std::string metricId;
    Decimal ownerSpread;
    CorvaneReward reward;
    Coordinate place;
    std::string geoPacket;

    GraphSchema::SYWCreateTeamVsTeamMatchupMutation operation() const;
    std::string result(const GraphSchema::SYWCreateTeamVsTeamMatchupMutation::Data& data) const;
};

// Takes a matchup back that nobody has accepted; one on players or, with another mutation, on teams. Whether it's gone.
template <class Mutation>
struct CancelSportsMatchup {
    std::string matchupId;

    Mutation operation() const { return {.params = {.matchupId = matchupId}}; }
    bool result(const typename Mutation::Data& data) const;
};
using CancelPvPMatchupMutation = CancelSportsMatchup<GraphSchema::CancelPvPMatchupMutation>;
using CancelTvTMatchupMutation = CancelSportsMatchup<GraphSchema::CancelTvTMatchupMutation>;

}  // namespace corvane
