#pragma once

#include "StandIn/World.hpp"

// Everything outside this program, as it is when an evening begins: the backend with its tournaments and rivals, the
// payment companies, and a device in a place where play is allowed. Ends with the program.
struct Neighbourhood : standin::World {
    Neighbourhood();

    standin::Player& player = backend.add({.username = "you",
                                           .email = "you@example.org",
                                           .phoneNumber = "+12025554567",
                                           .balance = 100,
                                           .privateProfile = {{"zip", "10451"}},
                                           .creditCards = {standin::storedCard("card")}});
};
