/*
 * Compares and sorts matchups of two kinds that share one list. Each constructor fills one of the
 * two pointers, and the methods tell the kind by which of them is null.
 */
#include "CorvaneSDK/Core/Models/MatchupType.hpp"

namespace corvane {

template <class T>
static bool equal(const std::shared_ptr<const T>& a, const std::shared_ptr<const T>& b) {
    // Two nulls are equal, one null is not, and a shared object needs no comparison of its
    // contents.
    return a == b || (a && b && *a == *b);
}

bool MatchupType::operator==(const MatchupType& another) const {
    return equal(game, another.game) && equal(other, another.other);
}

bool MatchupType::isRecreationalGame() const {
    return games() || matchup()->type == CorvaneMatchup::MatchupType::recreationalGame;
}

Decimal MatchupType::wagerAmount() const {
    // The first team's wager; 0 without teams or for the other kind.
    return games() && !games()->teams.empty() ? games()->teams[0].wagerAmount : 0;
}

std::vector<CorvaneMatchup> MatchupType::corvaneMatchups(const std::vector<MatchupType>& matchups) {
    std::vector<CorvaneMatchup> found;
    for (const MatchupType& each : matchups)
        if (each.matchup()) found.push_back(*each.matchup());
    return found;
}

std::vector<GamesMatchup> MatchupType::gamesMatchups(const std::vector<MatchupType>& matchups) {
    std::vector<GamesMatchup> found;
    for (const MatchupType& each : matchups)
        if (each.games()) found.push_back(*each.games());
    return found;
}

}  // namespace corvane
