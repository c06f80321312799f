#pragma once

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "Platform/Network/HTTP.hpp"

namespace corvane {

// What the backend's clock says, whatever the device's does: by a wrong one a self-exclusion could be over before it
// begins, or last for years. Each answer tells it. Before the first one the device is believed as far as the backend can
// agree: it takes the player's token, so that is good now.
Date backendsTime(const AuthenticationService& auth);
// Nothing before the first answer.
std::optional<Date> toldBackendsTime();

// An answer has come, so many seconds after it was asked for.
void learnBackendsTime(const HTTPResponse& answer, double seconds);

}  // namespace corvane
