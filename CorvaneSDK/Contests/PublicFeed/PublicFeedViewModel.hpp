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
    bool hasNothingToShow() const;  // neither here nor on the pages to come

    Published<std::string> searchText{this};
    Published<PublicFeedSortOrder> publicFeedSortOrder{this};

    void applyFilters(const std::optional<Sport>& sport, const std::optional<Schedule>& schedule);
    bool hasActiveFilters() const;
    void clearFilters();

    // From a screen on which something may have been created. Those who have read on keep their place.
    void cameBack();

    Published<bool> showBackToTopButton{this, false};
    void matchupAppeared(int position);

 private:
    Async<Page<MatchupType>> page(std::optional<std::string> from);
    std::vector<MatchupType> matchupsThatAre(bool live) const;

    Injected<AuthenticationService> auth;
    Injected<ConfigurationService> config;
    Injected<LoggingService> log;

    std::optional<std::string> sportFilter, scheduleFilter;
    std::string askedText;  // what the list was searched for; the field may be ahead of it
};

}  // namespace corvane
