#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Surroundings/KeychainService.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "CorvaneSDK/PublicClient/ServiceRegistrations.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "StandIn/World.hpp"
#include "Tests/Platform/FreshProgram.hpp"

namespace corvane {

// The SDK on a person's device, as a host starts it, with the stand-in world outside.
//
//     struct WalletTest : PlayingTest {
//         WalletTest() { signIn(ann); }
//         standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
//     };
//
// Tests of screens start from PlayingScreenTest.
template <class Program>
struct Playing : Program {
    Playing() { startSDK(); }

    // The device keeps its secrets and settings.
    void restart() {
        world.network->abandonProgram();
        this->startAgain();
        useNetwork(world.network);
        startSDK();
    }
    void startSDK() {
        describeHost();
        settings() = Settings(overrides());
        registerAllServices();
        container().add<KeychainService>(Scope::application,
                                         [this] { return make<KeychainService>(secrets); });
    }

    // What the host's bundle says of it.
    void describeHost(std::map<std::string, std::string> information = {}) {
        information["CORVANE_AUTH_DOMAIN"] = standin::World::host;
        std::string list = "<plist><dict>";
        for (const auto& [name, text] : information)
            list += "<key>" + name + "</key><string>" + text + "</string>";
        const std::filesystem::path host = this->folder / "host";
        std::filesystem::create_directories(host);
        replaceFile(host / "Info.plist", list + "</dict></plist>");
        setMainBundle(Bundle(host));
    }

    static CorvaneEnvironmentOverrides overrides() {
        return {
            .apiURL = standin::World::host,
            .apiKey = "test",
            .environment = CorvaneEnvironment::develop,
            .urlScheme = "corvane-test",
            .logLevel = LoggingServiceLevel::debug,
        };
    }

    // The device knows where it is, and can prove that play is allowed there.
    void enterPlayingGround() {
        userDefaults().set("deviceLocation", JSON::object({{"latitude", 40.7}, {"longitude", -74}}));
        userDefaults().set("geolocationPacket", world.backend.goodGeoPacket);
    }

    void signIn(const standin::Player& player) {
        finished(auth()->signInWithPasswordless(player.phoneNumber, world.identity.phoneCode));
    }
    std::shared_ptr<AuthenticationService> auth() { return container().resolve<AuthenticationService>(); }

    std::shared_ptr<SecretStore> secrets = std::make_shared<SecretStore>();
    standin::World world;
};

using PlayingTest = Playing<FreshProgram>;

}  // namespace corvane
