#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// What is known already when a player goes to create a games matchup: perhaps the game, perhaps the stake.
//
//     stack->present(Screen::gypCreateContest(make<GYPState>(matchup.game)))   // another one like this
class GYPState : public ObservableObject {
 public:
    explicit GYPState(const std::optional<GYPGame>& game = {}) { selectedGame = game; }
    // With the stake that the player had in this matchup.
    explicit GYPState(const GamesMatchup& matchup, bool withoutGame = false);

    std::optional<std::string> selectedGameId;  // where only that is known of the game
    std::optional<std::string> location;        // where the host says that the player is
    std::optional<Decimal> ownerAtStake;

    // Nothing when there is no such game.
    Loaded<std::optional<GYPGame>> selectedGame{this, [this] { return findGame(); }};
    bool mustFindGame() const { return !selectedGame() && !selectedGameId.value_or("").empty(); }

 private:
    Async<std::optional<GYPGame>> findGame();

    Injected<GraphQLAPI> api;
};

}  // namespace corvane
