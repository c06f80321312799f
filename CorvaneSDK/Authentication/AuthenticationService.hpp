#pragma once

#include <optional>
#include <string>

#include "Platform/Async/Async.hpp"
#include "Platform/Values/Date.hpp"

namespace corvane {

using namespace platform;

// What the identity service issued. Never log any of it.
struct Tokens {
    std::string idToken;  // what the backend wants to see
    std::string accessToken;
    std::string refreshToken;  // empty when none was given
    Date expiresIn;            // the moment from which the set is of no use

    bool operator==(const Tokens&) const = default;
};

// The player's session with the identity service.
class AuthenticationService : public Object {
 public:
    CurrentValueSubject<bool> isSignedIn{false};
    CurrentValueSubject<std::optional<Tokens>> currentTokens;
    CurrentValueSubject<std::optional<std::string>> userId;      // as the backend knows the player
    CurrentValueSubject<bool> hasValidTokens{false};             // a session can begin without a new sign-in
    CurrentValueSubject<std::optional<std::string>> externalId;  // as the identity service knows the player
    CurrentValueSubject<std::optional<std::string>> corvaneSessionToken;
    CurrentValueSubject<std::optional<std::string>> tenantId;

    // A set that can be used now, renewed first when it has run out. Throws when there is none to be had.
    virtual Async<Tokens> refreshTokensIfNeeded() = 0;

    virtual Async<> signOut(bool revokeTokens = true) = 0;
};

}  // namespace corvane
