#include "CorvaneSDK/Authentication/CredentialsStore.hpp"

#include "Platform/Services/Log.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/Coding.hpp"

namespace corvane {

// A keyring that is locked removes nothing, and says nothing of it.
static constexpr auto sessionHasEnded = "sessionHasEnded";

std::optional<Credentials> CredentialsStore::stored() const {
    if (latest || userDefaults().boolean(sessionHasEnded)) return latest;
    try {
        if (auto text = keychain->get(key)) return decoded<Credentials>(JSON::parse(*text));
    } catch (const std::runtime_error&) {
        // Nothing that this program wrote: as good as none.
    }
    return std::nullopt;
}

void CredentialsStore::store(const Credentials& credentials) {
    latest = credentials;
    userDefaults().remove(sessionHasEnded);
    keychain->set(key, encoded(credentials).toString(), [](const SecretStoreError& error) {
        // What it holds instead may be somebody else's.
        userDefaults().set(sessionHasEnded, true);
        logError(std::string("The session ends with the program: ") + error.what(), "Keychain");
    });
}

void CredentialsStore::clear() {
    latest.reset();
    userDefaults().set(sessionHasEnded, true);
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
    // The old refresh token goes on when no new one comes.
    if (!next.refreshToken) next.refreshToken = old.refreshToken;
    co_return next;
}

}  // namespace corvane
