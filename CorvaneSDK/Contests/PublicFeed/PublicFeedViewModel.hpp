#pragma once

#include <map>

#include "CorvaneSDK/APICore/GraphQLAPI/MatchupRequests.hpp"
#include "CorvaneSDK/Contests/PublicFeed/FeedFilters.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Loaded.hpp"

namespace corvane {

// The public matchups of all players: searched, filtered, ordered, page by page, and live.
class PublicFeedViewModel : public ObservableObject {
 public:
    void init();

    LoadedPages<MatchupType> matchups{this, [this](const auto& from) { return page(from); }};
    std::vector<MatchupType> liveMatchups() const;  // whose game had begun when they came
    std::vector<MatchupType> upcomingMatchups() const;
    bool hasNothingToShow() const;  // neither here nor on the pages to come

    Published<std::string> searchText{this};
    Published<PublicFeedSortOrder> publicFeedSortOrder{this};

    void applyFilters(const FeedFilters& chosen);
    bool hasActiveFilters() const;
    void clearFilters();

    // From a screen on which something may have been created. Those who have read on keep their place.
    void cameBack();
    Published<std::optional<std::string>> createdMatchup{this};  // the player's own, once the list has it

    // In which state the player is. Until that is known, the feed keeps its place free.
    Published<LastKnownState> lastKnownState{this, LastKnownState::Kind::loading};

    Published<bool> showBackToTopButton{this, false};
    void matchupAppeared(int position);

 private:
    Async<Page<MatchupType>> page(std::optional<std::string> from);
    std::optional<bool> stoodLive(const MatchupType& matchup) const;
    std::vector<MatchupType> matchupsThatAre(bool live) const;
    void matchupsChanged();

    Injected<AuthenticationService> auth;
    Injected<ConfigurationService> config;
    Injected<EventService> events;
    Injected<LoggingService> log;
    Injected<UserService> user;

    FeedFilters filters;
    std::string askedText;  // what the list was searched for; the field may be ahead of it
    std::map<std::string, std::optional<bool>> places;  // a game that begins moves nothing under a finger
    std::optional<std::string> newMatchup;              // private until others are invited
    std::optional<std::string>
        awaitedMatchup;  // by its creator, who has come back; a private one never comes
};

}  // namespace corvane
