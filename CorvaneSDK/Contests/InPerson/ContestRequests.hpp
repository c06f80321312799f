#pragma once

#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "GeneratedAPI/GYPContestByIdSubscription.hpp"
#include "GeneratedAPI/GYPEnterOutcomeMutation.hpp"

// What is asked about contests of the older kind, and how the answers read.
namespace corvane {

GamesMatchup gamesMatchup(const GraphSchema::GamesMatchupFragment& matchup);

// Says how it went for the player's own team. Whether that was taken.
struct EnterGamesMatchupOutcome {
    std::string matchupId;
    WinState outcome;

    GraphSchema::GYPEnterOutcomeMutation operation() const;
    bool result(const GraphSchema::GYPEnterOutcomeMutation::Data& data) const {
        return data.enterGamesMatchupOutcome().has_value();
    }
};

}  // namespace corvane
