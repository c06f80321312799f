#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/GYPCategory.hpp"
#include "CorvaneSDK/Core/Services/ContestService.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// All games that there are: by name, by kind, and those that the player has played lately.
class GYPSearchViewModel : public ObservableObject {
 public:
    static const GYPCategory allCategoriesSelection;

    void init();

    Published<std::string> searchText{this};
    Published<std::optional<GYPCategory>> selectedCategory{this, allCategoriesSelection};

    Loaded<std::vector<GYPCategory>> categories{this, [this] { return fetchCategories(); }};
    Published<std::vector<GYPGame>> recentGames{this};

    // Those that fit the text and the category.
    std::vector<GYPGame> games() const;
    // They stand above the others until the player looks for something.
    bool shouldShowRecentGames() const;

 private:
    Async<std::vector<GYPCategory>> fetchCategories();

    Injected<GraphQLAPI> api;
    Injected<ContestService> contestService;
};

// The newest first, each once. A matchup on something else than a game is passed over.
std::vector<GYPGame> gamesOf(const std::vector<MatchupType>& matchups);

}  // namespace corvane
