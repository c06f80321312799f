/*
 * Chooses the store for the SDK's secrets and keeps each item in it under its raw name. Writing
 * and removing don't report a failure to the caller; it goes to the log, with the item's name but
 * never its value.
 */
#include "CorvaneSDK/Core/Surroundings/KeychainService.hpp"

#include "Platform/Storage/Bundle.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/Coding.hpp"

namespace corvane {

std::shared_ptr<SecretStore> KeychainService::hostKeychain() {
    if (auto own = container().resolveIfRegistered<SecretStore>()) return own;
    // Several homes on one desktop share its keyring. Then their settings name what is theirs.
    if (auto own = userDefaults().string("keychain")) return std::make_shared<SecretStore>(*own);
    // The host's bundle identifier keeps its secrets apart from those of other programs; without
    // one, a fixed name serves.
    const std::string host = mainBundle().identifier();
    return std::make_shared<SecretStore>(host.empty() ? "corvanesports" : host);
}

void KeychainService::set(const std::string& value, Item item) {
    const std::string key(rawValue(item));
    // The handler owns copies of the log and the key, so it refers to neither this service nor a
    // local variable.
    appKeychain->set(key, value, [log = log, key](const SecretStoreError&) {
        log->error("Failed save " + key + " to keychain", "Keychain");
    });
}

bool KeychainService::has(Item item) const {
    return appKeychain->has(std::string(rawValue(item)));
}

void KeychainService::remove(Item item) {
    const std::string key(rawValue(item));
    appKeychain->remove(key, [log = log, key](const SecretStoreError&) {
        log->error("Failed to clear " + key + " from keychain.", "Keychain");
    });
}

}  // namespace corvane
