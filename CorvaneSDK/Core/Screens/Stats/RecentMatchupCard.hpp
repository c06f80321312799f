#pragma once

#include "CorvaneSDK/Core/Models/UserStats.hpp"
#include "Platform/UI/Component.hpp"
#include "Platform/UI/View.hpp"

namespace corvane {

// A matchup that has ended: the player who is signed in, and the other side.
struct RecentMatchupCard : Component<RecentMatchupCard> {
    UserStatsContestV4 contest;

    View body(Context& context) const;
};

// The frame that all cards of the statistics share.
View statsCard(const View& content);

}  // namespace corvane
