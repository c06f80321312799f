#pragma once

#include <functional>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/MatchupType.hpp"

namespace corvane {

// Those in which a team, a player or a game begins like the text; all of them without one. No GamesMatchup is found.
std::vector<MatchupType> filterMatchups(const std::string& searchText,
                                        const std::vector<MatchupType>& matchups);

// Whether two teams meet in the game, and one of them has such a name.
bool isOfTeams(const Schedule& game, const std::function<bool(const std::string& name)>& isSearched);

}  // namespace corvane
