/*
 * Checks the permissions page that a player reaches from the profile's menu. Two simulated
 * devices, one for location and one for notifications, are put into the container before the page
 * opens. The test changes their answers while the page is showing and expects its texts to follow.
 */
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "Platform/Device/Location.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

// The person says yes or no when they are asked, and may think about it for a while.
struct Sensor : LocationManager {
    LocationAuthorization authorizationStatus() const override { return status; }
    std::optional<Location> location() const override { return Location{{40.7, -74}}; }
    // The answer comes a second after the question, which leaves time for a second tap while the
    // first question is still open. status changes nowhere else, so a new answer takes effect only
    // when the app asks again.
    void requestWhenInUseAuthorization() override {
        questions++;
        decision = mainQueue().timer(1, [this] {
            status = answer;
            didChangeAuthorizationStatus.send(status);
        });
    }
    void startUpdatingLocation() override {}

    LocationAuthorization status = LocationAuthorization::notDetermined;
    LocationAuthorization answer = LocationAuthorization::denied;
    int questions = 0;
    AnyCancellable decision;
};

struct Desktop : PushNotifications {
    Async<NotificationAuthorization> authorizationStatus() override { co_return status; }
    void show(const std::string&, const std::string&, std::function<void()>) override {}
    void removeAll() override {}

    NotificationAuthorization status = NotificationAuthorization::denied;
};

struct PermissionsTest : PlayingScreenTest {
    PermissionsTest() {
        // Both factories hand out the fixture's own objects, so what a test sets on sensor or
        // desktop is what the app sees.
        container().add<LocationManager>(Scope::application, [this] { return sensor; });
        container().add<PushNotifications>(Scope::application, [this] { return desktop; });
        signIn(world.backend.add({.username = "ann", .phoneNumber = "+15551234567"}));
        advance(5);
        show(Screen::profile().view.environment(make<NavigationStack>()));
        advance(1);
        tapAndWait("Menu");
        tapAndWait("Permissions");
    }

    static constexpr auto needed = "You will need to enable location to use Corvane.";
    static constexpr auto refused =
        "Location permission was disabled for Corvane. Tap enable to change your settings.";

    std::shared_ptr<Sensor> sensor = std::make_shared<Sensor>();
    std::shared_ptr<Desktop> desktop = std::make_shared<Desktop>();
};

TEST_F(PermissionsTest, APlayerTurnsOnWhatIsMissing) {
    EXPECT_FALSE(shows(needed)) << outline();
    tapAndWait("DONE");
    EXPECT_TRUE(shows(needed)) << "it is needed";

    // Both taps fall within the second that the person thinks, and they must lead to a single
    // question.
    tap("Enable Location");
    tap("Enable Location");
    advance(2);
    EXPECT_EQ(sensor->questions, 1);
    EXPECT_TRUE(shows(refused)) << outline();

    // They have been in the settings.
    sensor->answer = LocationAuthorization::authorizedWhenInUse;
    // Changing answer alone does nothing. This tap has to ask once more, although the status is
    // already denied, for the page to learn of it.
    tapAndWait("Enable Location");
    EXPECT_TRUE(shows("Location is on")) << outline();
    EXPECT_FALSE(shows(refused));

    tapAndWait("Enable Push Notifications");
    EXPECT_TRUE(shows("This desktop shows no notifications.")) << outline();
    // Here the status itself is changed, and the next tap must read it afresh instead of repeating
    // the earlier refusal.
    desktop->status = NotificationAuthorization::authorized;
    tapAndWait("Enable Push Notifications");
    EXPECT_TRUE(shows("Push Notifications is on")) << outline();
    // The first DONE brought up the warning; with both permissions on, the same button closes the
    // page.
    tapAndWait("DONE");
    EXPECT_FALSE(shows("Enable Permissions")) << outline();
}

}  // namespace

}  // namespace corvane
