#include "CorvaneSDK/Authentication/BaseAuthenticationService.hpp"

#include "CorvaneSDK/Core/Models/APIError.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Storage/Bundle.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/JWT.hpp"

namespace corvane {

namespace {

constexpr auto category = "CorvaneAuth";
constexpr auto clearedKeychain = "clearedKeychain";

// Under this name id tokens carry what the backend knows of a player.
constexpr auto claimsNamespace = "https://hasura.io/jwt/claims";

std::optional<std::string> playerIn(const JWT& idToken) {
    return idToken.claims[claimsNamespace]["x-hasura-user-id"].string();
}

template <class T>
void sendChange(const CurrentValueSubject<std::optional<T>>& subject, std::optional<T> value) {
    if (value && subject.value() != value) subject.send(std::move(value));
}

}  // namespace

BaseAuthenticationService::Options BaseAuthenticationService::Options::fromSettings() {
    return {.redirectUrl = settings().urlScheme + "://"};
}

BaseAuthenticationService::BaseAuthenticationService(Options given)
    : options(std::move(given)),
      client(options.authInfo),
      credentialsManager(client, keychain->appKeychain, options.tokenStoreKey),
      webLogin(client, options.redirectUrl) {}

void BaseAuthenticationService::init() {
    if (options.clearCredentials) credentialsManager.clear();
    secretsAreRead = keychain->appKeychain->isRead.publisher().sink([this](bool isRead) {
        if (isRead) goOn();
    });
}

// From where the last program ended. Whoever has signed in before the desktop told of that stays.
void BaseAuthenticationService::goOn() {
    // Secrets outlive a program that was removed, settings don't: then this is another beginning.
    const bool installedAnew =
        keychain->has(KeychainService::Item::appVersion) && !userDefaults().boolean(clearedKeychain);
    if (!isSignedIn.value()) installedAnew ? clearKeychain() : restoreSession();
    userDefaults().set(clearedKeychain, true);

    const JSON& version = mainBundle().information()["CFBundleShortVersionString"];
    keychain->set(version.string().value_or(""), KeychainService::Item::appVersion);
}

void BaseAuthenticationService::clearKeychain() {
    log->errorBreadcrumb("Clear login keychain", category);
    credentialsManager.clear();
    clearLoginState();
}

// The player is signed in at once. Tokens that have run out are renewed before anyone needs them, and whoever does
// need them waits for that or hears why it fails.
void BaseAuthenticationService::restoreSession() {
    auto last = credentialsManager.stored();
    if (!last) return forgetPlayer();  // there may be one who can't be read any more
    if (credentialsManager.canGoOn(options.minTTL)) begin(*last);
    Task(this, [this]() -> Async<> {
        try {
            co_await refreshTokensIfNeeded();
        } catch (const APIError&) {
        }
    });
}

// --- Renewal ---

// Whoever has good tokens waits for nobody: a renewal may still be that of the player before.
Async<Tokens> BaseAuthenticationService::refreshTokensIfNeeded() {
    if (const auto& current = currentTokens.value();
        current && credentialsManager.isGood(*current, options.minTTL))
        co_return *current;
    auto self = std::static_pointer_cast<BaseAuthenticationService>(shared_from_this());
    co_return co_await refreshTokenActor.run([self] { return self->renewTokens(); });
}

Async<Tokens> BaseAuthenticationService::renewTokens() {
    std::optional<AuthenticationError> failure;
    try {
        // The screens keep their player meanwhile.
        auto renewed = co_await credentialsManager.credentials(options.minTTL);
        log->debug("Credential Mgr fetch with expiration: " + std::to_string(renewed.expiresIn - Date::now()),
                   category);
        co_return begin(renewed);
    } catch (const AuthenticationError& error) {
        failure = error;
    }
    log->error("Refresh token failed: " + failure->printed(), category);
    if (failure->endsSession() && (isSignedIn.value() || credentialsManager.stored())) {
        credentialsManager.clear();
        clearLoginState();
    }
    throw APIError(failure->what(), std::make_exception_ptr(*failure));
}

// --- Beginning and end ---

Async<Tokens> BaseAuthenticationService::complete(int signIn, Credentials credentials) {
    if (signIn != signIns || co_await taskCancelled()) throw AuthenticationError::cancelled();
    const auto idToken = JWT::decode(credentials.idToken);
    if (!idToken || playerIn(*idToken).value_or("").empty()) {
        log->error("The backend knows no player for this sign-in", category);
        throw AuthenticationError::unreadable("the id token names no player");
    }
    // Nobody knows yet who was here last.
    if (!keychain->appKeychain->isRead.value()) forgetPlayer();
    co_return begin(credentials);
}

Tokens BaseAuthenticationService::begin(const Credentials& credentials) {
    if (isSignedIn.value() && !namesPlayer(credentials.idToken)) clearLoginState();

    saveCredentials(credentials);
    decodeJWT(credentials.idToken);
    if (!isSignedIn.value()) isSignedIn.send(true);
    return credentials.tokens();
}

// Who signs in over another player inherits nothing.
bool BaseAuthenticationService::namesPlayer(const std::string& idToken) const {
    const auto jwt = JWT::decode(idToken);
    const auto id = jwt ? playerIn(*jwt) : std::nullopt;
    return jwt && jwt->subject() == externalId.value() && (!id || id == userId.value());
}

void BaseAuthenticationService::saveCredentials(const Credentials& credentials) {
    const auto& current = currentTokens.value();
    if (!current || current->idToken != credentials.idToken) {
        log->debug("Refreshed id token!", category);
        currentTokens.send(credentials.tokens());
    }
    credentialsManager.store(credentials);
    hasValidTokens.send(credentialsManager.canGoOn(options.minTTL));
}

void BaseAuthenticationService::decodeJWT(const std::string& idToken) {
    auto jwt = JWT::decode(idToken);
    if (!jwt) return log->error("Couldn't decode jwt id token", category);

    if (auto id = playerIn(*jwt)) {
        if (userId.value() != id) {
            log->info("A new id token names its player", category);
            userId.send(id);
        }
        if (auto email = jwt->claims["email"].string()) userDefaults().set("previousEmail", *email);
        const JSON& claims = jwt->claims[claimsNamespace];
        sendChange(corvaneSessionToken, claims["x-hasura-session-token"].string());
        sendChange(tenantId, claims["x-hasura-tenant-id"].string());
    } else {
        log->error("No value set for x-hasura-user-id", category);
    }

    if (auto subject = jwt->subject())
        sendChange(externalId, subject);
    else
        log->error("No value set for auth0 id/sub", category);
}

Async<> BaseAuthenticationService::signOut(bool revokeTokens) {
    log->errorBreadcrumb("signout", category);
    ++signIns;  // whoever is still on their way in has left, too
    if (revokeTokens)
        co_await revokeSession();
    else
        clearLoginState();
}

// The player is gone from here at once, whether or not the identity service can be told.
Async<> BaseAuthenticationService::revokeSession() {
    log->errorBreadcrumb("Revoking tokens", category);
    const auto last = credentialsManager.stored();
    credentialsManager.clear();
    clearLoginState();
    if (!last || !last->refreshToken) co_return;
    try {
        IdentityClient::Fields fields{{"token", *last->refreshToken}};
        co_await client.post("/oauth/revoke", std::move(fields));
    } catch (const AuthenticationError& error) {
        log->error("Could not revoke tokens " + error.printed(), category);
    }
}

// The one end of every session, whoever ends it and why. What belongs to the player goes first, so that those who
// hear of it find nothing of them.
void BaseAuthenticationService::clearLoginState() {
    log->errorBreadcrumb("login state cleared", category);
    container().empty(Scope::signIn);
    forgetPlayer();

    currentTokens.send({});
    corvaneSessionToken.send({});
    tenantId.send({});
    externalId.send({});
    hasValidTokens.send(credentialsManager.canGoOn(options.minTTL));
    userId.send({});
    isSignedIn.send(false);
}

// What this device keeps of its player besides the session.
void BaseAuthenticationService::forgetPlayer() {
    keychain->remove(KeychainService::Item::clientId);
    CorvaneUser::setDateOfBirth({});
}

}  // namespace corvane
