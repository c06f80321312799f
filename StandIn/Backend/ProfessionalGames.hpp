#pragma once

#include "StandIn/Backend/Backend.hpp"

namespace standin {

// What professionals are measured by.
struct Measure {
    enum class Growth { byOne, byOvertaking, byRecord };

    const char *id, *name, *plural, *shortName;
    const char* comparison = "GREATER_THAN";
    Growth growth = Growth::byOne;

    bool lessIsBetter() const { return std::string_view(comparison).starts_with("LESS_THAN"); }
    bool isWithinOneEvent() const { return std::string_view(comparison).ends_with("SAME_STAT_AND_SCHEDULE"); }
    JSON json() const;
};
const std::vector<Measure>& measures();
const Measure& measure(std::string_view id);

std::string nameOfSport(const std::string& id);  // "Baseball"

// Whether a filter lets an id pass: a list of wanted ones, or the only wanted one. Without one everything passes.
bool isAmong(const JSON& wanted, const std::string& id);
bool isOrAny(const JSON& wanted, const std::string& id);

// --- How games go ---

constexpr double secondsPerMove = 3;
constexpr double lengthOfProfessionalGame = 5 * 60;  // short enough to be followed to its end
constexpr double timeForCorrections = 20;            // after it; then the figures are final

// What a scorer says of a professional. It may come late, twice, or after a newer one, which holds. Some take back what
// was said before, also when the game is over.
struct ScorersReport {
    std::string professionalId, metric;
    Decimal value;
    int64_t number;
};
void receive(Backend& backend, const ScorersReport& report);
bool isFinal(const Backend& backend, const ProfessionalGame& game);

// One move of all professionals: games begin, balls are hit, games end, and so do the matchups on them.
void playProfessionalGames(Backend& backend);

// --- What people make of them ---

// Locks matchups when their games begin, and ends them when the figures are final.
void settleOnProfessionals(Backend& backend);
// A rival takes what a player has put up, or puts up something.
void rivalTakesSides(Backend& backend, Player& rival);

}  // namespace standin
