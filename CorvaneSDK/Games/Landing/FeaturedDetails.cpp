/*
 * Reduces a featured item to the few texts that cards show, and builds such items from a bare
 * tournament or game. A tournamentId, not the tournament itself, decides which kind an item is.
 */
#include "CorvaneSDK/Games/Landing/FeaturedDetails.hpp"

#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Models/Values/Collections.hpp"

namespace corvane {

// The background picture goes before the icon; without a game, or with neither picture, the result
// is empty.
static std::string pictureOf(const std::optional<GYPGame>& game) {
    if (!game) return {};
    return isEmptyOrNil(game->imageBgUrl) ? game->iconUrl.value_or("") : *game->imageBgUrl;
}

// An item with a tournamentId but no tournament keeps its texts empty, even if it has a game.
FeaturedDetails FeaturedDetails::of(const FeaturedGamePageItem& item) {
    FeaturedDetails details{.isTournament = item.tournamentId.has_value()};
    if (!details.isTournament) {
        details.image = pictureOf(item.game);
        if (item.game) details.title = item.game->name;
        if (item.game) details.description = item.game->description.value_or("");
    } else if (const auto& tournament = item.tournament) {
        details.image =
            isEmptyOrNil(tournament->iconUrl) ? pictureOf(tournament->game) : *tournament->iconUrl;
        details.title = tournament->title;
        details.description = tournament->description.value_or("");
    }
    return details;
}

// The tournament may have ended since the backend was asked.
bool offersToJoin(const FeaturedGamePageItem& item) {
    // The id is tested first and isOver() last, so the tournament is there when it is
    // dereferenced.
    return item.tournamentId && item.tournament && item.canJoinTournament == true &&
           !item.tournament->isOver(CorvaneUser::current());
}

FeaturedGamePageItem tile(const TournamentsMatchup& tournament) {
    return {.id = tournament.id, .tournamentId = tournament.id, .tournament = tournament};
}

FeaturedGamePageItem tile(const GYPGame& game) {
    return {.id = game.id, .gameId = game.id, .game = game};
}

}  // namespace corvane
