#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"

namespace corvane {

// What the device's clock says, as far as the backend can agree: it takes the player's token, so that is good now. By a
// clock that is wrong a self-exclusion could be over before it begins, or last for years.
Date backendsTime(const AuthenticationService& auth);

}  // namespace corvane
