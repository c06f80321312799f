#pragma once

#include "app/BaseballGame.hpp"

namespace diamondel {

// The moments of play that the analytics service hears of. Nobody waits for it.
void logGameStarted(const BaseballGame& game);  // its config is known
void logGameEnded(const BaseballGame& game);
void logStatRecorded(Stat stat);
void logUserSignedIn();
void logWinPrizesTapped();

}  // namespace diamondel
