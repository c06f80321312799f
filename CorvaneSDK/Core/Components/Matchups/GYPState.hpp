#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/GraphQLAPI.hpp"
#include "CorvaneSDK/Core/Models/GYPCategory.hpp"
#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "CorvaneSDK/Core/Models/ShareItem.hpp"
#include "CorvaneSDK/Core/Services/FeatureFlagService.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// A player on the way to a new games matchup: what they bring along, and what the service puts forward to them.
//
//     stack->present(Screen::gypCreateContest(make<GYPState>(matchup)))   // another one like this
class GYPState : public ObservableObject {
 public:
    GYPState() = default;
    // With the stake that the player had in this matchup, and the same people in mind.
    explicit GYPState(const GamesMatchup& matchup, bool withoutGame = false);
    void init();

    Published<std::optional<std::string>> selectedGameId{this};
    std::optional<std::string> location;  // from a host that knows where the player is
    std::optional<GYPCategory> selectedCategory;
    std::optional<Decimal> ownerAtStake;
    std::vector<ShareItem> shareTo;

    Loaded<std::vector<GYPFeaturedGame>> featuredGamesList{this, [this] { return fetchFeaturedGames(); }};

    // What the flow waits for before it shows anything. Whoever has chosen a game waits for nothing.
    void prepare();

 private:
    Async<std::vector<GYPFeaturedGame>> fetchFeaturedGames();

    Injected<GraphQLAPI> api;
    Injected<FeatureFlagService> featureFlags;
};

}  // namespace corvane
