/*
 * Gives the time that the backend has told, or else the device's time held within the life of the
 * current id token.
 */
#include "CorvaneSDK/Authentication/BackendsTime.hpp"

#include <algorithm>

#include "Platform/Values/JWT.hpp"

namespace corvane {

Date backendsTime(const AuthenticationService& auth) {
    if (const auto told = toldBackendsTime()) return *told;
    const auto& tokens = auth.currentTokens.value();
    const auto token = tokens ? JWT::decode(tokens->idToken) : std::nullopt;
    const auto end = token ? token->expiresAt() : std::nullopt;
    const auto lifetime = token ? token->lifetime() : std::nullopt;
    // A negative lifetime would put clamp's lower bound above its upper one, which is undefined.
    if (!end || !lifetime || *lifetime < 0) return Date::now();
    // With an end of 10000 and a lifetime of 3600, a device at 5000 gives 6400 and one at 20000
    // gives 10000.
    return std::clamp(Date::now(), *end - *lifetime, *end);
}

}  // namespace corvane
