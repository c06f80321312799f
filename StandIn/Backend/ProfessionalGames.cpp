/*
 * Plays the professionals' games and keeps the figures that matchups are settled by. Each call of
 * playProfessionalGames takes every game one step on: it starts, makes a move, ends or has a
 * figure corrected, and then the matchups are settled. All changes to figures go through receive,
 * which drops reports that are out of date or come after the game is final. A regular game that
 * ends is followed by a new one with new rows for its players, so the finished rows keep their
 * figures.
 */
#include "StandIn/Backend/ProfessionalGames.hpp"

#include <algorithm>

#include "Platform/Async/Random.hpp"

// What professionals do: their games, one after the other, and what the scorers say of them.
namespace standin {

const std::vector<Measure>& measures() {
    using enum Measure::Growth;
    constexpr auto inOneEvent = "LESS_THAN_SAME_STAT_AND_SCHEDULE";
    // The list is built once, so references to its entries stay valid. Entries that stop early
    // take the defaults of Measure for the rest.
    static const std::vector<Measure> all = {
        {"HITS", "Hit", "Hits", "H"},
        {"RUNS", "Run", "Runs", "R"},
        {"ERRORS", "Error", "Errors", "E", "LESS_THAN"},
        {"FINISH_POSITION", "Finish position", "Finish position", "FP", inOneEvent, byOvertaking},
        {"STROKES", "Stroke", "Strokes", "ST", inOneEvent},
        {"SCORES_180S", "180", "180s", "180"},
        {"HIGHEST_CHECKOUT", "Checkout", "Checkout", "CO", "GREATER_THAN", byRecord},
    };
    return all;
}

// Every metric in a player's expected figures has to be in the list, or move and reconsider end in
// this Refusal.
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
    // An empty list asks for no one in particular, so everything fits.
    return ids.empty() || std::ranges::find(ids, JSON(id)) != ids.end();
}
bool isOrAny(const JSON& wanted, const std::string& id) {
    return wanted.isNull() || wanted.text() == id;
}

// --- Who plays where, and what they have reached ---

template <class Rows>
static auto& withId(Rows& rows, const std::string& id) {
    // The result refers into the list itself, so it shouldn't be held while rows are added.
    const auto found = std::ranges::find(rows, id, &Rows::value_type::id);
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
    if (!side.team.empty()) return withId(professionalGames, side.teamGameId);
    return gameOf(professional(side.professionalId));
}

// Adds up a team's players, or takes the one professional if no team is named: 2, 1 and 0 hits
// make 3. The game has to fit as well as the team, because rows from earlier games stay in the
// list with the same team. Players without the figure add nothing.
Decimal Backend::figureOf(const Matchup::Group& side) const {
    Decimal sum = 0;
    for (auto& one : professionals) {
        const bool isBacked = side.team.empty() ? one.id == side.professionalId
                                                : one.team == side.team && one.gameId == side.teamGameId;
        const auto figure = one.figures.find(side.metric);
        if (isBacked && figure != one.figures.end()) sum += figure->second;
    }
    return sum;
}

// --- Scorers ---

bool isFinal(const Backend& backend, const ProfessionalGame& game) {
    // COMPLETE alone isn't enough, since reconsider can still lower a figure until the time for
    // corrections is over.
    return game.status == "COMPLETE" &&
           backend.now() >= game.startsAt + lengthOfProfessionalGame + timeForCorrections;
}

void receive(Backend& backend, const ScorersReport& report) {
    Professional& professional = withId(backend.professionals, report.professionalId);
    int64_t& newest = professional.reports[report.metric];
    // Reports may come twice or in the wrong order: once number 3 is in, 2 and another 3 are
    // dropped. A metric without reports stands at 0, so numbers have to start at 1.
    if (report.number <= newest || isFinal(backend, backend.gameOf(professional))) return;
    newest = report.number;
    // The value is the new total, not something to add.
    professional.figures[report.metric] = report.value;
}

static void report(Backend& backend, Professional& professional, const std::string& metric,
                   const Decimal& value) {
    // An unchanged figure uses up no number.
    if (professional.figures[metric] == value) return;
    receive(backend, {professional.id, metric, value, professional.reports[metric] + 1});
}

// --- Games ---

static std::vector<Professional*> playersOf(Backend& backend, const ProfessionalGame& game) {
    // These pointers go into the backend's list and are meant for one step, before scheduleNext
    // adds to it.
    std::vector<Professional*> players;
    for (auto& player : backend.professionals)
        if (player.gameId == game.id) players.push_back(&player);
    return players;
}

