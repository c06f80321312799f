#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

namespace corvane {

Screen Screen::tournamentDetail(const std::string&, bool, const TournamentUpdated&) {
    return placeToCome("tournamentDetail", "Tournament details");
}

Screen Screen::tournamentDetail(const TournamentsMatchup&, bool, const TournamentUpdated&) {
    return placeToCome("tournamentDetail", "Tournament details");
}

}  // namespace corvane
