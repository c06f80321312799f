#pragma once

#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"
#include "CorvaneSDK/Core/Models/RecommendedMatchup.hpp"
#include "CorvaneSDK/Core/Models/SportsSides.hpp"
#include "Platform/Async/Object.hpp"

// Three short names stand at the beginning of many others: GYP are games you play, SYW is sports you watch, and CAC
// creates a contest.
namespace corvane {

// What is known already when a player goes to create a sports matchup.
//
//     stack->present(Screen::createContest(make<CACState>(recommendedMatchup)))
class CACState : public Object {
 public:
    CACState() = default;
    explicit CACState(const RecommendedMatchup& matchup);
    // Another one like this. Where a game is over, only its sport is left to choose from.
    explicit CACState(const CorvaneMatchup& matchup);

    // When all of it is there.
    std::optional<PlayerVsPlayerDTO> players() const;
    std::optional<TeamVsTeamDTO> teams() const;

    std::optional<Sport> selectedSport;
    std::optional<Schedule> selectedSchedule;
    std::optional<Player> selectedPlayer1, selectedPlayer2;
    std::optional<Metric> selectedMetric;
    std::optional<Team> selectedTeam;
    Decimal spread = 0;
};

}  // namespace corvane
