#pragma once

#include "CorvaneSDK/Core/Models/MatchupType.hpp"
#include "CorvaneSDK/Core/Models/RecommendedMatchup.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Published.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// Lists of contests that several screens share. One that is absent wasn't asked for yet; an empty one holds nothing.
class ContestService : public ObservableObject {
 public:
    using Contests = std::optional<std::vector<MatchupType>>;
    using Recommendations = std::optional<std::vector<RecommendedMatchup>>;

    Published<Contests> friendsContests{this};
    Published<Contests> myOpenContests{this};
    Published<Contests> myConfirmedContests{this};
    Published<Contests> myLiveContests{this};
    Published<Contests> myCompletedContests{this};
    Published<Contests> groupContests{this};
    Published<Contests> privateContests{this};
    Published<Recommendations> recommendedMatchups{this};

    // Whoever follows a list asks for it.
    Publisher<Contests> myLiveContestsPublisher();
    Publisher<Contests> myOpenContestsPublisher();
    Publisher<Contests> myConfirmedContestsPublisher();
    Publisher<Contests> myCompletedContestsPublisher();
    Publisher<Contests> privateContestsPublisher();
    Publisher<Recommendations> recommendedMatchupsPublisher();

 private:
    Publisher<Contests> subscribeToContests(const Published<Contests>& list);

    Injected<LoggingService> log;
    AnyCancellable recommendations;
};

}  // namespace corvane
