/*
 * Subscribes to one notification and posts two different ones, to show that a listener hears its
 * own name only and nothing once it has cancelled.
 */
#include "Platform/Services/NotificationCentre.hpp"

#include <gtest/gtest.h>

#include "Platform/Async/Process.hpp"

using namespace platform;

TEST(NotificationCentre, TellsThoseWhoListenToTheName) {
    restartProcess();
    int activations = 0;
    auto subscription =
        notificationCentre().publisher(Notification::sceneDidActivate).sink([&] { activations++; });
    // Posted first and not counted, as the subscription is for another name.
    notificationCentre().post(Notification::sceneDidEnterBackground);
    notificationCentre().post(Notification::sceneDidActivate);
    EXPECT_EQ(activations, 1);
    subscription.cancel();
    notificationCentre().post(Notification::sceneDidActivate);
    EXPECT_EQ(activations, 1);
}
