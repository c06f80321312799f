#include "Platform/Device/Devices.hpp"

#include "Platform/Device/Compliance.hpp"
#include "Platform/Device/LocalAuthentication.hpp"
#include "Platform/Device/Location.hpp"
#include "Platform/Device/Payments.hpp"
#include "Platform/Device/ProductServices.hpp"
#include "Platform/Device/Support.hpp"
#include "Platform/Storage/Files.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Tests/Platform/FreshProgram.hpp"

using namespace platform;

namespace {

struct DevicesTest : FreshProgram {
    template <class Service>
    static Service& the() {
        return *container().resolve<Service>();
    }

    static void fillSettings() {
        userDefaults().set("deviceLocation", JSON::object({{"latitude", 40.5}, {"longitude", -74}}));
        userDefaults().set("geolocationPacket", "packet");
        userDefaults().set("featureGates", JSON::object({{"new_flow", true}, {"not_a_gate", "yes"}}));
        userDefaults().set("remoteConfiguration", JSON::object({{"minimum_version", "1.2"}}));
    }

    // Everything a player's money depends on.
    static void expectNothingIsGranted() {
        the<LocationManager>().requestWhenInUseAuthorization();
        mainQueue().settle();
        EXPECT_EQ(the<LocationManager>().authorizationStatus(), LocationAuthorization::denied);
        EXPECT_NE(the<LocationManager>().remedy(), "");
        EXPECT_FALSE(the<LocationManager>().location());
        EXPECT_THROW(finished(the<GeolocationClient>().requestGeolocation({})), GeolocationError);
        Injected<AuthenticationContext> authentication;
        auto policy = AuthenticationPolicy::ownerAuthentication;
        EXPECT_THROW(finished(authentication->evaluate(policy, "")), LocalAuthenticationError);
        EXPECT_FALSE(finished(the<DeviceRiskClient>().submitData()).status);
        EXPECT_FALSE(the<PaymentGateway>().client("token"));
        EXPECT_ANY_THROW(finished(the<PaymentSheet>().authorize({})));
    }
};

TEST_F(DevicesTest, WithoutSensorsAndServicesEveryCallIsAnsweredAndNoneWithYes) {
    registerDevices(true);
    expectNothingIsGranted();
    EXPECT_FALSE(the<FeatureFlagClient>().checkGate("new_flow"));
    finished(the<FeatureFlagClient>().initialize("key", "sandbox"));
    EXPECT_ANY_THROW(finished(the<RemoteConfiguration>().fetch()));
    EXPECT_ANY_THROW(finished(the<SupportProvider>().getAllRequests()));
    EXPECT_ANY_THROW(finished(the<MapService>().complete("1 Main St")));
    EXPECT_EQ(finished(the<PushNotifications>().authorizationStatus()), NotificationAuthorization::denied);
    EXPECT_FALSE(the<MailComposer>().canSendMail());
    std::string error;
    the<BankLinkWidget>().open("token", "staging",
                               {.onError = [&](const std::string& text) { error = text; }});
    mainQueue().settle();
    EXPECT_NE(error, "");
}

TEST_F(DevicesTest, SettingsStandInForSensorsInALowerEnvironmentOnly) {
    fillSettings();
    registerDevices(false);
    expectNothingIsGranted();

    startAgain();
    registerDevices(true);
    EXPECT_EQ(the<LocationManager>().location(), (Location{{40.5, -74}}));
    EXPECT_EQ(finished(the<GeolocationClient>().requestGeolocation({})), "packet");
}

TEST_F(DevicesTest, GatesAndRemoteValuesFollowTheSettings) {
    fillSettings();
    registerDevices(false);
    EXPECT_TRUE(the<FeatureFlagClient>().checkGate("new_flow"));
    EXPECT_FALSE(the<FeatureFlagClient>().checkGate("not_a_gate"));

    auto& configuration = the<RemoteConfiguration>();
    int updates = 0;
    auto following = configuration.updates().sink([&] { updates++; });
    finished(configuration.fetch());
    EXPECT_EQ(configuration.string("minimum_version"), "") << "not yet activated";
    finished(configuration.activate());
    EXPECT_EQ(configuration.string("minimum_version"), "1.2");
    userDefaults().set("remoteConfiguration", JSON::object({{"minimum_version", "2"}}));
    EXPECT_EQ(updates, 1);
    EXPECT_EQ(configuration.string("minimum_version"), "1.2");
}

TEST_F(DevicesTest, WhatWasRegisteredBeforeStays) {
    struct Open : FeatureFlagClient {
        Async<> initialize(std::string, std::string) override { co_return; }
        Async<> updateUser(FeatureFlagUser) override { co_return; }
        bool checkGate(const std::string&) const override { return true; }
    };
    container().add<FeatureFlagClient, Open>(Scope::application);
    registerDevices(false);
    EXPECT_TRUE(the<FeatureFlagClient>().checkGate("new_flow"));
}

TEST_F(DevicesTest, AnInstallationKeepsItsMadeUpIdentifier) {
    auto identifier = device().identifierForVendor;
    EXPECT_EQ(identifier.size(), 36u);
    startAgain();
    EXPECT_EQ(device().identifierForVendor, identifier);
}

}  // namespace
