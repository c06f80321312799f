#pragma once

#include <string>

#include "CorvaneSDK/Core/Components/Matchups/MatchupPlayers.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"

namespace corvane {

// What the card of a game among friends says to the player who is signed in.
struct GYPMatchupCardViewModel {
    CorvaneMatchup matchup;

    CorvaneColor statusColor() const;
    std::string titleText() const;  // "You, ann vs bob" or "You, ann, +3"
    std::string playStyleText() const;
    std::string atStakeText() const;

    // The player comes first; the last stands for those who find no room.
    MatchupPlayers currentUserSideItems() const;
    MatchupPlayers opponentSideItems() const;
    MatchupPlayers groupItems() const;  // the first of each side
};

}  // namespace corvane
