/*
 * Tells the player about new notifications, on the desktop while the window is inactive and
 * through arrived otherwise. They come from the user's published list and, while away, also from a
 * regular look at the backend. Both sources end in tellNew, which drops what is old or already
 * told. A change of window state or user starts the whole watch afresh.
 */
#include "CorvaneSDK/Core/Services/DesktopNews.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/UserRequests.hpp"
#include "CorvaneSDK/Authentication/BackendsTime.hpp"
#include "Platform/Services/NotificationCentre.hpp"

namespace corvane {

namespace {

constexpr double betweenLooks = 30;  // seconds
constexpr int64_t newest = 50;

}  // namespace

void DesktopNews::init() {
    for (const auto& [news, leaves] :
         {std::pair{Notification::sceneDidDeactivate, true}, {Notification::sceneDidActivate, false}})
        notificationCentre()
            .publisher(news)
            .sink([=, this] {
                isAway = leaves;
                watch();
            })
            .store(cancellables);
    auth->userId.publisher().removeDuplicates().sink([this] { watch(); }).store(cancellables);
    user->notifications.publisher().sink([this](const auto& unread) { tellNew(unread); }).store(cancellables);
}

// Live updates tell at once, but they rest while the window is minimised.
void DesktopNews::watch() {
    watching.cancel();
    told.clear();
    desktop->removeAll();
    // Notifications are compared with this moment, so emptying told above doesn't bring old ones
    // back. It is set even when the window is active, because tellNew needs it there too.
    since = auth->userId.value() ? std::optional(backendsTime(*auth)) : std::nullopt;
    if (!since || !isAway) return;
    watching = Task(this, [this, api = std::shared_ptr<GraphQLAPI>(gqlApi)]() -> Async<> {
        // The first look happens at once, the next ones after 30 seconds each.
        do {
            try {
                const NotificationsFiringQuery query{newest};
                const auto unread = query.map(co_await api->fetch(query.query()));
                // The user may have changed or the window come back during the fetch, and this
                // answer would then belong to the earlier watch.
                if (co_await taskCancelled()) co_return;
                tellNew(unread);
            } catch (const APIError&) {
                // The next look may go better.
            }
        } while (co_await sleepFor(betweenLooks));
    });
}

void DesktopNews::tellNew(const std::vector<CorvaneNotification>& unread) {
    if (!since) return;
    for (const auto& notification : unread)
        if (notification.createdAt > *since && told.insert(notification.id).second) tell(notification);
}

void DesktopNews::tell(const CorvaneNotification& notification) {
    const std::string more = notification.description.empty() ? "" : "\n" + notification.description;
    if (!isAway) return arrived.send(notification.title + more);
    desktop->show(notification.title, notification.description,
                  [weak = weakly(this), link = notification.deeplink.value_or("")] {
                      const auto self = weak.lock();
                      if (!self) return;
                      const auto url = URL::parse(link);
                      // A tap is passed on even if the link can't be parsed or leads nowhere; it
                      // then carries no destination.
                      self->tapped.send(url ? self->deeplink->navigation(*url) : std::nullopt);
                  });
}

}  // namespace corvane
