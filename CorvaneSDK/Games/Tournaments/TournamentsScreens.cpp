/*
 * Builds the screen for a tournament's details, either from its id alone or from a tournament
 * already at hand.
 */
#include "CorvaneSDK/Games/Tournaments/TournamentDetailView.hpp"

namespace corvane {

Screen Screen::tournamentDetail(const std::string& tournamentId, bool launchedFromButtonAction,
                                const TournamentUpdated& tournamentUpdatedAction) {
    return {"tournamentDetail " + tournamentId,
            TournamentDetailView{.tournamentId = tournamentId,
                                 .launchedFromButtonAction = launchedFromButtonAction,
                                 .tournamentUpdatedAction = tournamentUpdatedAction}};
}

// Uses the same name as the overload above, "tournamentDetail 1" for an id of "1", so both ways
// lead to an equally named screen. The id is taken from the tournament, so the two can't differ
// here.
Screen Screen::tournamentDetail(const TournamentsMatchup& tournament, bool launchedFromButtonAction,
                                const TournamentUpdated& tournamentUpdatedAction) {
    return {"tournamentDetail " + tournament.id,
            TournamentDetailView{.tournamentId = tournament.id,
                                 .tournament = tournament,
                                 .launchedFromButtonAction = launchedFromButtonAction,
                                 .tournamentUpdatedAction = tournamentUpdatedAction}};
}

}  // namespace corvane
