#pragma once

#include "CorvaneSDK/Core/Models/CorvaneNotification.hpp"
#include "CorvaneSDK/Core/Models/NotificationSender.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

struct NotificationCard : Component<NotificationCard> {
    CorvaneNotification notification;
    NotificationSender sender = {};

    View body(Context& context) const;
};

}  // namespace corvane
