#pragma once

#include <array>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Contests/MyContests/PlayersContests.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

// A player's contests in four live lists, the first few of each.
class MyContestsViewModel : public ObservableObject {
 public:
    using Contests = Loaded<std::vector<MatchupType>>;

    struct Section {
        ViewAllMatchupsOption option;
        Contests* contests;
    };

    void init();

    Published<std::string> searchText{this};
    Contests liveContests{this, [] { return firstOf(ViewAllMatchupsOption::inProgress); }};
    Contests upcomingContests{this, [] { return firstOf(ViewAllMatchupsOption::upcoming); }};
    Contests pendingContests{this, [] { return firstOf(ViewAllMatchupsOption::pending); }};
    Contests completedContests{this, [] { return firstOf(ViewAllMatchupsOption::completed); }};

    std::array<Section, 4> sections();
    std::vector<MatchupType> found(const Contests& contests) const;  // by the search

    bool isLoading();  // as long as there is nothing at all
    bool areAllContestsEmpty();
    std::optional<std::string> problem();  // why none of them came
    void refresh();

 private:
    static Publisher<ContestsUpdate> firstOf(ViewAllMatchupsOption option);

    Injected<AuthenticationService> auth;
    Injected<LoggingService> log;
};

}  // namespace corvane
