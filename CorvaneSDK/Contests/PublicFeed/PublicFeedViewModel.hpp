#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

// The public matchups of all players: searched, filtered, ordered, page by page, and live.
class PublicFeedViewModel : public ObservableObject {
 public:
    void init();

    LoadedPages<MatchupType> matchups{this, [this](const auto& from) { return page(from); }};
    std::vector<MatchupType> liveMatchups() const;  // whose game has begun
    std::vector<MatchupType> upcomingMatchups() const;

    Published<std::string> searchText{this};
    Published<PublicFeedSortOrder> publicFeedSortOrder{this};
    Published<LastKnownState> lastKnownState{this, LastKnownState::Kind::loading};

    void applyFilters(const std::optional<Sport>& sport, const std::optional<Schedule>& schedule);
    bool hasActiveFilters() const;
    void clearFilters();

    Published<bool> showBackToTopButton{this, false};
    void matchupAppeared(int position);

 private:
    Async<Page<MatchupType>> page(std::optional<std::string> from);
    std::vector<MatchupType> matchupsThatAre(bool live) const;

    Injected<AuthenticationService> auth;
    Injected<ConfigurationService> config;
    Injected<LoggingService> log;
    Injected<UserService> user;

    std::optional<std::string> sportFilter, scheduleFilter;
};

}  // namespace corvane
