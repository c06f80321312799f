#include "Platform/Device/DesktopLocation.hpp"

#include "Platform/Services/NotificationCentre.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Tests/Support/DesktopStandIn.hpp"
#include "Tests/Support/Keyring.hpp"

namespace platform {

namespace {

using enum LocationAuthorization;

constexpr auto description =
    "<node><interface name='org.freedesktop.portal.Location'>"
    "<method name='CreateSession'><arg type='a{sv}' direction='in'/><arg type='o' direction='out'/></method>"
    "<method name='Start'><arg type='o' direction='in'/><arg type='s' direction='in'/>"
    "<arg type='a{sv}' direction='in'/><arg type='o' direction='out'/></method></interface></node>";

void followsTheComputer() {
    auto sensor = make<DesktopLocation>(false);
    // Subscribes before it requests, or a quick answer could be missed, and holds the subscription
    // until the answer is there. The second request comes while the first is still open and must
    // not lead to a second session.
    const auto asked = [&] {
        bool isAnswered = false;
        const auto answer = sensor->didChangeAuthorizationStatus.publisher().sink([&] { isAnswered = true; });
        sensor->requestWhenInUseAuthorization();
        sensor->requestWhenInUseAuthorization();  // somebody else wants to know as well
        EXPECT_TRUE(DesktopStandIn::until([&] { return isAnswered; }));
        return sensor->authorizationStatus();
    };
    EXPECT_EQ(sensor->authorizationStatus(), notDetermined);
    EXPECT_EQ(asked(), denied) << "there is no portal";
    notificationCentre().post(Notification::sceneDidActivate);
    EXPECT_EQ(sensor->authorizationStatus(), notDetermined) << "the person may have turned it on";

    bool agrees = false;
    int sessions = 0;
    std::vector<std::string> started;
    DesktopStandIn* portal = nullptr;
    DesktopStandIn desktop("org.freedesktop.portal.Desktop", "/org/freedesktop/portal/desktop", description,
                           [&](const std::string& method, GVariant* question, const std::string& caller) {
                               if (method == "CreateSession")
                                   return g_variant_new("(o)",
                                                        ("/session" + std::to_string(++sessions)).c_str());
                               const char* session = nullptr;
                               g_variant_get_child(question, 0, "&o", &session);
                               started.push_back(session);
                               GVariantBuilder results;
                               g_variant_builder_init(&results, G_VARIANT_TYPE_VARDICT);
                               // The method's own reply merely names a request. Whether the person
                               // agreed is told separately, with results that stay empty because a
                               // start has none to give.
                               portal->decide(caller, question, agrees, &results);
                               return g_variant_new("(o)", "/request");
                           });
    portal = &desktop;
    EXPECT_EQ(asked(), denied);
    agrees = true;
    EXPECT_EQ(asked(), authorizedWhenInUse);
    // Two rounds with two requests each made two sessions, not four: the refused round used up
    // /session1, and the agreed one needed a new session.
    EXPECT_EQ(started, (std::vector<std::string>{"/session1", "/session2"})) << "each can be started once";

    // Sends a position for a foreign session first and then one for the session started last, and
    // waits until the latter is the sensor's location.
    const auto isAt = [&](double latitude) {
        desktop.tell("LocationUpdated", g_variant_new_parsed("(objectpath '/elsewhere', {'Latitude': <1.0>, "
                                                             "'Longitude': <1.0>})"));
        // The letters after the percent signs are GVariant types, unlike those of printf: %d takes
        // a double and %o an object path.
        desktop.tell("LocationUpdated", g_variant_new_parsed("(%o, {'Latitude': <%d>, 'Longitude': <-74.0>})",
                                                             started.back().c_str(), latitude));
        return DesktopStandIn::until([&] { return sensor->location() == Location{{latitude, -74}}; });
    };
    EXPECT_TRUE(isAt(40.5));
    EXPECT_TRUE(isAt(41.5));

    // At the next start nobody has to allow it again.
    sensor = make<DesktopLocation>(false);
    // No permission is requested from the new object, yet it reaches the authorized status, so the
    // earlier agreement has to outlive the object that obtained it.
    sensor->startUpdatingLocation();
    EXPECT_TRUE(DesktopStandIn::until([&] { return sensor->authorizationStatus() == authorizedWhenInUse; }));
}

}  // namespace

TEST(DesktopLocationInASession, FollowsTheComputerOnceThePersonAgrees) {
    withKeyring(followsTheComputer);
}

}  // namespace platform
