#pragma once

#include <memory>

#include "CorvaneSDK/Authentication/IdentityClient.hpp"
#include "Platform/Storage/SecretStore.hpp"

namespace corvane {

// The last credentials, among the device's secrets, and their renewal.
class CredentialsStore {
 public:
    CredentialsStore(const IdentityClient& client, std::shared_ptr<SecretStore> keychain, std::string key)
        : client(client), keychain(std::move(keychain)), key(std::move(key)) {}

    std::optional<Credentials> stored() const;
    void store(const Credentials& credentials);
    void clear() { keychain->remove(key); }

    // Whether the stored ones are good for so many seconds more, or can be renewed.
    bool canGoOn(double minTTL) const;
    // Good for so many seconds more, renewed when they weren't. Throws AuthenticationError.
    Async<Credentials> credentials(double minTTL);

 private:
    Async<Credentials> renewed(Credentials old) const;

    const IdentityClient& client;
    const std::shared_ptr<SecretStore> keychain;
    const std::string key;
};

}  // namespace corvane
