#pragma once

#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/MatchupType.hpp"

namespace corvane {

// Those in which a team, a player or a game begins like the text; all of them without one. Games among friends aren't
// searched.
std::vector<MatchupType> filterMatchups(const std::string& searchText,
                                        const std::vector<MatchupType>& matchups);

}  // namespace corvane
