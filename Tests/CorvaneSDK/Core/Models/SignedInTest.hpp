#pragma once

#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Tests/Support/PlayingTest.hpp"

namespace corvane {

// Models say what they mean to the player who is signed in: here that is "me".
struct SignedInTest : PlayingTest {
    SignedInTest() { container().resolve<UserService>()->currentUser.send({.id = "me", .username = "Mia"}); }

    ConfigurationService& configuration() { return *container().resolve<ConfigurationService>(); }
};

}  // namespace corvane
