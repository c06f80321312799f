/*
 * Carries out the answers to an invitation: it words the accept button, records events and
 * declines through the API. A decline looks up the player's own share first, since the mutation
 * wants the id of the share and not of the contest.
 */
#include "CorvaneSDK/Contests/InPerson/GYPContestAnswersViewModel.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Core/Models/IRLContest.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"

namespace corvane {

void GYPContestAnswersViewModel::init() {
    declining.onFailure(LoggedFailure{.log = "Failed to decline matchup: ",
                                      .player = "Failed to decline matchup, please try again later."});
}

std::string GYPContestAnswersViewModel::acceptButtonTitle(const GamesMatchup& contest) {
    const auto stake = contest.currentUserWagerAmount();
    return stake ? "ACCEPT " + formattedMoney(*stake) + " MATCHUP" : "ACCEPT MATCHUP";
}

void GYPContestAnswersViewModel::trackEvent(const std::string& name, const GamesMatchup& contest) const {
    analytics->trackEvent(name, contest.irlContest().analyticsProperties());
}

void GYPContestAnswersViewModel::declineMatchup(const GamesMatchup& contest, const Action& declined) {
    trackEvent("GYPContestInvitesPassPressed", contest);
    const auto invitation =
        firstWhere(contest.shares, [](const Share& share) { return share.isFor(CorvaneUser::current()); });
    // Without a share for this player there is nothing to send, so the message is set directly and
    // no request starts.
    if (!invitation) {
        declining.errorMessage = "Failed to decline the matchup, please try again.";
        return;
    }
    // The id and the action are copied, as both parameters are references that may be gone when
    // the answer arrives.
    declining.start([this, declined, id = invitation->id]() -> Async<> {
        const auto isDeclined = co_await api->mutation(GYPDeclineMatchup{id});
        // No answer counts like a false one. The throw keeps declined() from running.
        if (!isDeclined.value_or(false)) throw APIError("The backend doesn't take it");
        declined();
    });
}

}  // namespace corvane
