#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Contests/MyContests/PlayersContests.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"

namespace corvane {

class ViewAllContestsViewModel : public ObservableObject {
 public:
    explicit ViewAllContestsViewModel(ViewAllMatchupsOption option) : option(option) {}
    void init();

    Published<std::string> searchText{this};
    // The newest update comes first.
    Loaded<std::vector<MatchupType>> contests{this, [this] { return sortedContests(); }};

    std::vector<MatchupType> filteredContests() const;
    std::string title() const;  // with their number

 private:
    Publisher<ContestsUpdate> sortedContests() const;

    Injected<AuthenticationService> auth;
    Injected<LoggingService> log;
    const ViewAllMatchupsOption option;
};

}  // namespace corvane
