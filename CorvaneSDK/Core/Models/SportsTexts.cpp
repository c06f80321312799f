/*
 * Turns players, games and figures into short texts for display. Both public forms of gameSummary
 * lead to one that takes a pointer to a team, where null means that the side isn't known. The
 * projection texts ask perInterval for the projected figure, then for the season average, and end
 * in dashes when both come back empty.
 */
#include "CorvaneSDK/Core/Models/SportsTexts.hpp"

#include <algorithm>

#include "Platform/Values/Text.hpp"

namespace corvane {

std::string shortName(const Player& player) {
    return std::string(firstCharacters(player.firstName, 1)) + ". " + player.lastName;
}

static std::string gameSummary(const Schedule& schedule, const Team* team) {
    // With any status but notStarted the side no longer matters, and a missing description gives
    // an empty text.
    if (schedule.status != Schedule::Status::notStarted) return schedule.statusDescription.value_or("");
    std::string start = schedule.startTimeText();
    if (!team || !schedule.homeTeam || !schedule.awayTeam) return start;
    // A team that isn't the home team by id counts as the visitor.
    bool atHome = team->id == schedule.homeTeam->id;
    return start +
           (atHome ? " vs " + schedule.awayTeam->abbreviation : " @ " + schedule.homeTeam->abbreviation);
}

std::string gameSummary(const Schedule& schedule, const Team& team) {
    return gameSummary(schedule, &team);
}

std::string gameSummary(const Schedule& schedule, const Player& player) {
    return gameSummary(schedule, player.team ? &*player.team : nullptr);
}

std::optional<std::string> perInterval(const std::optional<std::vector<PlayerStat>>& stats,
                                       const Metric& metric, const SportsInterval& interval) {
    if (!stats) return {};
    auto stat = std::ranges::find(*stats, metric.id, &PlayerStat::metricId);
    if (stat == stats->end() || !stat->value) return {};
    // At least 1, so that the intervals 0 and 1 don't divide by zero or a negative number. With
    // interval 5 a value of 23.5 is divided by 4, and 5.875 reads 5.9.
    Decimal intervals = std::max<int64_t>(1, interval.interval - 1);
    return (stat->value->rounded(1) / intervals).rounded(1).toString();
}

std::string projectionOrSeasonAvg(const std::optional<Player>& player, const std::optional<Metric>& metric,
                                  const SportsInterval& interval, bool isShortText) {
    std::string label = isShortText ? "Proj: " : "PROJECTED: ";
    if (!player || !metric) return label + "--";
    if (auto projected = perInterval(player->projectedStats, *metric, interval)) return label + *projected;
    if (auto average = perInterval(player->seasonAvgStats, *metric, interval)) return "SZN AVG: " + *average;
    return label + "--";
}

std::string projectionOrSeasonAvgMetricDetailed(const std::optional<Player>& player,
                                                const std::optional<Metric>& metric,
                                                const SportsInterval& interval) {
    // The metric is read below, so it has to be there. A known metric without figures still ends
    // in dashes: "PTS Proj: --".
    if (!player || !metric) return "PROJECTED: --";
    return uppercased(metric->shortName) + " " + projectionOrSeasonAvg(player, metric, interval, true);
}

}  // namespace corvane
