/*
 * Moves professional games on and settles the matchups that depend on them. playProfessionalGames
 * is one step of time: it starts, plays or finishes the games, adding to the figures of the
 * professionals, and only then has decide() look at the matchups. A matchup merely names whom its
 * sides back and by which measure, so figureOf adds up their figures afresh whenever they are
 * needed. The table of measures says whether the higher or the lower figure wins.
 */
#include "StandIn/Backend/League.hpp"

#include <algorithm>

#include "Platform/Async/Random.hpp"

namespace standin {

const std::vector<Measure>& measures() {
    // Built at the first call and never changed, so the references that measure() returns stay
    // valid. Errors are the one measure where less is better.
    static const std::vector<Measure> all = {{"HITS", "Hit", "Hits", "H"},
                                             {"RUNS", "Run", "Runs", "R"},
                                             {"ERRORS", "Error", "Errors", "E", "LESS_THAN"}};
    return all;
}

const Measure& measure(std::string_view id) {
    const auto found = std::ranges::find(measures(), id, &Measure::id);
    if (found == measures().end()) throw Refusal("Nothing is measured by " + std::string(id));
    return *found;
}

JSON Measure::json() const {
    return JSON::object({{"id", id},
                         {"display_name", name},
                         {"plural_name", plural},
                         {"short_name", shortName},
                         {"active", true},
                         {"comparison_type", comparison}});
}

bool isAmong(const JSON& wanted, const std::string& id) {
    const auto& ids = wanted.elements();
    // An empty list is no filter and lets everything pass.
    return ids.empty() || std::ranges::find(ids, JSON(id)) != ids.end();
}
bool isOrAny(const JSON& wanted, const std::string& id) {
    return wanted.isNull() || wanted.text() == id;
}

// --- Where games stand, and what that makes of matchups ---

template <class Rows>
static const auto& withId(const Rows& rows, const std::string& id) {
    const auto found = std::ranges::find(rows, id, &Rows::value_type::id);
    // An unknown id is refused here, so callers get a reference they needn't check.
    if (found == rows.end()) throw Refusal("There is nothing with the id " + id);
    return *found;
}

const Professional& Backend::professional(const std::string& id) const {
    return withId(professionals, id);
}
const ProfessionalGame& Backend::gameOf(const Professional& professional) const {
    return withId(professionalGames, professional.gameId);
}
const ProfessionalGame& Backend::gameOf(const Matchup::Group& side) const {
    // A team side names its game itself, while the game of a single professional is found through
    // that professional.
    if (!side.team.empty()) return withId(professionalGames, side.teamGameId);
    return gameOf(professional(side.professionalId));
}

Decimal Backend::figureOf(const Matchup::Group& side) const {
    Decimal sum = 0;
    for (auto& one : professionals) {
        // For a team, all its professionals in that game add up: 3 hits and 2 hits make 5. The
        // game is compared too, so that the same team's figures in another game don't count.
        const bool isBacked = side.team.empty() ? one.id == side.professionalId
                                                : one.team == side.team && one.gameId == side.teamGameId;
        const auto figure = one.figures.find(side.metric);
        if (isBacked && figure != one.figures.end()) sum += figure->second;
    }
    return sum;
}

static void decide(Matchup& matchup, Backend& backend) {
    const auto &own = matchup.groups[0], &other = matchup.groups[1];
    const std::string &ownGame = backend.gameOf(own).status, &otherGame = backend.gameOf(other).status;
    // The sides may be in two different games. One begun game is enough to lock the matchup, but
    // both have to be complete before it is decided.
    const bool hasBegun = ownGame != "PENDING" || otherGame != "PENDING";
    const bool isOver = ownGame == "COMPLETE" && otherGame == "COMPLETE";

    // No return follows, so a confirmed matchup whose games are both over is locked and decided in
    // the same call.
    if (matchup.status == "CONFIRMED" && hasBegun) matchup.status = "LOCKED";
    if (!isOver) return;
    if (matchup.status == "OPEN") backend.cancel(matchup, "CANCELED_NOT_ACCEPTED");
    if (matchup.status != "LOCKED") return;
    // Only the first side's spread is used. With 4 hits, a spread of -1.5 and 3 hits on the other
    // side the lead is -0.5, and the other side wins. Zero is a tie, which end() takes as an empty
    // id.
    Decimal lead = backend.figureOf(own) + own.spread - backend.figureOf(other);
    // With fewer errors the better side has the negative difference: 2 against 3 gives -1, turned
    // into a lead of 1.
    if (measure(own.metric).comparison == std::string_view("LESS_THAN")) lead = -lead;
    backend.end(matchup, lead.isZero() ? "" : lead.isNegative() ? other.id : own.id);
}

void playProfessionalGames(Backend& backend) {
    constexpr int movesInGame = 200;
    for (auto& game : backend.professionalGames) {
        // A game that starts here goes on to its first move in the same step, or straight to its
        // end if its time is already over.
        if (game.status == "PENDING" && backend.now() >= game.startsAt) game.status = "IN_PROGRESS";
        if (game.status != "IN_PROGRESS") continue;
        if (backend.now() >= game.startsAt + lengthOfProfessionalGame) {
            game.status = "COMPLETE";
            continue;
        }
        for (auto& player : backend.professionals) {
            if (player.gameId != game.id) continue;
            // Somebody expected to make 8 hits scores when the random number below 200 is under 8,
            // which is a chance of 4 percent a move. Over 200 moves that comes to about 8.
            for (auto& [metric, expected] : player.expected)
                if (int64_t(randomSource().below(movesInGame)) < expected.toInteger())
                    player.figures[metric] += 1;
        }
    }
    // Comes after all games have moved, so that both sides of a matchup are judged at the same
    // moment.
    for (auto& matchup : backend.matchups)
        if (matchup.isOnProfessionals()) decide(matchup, backend);
}

}  // namespace standin
