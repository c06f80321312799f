#include "CorvaneSDK/Authentication/CredentialsStore.hpp"

#include "Platform/Services/Log.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/Coding.hpp"
#include "Platform/Values/JWT.hpp"

namespace corvane {

namespace {

// A keyring that is locked or out of reach goes on holding what it should have dropped or replaced, and says nothing of
// it. So the settings know whose session it may bring back; the name is empty when it is nobody's.
constexpr auto playerOfSession = "playerOfSession";

std::string playerOf(const Credentials& credentials) {
    const auto idToken = JWT::decode(credentials.idToken);
    return idToken ? idToken->subject().value_or("") : "";
}

}  // namespace

std::optional<Credentials> CredentialsStore::stored() const {
    const auto player = userDefaults().string(playerOfSession);
    if (latest || player == "") return latest;
    try {
        if (const auto text = keychain->get(key)) {
            auto kept = decoded<Credentials>(JSON::parse(*text));
            if (!player || player == playerOf(kept)) return kept;
        }
    } catch (const std::runtime_error&) {
        // Nothing that this program wrote: as good as none.
    }
    return std::nullopt;
}

void CredentialsStore::store(const Credentials& credentials) {
    latest = credentials;
    userDefaults().set(playerOfSession, playerOf(credentials));
    keychain->set(key, encoded(credentials).toString(), [](const SecretStoreError& error) {
        userDefaults().set(playerOfSession, "");
        logError(std::string("The session ends with the program: ") + error.what(), "Keychain");
    });
}

void CredentialsStore::clear() {
    latest.reset();
    userDefaults().set(playerOfSession, "");
    keychain->remove(key);
}

bool CredentialsStore::canGoOn(double minTTL) const {
    auto current = stored();
    return current && (current->refreshToken || isGood(*current, minTTL));
}

Async<Credentials> CredentialsStore::credentials(double minTTL) {
    for (;;) {
        const auto current = stored();
        if (!current) throw AuthenticationError("no_credentials", "Please sign in.");
        if (isGood(*current, minTTL)) co_return *current;
        if (!current->refreshToken) throw AuthenticationError("no_refresh_token", "Please sign in again.");

        std::optional<Credentials> next;
        std::exception_ptr failure;
        try {
            next = co_await renewed(*current);
        } catch (const AuthenticationError&) {
            failure = std::current_exception();
        }
        // Who signed out or in meanwhile has the last word.
        if (stored() != current) continue;
        if (failure) std::rethrow_exception(failure);
        store(*next);
        co_return *next;
    }
}

Async<Credentials> CredentialsStore::renewed(Credentials old) const {
    IdentityClient::Fields fields{{"refresh_token", *old.refreshToken},
                                  {"client_version", client.info.clientVersion}};
    auto next = co_await client.requestTokens("refresh_token", std::move(fields));
    // Nobody becomes somebody else without a sign-in.
    if (playerOf(next) != playerOf(old)) throw AuthenticationError("access_denied", "Please sign in again.");
    // The old refresh token goes on when no new one comes.
    if (!next.refreshToken) next.refreshToken = old.refreshToken;
    co_return next;
}

}  // namespace corvane
