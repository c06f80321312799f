#pragma once

#include <stdlib.h>

#include <map>
#include <string>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Services/BiometricService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "CorvaneSDK/PublicClient/ServiceRegistrations.hpp"
#include "Platform/Async/Process.hpp"
#include "Platform/Services/Container.hpp"
#include "StandIn/EmptyHome.hpp"
#include "StandIn/World.hpp"

// The SDK as somebody meets it who only looks at its screens: the stand-in backend is furnished, a player is signed in,
// and nothing is kept in the end.
struct Visit {
    // The backend's own settings can be others.
    explicit Visit(const std::map<std::string, std::string>& configuration = {}) {
        using namespace corvane;
        setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", true);
        setenv("CORVANE_AUTH_DOMAIN", standin::World::host, true);
        settings() = Settings({.apiURL = standin::World::host,
                               .apiKey = "visitor",
                               .environment = CorvaneEnvironment::develop,
                               .urlScheme = "visitor"});
        for (const auto& [name, value] : configuration) world.backend.configure(name, value);
        registerAllServices();
        container().add<BiometricService, SimulatorBiometricService>(Scope::application);

        Task([this, player = world.furnish()]() -> Async<> {
            auto auth = container().resolve<AuthenticationService>();
            co_await auth->signInWithPasswordless(player.phoneNumber, world.identity.phoneCode);
        });
        mainQueue().runUntil(
            [] { return !container().resolve<UserService>()->currentUser.value().id.empty(); });
    }
    ~Visit() { platform::restartProcess(); }
    Visit(const Visit&) = delete;

    const standin::EmptyHome home;
    standin::World world;
};
