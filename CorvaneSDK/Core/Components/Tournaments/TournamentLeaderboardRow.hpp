#pragma once

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// A player's place, name and score in a tournament. At the end of it also what they have won.
struct TournamentLeaderboardRow : Component<TournamentLeaderboardRow> {
    static constexpr double height = 60;

    TournamentsMatchup tournament;
    TournamentsMatchup::Participant participant;

    View body(Context& context) const;
};

// The same for whoever looks at it: framed, in the colours of a medal if they are about to win one.
View ownLeaderboardRow(const TournamentsMatchup& tournament,
                       const TournamentsMatchup::Participant& participant);

}  // namespace corvane
