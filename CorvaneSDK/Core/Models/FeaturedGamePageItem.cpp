#include "CorvaneSDK/Core/Models/FeaturedGamePageItem.hpp"

namespace corvane {

std::vector<std::vector<FeaturedGamePageItem>> FeaturedGamePageItem::placeholders() {
    const auto item = [](const char* type, int64_t group, int64_t position) {
        return FeaturedGamePageItem{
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
    big.reminderCards = {{
        .id = UUID::random().toString(),
        .action = "test",
        .description = "Test reminder",
        .matchupId = "test",
        .title = "Test Title",
        .iconType = TournamentsMatchup::TournamentPositionIconType::firstPlace,
    }};
    return {{std::move(big)}, {item("DEFAULT", 1, 0), item("DEFAULT", 1, 1)}};
}

std::vector<GamesSearchItemCategory> GamesSearchItemCategory::placeholders() {
    std::vector<GamesSearchItemCategory> categories(4);
    for (GamesSearchItemCategory& category : categories) category.name = "Placeholder";
    return categories;
}

}  // namespace corvane
