#pragma once

#include <string>

#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"
#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"

namespace corvane {

// "You win if you beat ann at Darts"
std::string gamesStatement(const GamesMatchup& matchup);
std::string gamesStatement(const CorvaneMatchup& matchup);

}  // namespace corvane
