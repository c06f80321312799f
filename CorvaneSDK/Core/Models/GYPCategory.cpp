/*
 * Turns the answers of two backend queries into the models of the games page. Both conversions
 * walk the groups of an answer and, within each group, its games; the categories hold full games,
 * the featured groups only the few details a tile needs.
 */
#include "CorvaneSDK/Core/Models/GYPCategory.hpp"

#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"

namespace corvane {

std::vector<GYPCategory> GYPCategory::list(const GraphSchema::IRLCategoriesQuery::Data& data) {
    return mapped(data.categoriesIrl(), [](const auto& category) {
        // The backend's name doubles as the id, and as the visible name when there is no display
        // name.
        return GYPCategory{
            .id = category.name(),
            .name = category.displayName().value_or(category.name()),
            .games =
                mapped(category.games(), [](const auto& game) { return GYPGame::from(game.gameDetails()); }),
        };
    });
}

std::vector<GYPFeaturedGame> GYPFeaturedGame::list(const GraphSchema::GamesFeaturedQuery::Data& data) {
    // The game's id fills all three id fields, so a game that is featured in two groups gives two
    // items with the same id; groupId tells them apart.
    const auto itemFrom = [](const auto& item) {
        return GYPFeaturedGameItem{
            .id = item.gameId(),
            .gameId = item.gameId(),
            .groupId = item.groupId(),
            .playersDescription = item.playersDescription(),
            .sortOrder = item.sortOrder(),
            .game = {.id = item.gameId(), .gameName = item.game().name(), .image = item.game().imageBgUrl()},
        };
    };
    return mapped(data.gamesIrlFeaturedGroup(), [&](const auto& group) {
        return GYPFeaturedGame{
            .id = group.id(),
            .title = group.title(),
            .type = group.type().rawValue(),
            .description = group.description(),
            .sortOrder = group.sortOrder(),
            .items = mapped(group.items(), itemFrom),
        };
    });
}

}  // namespace corvane
