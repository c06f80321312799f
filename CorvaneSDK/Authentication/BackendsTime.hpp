#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Models/Values/BackendsClock.hpp"

namespace corvane {

// For what a wrong clock mustn't change either before the first answer: a self-exclusion could be over before it begins, or
// last for years. Until then the device is believed as far as the backend can agree: it takes the player's token, so that
// is good now.
Date backendsTime(const AuthenticationService& auth);

}  // namespace corvane
