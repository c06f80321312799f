#pragma once

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

struct CorvaneUser;

// The best five of a tournament, or whom it still waits for, and the player's own place below them.
struct TournamentLeaderboard : Component<TournamentLeaderboard> {
    static constexpr const char* ownRowId = "own place";

    TournamentsMatchup tournament;
    Date lastUpdated;
    Action action = {};  // explains the payout

    View body(Context& context) const;

    static std::vector<TournamentsMatchup::Participant> rows(const TournamentsMatchup& tournament,
                                                             const CorvaneUser& player);
};

}  // namespace corvane
