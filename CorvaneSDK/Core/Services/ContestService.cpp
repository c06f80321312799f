#include "CorvaneSDK/Core/Services/ContestService.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"

namespace corvane {

// What the query tells of whoever is signed in at that moment.
template <class FiringQuery>
static auto ofPlayer(const AuthenticationService& auth) {
    return [player = auth.userId] {
        using Answer = Update<FiringQuery>;
        const auto& id = player.value();
        if (!id) return Publisher<Answer>::just(std::vector<MatchupType>());
        return updates(container().resolve<GraphQLAPI>(), FiringQuery{.ownerId = *id, .currentUserId = *id});
    };
}

ContestService::ContestService()
    : myLiveContests(this, ofPlayer<InProgressMatchupsFiringQuery>(*auth)),
      myOpenContests(this, ofPlayer<SentMatchupInvitesFiringQuery>(*auth)),
      myConfirmedContests(this, ofPlayer<ConfirmedMatchupsFiringQuery>(*auth)),
      myCompletedContests(this, ofPlayer<CompletedMatchupsFiringQuery>(*auth)),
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
    auth->userId.publisher()
        .removeDuplicates()
        .sink([this] {
            for (auto* list : {&myLiveContests, &myOpenContests, &myConfirmedContests, &myCompletedContests})
                list->startOver();
        })
        .store(cancellables);
}

}  // namespace corvane
