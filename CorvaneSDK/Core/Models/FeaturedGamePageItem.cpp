#include "CorvaneSDK/Core/Models/FeaturedGamePageItem.hpp"

namespace corvane {

// Their ids stay the same, or each look at a page on its way would show it new ones.
std::vector<std::vector<FeaturedGamePageItem>> FeaturedGamePageItem::placeholders() {
    // The id joins both numbers, so the second tile of group 1 is "1.1". Left out, it would
    // default to a new random UUID on each call.
    const auto item = [](const char* type, int64_t group, int64_t position) {
        return FeaturedGamePageItem{
            .id = std::to_string(group) + "." + std::to_string(position),
            .title = "Dummy Title",
            .description = "Placeholder Description",
            .groupOrder = group,
            .itemOrder = position,
            .isUserPresent = false,
            .type = type,
            .game = GYPGame{.id = "", .name = "Placeholder TItle", .description = "Placeholder Description"},
        };
    };
    FeaturedGamePageItem big = item("BIG", 0, 0);
    // Index and cardCount stay 0, which stands for a position that isn't known.
    big.reminderCards = {{
        .id = "0",
        .action = "test",
        .description = "Test reminder",
        .matchupId = "test",
        .title = "Test Title",
        .iconType = TournamentsMatchup::TournamentPositionIconType::firstPlace,
    }};
    // The outer position matches each tile's groupOrder: one big tile in group 0, two default ones
    // in group 1.
    return {{std::move(big)}, {item("DEFAULT", 1, 0), item("DEFAULT", 1, 1)}};
}

std::vector<GamesSearchItemCategory> GamesSearchItemCategory::placeholders() {
    std::vector<GamesSearchItemCategory> categories;
    // The ids are given for the same reason as those of the tiles: the default is random, and
    // equality compares it.
    for (const char* id : {"0", "1", "2", "3"}) categories.push_back({.id = id, .name = "Placeholder"});
    return categories;
}

}  // namespace corvane
