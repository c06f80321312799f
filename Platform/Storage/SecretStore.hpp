#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "Platform/Async/Publisher.hpp"
#include "Platform/Async/SerialWork.hpp"

namespace platform {

struct SecretStoreError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Tokens and keys, kept by the desktop's secret service under their owner's name. They are read once, so
// every question is answered at once; changes reach the service in the background. Where no service runs they
// live in memory only and the player signs in again next time. They never touch a file.
class SecretStore {
 public:
    using Failed = std::function<void(const SecretStoreError&)>;

    SecretStore() = default;  // in memory only
    explicit SecretStore(std::string owner);

    // Whether the service has answered. The person may have to open their keyring first; until then only what this
    // program has set is there.
    const CurrentValueSubject<bool> isRead{true};

    std::optional<std::string> get(const std::string& key) const;
    bool has(const std::string& key) const { return get(key).has_value(); }

    // A failure is told on a later turn. When the service refuses a new value, the old one comes back; a secret that it
    // doesn't remove stays away for as long as the program runs.
    void set(const std::string& key, const std::string& value, Failed failed = {});
    void remove(const std::string& key, Failed failed = {});

 private:
    using Secrets = std::map<std::string, std::optional<std::string>>;  // nothing where one was removed

    void arrive(const std::optional<Secrets>& kept);
    void change(const std::string& key, std::optional<std::string> value, Failed failed);
    void write(const std::string& key, const std::optional<std::string>& value, const Failed& failed);

    std::string owner;
    std::shared_ptr<Secrets> secrets = std::make_shared<Secrets>();
    std::shared_ptr<Secrets> stored = std::make_shared<Secrets>();  // what the service holds; for writes only
    bool serviceRuns = false;
    std::vector<std::function<void()>> early;  // writes that the service couldn't take yet
    AnyCancellable impatience;
    SerialWork writes;
};

}  // namespace platform
