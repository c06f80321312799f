/*
 * Loads the categories with their games, and derives two lists from what it has: the games that
 * fit the search, and those played lately. init starts the load and subscribes to the player's
 * contests, so both lists fill in later. games() filters anew on each call, while recentGames is
 * stored and replaced when the contest lists change.
 */
#include "CorvaneSDK/Games/Choosing/GYPSearchViewModel.hpp"

#include "CorvaneSDK/Core/Models/Values/Collections.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "Platform/UI/Animation.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

// Recognised by its id, here and in the view that puts it first in the grid. It must not share
// that id with a fetched category.
const GYPCategory GYPSearchViewModel::allCategoriesSelection{.id = "", .name = "All"};

void GYPSearchViewModel::init() {
    // Set before the refresh, so that the first load already has its failure handled.
    categories.onFailure(LoggedFailure{.log = "Failed loadCategoriesAndGames ",
                                       .category = "IRLCreateContest",
                                       .player = "The games can't be loaded. Please try again."});
    categories.refresh();

    // Only all four lists together tell what came last.
    combineLatest(contestService->myLiveContestsPublisher(), contestService->myOpenContestsPublisher(),
                  contestService->myConfirmedContestsPublisher(),
                  contestService->myCompletedContestsPublisher())
        .sink([this](const auto& lists) {
            std::vector<MatchupType> all;
            const auto add = [&all](const ContestService::Contests& list) {
                if (list) all.insert(all.end(), list->begin(), list->end());
                return list.has_value();
            };
            // The fold stops at the first list that is still absent, and recentGames stays as it
            // was. If the second of four is missing, what the first added to all is dropped. A
            // list that is present but empty counts as there.
            if (!std::apply([&](const auto&... list) { return (add(list) && ...); }, lists)) return;
            withAnimation(Animation::standard(), [&] { recentGames = gamesOf(all); });
        })
        .store(cancellables);
}

Async<std::vector<GYPCategory>> GYPSearchViewModel::fetchCategories() {
    auto categories = GYPCategory::list(co_await api->fetch(GraphSchema::IRLCategoriesQuery{}));
    for (GYPCategory& category : categories) category.name = capitalized(category.name);
    co_return categories;
}

// No selection means the same as "All". The kind is compared with the game's own categoryIds, not
// with the category it was found under. A game listed in two categories is found twice, hence the
// deduping by id before the sort by name.
std::vector<GYPGame> GYPSearchViewModel::games() const {
    const auto& kind = selectedCategory();
    const bool isAnyKind = !kind || kind->id == allCategoriesSelection.id;
    std::vector<GYPGame> found;
    for (const GYPCategory& category : categories())
        for (const GYPGame& game : category.games)
            if ((isAnyKind || std::ranges::count(game.categoryIds, kind->id)) &&
                containsIgnoringCase(game.name, searchText()))
                found.push_back(game);
    found = deduped(found, &GYPGame::id);
    std::ranges::stable_sort(found, {}, &GYPGame::name);
    return found;
}

// Stricter than games(): here a category has to be selected, and it has to be "All".
bool GYPSearchViewModel::shouldShowRecentGames() const {
    const auto& kind = selectedCategory();
    return searchText().empty() && kind && kind->id == allCategoriesSelection.id && !recentGames().empty();
}

std::vector<GYPGame> gamesOf(const std::vector<MatchupType>& matchups) {
    std::vector<std::pair<Date, GYPGame>> played;
    for (const MatchupType& one : matchups) {
        // A matchup without games() must have a matchup(), which is read without a check.
        if (const auto games = one.games())
            played.emplace_back(games->createdAt, games->game);
        else if (const auto& game = one.matchup()->recreationGameExtension)
            played.emplace_back(one.matchup()->createdAt, game->game);
    }
    // Newest first. Darts on Monday, chess on Tuesday and darts on Wednesday become darts, chess,
    // darts, and deduping leaves one darts.
    std::ranges::stable_sort(played, std::greater<>(), [](const auto& one) { return one.first; });
    std::vector<GYPGame> games;
    for (auto& [date, game] : played) games.push_back(std::move(game));
    return deduped(games, &GYPGame::id);
}

}  // namespace corvane
