#pragma once

#include "StandIn/Backend/Backend.hpp"

namespace standin {

// One move of all professionals: games begin, balls are hit, games end, and so do the matchups on them.
void playProfessionalGames(Backend& backend);

constexpr double lengthOfProfessionalGame = 10 * 60;  // short enough to be followed to its end

}  // namespace standin
