/*
 * Pairs the name "notifications" with a NotificationsView that owns its view model.
 */
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Screens/Notifications/NotificationsView.hpp"

namespace corvane {

Screen Screen::notifications() {
    return {"notifications", NotificationsView{}};
}

}  // namespace corvane
