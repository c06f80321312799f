#pragma once

#include <optional>

#include "Platform/Values/Date.hpp"

namespace platform {
struct HTTPResponse;
}

namespace corvane {

using namespace platform;

// What the backend's clock says, whatever the device's does: by a wrong one, a tournament that goes on would be over. Each
// answer tells it; before the first one the device is believed.
Date backendsTime();
// Nothing before the first answer.
std::optional<Date> toldBackendsTime();

// An answer has come, so many seconds after it was asked for.
void learnBackendsTime(const HTTPResponse& answer, double seconds);

}  // namespace corvane
