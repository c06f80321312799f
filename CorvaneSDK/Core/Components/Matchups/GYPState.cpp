/*
 * Prepares the creation of a games matchup, either from scratch or modelled on an earlier one.
 * init() sets up how failures of the featured games are reported, and prepare() loads these games
 * when they are needed.
 */
#include "CorvaneSDK/Core/Components/Matchups/GYPState.hpp"

#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"
#include "GeneratedAPI/GamesFeaturedQuery.hpp"

namespace corvane {

GYPState::GYPState(const GamesMatchup& matchup, bool withoutGame) {
    if (!withoutGame) selectedGameId = matchup.game.id;
    // The stake stays unset if the current user is on no team.
    if (const auto team = matchup.teamWithCurrentUser()) ownerAtStake = team->wagerAmount;
    // Teammates and opponents are both collected; only the current user is left out.
    for (const GamesMatchupTeam& team : matchup.teams)
        for (const MatchupTeamUser& player : team.users)
            if (player.user != CorvaneUser::current()) shareTo.push_back({ShareItem::User{player.user}});
}

void GYPState::init() {
    featuredGamesList.stop().isLoading = false;
    featuredGamesList.onFailure(LoggedFailure{.log = "Failed loadFeaturedGames ",
                                              .category = "IRLCreateContest",
                                              .player = "The games can't be loaded. Please try again."});
}

void GYPState::prepare() {
    // A game already chosen makes the list unnecessary, and without the feature flag it isn't
    // fetched here either.
    if (isEmptyOrNil(selectedGameId()) && featureFlags->isEnabledNow(FeatureFlag::newGypFlow))
        featuredGamesList.refresh();
}

Async<std::vector<GYPFeaturedGame>> GYPState::fetchFeaturedGames() {
    co_return GYPFeaturedGame::list(co_await api->fetch(GraphSchema::GamesFeaturedQuery{}));
}

}  // namespace corvane
