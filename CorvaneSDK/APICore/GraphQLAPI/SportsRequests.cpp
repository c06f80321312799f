#include "CorvaneSDK/APICore/GraphQLAPI/SportsRequests.hpp"

#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"

namespace corvane {

GraphSchema::GetRecommendedPlayersQuery recommendedPlayersQuery(const RecommendedPlayersFilter& filter) {
    return {.params = {
                .allowedSportIds =
                    mapped(filter.sports, [](const Sport& sport) { return std::optional(sport.id); }),
                .limit = filter.limit,
                .metricId = orNull(filter.metricId),
                .playerToCompareId = orNull(filter.playerToCompareId),
                .roundName = orNull(filter.roundName),
                .scheduleId = orNull(filter.scheduleId),
                .searchText = orNull(filter.searchText),
                .sortPriorityOrder = filter.sortPriorityOrder,
                .teamId = orNull(filter.teamId),
            }};
}

std::optional<std::vector<Player>> recommendedPlayers(
    const GraphSchema::GetRecommendedPlayersQuery::Data& data) {
    const auto items = data.getRecommendedPlayers();
    if (!items) return std::nullopt;
    std::vector<Player> players;
    for (const auto& item : present(items)) {
        if (auto player = model<Player>(item.player())) {
            player->ranking = item.alteredRanking();
            players.push_back(std::move(*player));
        }
    }
    return players;
}

std::vector<Sport> activeSports(const GraphSchema::ActiveSportsAndSchedulesByTenantQuery::Data& data) {
    std::vector<Sport> sports;
    for (const auto& row : data.sportsByTenant()) {
        const auto found = row.sport();
        std::vector<Schedule> games;
        for (const auto& game : found.schedules()) games.push_back(Schedule::from(game));
        sports.push_back(Sport::from(found));
        sports.back().schedules = std::move(games);
    }
    return sports;
}

std::optional<std::vector<Schedule>> recommendedTeams(
    const GraphSchema::GetRecommendedTeamsQuery::Data& data) {
    const auto items = data.getRecommendedTeams();
    if (!items) return std::nullopt;
    std::vector<Schedule> schedules;
    for (const auto& item : present(items))
        if (auto schedule = model<Schedule>(item.schedule())) schedules.push_back(std::move(*schedule));
    return schedules;
}

template <>
bool CancelPvPMatchup::result(const GraphSchema::CancelPvPMatchupMutation::Data& data) const {
    return data.cancelMatchup_ProfessionalPlayerStat().success();
}
template <>
bool CancelTvTMatchup::result(const GraphSchema::CancelTvTMatchupMutation::Data& data) const {
    return data.cancelMatchup_ProfessionalTeamStat().success();
}

}  // namespace corvane
