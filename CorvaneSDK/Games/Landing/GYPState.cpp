/*
 * Seeds a new contest with the game and stake of an earlier matchup, and finds a game among the
 * backend's categories when its id is what is known.
 */
#include "CorvaneSDK/Games/Landing/GYPState.hpp"

#include "CorvaneSDK/Core/Models/GYPCategory.hpp"

namespace corvane {

GYPState::GYPState(const GamesMatchup& matchup, bool withoutGame) {
    if (!withoutGame) selectedGame = matchup.game;
    if (const auto team = matchup.teamWithCurrentUser()) ownerAtStake = team->wagerAmount;
}

Async<std::optional<GYPGame>> GYPState::findGame() {
    const auto categories = GYPCategory::list(co_await api->fetch(GraphSchema::IRLCategoriesQuery{}));
    // The first match wins; with no id set, nothing matches.
    for (const GYPCategory& category : categories)
        if (const auto game =
                firstWhere(category.games, [&](const GYPGame& game) { return game.id == selectedGameId; }))
            co_return *game;
    co_return std::nullopt;
}

}  // namespace corvane
