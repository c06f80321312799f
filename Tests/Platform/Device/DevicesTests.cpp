/*
 * Checks what registerDevices() puts into the container on a machine without sensors or desktop
 * services: requests are answered with a refusal or an error instead of being left open. A test
 * registers the devices first and then fetches them from the container. What is stored, such as a
 * made-up location or the identifier, outlasts startAgain(), while the registrations have to be
 * made anew.
 */
#include "Platform/Device/Devices.hpp"

#include "Platform/Device/LocalAuthentication.hpp"
#include "Platform/Device/Location.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Tests/Platform/FreshProgram.hpp"

using namespace platform;

namespace {

struct DevicesTest : FreshProgram {
    template <class Service>
    static Service& the() {
        return *container().resolve<Service>();
    }

    static void expectNothingIsGranted() {
        the<LocationManager>().requestWhenInUseAuthorization();
        // The refusal may come by way of the main queue, so that is emptied before the status is
        // read.
        mainQueue().settle();
        EXPECT_EQ(the<LocationManager>().authorizationStatus(), LocationAuthorization::denied);
        EXPECT_NE(the<LocationManager>().remedy(), "");
        EXPECT_FALSE(the<LocationManager>().location());
        Injected<AuthenticationContext> authentication;
        auto policy = AuthenticationPolicy::ownerAuthentication;
        // finished() throws the coroutine's error again in the caller, where the macro can see it.
        EXPECT_THROW(finished(authentication->evaluate(policy, "")), LocalAuthenticationError);
    }
};

TEST_F(DevicesTest, WithoutSensorsEveryCallIsAnsweredAndNoneWithYes) {
    registerDevices(true);
    expectNothingIsGranted();
    EXPECT_ANY_THROW(finished(the<MapService>().complete("1 Main St")));
    EXPECT_EQ(finished(the<PushNotifications>().authorizationStatus()), NotificationAuthorization::denied);
    EXPECT_ANY_THROW(finished(the<MailComposer>().present({})));
}

TEST_F(DevicesTest, ASettingStandsInForTheLocationInALowerEnvironmentOnly) {
    userDefaults().set("deviceLocation", JSON::object({{"latitude", 40.5}, {"longitude", -74}}));
    // With false the stored position is ignored; the same setting counts below, where true is
    // passed.
    registerDevices(false);
    expectNothingIsGranted();

    startAgain();
    registerDevices(true);
    EXPECT_EQ(the<LocationManager>().location(), (Location{{40.5, -74}}));
}

TEST_F(DevicesTest, AnInstallationKeepsItsMadeUpIdentifier) {
    auto identifier = device().identifierForVendor;
    EXPECT_EQ(identifier.size(), 36u);
    startAgain();
    EXPECT_EQ(device().identifierForVendor, identifier);
}

}  // namespace
