/*
 * Picks the card for a matchup from its status alone and passes the matchup on unchanged.
 */
#include "CorvaneSDK/Contests/InPerson/InPersonContestCard.hpp"

#include "CorvaneSDK/Contests/InPerson/GYPCompletedContestCard.hpp"
#include "CorvaneSDK/Contests/InPerson/GYPOpenContestCards.hpp"

namespace corvane {

View InPersonContestCard::body(Context&) const {
    using enum GamesMatchup::Status;
    if (contest.status == open) return GYPPendingContestCard{.contest = contest};
    if (contest.status == confirmed || contest.status == pendingOutcomes)
        return GYPUpcomingContestCard{.contest = contest};
    // Whatever is not open, confirmed or pendingOutcomes lands here, cancelled games included.
    return GYPCompletedContestCard{.contest = contest};
}

}  // namespace corvane
