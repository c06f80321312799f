#pragma once

#include "CorvaneSDK/Core/Models/CorvaneNotification.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

struct NotificationCard : Component<NotificationCard> {
    CorvaneNotification notification;

    View body(Context& context) const;
};

}  // namespace corvane
