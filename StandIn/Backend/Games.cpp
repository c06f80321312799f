/*
 * Answers the queries behind the games page: featured rows, the game of the week, categories,
 * single games and locations. answerForGames registers the handlers on the backend, and they build
 * their JSON anew at each call from the lists the backend holds, without changing them. Games pass
 * through gameJSON on their way into an answer, so they have the same shape everywhere. Tiles of
 * featured rows pass through tileRow, which decides whether a tile is shown and adds what depends
 * on the caller, such as a reminder to play again.
 */
#include <algorithm>

#include "StandIn/Backend/Subjects.hpp"

namespace standin {

namespace {

// Who has a score is called back to better it, as long as that is possible.
std::vector<JSON> reminders(const Tournament& tournament, const std::string& playerId) {
    const auto& entries = tournament.entries;
    const auto own = std::ranges::find(entries, playerId, &Tournament::Entry::playerId);
    // Without an entry or a score there is nothing to better. Below this line the score can be
    // read without asking again.
    if (own == entries.end() || !own->score) return {};
    // Both conditions have to hold: with three attempts allowed, who has finished the third gets
    // no card, but who is still in it does.
    if (own->finishedAt && own->attempt >= tournament.maxAttempts) return {};

    // Only strictly higher scores count, so equal players share a place: with 50, 40 and 40, both
    // players with 40 find one better and are second. An entry without a score compares as lower
    // than any score.
    const auto better = std::ranges::count_if(entries, [&](auto& entry) { return entry.score > own->score; });
    // The maximum needs at least one entry, and its score is read below without a check. The
    // player's own scored entry guarantees both.
    const auto best = std::ranges::max(entries, {}, &Tournament::Entry::score).score;
    const std::string score = std::to_string(*own->score);
    return {JSON::object(
        {{"action", "REPLAY"},
         {"matchupId", tournament.id},
         {"title", tournament.title},
         {"description", better == 0
                             ? "You lead with " + score + ". Another game can extend your lead."
                             : "You have " + score + ", and the best has " + std::to_string(*best) + "."},
         {"iconType", iconOfPlace(tournament, better + 1)}})};
}

}  // namespace

// An unknown id gives a stub with the id as its name, so a tournament or matchup can still show
// something. Whoever needs to know whether the game exists has to check that separately, as the
// two lookups by id below do.
JSON gameJSON(const Backend& backend, const std::string& id) {
    const auto game = std::ranges::find(backend.games, id, &Game::id);
    if (game == backend.games.end()) return JSON::object({{"game_id", id}, {"name", id}});
    std::vector<JSON> categories;
    for (auto& category : game->categories) categories.push_back(JSON::object({{"category_name", category}}));
    // A copy, so that the keys added next don't end up in the stored game.
    Row row = game->details;
    row.insert({{"game_id", id}, {"name", game->name}, {"categories", JSON::array(std::move(categories))}});
    return toJSON(row);
}

// Empty where it isn't shown.
static Row tileRow(const Backend& backend, const FeaturedRow::Tile& tile, const Call& call) {
    if (!tile.locationId.empty() && tile.locationId != call["filter"]["locationId"].text()) return {};
    // A tile without a tournament is a plain game. It gets none of the keys about joining or
    // reminders.
    if (tile.tournamentId.empty()) return {{"gameId", tile.gameId}, {"game", gameJSON(backend, tile.gameId)}};
    const auto tournament = std::ranges::find(backend.tournaments, tile.tournamentId, &Tournament::id);
    if (tournament == backend.tournaments.end()) return {};
    const bool closed = !tournament->isOpen(backend.now());
    // Only a true in the filter lets closed tournaments through; any other value hides them.
    if (closed && call["filter"]["includeClosedTournaments"] != JSON(true)) return {};

    // Any entry counts, with or without a score; the count becomes true or false.
    const bool present = std::ranges::count(tournament->entries, call.userId, &Tournament::Entry::playerId);
    return {
        {"tournamentId", tournament->id},
        {"tournament", matchupJSON(backend, *tournament, std::string(call["currentUserId"].text()))},
        {"game", gameJSON(backend, tournament->gameId)},
        {"isUserPresent", present},
        {"canJoinTournament", !closed && !present && tournament->hasRoom()},
        {"reminderCards", JSON::array(closed ? std::vector<JSON>() : reminders(*tournament, call.userId))}};
}

void answerForGames(Backend& backend) {
    backend.on({"FeaturedGamesPageItems"}, [&backend](const Call& call) {
        std::vector<Row> items;
        // A row takes its number even if none of its tiles is shown, so the numbers of groups can
        // have gaps.
        for (int64_t order = 0; auto& row : backend.featured) {
            const JSON group = JSON::object({{"title", row.title},
                                             {"description", row.description},
                                             {"sort_order", order},
                                             {"type", row.type}});
            // Only shown tiles are numbered, because hidden ones are skipped before the increment:
            // of three tiles with the second hidden, the others get 0 and 1.
            for (int64_t place = 0; auto& tile : row.tiles) {
                Row item = tileRow(backend, tile, call);
                if (item.empty()) continue;
                item.insert({{"groupOrder", order},
                             {"itemOrder", place++},
                             {"type", row.type},
                             {"gameGroup", group}});
                items.push_back(std::move(item));
            }
            ++order;
        }
        return JSON::object({{"featured_games_page_items", toJSON(items)}});
    });

    // The first game is that of the week.
    backend.on({"GamesFeatured"}, [&backend](const Call&) {
        std::vector<JSON> best, others;
        // The list is picked and "group_id" is read before "sort_order" increments the place, so
        // moving that key further up would put the first game into the wrong group. Three games
        // get 0 in the first list, then 1 and 2 in the second.
        for (int64_t place = 0; auto& game : backend.games)
            (place == 0 ? best : others)
                .push_back(JSON::object({{"game_id", game.id},
                                         {"group_id", place == 0 ? "best" : "others"},
                                         {"players_description", "2 to 20 players"},
                                         {"sort_order", place++},
                                         {"game", gameJSON(backend, game.id)}}));
        const auto group = [](const std::string& id, const std::string& type, const std::string& title,
                              const std::string& description, std::vector<JSON> items) {
            return JSON::object({{"id", id},
                                 {"type", type},
                                 {"title", title},
                                 {"description", description},
                                 {"sort_order", id == "best" ? 0 : 1},
                                 {"items", JSON::array(std::move(items))}});
        };
        std::vector<JSON> groups;
        // Empty groups are left out: a single game makes one group, and no games make an empty
        // list.
        if (!best.empty()) groups.push_back(group("best", "BIG", "Game of the week", "Who starts?", best));
        if (!others.empty())
            groups.push_back(group("others", "DEFAULT", "Play a friend", "You name the stake.", others));
        return JSON::object({{"games_irl_featured_group", JSON::array(std::move(groups))}});
    });

    backend.on({"IRLCategories"}, [&backend](const Call&) {
        // The map sorts the categories by name. A game appears under each of its categories, and
        // one without categories appears nowhere here.
        std::map<std::string, std::vector<JSON>> gamesOf;
        for (auto& game : backend.games)
            for (auto& category : game.categories)
                gamesOf[category].push_back(JSON::object({{"game_details", gameJSON(backend, game.id)}}));
        std::vector<Row> categories;
        for (auto& [name, games] : gamesOf)
            categories.push_back({{"name", name}, {"display_name", name}, {"games", JSON::array(games)}});
        return JSON::object({{"categories_irl", toJSON(categories)}});
    });

    backend.on({"GYPGameById"}, [&backend](const Call& call) {
        const std::string id(call["game_id"].text());
        const bool known = std::ranges::count(backend.games, id, &Game::id);
        // The flag serves as the length of the list: one element for a known game, none for an
        // unknown one, whose stub is then dropped.
        return JSON::object({{"games_irl", JSON::array(std::vector<JSON>(known, gameJSON(backend, id)))}});
    });

    backend.on({"GamesByPK"}, [&backend](const Call& call) {
        const std::string id(call["gameId"].text());
        const bool known = std::ranges::count(backend.games, id, &Game::id);
        // Null for an unknown game, where gameJSON alone would give a stub.
        return JSON::object({{"games_irl_by_pk", known ? gameJSON(backend, id) : JSON()}});
    });

    backend.on({"Locations"},
               [&backend](const Call&) { return JSON::object({{"locations", toJSON(backend.locations)}}); });
}

}  // namespace standin
