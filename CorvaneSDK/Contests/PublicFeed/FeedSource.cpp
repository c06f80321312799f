/*
 * Decides as whom the public feed is read, fetches one page of it, and loads it again after an
 * absence. feedPage takes player and API from feedSource on each call, so a page follows whoever
 * is signed in at that moment.
 */
#include "CorvaneSDK/Contests/PublicFeed/FeedSource.hpp"

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "Platform/Services/NotificationCentre.hpp"

namespace corvane {

FeedSource feedSource() {
    const auto player = container().resolve<AuthenticationService>()->userId.value();
    // Without a player the API is resolved under the name "noAuth", so a guest's request takes
    // another client than a player's.
    return {player, container().resolve<GraphQLAPI>(player ? "" : "noAuth")};
}

Async<Page<MatchupType>> feedPage(PublicFeedPage wanted) {
    const FeedSource source = feedSource();
    // Overwrites whatever currentUserId the caller has set.
    wanted.currentUserId = source.player;
    const auto data = co_await source.api->fetch(publicMatchupsQuery(wanted));
    Page<MatchupType> page;
    page.elements = publicMatchups(data, page.next);
    co_return page;
}

AnyCancellable refreshAfterAbsence(Loading& feed, const std::string& logCategory) {
    const auto leftAt = std::make_shared<Date>(Date::now());
    auto leaving = notificationCentre().publisher(Notification::sceneDidEnterBackground).sink([leftAt] {
        *leftAt = Date::now();
    });
    // Holds feed by reference, so the subscription must be cancelled before the feed is destroyed.
    auto coming = notificationCentre().publisher(Notification::sceneWillEnterForeground).sink([=, &feed] {
        const int patience = container().resolve<ConfigurationService>()->publicFeedBackgroundRefreshTime();
        // Whole minutes, rounded down: with a patience of 5, 359 seconds away count as 5 and load
        // nothing, 360 count as 6 and refresh. The absolute value also covers a clock that was set
        // back meanwhile.
        const int minutes = int(std::abs(Date::now() - *leftAt) / 60);
        if (!feed.isEmpty() && minutes <= patience) return;
        container().resolve<LoggingService>()->debug("Did enter foreground, refreshing public feed",
                                                     logCategory);
        feed.refresh();
    });
    return AnyCancellable([leaving = std::move(leaving), coming = std::move(coming)]() mutable {
        leaving.cancel();
        coming.cancel();
    });
}

}  // namespace corvane
