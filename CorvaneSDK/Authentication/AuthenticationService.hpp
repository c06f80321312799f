#pragma once

#include <optional>
#include <string>

#include "Platform/Async/Async.hpp"
#include "Platform/Values/Date.hpp"
#include "Platform/Values/URL.hpp"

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

// The name that goes with an Apple ID, told at the first sign-in only.
struct SignInWithAppleUser {
    std::optional<std::string> firstName = {};
    std::optional<std::string> lastName = {};
};

// What Apple's own sign-in dialogue hands over.
struct AppleAuthorization {
    std::optional<std::string> authorizationCode;
    SignInWithAppleUser fullName = {};
};

struct AppleSignIn {
    Tokens tokens;
    SignInWithAppleUser user;
};

// The player's session with the identity service. It begins with a sign-in, outlives restarts and renewals,
// and ends with a sign-out or when the identity service refuses to renew it. Then nothing of the player is
// left: these values are as at the start, and the sign-in scope of the container is empty.
class AuthenticationService : public Object {
 public:
    CurrentValueSubject<bool> isSignedIn{false};
    CurrentValueSubject<std::optional<Tokens>> currentTokens;
    CurrentValueSubject<std::optional<std::string>> userId;      // as the backend knows the player
    CurrentValueSubject<bool> hasValidTokens{false};             // a session can go on without a new sign-in
    CurrentValueSubject<std::optional<std::string>> externalId;  // as the identity service knows the player
    CurrentValueSubject<std::optional<std::string>> corvaneSessionToken;
    CurrentValueSubject<std::optional<std::string>> tenantId;

    // Each throws an error whose what() may be shown to the player, and changes nothing then. A sign-in that is left,
    // because its task was cancelled, another one has begun or somebody signs out, changes nothing either.
    virtual Async<Tokens> signInWithGoogle() = 0;
    virtual Async<AppleSignIn> signInWithApple(AppleAuthorization authorization) = 0;
    virtual Async<Tokens> signInWithEmailPassword(std::string email, std::string password) = 0;
    virtual Async<Tokens> signUpWithEmailPassword(std::string email, std::string password) = 0;
    virtual Async<> startPasswordless(std::string phoneNumber) = 0;  // sends a code
    virtual Async<Tokens> signInWithPasswordless(std::string phoneNumber, std::string code) = 0;
    virtual Async<> resetPassword(std::string email) = 0;

    // The browser comes back from a login page. False when the address is none of ours.
    virtual bool resumeWebLogin(const URL& url) = 0;

    // Without revocation the session comes back with the next request.
    virtual Async<> signOut(bool revokeTokens = true) = 0;

    // A set that can be used now, renewed first when it has run out. Throws APIError when there is none to be
    // had.
    virtual Async<Tokens> refreshTokensIfNeeded() = 0;
    // The backend doesn't take this set, however long it should be good: the next one is new.
    virtual void tokensWereRefused(const Tokens& tokens) = 0;
};

}  // namespace corvane
