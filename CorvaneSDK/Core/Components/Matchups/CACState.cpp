/*
 * Fills in the choices for a new sports matchup from a recommendation or an earlier matchup, and
 * gives them out as a pair of players or of teams. Either pair comes back empty as long as one of
 * its parts is missing.
 */
#include "CorvaneSDK/Core/Components/Matchups/CACState.hpp"

namespace corvane {

// A game without a schedule can't be played on either.
static bool canBePlayedOn(const std::optional<Schedule>& game) {
    using enum Schedule::Status;
    return game && (game->status == notStarted || game->status == inProgress);
}

CACState::CACState(const RecommendedMatchup& matchup)
    : selectedSport(matchup.ownerSchedule.sport),
      selectedSchedule(matchup.ownerSchedule),
      selectedPlayer1(matchup.ownerPlayer),
      selectedPlayer2(matchup.opponentPlayer),
      selectedMetric(matchup.ownerMetric) {}

CACState::CACState(const CorvaneMatchup& matchup) {
    const auto own = matchup.currentUserGroup(), other = matchup.opponentGroup();
    // Without both sides nothing is filled in, not even the sport.
    if (!own || !other) return;
    if (const auto& team = own->professionalTeamDetails) {
        // Set before the check below can return, so that the sport stays when the game doesn't.
        selectedSport = team->team.sport;
        if (!canBePlayedOn(team->schedule)) return;
        selectedSchedule = team->schedule;
        selectedTeam = team->team;
        spread = team->spread;
    }
    const auto &backed = own->professionalPlayerDetails, &rival = other->professionalPlayerDetails;
    if (backed && rival) {
        selectedSport = backed->player.sport;
        // Both players' games have to be playable; one that is over drops the pair.
        if (!canBePlayedOn(backed->player.schedule) || !canBePlayedOn(rival->player.schedule)) return;
        selectedPlayer1 = backed->player;
        selectedPlayer2 = rival->player;
        selectedMetric = backed->metric;
        spread = backed->spread;
    }
}

std::optional<PlayerVsPlayerDTO> CACState::players() const {
    if (!selectedPlayer1 || !selectedPlayer2 || !selectedMetric) return std::nullopt;
    return PlayerVsPlayerDTO{*selectedPlayer1, *selectedPlayer2, *selectedMetric};
}

std::optional<TeamVsTeamDTO> CACState::teams() const {
    if (!selectedTeam || !selectedSchedule) return std::nullopt;
    const auto &home = selectedSchedule->homeTeam, &away = selectedSchedule->awayTeam;
    if (!home || !away) return std::nullopt;
    // The rival is the side that wasn't selected: away if the home team was, else home.
    return TeamVsTeamDTO{*selectedTeam, *home == *selectedTeam ? *away : *home, *selectedSchedule};
}

}  // namespace corvane
