/*
 * Shows the small profile button before and after sign-in and checks its balance, its bell, its
 * glow and the press events it reports. The fixture displays it while nobody is signed in; tests
 * then sign ann in and publish changes to her record, which the button must pick up without being
 * shown again.
 */
#include "CorvaneSDK/Core/Screens/Profile/UserProfilePill.hpp"

#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Screens/Profile/UserProfilePillViewModel.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/PublicClient/CorvaneAnalytics.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

struct UserProfilePillTest : PlayingScreenTest {
    UserProfilePillTest() {
        show(NavigationStackView{.root = UserProfilePill{}});
        advance(1);
    }
    standin::Player& ann =
        world.backend.add({.username = "ann", .phoneNumber = "+15551234567", .balance = 12.5_decimal});
};

TEST_F(UserProfilePillTest, ShowsTheBalanceAndOpensTheProfile) {
    std::vector<std::string> presses;
    CorvaneAnalytics::registerAnalyticsListener([&](const Analytic& analytic) {
        // Other kinds of analytics give a null pointer here and are passed over.
        const auto* event = std::get_if<Analytic::TrackEvent>(&analytic.item);
        if (event && event->name == "MoneyPillPressed") presses.push_back(event->properties->toString());
    });
    EXPECT_TRUE(shows("$0.00")) << outline();
    tap("$0.00");
    advance(1);
    EXPECT_TRUE(shows("Verify your phone number to continue.")) << outline();
    close();

    signIn(ann);
    show(NavigationStackView{.root = UserProfilePill{}});
    advance(2);
    EXPECT_TRUE(shows("$12.50")) << outline();
    EXPECT_FALSE(shows("icon_bell_fill"));
    // Whole amounts drop the cents: 12.5 reads $12.50, but 1234 reads $1,234.
    ann.balance = 1234;
    ann.notifications = {{{"id", "n1"}, {"type", "FRIEND_REQUEST"}}};
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("$1,234")) << outline();
    EXPECT_TRUE(shows("icon_bell_fill")) << outline();

    container().resolve<ConfigurationService>()->gypEnabled = false;
    // The switch is local and needs no answer from the backend, so emptying the main queue is
    // enough.
    mainQueue().settle();
    EXPECT_FALSE(shows("$1,234"));
    tap("Profile");
    advance(1);
    EXPECT_TRUE(shows("Menu")) << outline();
    // Exactly two presses: the first while signed out, the second on "Profile", which reports the
    // same event although no balance is shown.
    EXPECT_EQ(presses, (std::vector<std::string>{R"({"isLoggedIn":false})", R"({"isLoggedIn":true})"}));
}

TEST_F(UserProfilePillTest, GlowsWhileAMatchupIsPlayed) {
    // Made before sign-in, so it has to learn of the matchup by itself.
    auto pill = make<UserProfilePillViewModel>();
    world.backend.matchups.push_back(
        {.creatorId = ann.id, .status = "LOCKED", .groups = {{.playerIds = {ann.id}}}});
    signIn(ann);
    advance(2);
    EXPECT_TRUE(pill->shouldGlow());
    world.backend.matchups[0].status = "CLOSED";
    world.backend.publish();
    advance(2);
    EXPECT_FALSE(pill->shouldGlow());
}

}  // namespace corvane
