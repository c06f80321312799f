/*
 * Describes professional sports, games, teams and players as JSON and answers the queries for
 * them. The describing functions nest: a player's JSON holds its sport, its team and its schedule,
 * and a schedule holds the sport and both teams. answerForSports registers the handlers, which
 * read the games, professionals and recommendations of the backend anew on each call and change
 * none of them. The two functions for backed sides describe one side of a matchup with the same
 * building blocks.
 */
#include <algorithm>
#include <cmath>

#include "Platform/Values/Text.hpp"
#include "StandIn/Backend/ProfessionalGames.hpp"
#include "StandIn/Backend/Subjects.hpp"

// What the catalogue of professional sports says.
namespace standin {

namespace {

// A Row and not yet JSON, so that answerForSports can add the schedules to it before it is
// converted. The name doubles as the acronym.
Row sportRow(const std::string& id) {
    const std::string name = nameOfSport(id);
    return {{"id", id}, {"name", name}, {"acronym", name}};
}

// None where everybody stands for themselves.
JSON teamJSON(const std::string& name, const std::string& sport) {
    if (name.empty()) return {};
    // The name is also the id. Whatever id comes back from a caller is therefore compared with
    // team names directly, as GetRecommendedPlayers does with teamId.
    return JSON::object({{"id", name},
                         {"full_name", name},
                         {"name", name},
                         {"abbreviation", uppercased(firstCharacters(name, 3))},
                         {"sport", toJSON(sportRow(sport))}});
}

// Sports other than the three named here fall through to "Batter", so a new sport needs a case of
// its own unless it is played with a bat.
const char* positionIn(const std::string& sport) {
    return sport == "ROWING" ? "Rower" : sport == "GOLF" ? "Golfer" : sport == "DARTS" ? "Thrower" : "Batter";
}

// Null unless the game is running or complete, so a pending game has no description. A complete
// one has two stages, because its figures can still change until isFinal holds.
JSON stateOf(const Backend& backend, const ProfessionalGame& game) {
    if (game.status == "COMPLETE") return isFinal(backend, game) ? "Final" : "Checking the score";
    if (game.status != "IN_PROGRESS") return {};
    const double left = game.startsAt + lengthOfProfessionalGame - backend.now();
    // Minutes are rounded up: 250 seconds left are 4.17 minutes and read as 5. The lower bound of
    // 1 covers a game that has used up its time but is still marked as in progress, which would
    // otherwise show 0 or less.
    return std::to_string(std::max(1, int(std::ceil(left / 60)))) + " min left";
}

// The shape of a game wherever one is sent, both on its own and inside a player's or a backed
// side's JSON. A change to a key here shows in all of these answers.
JSON scheduleJSON(const Backend& backend, const ProfessionalGame& game) {
    const auto score = [&](const std::string& team) {
        if (game.status == "PENDING" || team.empty()) return JSON();
        // figureOf takes a side of a matchup, so one is made up here with just the team, the game
        // and the metric. The score of a team is always its RUNS, sent as a string.
        return JSON(backend.figureOf({.team = team, .teamGameId = game.id, .metric = "RUNS"}).toString());
    };
    return JSON::object({{"id", game.id},
                         {"sport_id", game.sport},
                         {"sport", toJSON(sportRow(game.sport))},
                         {"date", game.startsAt.toISO8601()},
                         {"status", game.status},
                         {"status_description", stateOf(backend, game)},
                         {"round_name", game.event.empty() ? JSON() : JSON(game.event)},
                         {"home_score", score(game.homeTeam)},
                         {"away_score", score(game.awayTeam)},
                         {"home_team", teamJSON(game.homeTeam, game.sport)},
                         {"away_team", teamJSON(game.awayTeam, game.sport)}});
}

// The rows follow the order of the map, that is, sorted by metric id.
JSON figuresJSON(const std::map<std::string, Decimal>& figures) {
    std::vector<JSON> rows;
    for (auto& [metric, value] : figures)
        rows.push_back(JSON::object({{"metric_id", metric}, {"value", value}}));
    return JSON::array(std::move(rows));
}

}  // namespace

std::string nameOfSport(const std::string& id) {
    // Only the first character keeps its case: "GOLF" becomes "Golf". The id must not be empty,
    // since substr(1) throws on an empty string.
    return id.substr(0, 1) + lowercased(id.substr(1));
}

static JSON professionalJSON(const Backend& backend, const Professional& professional) {
    const ProfessionalGame& game = backend.gameOf(professional);
    std::vector<JSON> metrics;
    // A professional is measured by what is expected of them, so a metric without an expectation
    // is left out even if there is a figure for it. The order is that of measures(), not that of
    // the map.
    for (auto& one : measures())
        if (professional.expected.contains(one.id)) metrics.push_back(JSON::object({{"metric", one.json()}}));
    const std::string position = positionIn(game.sport);
    return JSON::object(
        {{"id", professional.id},
         {"first_name", professional.firstName},
         {"last_name", professional.lastName},
         {"is_available", true},
         {"sport", toJSON(sportRow(game.sport))},
         {"team", teamJSON(professional.team, game.sport)},
         {"player_position", JSON::object({{"position", uppercased(position)}, {"display_name", position}})},
         {"player_metrics", JSON::array(std::move(metrics))},
         {"player_projected_game_stats", figuresJSON(professional.expected)},
         {"player_game_stats", figuresJSON(professional.figures)},
         {"schedule", scheduleJSON(backend, game)}});
}

// The side must name a professional. The value under sports_player_stats is the one figure this
// side is measured by, while the nested player carries all figures.
JSON backedProfessionalJSON(const Backend& backend, const Matchup& matchup, const Matchup::Group& side) {
    return JSON::object({{"created_at", toJSON(matchup.createdAt)},
                         {"metric_id", side.metric},
                         {"metric", measure(side.metric).json()},
                         {"player", professionalJSON(backend, backend.professional(side.professionalId))},
                         {"spread", side.spread},
                         {"sports_player_stats", JSON::object({{"value", backend.figureOf(side)},
                                                               {"schedule_id", backend.gameOf(side).id}})}});
}

// The counterpart for a side that names a team. It has no player to nest, so the schedule stands
// beside the team here.
JSON backedTeamJSON(const Backend& backend, const Matchup& matchup, const Matchup::Group& side) {
    const ProfessionalGame& game = backend.gameOf(side);
    return JSON::object({{"created_at", toJSON(matchup.createdAt)},
                         {"metric_id", side.metric},
                         {"metric", measure(side.metric).json()},
                         {"team", teamJSON(side.team, game.sport)},
                         {"schedule", scheduleJSON(backend, game)},
                         {"spread", side.spread},
                         {"sports_team_stats", JSON::object({{"id", side.id},
                                                             {"metric_id", side.metric},
                                                             {"value", backend.figureOf(side)},
                                                             {"team_id", side.team},
                                                             {"schedule_id", game.id},
                                                             {"sport_id", game.sport}})}});
}

// The handlers keep a reference to the backend, which therefore has to outlive them.
void answerForSports(Backend& backend) {
    backend.on({"ActiveSportsAndSchedulesByTenant"}, [&backend](const Call&) {
        // Grouped by sport, and sorted by its id because the map is. A sport whose games are all
        // complete gets no entry and so drops out of the answer.
        std::map<std::string, std::vector<JSON>> games;
        for (auto& game : backend.professionalGames)
            if (game.status != "COMPLETE") games[game.sport].push_back(scheduleJSON(backend, game));
        std::vector<JSON> sports;
        for (auto& [id, schedules] : games) {
            Row sport = sportRow(id);
            sport["schedules"] = JSON::array(schedules);
            sports.push_back(JSON::object({{"sport", toJSON(sport)}}));
        }
        return JSON::object({{"sports_by_tenant", JSON::array(std::move(sports))}});
    });

    // Teams can be compared by one metric only, the same one that scheduleJSON shows as their
    // score.
    backend.on({"TeamVTeamMetrics"}, [](const Call&) {
        return JSON::object({{"contest_metrics", JSON::array({JSON::object({{"id", "RUNS"}})})}});
    });

    backend.on({"GetRecommendedPlayers"}, [&backend](const Call& call) {
        const JSON& params = call["params"];
        const std::string rivalId(params["playerToCompareId"].text());
        const auto count = std::size_t(params["limit"].integer().value_or(50));
        const std::string metric(params["metricId"].text());
        // Where the metric only compares within one event, the candidates are limited to the game
        // of the professional they are to be compared with. The checks for empty ids come first,
        // so neither lookup is made with an empty id. An empty event means no such limit.
        const std::string event = !rivalId.empty() && !metric.empty() && measure(metric).isWithinOneEvent()
                                      ? backend.professional(rivalId).gameId
                                      : "";
        std::vector<JSON> found;
        for (auto& one : backend.professionals) {
            const ProfessionalGame& game = backend.gameOf(one);
            // Each filter that the caller leaves out lets everything through. The metric has to be
            // among the expected ones, which createOnProfessionals also demands later. Names and
            // team are joined with spaces before the search, so a text that spans first and last
            // name is found as well.
            const bool isWanted =
                one.id != rivalId && game.status != "COMPLETE" &&
                isAmong(params["allowedSportIds"], game.sport) && isOrAny(params["scheduleId"], game.id) &&
                (metric.empty() || one.expected.contains(metric)) && (event.empty() || event == game.id) &&
                isOrAny(params["teamId"], one.team) &&
                containsIgnoringCase(
                    one.firstName + " " + one.lastName + " " + one.team + " " + one.shortName(),
                    params["searchText"].text());
            // The number of rows found so far is the ranking, so the first gets 0. Once the limit
            // is reached, nothing more is added.
            if (isWanted && found.size() < count)
                found.push_back(JSON::object(
                    {{"player", professionalJSON(backend, one)}, {"alteredRanking", int64_t(found.size())}}));
        }
        // Those who play in the same game come first where that is asked for.
        if (params["sortPriorityOrder"].text() == "BY_SCHEDULE" && !rivalId.empty())
            std::ranges::stable_partition(found, [&](const JSON& row) {
                // The id is read back from the row that professionalJSON has built, so this
                // depends on its "schedule" key. The partition is stable: within both halves the
                // order stays as it was.
                return row["player"]["schedule"]["id"].text() == backend.professional(rivalId).gameId;
            });
        return JSON::object({{"get_recommended_players", JSON::array(std::move(found))}});
    });

    // One row for each game and not for each team, since a schedule already names both. Games
    // without a home team are those where everybody plays for themselves, and they have no teams
    // to recommend.
    backend.on({"GetRecommendedTeams"}, [&backend](const Call& call) {
        std::vector<JSON> found;
        for (auto& game : backend.professionalGames)
            if (game.status != "COMPLETE" && !game.homeTeam.empty() &&
                isAmong(call["params"]["allowedSportIds"], game.sport))
                found.push_back(JSON::object({{"schedule", scheduleJSON(backend, game)}}));
        return JSON::object({{"get_recommended_teams", JSON::array(std::move(found))}});
    });

    // Makes a handler for a given root key, because the operations below differ only in the key
    // their answer stands under. The root is kept as a bare pointer, so it has to be a string
    // literal or something else that lives as long as the handler.
    auto recommended = [&backend](const char* root) {
        return [&backend, root](const Call& call) {
            const JSON& wanted = call["params"]["playerIds"];
            std::vector<JSON> rows;
            for (auto& [id, ownerId, opponentId, metric] : backend.recommendations) {
                // One wanted player on either side is enough to keep the pair. Without a list all
                // pairs pass.
                if (!isAmong(wanted, ownerId) && !isAmong(wanted, opponentId)) continue;
                const Professional &owner = backend.professional(ownerId),
                                   &opponent = backend.professional(opponentId);
                // Both sides are measured by the one metric of the recommendation, as
                // createOnProfessionals requires.
                rows.push_back(
                    JSON::object({{"id", id},
                                  {"title", owner.lastName + " or " + opponent.lastName},
                                  {"is_available", true},
                                  {"owner_metric", measure(metric).json()},
                                  {"owner_player", professionalJSON(backend, owner)},
                                  {"owner_schedule", scheduleJSON(backend, backend.gameOf(owner))},
                                  {"opponent_metric", measure(metric).json()},
                                  {"opponent_player", professionalJSON(backend, opponent)},
                                  {"opponent_schedule", scheduleJSON(backend, backend.gameOf(opponent))}}));
            }
            return JSON::object({{root, JSON::array(std::move(rows))}});
        };
    };
    backend.on({"RecommendedMatchups", "PreloadRecommendedMatchups"}, recommended("recommended_matchups"));
    backend.on({"GetRecommendedMatchups"}, recommended("get_recommended_matchups"));
}

}  // namespace standin
