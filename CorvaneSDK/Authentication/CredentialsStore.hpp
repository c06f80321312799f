#pragma once

#include <memory>

#include "CorvaneSDK/Authentication/IdentityClient.hpp"
#include "Platform/Storage/SecretStore.hpp"

namespace corvane {

// The last credentials, among the device's secrets, and their renewal. A session lasts as long as the program, whatever
// becomes of the secrets.
class CredentialsStore {
 public:
    CredentialsStore(const IdentityClient& client, std::shared_ptr<SecretStore> keychain, std::string key)
        : client(client), keychain(std::move(keychain)), key(std::move(key)) {}

    std::optional<Credentials> stored() const;
    void store(const Credentials& credentials);
    void clear();

    // The backend doesn't take this one.
    void refuse(const std::string& idToken) { refused = idToken; }
    // Of credentials and of tokens: whether they can be used for so many seconds more.
    bool isGood(const auto& issued, double minTTL) const {
        return issued.idToken != refused && issued.expiresIn > Date::now() + minTTL;
    }

    // Whether the stored ones are good for so many seconds more, or can be renewed.
    bool canGoOn(double minTTL) const;
    // Good for so many seconds more, renewed when they weren't. Throws AuthenticationError.
    Async<Credentials> credentials(double minTTL);

 private:
    Async<Credentials> renewed(Credentials old) const;

    const IdentityClient& client;
    const std::shared_ptr<SecretStore> keychain;
    const std::string key;
    std::optional<Credentials> latest;  // of this program
    std::string refused;
};

}  // namespace corvane
