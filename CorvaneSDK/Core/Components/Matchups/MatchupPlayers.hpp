#pragma once

#include <string>
#include <vector>

#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"

// Who plays, as far as there is room for them.
namespace corvane {

using MatchupPlayers = std::vector<ParticipantsCarouselItem>;

// Whoever is signed in comes first; the last stands for all who find no room.
MatchupPlayers shownPlayers(const std::optional<CorvaneMatchupGroup>& side, std::size_t room);
MatchupPlayers playersOfAllSides(const CorvaneMatchup& matchup, std::size_t room);
MatchupPlayers firstOfEachSide(const CorvaneMatchup& matchup, std::size_t room);

std::string namesOf(const MatchupPlayers& players);  // "You, ann, +3"

}  // namespace corvane
