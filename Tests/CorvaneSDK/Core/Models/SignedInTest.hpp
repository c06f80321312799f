#pragma once

#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/ServiceRegistrations.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "StandIn/World.hpp"
#include "Tests/Platform/FreshProgram.hpp"

namespace corvane {

// Models say what they mean to the player who is signed in: here that is "me".
struct SignedInTest : FreshProgram {
    SignedInTest() {
        registerAllServices();
        user().currentUser.send({.id = "me", .username = "Mia"});
    }

    static UserService& user() { return *container().resolve<UserService>(); }
    static ConfigurationService& configuration() { return *container().resolve<ConfigurationService>(); }

    standin::World world;
};

}  // namespace corvane
