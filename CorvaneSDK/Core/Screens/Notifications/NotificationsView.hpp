#pragma once

#include "CorvaneSDK/APICore/GraphQLAPI/UserRequests.hpp"
#include "Platform/Async/Loaded.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// What the player hasn't read yet, live.
class NotificationsViewModel : public ObservableObject {
 public:
    void init();

    static constexpr int64_t notificationsLimit = 50;

    Loaded<std::vector<CorvaneNotification>> notificationItems{
        this, [this] { return api->subscriptionFiringQuery(NotificationsFiringQuery{notificationsLimit}); }};
    Submission clearing{this};

    // Marks them all as read.
    void clearAllNotifications();

 private:
    Injected<GraphQLAPI> api;
};

struct NotificationsView : Component<NotificationsView> {
    std::shared_ptr<NotificationsViewModel> viewModel = {};  // else its own

    View body(Context& context) const;
};

}  // namespace corvane
