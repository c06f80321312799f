#pragma once

#include "CorvaneSDK/Core/Models/Sports.hpp"

// Who stands against whom in a new matchup on professional sports.
namespace corvane {

struct PlayerVsPlayerDTO {
    Player ownerPlayer;  // whom the creator backs
    Player opponentPlayer;
    Metric metric;
};

struct TeamVsTeamDTO {
    Team ownerTeam;  // which the creator backs
    Team opponentTeam;
    Schedule schedule;
};

}  // namespace corvane
