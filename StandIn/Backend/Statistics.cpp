/*
 * Works out how players have done, from the list of matchups and without storing any result. For a
 * call, played picks the closed matchups of a player, ranked sorts their figures under keys such
 * as opponents, games or professionals, and first writes the leading entries as rows. Which keys
 * are used depends on the function handed to ranked. All figures are seen from the side of the
 * player who asks, who must therefore be in every matchup that is counted.
 */
#include <algorithm>

#include "StandIn/Backend/ProfessionalGames.hpp"
#include "StandIn/Backend/Subjects.hpp"

namespace standin {

namespace {

// How a player did in some of their games.
struct Figures {
    int64_t wins = 0, losses = 0, ties = 0;
    // Net of losses, so it can be negative.
    Decimal earnings = 0;

    int64_t games() const { return wins + losses + ties; }
    void count(const Matchup& matchup, const std::string& playerId);
    // Leaves out the earnings, which only the statistics about a friend show and add themselves.
    void write(Row& row) const {
        row["userWins"] = wins;
        row["userLosses"] = losses;
        row["userTies"] = ties;
    }
};

using Games = std::vector<const Matchup*>;

const Matchup::Group& sideOf(const Matchup& matchup, const std::string& playerId) {
    // The result of the search is used unchecked, so the player must be on one of the sides. For
    // the lists made by played this is ensured, as it only picks matchups that hold the player.
    return *std::ranges::find_if(
        matchup.groups, [&](auto& side) { return std::ranges::count(side.playerIds, playerId) > 0; });
}

void Figures::count(const Matchup& matchup, const std::string& playerId) {
    const Matchup::Group& side = sideOf(matchup, playerId);
    if (side.outcome == "TIE") ++ties;
    if (side.outcome == "LOSS") {
        ++losses;
        // A loss costs the whole stake; a tie leaves the earnings as they are.
        earnings = earnings - matchup.stake;
    }
    if (side.outcome == "WIN") {
        ++wins;
        const auto players = int64_t(matchup.playerIds().size()), winners = int64_t(side.playerIds.size());
        // The stakes of those who didn't win are shared among the winners. With a stake of 5, four
        // players and three winners each gets 5 * 1 / 3, rounded down to 1.66, so together they
        // never get more than was lost. The divisor can't be zero, since the player is on the
        // winning side.
        earnings = earnings + (matchup.stake * (players - winners) / winners).rounded(2, Rounding::down);
    }
}

// --- What somebody has played ---

using Keys = std::vector<std::string>;

Keys opponentsIn(Backend&, const Matchup& matchup, const std::string& playerId) {
    Keys ids;
    // Sides are told apart by address, which works because sideOf returns a reference into the
    // same matchup. Players on the own side are not opponents.
    for (auto& side : matchup.groups)
        if (&side != &sideOf(matchup, playerId))
            ids.insert(ids.end(), side.playerIds.begin(), side.playerIds.end());
    return ids;
}

// What was played, by the id of the game; or what was watched, behind this word. Some are both.
const std::string watched = "SPORT ";

std::string gameIn(const Backend& backend, const Matchup& matchup) {
    // For sports the key is the word and the sport, such as "SPORT GOLF", taken from the first
    // side's game. The prefix keeps it apart from a game whose id is the same as that of the
    // sport.
    return matchup.isOnProfessionals() ? watched + backend.gameOf(matchup.groups[0]).sport : matchup.gameId;
}

// The unused player id is there because ranked expects the same signature from all functions that
// give keys.
Keys gamesIn(Backend& backend, const Matchup& matchup, const std::string&) {
    return {gameIn(backend, matchup)};
}

Keys professionalsIn(Backend& backend, const Matchup& matchup, const std::string& playerId) {
    const std::string& id = sideOf(matchup, playerId).professionalId;
    // Keyed by the person and not by the id on the side, so ids that share a person are counted
    // together. Without a professional on the side there is no key, and the matchup counts for
    // nobody.
    return id.empty() ? Keys() : Keys{backend.professional(id).person};
}

JSON gameOrSport(const Backend& backend, const std::string& id) {
    if (id.starts_with(watched)) return JSON::object({{"name", nameOfSport(id.substr(watched.size()))}});
    const auto game = std::ranges::find(backend.games, id, &Game::id);
    // A game that is not in the list is still shown, with its id for a name.
    if (game == backend.games.end()) return JSON::object({{"name", id}});
    Row row = game->details;
    // Set after the details are copied, so it replaces a name that may be among them.
    row["name"] = game->name;
    return toJSON(row);
}

// Those with the most games come first.
using Ranking = std::vector<std::pair<std::string, Figures>>;
// Gathers the player's figures under each key. A matchup with several opponents counts once for
// each of them, so the sum over a ranking can exceed the number of matchups.
Ranking ranked(Backend& backend, const Games& games, const std::string& playerId,
               Keys (*keysIn)(Backend&, const Matchup&, const std::string&)) {
    Ranking ranking;
    for (const Matchup* game : games) {
        for (const std::string& key : keysIn(backend, *game, playerId)) {
            auto found = std::ranges::find(ranking, key, &Ranking::value_type::first);
            // Inserting may move the entries, so the iterator that insert returns has to be used
            // from here on. A new key starts with empty figures.
            if (found == ranking.end()) found = ranking.insert(found, {key, {}});
            found->second.count(*game, playerId);
        }
    }
    // Being stable, the sort leaves equal keys in the order in which they first appeared. As the
    // games come newest first, the one played more recently leads.
    std::ranges::stable_sort(ranking, std::greater(), [](auto& entry) { return entry.second.games(); });
    return ranking;
}

// The newest first.
Games played(const Backend& backend, const std::string& playerId, const JSON& period) {
    constexpr double day = 24 * 60 * 60;
    // An unknown or missing period falls back to 100,000 days, about 270 years, which takes in
    // everything.
    const double days = period.text() == "week"    ? 7
                        : period.text() == "month" ? 30
                        : period.text() == "year"  ? 365
                                                   : 100'000;
    Games games;
    for (auto& matchup : backend.matchups)
        if (matchup.status.starts_with("CLOSED") && matchup.holds(playerId) &&
            backend.now() - matchup.createdAt <= days * day)
            games.push_back(&matchup);
    // Both the ten recent contests and the order of equals in ranked rely on this. Age is counted
    // from when a matchup was created, not from when it ended.
    std::ranges::stable_sort(games, std::greater(), &Matchup::createdAt);
    return games;
}

// --- How it reads ---

Row personRow(Backend& backend, const std::string& id, const char* idName) {
    // The result is used unchecked, so the id must belong to a known player. The name of the id's
    // key is left to the caller, because the answers call it differently.
    const Player* player = backend.findPlayer(id);
    Row row{{idName, id}, {"username", player->username}};
    if (auto avatar = player->profile.find("avatar_url"); avatar != player->profile.end())
        row["avatarUrl"] = avatar->second;
    return row;
}

Row gameRow(Backend& backend, const std::string& id) {
    // A sport comes back with nothing but a name, so only games can have an icon here.
    const JSON game = gameOrSport(backend, id);
    return {{"sport", game["name"]},
            {"newIconUrl", game["image_bg_url"]},
            {"type", id.starts_with(watched) ? "SPORT" : "GAME"}};
}

JSON teamJSON(Backend& backend, const Matchup::Group& side) {
    std::vector<Row> users;
    for (auto& id : side.playerIds) users.push_back(personRow(backend, id, "id"));
    // A list with a single team, whose users are all players of that side. After a tie neither
    // side is marked as the winner.
    return JSON::array({JSON::object({{"winner", side.outcome == "WIN"}, {"users", toJSON(users)}})});
}

Row contestRow(Backend& backend, const Matchup& matchup, const std::string& playerId) {
    const Matchup::Group& own = sideOf(matchup, playerId);
    // Of several the one that has won.
    const Matchup::Group* other = nullptr;
    // The first side with players is taken, and a winning one found later replaces it. Sides
    // nobody has joined are passed over, and if no others remain the opposing teams are null.
    for (auto& side : matchup.groups)
        if (&side != &own && !side.playerIds.empty() && (!other || side.outcome == "WIN")) other = &side;
    Row row = gameRow(backend, gameIn(backend, matchup));
    row["id"] = matchup.id;
    row["userTeams"] = teamJSON(backend, own);
    row["opposingTeams"] = other ? teamJSON(backend, *other) : JSON();
    return row;
}

// The first of them with their figures, each as the function writes it.
template <class RowOf>
JSON first(std::size_t count, const Ranking& ranking, RowOf rowOf) {
    std::vector<Row> rows;
    for (auto& [key, figures] : ranking) {
        if (rows.size() == count) break;
        // The figures are written after the row has been made, so they win over keys of the same
        // name that rowOf may have set.
        figures.write(rows.emplace_back(rowOf(key, figures)));
    }
    return toJSON(rows);
}

}  // namespace

void answerForStatistics(Backend& backend) {
    // These three functions turn a key of a ranking into a row, each for one kind of key, and have
    // to be paired with the matching function in ranked. They are locals, so the handlers below
    // capture copies of them.
    const auto opponent = [&backend](const std::string& id, const Figures&) {
        return personRow(backend, id, "opponentId");
    };
    const auto game = [&backend](const std::string& id, const Figures&) { return gameRow(backend, id); };
    const auto professional = [&backend](const std::string& id, const Figures&) {
        const Professional& one = backend.professional(id);
        return Row{{"id", id}, {"userPlayerId", id}, {"playerName", one.firstName + " " + one.lastName}};
    };

    backend.on({"UserStatsV4"}, [=, &backend](const Call& call) {
        constexpr std::size_t top = 3, recent = 10;
        const std::string& id = call.userId;
        const Games games = played(backend, id, call["timePeriod"]);
        Figures all;
        for (const Matchup* game : games) all.count(*game, id);
        std::vector<Row> contests;
        // The games are sorted with the newest first, so the first ten are the most recent.
        for (const Matchup* game : games)
            if (contests.size() < recent) contests.push_back(contestRow(backend, *game, id));
        return JSON::object(
            {{"user_stats_v4",
              JSON::object(
                  {{"wins", all.wins},
                   {"losses", all.losses},
                   {"ties", all.ties},
                   {"topOpponents", first(top, ranked(backend, games, id, opponentsIn), opponent)},
                   {"topPlayers", first(top, ranked(backend, games, id, professionalsIn), professional)},
                   {"topSports", first(top, ranked(backend, games, id, gamesIn), game)},
                   {"tenContests", toJSON(contests)}})}});
    });
    backend.on({"UserGamesStats"}, [=, &backend](const Call& call) {
        const std::string& id = call.userId;
        // The size of the ranking as the count means that nothing is cut off. The period is read
        // from "period" here and from "timePeriod" in the query above.
        const Ranking games = ranked(backend, played(backend, id, call["period"]), id, gamesIn);
        return JSON::object({{"user_games_stats_v4", first(games.size(), games, game)}});
    });
    backend.on({"UserPlayerStats"}, [=, &backend](const Call& call) {
        const std::string& id = call.userId;
        const Ranking players = ranked(backend, played(backend, id, call["period"]), id, professionalsIn);
        return JSON::object({{"user_player_stats", first(players.size(), players, professional)}});
    });
    backend.on({"UserOpponentStats"}, [=, &backend](const Call& call) {
        const std::string& id = call.userId;
        const Ranking opponents = ranked(backend, played(backend, id, call["period"]), id, opponentsIn);
        return JSON::object({{"user_opponent_stats_v4", first(opponents.size(), opponents, opponent)}});
    });
    backend.on({"FriendStatsV3"}, [=, &backend](const Call& call) {
        const std::string &id = call.userId, friendId = std::string(call["friendId"].text());
        Games games = played(backend, id, call["period"]);
        // Keeps only games in which the friend was on another side; those played together on one
        // side don't count.
        std::erase_if(games, [&](const Matchup* game) {
            return std::ranges::count(opponentsIn(backend, *game, id), friendId) == 0;
        });
        Figures all;
        for (const Matchup* game : games) all.count(*game, id);
        Row row{{"userId", id}, {"friendId", friendId}, {"earnings", all.earnings}};
        // Ties count as games that weren't won: 3 wins, 1 loss and 1 tie make 60 percent. Without
        // games the result is 0, which avoids dividing by zero.
        row["winPercentage"] = all.games() ? 100.0 * double(all.wins) / double(all.games()) : 0.0;
        all.write(row);
        // Takes the first five of the ranking, so those with the most games against this friend.
        // Each row also gets the earnings under its key, while first adds wins, losses and ties.
        row["lastFiveSports"] =
            first(5, ranked(backend, games, id, gamesIn), [&](auto& gameId, auto& figures) {
                Row each = gameRow(backend, gameId);
                each["iconUrl"] = each["newIconUrl"];  // here this is the one that keeps its colours
                each["earnings"] = figures.earnings;
                return each;
            });
        return JSON::object({{"friend_stats_v3", toJSON(row)}});
    });
}

}  // namespace standin