// Everybody has a place from the start, and now and then somebody passes the one before them.
static void overtake(Backend& backend, std::vector<Professional*> field, const std::string& place) {
    constexpr int movesBetween = 4;
    // The field is a copy, so the caller's players stay complete.
    std::erase_if(field, [&](auto* player) { return !player->expected.contains(place); });
    // Before the first move all places are equal, and the stable sort then keeps the order of the
    // list, which gives out 1, 2, 3 and so on.
    std::ranges::stable_sort(field, {}, [&](auto* player) { return player->figures[place]; });
    if (field.size() > 1 && randomSource().below(movesBetween) == 0) {
        // The last player has nobody behind them: with five players this is 0 to 3, so passed + 1
        // is at most 4.
        const auto passed = randomSource().below(field.size() - 1);
        std::swap(field[passed], field[passed + 1]);
    }
    for (std::size_t i = 0; i < field.size(); ++i) report(backend, *field[i], place, int64_t(i + 1));
}

static void move(Backend& backend, const ProfessionalGame& game) {
    // The odds count on one call in each secondsPerMove. More frequent calls would raise the
    // figures beyond what is expected.
    constexpr int movesInGame = int(lengthOfProfessionalGame / secondsPerMove), throwsInGame = 8;
    const auto players = playersOf(backend, game);
    overtake(backend, players, "FINISH_POSITION");
    for (auto* player : players) {
        for (auto& [metric, expected] : player->expected) {
            // If a game had 100 moves, an expected 3 would grow in about 3 of them. An expected 0
            // never grows, as no chance is below it.
            const int64_t most = expected.toInteger(), chance = int64_t(randomSource().below(movesInGame));
            const Decimal before = player->figures[metric];
            switch (measure(metric).growth) {
                case Measure::Growth::byOvertaking:
                    // The places depend on the whole field and were dealt with by overtake above.
                    // It is called for FINISH_POSITION alone, so another measure of this kind
                    // needs its own call.
                    break;
                case Measure::Growth::byOne:
                    if (chance < most) report(backend, *player, metric, before + 1);
                    break;
                case Measure::Growth::byRecord:
                    // About eight moves in a game bring a try, and a worse one leaves the record
                    // as it was. With 100 expected, a try is between 0 and 199.
                    if (chance < throwsInGame)
                        report(backend, *player, metric,
                               std::max(before, Decimal(int64_t(randomSource().below(2 * most)))));
            }
        }
    }
}

// Seen again in slow motion, some of it didn't happen.
static void reconsider(Backend& backend, const ProfessionalGame& game) {
    // The return below ends the search, so a call takes back one count at most, and only from a
    // figure above 0.
    constexpr int movesBetween = 20;
    for (auto* player : playersOf(backend, game))
        for (auto& [metric, expected] : player->expected)
            if (const Decimal counted = player->figures[metric];
                measure(metric).growth == Measure::Growth::byOne && counted > 0 &&
                randomSource().below(movesBetween) == 0)
                return report(backend, *player, metric, counted - 1);
}

// The same people meet again, at the other one's place.
static void scheduleNext(Backend& backend, ProfessionalGame game) {
    constexpr double pause = 90;
    // The game is a copy that becomes the next one; its old id is still needed to find the
    // players.
    const std::string lastId = std::exchange(game.id, newId());
    std::swap(game.homeTeam, game.awayTeam);
    game.startsAt = backend.now() + pause;
    game.status = "PENDING";
    // The count is taken before rows are added, so the new ones aren't visited.
    for (std::size_t i = 0, count = backend.professionals.size(); i < count; ++i) {
        Professional player = backend.professionals[i];
        if (player.gameId != lastId) continue;
        // Only the id is new. The person stays the same and ties the rows together.
        const std::string before = std::exchange(player.id, newId());
        player.gameId = game.id;
        player.figures.clear();
        // Numbering starts again with the new row, or its first reports would have to outnumber
        // the old ones.
        player.reports.clear();
        // Recommendations move on to the next game, while matchups keep the id of the row they
        // were made on.
        for (auto& recommendation : backend.recommendations)
            for (auto* id : {&recommendation.ownerId, &recommendation.opponentId})
                if (*id == before) *id = player.id;
        backend.professionals.push_back(std::move(player));
    }
    backend.professionalGames.push_back(std::move(game));
}

void playProfessionalGames(Backend& backend) {
    for (std::size_t i = 0, count = backend.professionalGames.size(); i < count; ++i) {
        ProfessionalGame& game = backend.professionalGames[i];
        // This stands apart from the chain below, so a game whose whole time has passed since the
        // last call starts and ends in one go.
        if (game.status == "PENDING" && backend.now() >= game.startsAt) game.status = "IN_PROGRESS";
        if (game.status == "IN_PROGRESS" && backend.now() >= game.startsAt + lengthOfProfessionalGame) {
            game.status = "COMPLETE";
            // Adding a game may move the list, so the reference mustn't be used after this call.
            if (game.isRegular) scheduleNext(backend, game);
        } else if (game.status == "IN_PROGRESS") {
            move(backend, game);
        } else if (game.status == "COMPLETE" && !isFinal(backend, game)) {
            reconsider(backend, game);
        }
    }
    // Settling comes last, so that it sees the figures and states of this step.
    settleOnProfessionals(backend);
}

}  // namespace standin
