#pragma once

#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "Platform/Async/Object.hpp"

namespace corvane {

// What is known already when a player goes to create a games matchup: perhaps the game, perhaps the stake.
//
//     stack->present(Screen::gypCreateContest(make<GYPState>(matchup.game)))   // another one like this
class GYPState : public Object {
 public:
    explicit GYPState(const std::optional<GYPGame>& selectedGame = {}) : selectedGame(selectedGame) {}
    // With the stake that the player had in this matchup.
    explicit GYPState(const GamesMatchup& matchup, bool withoutGame = false) {
        if (!withoutGame) selectedGame = matchup.game;
        if (const auto team = matchup.teamWithCurrentUser()) ownerAtStake = team->wagerAmount;
    }

    std::optional<GYPGame> selectedGame;
    std::optional<Decimal> ownerAtStake;
};

}  // namespace corvane
