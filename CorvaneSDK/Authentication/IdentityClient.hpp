#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "Platform/Values/JSON.hpp"

namespace corvane {

// As whom the SDK talks to the identity service, and where that is.
struct AuthProviderInfo {
    std::string clientId;
    std::string domain;
    std::optional<std::string> audience = {};
    std::string clientVersion = {};

    static AuthProviderInfo fromSettings();
    // From a property list of the host's bundle; stops the process when it lacks something.
    static AuthProviderInfo fromPropertyList(const std::string& name);
};

// What the identity service hands out for a sign-in.
struct Credentials {
    std::string accessToken;
    std::string tokenType;
    std::string idToken;
    std::optional<std::string> refreshToken = {};
    Date expiresIn = {};  // from then on the set is of no use
    std::string scope = {};

    std::string printed() const { return tokenType + ", good until " + expiresIn.toISO8601(); }
    Tokens tokens() const { return {idToken, accessToken, refreshToken.value_or(""), expiresIn}; }
    bool operator==(const Credentials&) const = default;
};

// A sign-in or a renewal that came to nothing. Its what() is the identity service's own sentence for people.
struct AuthenticationError : std::runtime_error {
    AuthenticationError(std::string code, const std::string& message, std::string cause = "")
        : std::runtime_error(message), code(std::move(code)), cause(std::move(cause)) {}

    bool isCancel() const { return code == "cancelled"; }  // by the player, so nothing went wrong
    // The session can't be renewed, now or later.
    bool endsSession() const;
    std::string printed() const;

    static AuthenticationError cancelled() { return {"cancelled", "The sign-in was cancelled."}; }
    // Whoever answered, it wasn't the identity service.
    static AuthenticationError unreadable(const std::string& cause);

    std::string code;
    std::string cause;
};

// The identity service's side of the conversation. Nothing that goes through here may be logged.
class IdentityClient {
 public:
    using Fields = std::vector<JSON::Field>;

    explicit IdentityClient(AuthProviderInfo info) : info(std::move(info)) {}

    // Both throw AuthenticationError.
    Async<JSON> post(std::string path, Fields fields) const;
    Async<Credentials> requestTokens(std::string grantType, Fields fields) const;

    // A web page of the identity service, for the player's browser.
    URL page(const std::string& path, URL::Query query) const;

    const AuthProviderInfo info;
};

}  // namespace corvane
