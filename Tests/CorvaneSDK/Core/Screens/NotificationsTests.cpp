/*
 * Checks that clearing the notifications removes those the player saw and no others, even when the
 * backend is slow or its answer gets lost. tell() adds a notification to the backend's record and
 * publishes it, and the tests compare the list on the screen with what they told.
 */
#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

struct NotificationsTest : PlayingScreenTest {
    NotificationsTest() { signIn(ann); }
    // Each notification gets an id of its own, so two of them stay distinct whatever their titles.
    void tell(const std::string& title) {
        ann.notifications.push_back({{"id", standin::newId()},
                                     {"title", title},
                                     {"description", "here"},
                                     {"created_at", Date::now().toISO8601()}});
        world.backend.publish();
    }
    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
};

}  // namespace

TEST_F(NotificationsTest, WhatArrivesWhileTheOthersAreClearedStays) {
    tell("Matchup ended");
    show(NavigationStackView{.root = Screen::notifications().view});
    advance(2);
    world.backend.disturb("ClearNotifications", {.delay = 3});
    tap("CLEAR ALL NOTIFICATIONS");
    advance(1);
    // Arrives one second into a clearing that takes three. It must outlast the clearing both on
    // the screen and in the backend's record.
    tell("Tournament ended");
    advance(5);
    EXPECT_FALSE(shows("Matchup ended")) << outline();
    EXPECT_TRUE(shows("Tournament ended")) << outline();
    EXPECT_EQ(ann.notifications.size(), 1);
}

TEST_F(NotificationsTest, WhatWasClearedGoesAlsoWhenTheAnswerIsLost) {
    tell("Matchup ended");
    show(NavigationStackView{.root = Screen::notifications().view});
    advance(2);
    // Neither the answer nor pushed news can confirm the clearing, yet the list must be empty
    // after the message is dismissed with OK.
    world.backend.muteWebSockets();
    world.backend.disturb("ClearNotifications", {.cut = true});
    tapAndWait("CLEAR ALL NOTIFICATIONS");
    tapAndWait("OK");
    EXPECT_TRUE(shows("No notifications")) << outline();
}

}  // namespace corvane
