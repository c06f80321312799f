#include "StandIn/Backend/Statistics.hpp"

#include <algorithm>

#include "StandIn/Backend/League.hpp"

namespace standin {

namespace {

// How a player did in some of their games.
struct Figures {
    int64_t wins = 0, losses = 0, ties = 0;
    Decimal earnings = 0;

    int64_t games() const { return wins + losses + ties; }
    void count(const Matchup& matchup, const std::string& playerId);
    void write(Row& row) const {
        row["userWins"] = wins;
        row["userLosses"] = losses;
        row["userTies"] = ties;
    }
};

using Games = std::vector<const Matchup*>;

const Matchup::Group& sideOf(const Matchup& matchup, const std::string& playerId) {
    return *std::ranges::find_if(
        matchup.groups, [&](auto& side) { return std::ranges::count(side.playerIds, playerId) > 0; });
}

void Figures::count(const Matchup& matchup, const std::string& playerId) {
    const Matchup::Group& side = sideOf(matchup, playerId);
    if (side.outcome == "TIE") ++ties;
    if (side.outcome == "LOSS") {
        ++losses;
        earnings = earnings - matchup.stake;
    }
    if (side.outcome == "WIN") {
        ++wins;
        const auto players = int64_t(matchup.playerIds().size()), winners = int64_t(side.playerIds.size());
        earnings = earnings + (matchup.stake * (players - winners) / winners).rounded(2, Rounding::down);
    }
}

std::vector<std::string> opponentsIn(const Matchup& matchup, const std::string& playerId) {
    std::vector<std::string> ids;
    for (auto& side : matchup.groups)
        if (&side != &sideOf(matchup, playerId))
            ids.insert(ids.end(), side.playerIds.begin(), side.playerIds.end());
    return ids;
}

// What was played, by the id of the game; or what was watched, behind this word. Some are both.
const std::string watched = "SPORT ";

std::string gameIn(const Backend& backend, const Matchup& matchup) {
    return matchup.isOnProfessionals() ? watched + backend.gameOf(matchup.groups[0]).sport : matchup.gameId;
}

JSON gameRow(const Backend& backend, const std::string& id) {
    if (id.starts_with(watched)) return JSON::object({{"name", nameOfSport(id.substr(watched.size()))}});
    const auto game = std::ranges::find(backend.games, id, &Game::id);
    if (game == backend.games.end()) return JSON::object({{"name", id}});
    Row row = game->details;
    row["name"] = game->name;
    return toJSON(row);
}

// Those with the most games come first.
using Ranking = std::vector<std::pair<std::string, Figures>>;
template <class KeysOf>
Ranking ranked(const Games& games, const std::string& playerId, KeysOf keysOf) {
    Ranking ranking;
    for (const Matchup* game : games) {
        for (const std::string& key : keysOf(*game, playerId)) {
            auto found = std::ranges::find(ranking, key, &Ranking::value_type::first);
            if (found == ranking.end()) found = ranking.insert(found, {key, {}});
            found->second.count(*game, playerId);
        }
    }
    std::ranges::stable_sort(ranking, std::greater(), [](auto& entry) { return entry.second.games(); });
    return ranking;
}

// The newest first.
Games played(const Backend& backend, const std::string& playerId, const JSON& period) {
    constexpr double day = 24 * 60 * 60;
    const double days = period.text() == "week"    ? 7
                        : period.text() == "month" ? 30
                        : period.text() == "year"  ? 365
                                                   : 100'000;
    Games games;
    for (auto& matchup : backend.matchups)
        if (matchup.status.starts_with("CLOSED") && matchup.holds(playerId) &&
            backend.now() - matchup.createdAt <= days * day)
            games.push_back(&matchup);
    std::ranges::stable_sort(games, std::greater(), &Matchup::createdAt);
    return games;
}

template <class Entry>
JSON first(std::size_t count, const Ranking& ranking, Entry entry) {
    std::vector<Row> rows;
    for (auto& [key, figures] : ranking)
        if (rows.size() < count) rows.push_back(entry(key, figures));
    return toJSON(rows);
}

}  // namespace

void answerForStatistics(Backend& backend) {
    const auto face = [&backend](const std::string& id, const char* idName) {
        const Player* player = backend.findPlayer(id);
        Row row{{idName, id}, {"username", player->username}};
        if (auto avatar = player->profile.find("avatar_url"); avatar != player->profile.end())
            row["avatarUrl"] = avatar->second;
        return row;
    };
    const auto opponent = [=](const std::string& id, const Figures& figures) {
        Row row = face(id, "opponentId");
        figures.write(row);
        return row;
    };
    const auto gameOf = [&backend](const Matchup& matchup, const std::string&) {
        return std::vector{gameIn(backend, matchup)};
    };
    const auto named = [&backend](const std::string& gameId) {
        const JSON game = gameRow(backend, gameId);
        return Row{{"sport", game["name"]},
                   {"newIconUrl", game["image_bg_url"]},
                   {"type", gameId.starts_with(watched) ? "SPORT" : "GAME"}};
    };
    const auto game = [=](const std::string& id, const Figures& figures) {
        Row row = named(id);
        figures.write(row);
        return row;
    };
    const auto professionalOf = [&backend](const Matchup& matchup, const std::string& playerId) {
        const std::string& id = sideOf(matchup, playerId).professionalId;
        return id.empty() ? std::vector<std::string>() : std::vector{backend.professional(id).person};
    };
    const auto professional = [&backend](const std::string& id, const Figures& figures) {
        const Professional& one = backend.professional(id);
        Row row{{"id", id}, {"userPlayerId", id}, {"playerName", one.firstName + " " + one.lastName}};
        figures.write(row);
        return row;
    };
    const auto team = [=](const Matchup::Group& side) {
        std::vector<Row> users;
        for (auto& id : side.playerIds) users.push_back(face(id, "id"));
        return JSON::array({JSON::object({{"winner", side.outcome == "WIN"}, {"users", toJSON(users)}})});
    };
    const auto contest = [=, &backend](const Matchup& matchup, const std::string& playerId) {
        const Matchup::Group& own = sideOf(matchup, playerId);
        // Of several the one that has won.
        const Matchup::Group* other = nullptr;
        for (auto& side : matchup.groups)
            if (&side != &own && !side.playerIds.empty() && (!other || side.outcome == "WIN")) other = &side;
        Row row = named(gameIn(backend, matchup));
        row["id"] = matchup.id;
        row["userTeams"] = team(own);
        row["opposingTeams"] = other ? team(*other) : JSON();
        return row;
    };

    backend.on({"UserStatsV4"}, [=, &backend](const Call& call) {
        constexpr std::size_t top = 3, recent = 10;
        const std::string& id = call.userId;
        const Games games = played(backend, id, call["timePeriod"]);
        Figures all;
        for (const Matchup* game : games) all.count(*game, id);
        std::vector<Row> contests;
        for (const Matchup* game : games)
            if (contests.size() < recent) contests.push_back(contest(*game, id));
        return JSON::object(
            {{"user_stats_v4",
              JSON::object({{"wins", all.wins},
                            {"losses", all.losses},
                            {"ties", all.ties},
                            {"topOpponents", first(top, ranked(games, id, opponentsIn), opponent)},
                            {"topPlayers", first(top, ranked(games, id, professionalOf), professional)},
                            {"topSports", first(top, ranked(games, id, gameOf), game)},
                            {"tenContests", toJSON(contests)}})}});
    });
    backend.on({"UserGamesStats"}, [=, &backend](const Call& call) {
        const std::string& id = call.userId;
        const Ranking games = ranked(played(backend, id, call["period"]), id, gameOf);
        return JSON::object({{"user_games_stats_v4", first(games.size(), games, game)}});
    });
    backend.on({"UserPlayerStats"}, [=, &backend](const Call& call) {
        const std::string& id = call.userId;
        const Ranking players = ranked(played(backend, id, call["period"]), id, professionalOf);
        return JSON::object({{"user_player_stats", first(players.size(), players, professional)}});
    });
    backend.on({"UserOpponentStats"}, [=, &backend](const Call& call) {
        const std::string& id = call.userId;
        const Ranking opponents = ranked(played(backend, id, call["period"]), id, opponentsIn);
        return JSON::object({{"user_opponent_stats_v4", first(opponents.size(), opponents, opponent)}});
    });
    backend.on({"FriendStatsV3"}, [=, &backend](const Call& call) {
        const std::string &id = call.userId, friendId = std::string(call["friendId"].text());
        Games games = played(backend, id, call["period"]);
        std::erase_if(games, [&](const Matchup* game) {
            return std::ranges::count(opponentsIn(*game, id), friendId) == 0;
        });
        Figures all;
        for (const Matchup* game : games) all.count(*game, id);
        Row row{{"userId", id}, {"friendId", friendId}, {"earnings", all.earnings}};
        row["winPercentage"] = all.games() ? 100.0 * double(all.wins) / double(all.games()) : 0.0;
        all.write(row);
        row["lastFiveSports"] = first(5, ranked(games, id, gameOf), [&](auto& gameId, auto& figures) {
            Row each = game(gameId, figures);
            each["iconUrl"] = each["newIconUrl"];  // here this is the one that keeps its colours
            each["earnings"] = figures.earnings;
            return each;
        });
        return JSON::object({{"friend_stats_v3", toJSON(row)}});
    });
}

}  // namespace standin
