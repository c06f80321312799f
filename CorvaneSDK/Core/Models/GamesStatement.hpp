#pragma once

#include <string>
#include <utility>

#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"
#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"

namespace corvane {

// Their own side and the other one for whoever plays, or is invited; onlookers see who plays.
std::pair<GamesMatchupTeam, GamesMatchupTeam> sidesOf(const GamesMatchup& matchup);

// "You win if you beat ann at Darts"
std::string gamesStatement(const GamesMatchup& matchup);
std::string gamesStatement(const CorvaneMatchup& matchup);

}  // namespace corvane
