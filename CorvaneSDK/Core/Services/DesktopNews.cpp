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
    notificationCentre()
        .publisher(Notification::sceneDidDeactivate)
        .sink([this] {
            isAway = true;
            beginWatch();
        })
        .store(cancellables);
    notificationCentre()
        .publisher(Notification::sceneDidActivate)
        .sink([this] {
            isAway = false;
            endWatch();
        })
        .store(cancellables);
    auth->userId.publisher()
        .removeDuplicates()
        .dropFirst()
        .sink([this] {
            endWatch();
            if (isAway) beginWatch();
        })
        .store(cancellables);
    user->notifications.publisher().sink([this](const auto& unread) { tellNew(unread); }).store(cancellables);
}

// Live updates tell at once, but they rest while the window is minimised.
void DesktopNews::beginWatch() {
    endWatch();
    if (!auth->userId.value()) return;
    leftAt = backendsTime(*auth);
    watching = Task(this, [this, api = std::shared_ptr<GraphQLAPI>(gqlApi)]() -> Async<> {
        do {
            try {
                const NotificationsFiringQuery query{newest};
                const auto unread = query.map(co_await api->fetch(query.query()));
                if (co_await taskCancelled()) co_return;
                tellNew(unread);
            } catch (const APIError&) {
                // The next look may go better.
            }
        } while (co_await sleepFor(betweenLooks));
    });
}

void DesktopNews::endWatch() {
    watching.cancel();
    leftAt.reset();
    told.clear();
    desktop->removeAll();
}

void DesktopNews::tellNew(const std::vector<CorvaneNotification>& unread) {
    if (!leftAt) return;
    for (const auto& notification : unread)
        if (notification.createdAt > *leftAt && told.insert(notification.id).second) tell(notification);
}

void DesktopNews::tell(const CorvaneNotification& notification) {
    desktop->show(notification.title, notification.description,
                  [weak = weakly(this), link = notification.deeplink.value_or("")] {
                      const auto self = weak.lock();
                      if (!self) return;
                      const auto url = URL::parse(link);
                      self->tapped.send(url ? self->deeplink->navigation(*url) : std::nullopt);
                  });
}

}  // namespace corvane
