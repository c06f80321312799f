#pragma once

#include <string>

#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"

namespace corvane {

// What a player has just done in the SDK's screens, for the host to take part in.
struct Event {
    enum class Kind : uint8_t {
        gamesMatchupCreated,
        gamesMatchupAccepted,
        gamesMatchupCanceled,
        gamesMatchupStarted,
        gamesActiveMatchupStarted,
        sportsMatchupAccepted,
        sportsMatchupCreated,
        sportsMatchupCanceled,
        tournamentJoined,
    };

    Kind kind;
    std::string id;                              // of the matchup or tournament
    std::optional<CorvaneMatchup> matchup = {};  // the one that is played now: of gamesActiveMatchupStarted

    std::string description() const;

    bool operator==(const Event&) const = default;
};

}  // namespace corvane
