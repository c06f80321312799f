/*
 * Moves the host's listener into sendLogTo, so that the caller's copy stays untouched.
 */
#include "CorvaneSDK/PublicClient/CorvaneLogging.hpp"

#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"

namespace corvane {

void CorvaneLogging::registerLogListener(std::function<void(const Log&)> listener) {
    sendLogTo(std::move(listener));
}

}  // namespace corvane
