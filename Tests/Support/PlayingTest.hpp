#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Services/KeychainService.hpp"
#include "CorvaneSDK/Core/Services/ServiceRegistrations.hpp"
#include "CorvaneSDK/Core/Services/Settings.hpp"
#include "StandIn/World.hpp"
#include "Tests/Platform/FreshProgram.hpp"

namespace corvane {

// The SDK on a person's device, as a host starts it, with the stand-in world outside.
//
//     struct WalletTest : PlayingTest {
//         WalletTest() { signIn(ann); }
//         standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
//     };
struct PlayingTest : FreshProgram {
    PlayingTest() { startSDK(); }

    // The device keeps its secrets and settings.
    void restart() {
        startAgain();
        useNetwork(world.network);
        startSDK();
    }
    void startSDK() {
        settings() = Settings(CorvaneEnvironmentOverrides{
            .apiURL = standin::World::host,
            .apiKey = "test",
            .environment = CorvaneEnvironment::develop,
            .urlScheme = "corvane-test",
            .logLevel = LoggingServiceLevel::debug,
        });
        settings().authDomain = standin::World::host;
        registerAllServices();
        container().add<KeychainService>(Scope::application,
                                         [this] { return make<KeychainService>(secrets); });
    }

    void signIn(const standin::Player& player) {
        finished(auth()->signInWithPasswordless(player.phoneNumber, world.identity.phoneCode));
    }
    std::shared_ptr<AuthenticationService> auth() { return container().resolve<AuthenticationService>(); }

    std::shared_ptr<SecretStore> secrets = std::make_shared<SecretStore>("test");
    standin::World world;
};

}  // namespace corvane
