#pragma once

#include <string>
#include <vector>

#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"

namespace corvane {

// What the card of a game among friends says to the player who is signed in.
struct GYPMatchupCardViewModel {
    using Items = std::vector<ParticipantsCarouselItem>;

    CorvaneMatchup matchup;

    CorvaneColor statusColor() const;
    std::string titleText() const;  // "You, ann vs bob" or "You, ann, +3"
    std::string playStyleText() const;
    std::string atStakeText() const;

    // The player comes first; the last stands for those who find no room.
    Items currentUserSideItems() const;
    Items opponentSideItems() const;
    Items groupItems() const;  // the first of each side
};

}  // namespace corvane
