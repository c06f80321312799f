/*
 * Loads the contest and recommendation lists that screens share and ties the contest lists to the
 * signed-in player. Each contest list asks for one matchup option, while the recommendations use a
 * separately resolved API and are not reloaded when the player changes. The init method hooks up
 * the failure log and the user id.
 */
#include "CorvaneSDK/Core/Services/ContestService.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Core/Services/PlayersContests.hpp"

namespace corvane {

static auto listOf(ViewAllMatchupsOption option) {
    return [option] { return contestsOf(option); };
}

ContestService::ContestService()
    : myLiveContests(this, listOf(ViewAllMatchupsOption::inProgress)),
      myOpenContests(this, listOf(ViewAllMatchupsOption::pending)),
      myConfirmedContests(this, listOf(ViewAllMatchupsOption::upcoming)),
      myCompletedContests(this, listOf(ViewAllMatchupsOption::completed)),
      recommendedMatchups(this, [] {
          return updates(container().resolve<GraphQLAPI>("noAuth"), RecommendedMatchupsFiringQuery());
      }) {}

void ContestService::init() {
    for (Progress* list :
         std::initializer_list<Progress*>{&myLiveContests, &myOpenContests, &myConfirmedContests,
                                          &myCompletedContests, &recommendedMatchups})
        list->onFailure([log = log](const std::exception& error) {
            log->errorBreadcrumb(error.what(), "Root");
            return error.what();
        });
    // Without removeDuplicates, a repeated id would discard lists that still belong to the same
    // player.
    auth->userId.publisher()
        .removeDuplicates()
        .sink([this] {
            for (auto* list : {&myLiveContests, &myOpenContests, &myConfirmedContests, &myCompletedContests})
                list->startOver();
        })
        .store(cancellables);
}

}  // namespace corvane
