#pragma once

#include <optional>
#include <string>

#include "CorvaneSDK/Core/Models/Sports.hpp"

namespace corvane {

std::string shortName(const Player& player);  // "M. Reyes"

// A game in one line, seen from one of its sides: "7:05 PM vs LAL", "6/14 @ BOS", later "3rd Quarter".
std::string gameSummary(const Schedule& schedule, const Team& team);
std::string gameSummary(const Schedule& schedule, const Player& player);

// A player's figure; nothing where there is none. A season's value counts all its intervals and is shared out among them.
std::optional<std::string> perInterval(const std::optional<std::vector<PlayerStat>>& stats,
                                       const Metric& metric, const SportsInterval& interval);
// What a player will probably do, else what they did on average: "PROJECTED: 25.3", "SZN AVG: 12".
std::string projectionOrSeasonAvg(const std::optional<Player>& player, const std::optional<Metric>& metric,
                                  const SportsInterval& interval, bool isShortText = false);
// "PTS Proj: 25.3"
std::string projectionOrSeasonAvgMetricDetailed(const std::optional<Player>& player,
                                                const std::optional<Metric>& metric,
                                                const SportsInterval& interval);

}  // namespace corvane
