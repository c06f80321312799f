/*
 * Builds the questions about sports, players and teams and turns the answers into models, then
 * does the same for matchups on them. The recommendation readers skip entries without a usable
 * model but keep a missing list apart from an empty one. fetchActiveSports is the only function
 * that calls the backend itself; the others work on data that somebody else has fetched. Creating
 * a matchup runs through one shared template, into which the player and team versions pass their
 * two sides.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/SportsRequests.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "GeneratedAPI/ActiveSportsAndSchedulesByTenantQuery.hpp"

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
    // Tells a list that the backend doesn't have from one whose entries were all unusable, which
    // comes out as an empty vector.
    if (!items) return std::nullopt;
    std::vector<Player> players;
    for (const auto& item : present(items)) {
        if (auto player = model<Player>(item.player())) {
            // The ranking comes from the recommendation and not from the player inside it, so it
            // has to be set after the conversion.
            player->ranking = item.alteredRanking();
            players.push_back(std::move(*player));
        }
    }
    return players;
}

// Both parameters are taken by value because the coroutine is suspended at co_await; references
// could outlive what the caller passed in.
Async<std::vector<Sport>> fetchActiveSports(std::shared_ptr<GraphQLAPI> api, std::string tenantId) {
    const auto data = co_await api->fetch(
        GraphSchema::ActiveSportsAndSchedulesByTenantQuery{.tenantId = std::move(tenantId)});
    std::vector<Sport> sports;
    for (const auto& row : data.sportsByTenant()) {
        const auto found = row.sport();
        std::vector<Schedule> games;
        for (const auto& game : found.schedules()) games.push_back(Schedule::from(game));
        sports.push_back(Sport::from(found));
        // Set after Sport::from, so these games replace whatever schedules the conversion may have
        // filled in.
        sports.back().schedules = std::move(games);
    }
    // Lowest priority number first. Being stable, the sort keeps the backend's order among equals:
    // priorities 2, 1, 1 become the second, third and first sport.
    std::ranges::stable_sort(sports, {}, &Sport::priority);
    co_return sports;
}

std::optional<std::vector<Schedule>> recommendedTeams(
    const GraphSchema::GetRecommendedTeamsQuery::Data& data) {
    const auto items = data.getRecommendedTeams();
    if (!items) return std::nullopt;
    std::vector<Schedule> schedules;
    // An entry whose schedule gives no model is left out, so the result can be shorter than the
    // answer.
    for (const auto& item : present(items))
        if (auto schedule = model<Schedule>(item.schedule())) schedules.push_back(std::move(*schedule));
    return schedules;
}

std::vector<std::string> teamMetrics(const GraphSchema::TeamVTeamMetricsQuery::Data& data) {
    std::vector<std::string> ids;
    for (const auto& metric : data.contestMetrics()) ids.push_back(metric.id());
    return ids;
}

// What is sent is the same for players and teams, but for what a side is.
template <class Mutation, class Side>
static Mutation creation(const auto& request, const Side& own, const Side& other) {
    // A new matchup always starts out private. The reward is fixed to a tenant reward, and both
    // sides come in ready made from the caller.
    return {.params = {
                .geoPacket = request.geoPacket,
                .isPublic = false,
                .latitude = request.place.latitude,
                .longitude = request.place.longitude,
                .opponentSide = other,
                .ownerSide = own,
                .ownerTenantReward = request.reward.tenantRewardInput(),
                .rewardType = GraphSchema::RewardTypeEnum::tenantReward,
            }};
}

GraphSchema::SYWCreatePlayerVsPlayerMatchupMutation SYWCreatePlayerVsPlayerMatchupMutation::operation()
    const {
    // Both players are measured by the same metric, so only the player and the spread differ
    // between the sides.
    auto side = [this](const Player& player, const Decimal& spread) {
        return GraphSchema::MatchupProfessionalPlayerInput{
            .metricId = sides.metric.id, .playerId = player.id, .spread = spread};
    };
    // The spreads mirror each other: an owner spread of 3.5 gives the opponent -3.5.
    return creation<GraphSchema::SYWCreatePlayerVsPlayerMatchupMutation>(
        *this, side(sides.ownerPlayer, ownerSpread), side(sides.opponentPlayer, -ownerSpread));
}
std::string SYWCreatePlayerVsPlayerMatchupMutation::result(
    const GraphSchema::SYWCreatePlayerVsPlayerMatchupMutation::Data& data) const {
    return data.createMatchup_ProfessionalPlayerStat().matchupId();
}

GraphSchema::SYWCreateTeamVsTeamMatchupMutation SYWCreateTeamVsTeamMatchupMutation::operation() const {
    // Both teams belong to the one schedule in sides, and the metric is a member of the request
    // itself, not of sides as it is for players.
    auto side = [this](const Team& team, const Decimal& spread) {
        return GraphSchema::MatchupProfessionalTeamInput{
            .metricId = metricId, .scheduleId = sides.schedule.id, .spread = spread, .teamId = team.id};
    };
    return creation<GraphSchema::SYWCreateTeamVsTeamMatchupMutation>(
        *this, side(sides.ownerTeam, ownerSpread), side(sides.opponentTeam, -ownerSpread));
}
std::string SYWCreateTeamVsTeamMatchupMutation::result(
    const GraphSchema::SYWCreateTeamVsTeamMatchupMutation::Data& data) const {
    return data.createMatchup_ProfessionalTeamStat().matchupId();
}

// The name of the answer's field differs for each mutation, so the template only declares result()
// and each mutation gets its own version. A further mutation without one would compile but not
// link.
template <>
bool CancelPvPMatchupMutation::result(const GraphSchema::CancelPvPMatchupMutation::Data& data) const {
    return data.cancelMatchup_ProfessionalPlayerStat().success();
}
template <>
bool CancelTvTMatchupMutation::result(const GraphSchema::CancelTvTMatchupMutation::Data& data) const {
    return data.cancelMatchup_ProfessionalTeamStat().success();
}

}  // namespace corvane
