#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>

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
    // The service must say its first word within so many seconds.
    explicit SecretStore(std::string owner, double patience = 5);

    std::optional<std::string> get(const std::string& key) const;
    bool has(const std::string& key) const { return secrets->contains(key); }

    // A failure is told on a later turn. When the service refuses a new value, the old one comes back; a secret that it
    // doesn't remove stays away for as long as the program runs.
    void set(const std::string& key, const std::string& value, Failed failed = {});
    void remove(const std::string& key, Failed failed = {});

 private:
    using Secrets = std::map<std::string, std::string>;

    void change(const std::string& key, std::optional<std::string> value, Failed failed);

    std::string owner;
    std::shared_ptr<Secrets> secrets = std::make_shared<Secrets>();
    std::shared_ptr<Secrets> stored = std::make_shared<Secrets>();  // what the service holds; for writes only
    bool serviceRuns = false;
    SerialWork writes;
};

}  // namespace platform
