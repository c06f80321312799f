/*
 * Hands callers the NotificationCentre that process() holds as one of its parts.
 */
#include "Platform/Services/NotificationCentre.hpp"

#include "Platform/Async/Process.hpp"

namespace platform {

NotificationCentre& notificationCentre() {
    return process().part<NotificationCentre>();
}

}  // namespace platform
