/*
 * Checks which answers the services give when no real provider has been supplied: they refuse,
 * fail or report an error, and don't hang. registerProviders fills the container, its argument
 * telling whether this is a lower environment, and the tests then resolve the services from there.
 * Settings have to be in user defaults before the registration, and so does a service that is to
 * be kept.
 */
#include "CorvaneSDK/Core/Providers/Providers.hpp"

#include "CorvaneSDK/Core/Providers/Compliance.hpp"
#include "CorvaneSDK/Core/Providers/FeatureFlags.hpp"
#include "CorvaneSDK/Core/Providers/Payments.hpp"
#include "CorvaneSDK/Core/Providers/Support.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Tests/Platform/FreshProgram.hpp"

namespace corvane {

namespace {

struct ProvidersTest : FreshProgram {
    // The pointer from resolve ends with this call, so the reference relies on the container
    // holding the service.
    template <class Service>
    static Service& the() {
        return *container().resolve<Service>();
    }

    // Everything a player's money depends on.
    static void expectNothingIsGranted() {
        EXPECT_THROW(finished(the<GeolocationClient>().requestGeolocation({})), GeolocationError);
        EXPECT_FALSE(finished(the<DeviceRiskClient>().submitData()).status);
        EXPECT_FALSE(the<PaymentGateway>().client("token"));
        EXPECT_ANY_THROW(finished(the<PaymentSheet>().authorize({})));
    }
};

TEST_F(ProvidersTest, WithoutProvidersEveryCallIsAnsweredAndNoneWithYes) {
    registerProviders(true);
    expectNothingIsGranted();
    // Asked before initialize has run, a gate is closed.
    EXPECT_FALSE(the<FeatureFlagClient>().checkGate("new_flow"));
    finished(the<FeatureFlagClient>().initialize("key", "sandbox"));
    EXPECT_ANY_THROW(finished(the<SupportProvider>().getAllRequests()));
    std::string error;
    the<BankLinkWidget>().open("token", "staging",
                               {.onError = [&](const std::string& text) { error = text; }});
    // The error may be delivered through the main queue, so that has to run dry first.
    mainQueue().settle();
    EXPECT_NE(error, "");
}

TEST_F(ProvidersTest, ASettingProvesThePlaceInALowerEnvironmentOnly) {
    userDefaults().set("geolocationPacket", "packet");
    registerProviders(false);
    expectNothingIsGranted();

    // User defaults outlive the restart, so the same packet is now accepted merely because the
    // argument is true.
    startAgain();
    registerProviders(true);
    EXPECT_EQ(finished(the<GeolocationClient>().requestGeolocation({})), "packet");
}

TEST_F(ProvidersTest, GatesFollowTheSettings) {
    // A gate opens for a JSON true; the text "yes" doesn't count as one.
    userDefaults().set("featureGates", JSON::object({{"new_flow", true}, {"not_a_gate", "yes"}}));
    registerProviders(false);
    EXPECT_TRUE(the<FeatureFlagClient>().checkGate("new_flow"));
    EXPECT_FALSE(the<FeatureFlagClient>().checkGate("not_a_gate"));
}

TEST_F(ProvidersTest, WhatWasRegisteredBeforeStays) {
    struct Open : FeatureFlagClient {
        Async<> initialize(std::string, std::string) override { co_return; }
        Async<> updateUser(FeatureFlagUser) override { co_return; }
        bool checkGate(const std::string&) const override { return true; }
    };
    // Added first on purpose: the registration must leave an existing service alone. This one
    // opens all gates, so a replacement would show as false.
    container().add<FeatureFlagClient, Open>(Scope::application);
    registerProviders(false);
    EXPECT_TRUE(the<FeatureFlagClient>().checkGate("new_flow"));
}

}  // namespace

}  // namespace corvane
