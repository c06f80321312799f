#pragma once

#include <cstdint>
#include <optional>

#include "Platform/Async/Published.hpp"
#include "app/BaseballGame.hpp"
#include "app/Shared.hpp"

namespace diamondel {

// Owns the game that is being played, and stores it after every change.
class GameStatsViewModel : public platform::ObservableObject, public Shared<GameStatsViewModel> {
 public:
    platform::Published<std::optional<BaseballGame>> activeGame{this};  // none between games
    platform::Published<bool> isPaused{this, false};                    // the game's own menu is open

    void startGame(const BaseballGame& game);
    // Without scores the game was left before its end.
    void endGame(std::optional<std::int64_t> myScore, std::optional<std::int64_t> theirScore);
    void statReceived(Stat stat);
    void roomChanged(std::int64_t room);

 private:
    void store(const BaseballGame& game);
};

}  // namespace diamondel
