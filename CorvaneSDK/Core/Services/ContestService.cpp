#include "CorvaneSDK/Core/Services/ContestService.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"

namespace corvane {

// The screens of a player's contests load their own; these lists hold nothing once somebody has asked.
Publisher<ContestService::Contests> ContestService::subscribeToContests(const Published<Contests>& list) {
    for (auto* derived : {&myLiveContests, &myOpenContests, &privateContests, &myCompletedContests})
        if (!(*derived)()) *derived = std::vector<MatchupType>();
    return list.publisher();
}

Publisher<ContestService::Contests> ContestService::myLiveContestsPublisher() {
    return subscribeToContests(myLiveContests);
}
Publisher<ContestService::Contests> ContestService::myOpenContestsPublisher() {
    return subscribeToContests(myOpenContests);
}
Publisher<ContestService::Contests> ContestService::myConfirmedContestsPublisher() {
    return subscribeToContests(myConfirmedContests);
}
Publisher<ContestService::Contests> ContestService::myCompletedContestsPublisher() {
    return subscribeToContests(myCompletedContests);
}
Publisher<ContestService::Contests> ContestService::privateContestsPublisher() {
    return subscribeToContests(privateContests);
}

Publisher<ContestService::Recommendations> ContestService::recommendedMatchupsPublisher() {
    if (!recommendations) {
        auto api = container().resolve<GraphQLAPI>("noAuth");
        recommendations = updates(api, RecommendedMatchupsFiringQuery()).sink([this](const auto& matchups) {
            if (matchups)
                recommendedMatchups = matchups.value();
            else
                log->errorBreadcrumb(matchups.error().errorDescription(), "Root");
        });
    }
    return recommendedMatchups.publisher();
}

}  // namespace corvane
