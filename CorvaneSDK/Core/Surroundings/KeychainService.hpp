#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "CorvaneSDK/Core/Surroundings/LoggingService.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Storage/SecretStore.hpp"

namespace corvane {

// The SDK's secrets on this device. They outlive the program's settings: who finds the ones without the other
// knows that the program was installed anew.
class KeychainService : public Object {
 public:
    enum class Item {
        appVersion,  // the host's, as it was at its last start
        clientId,    // under which the backend knows this device and its player
    };

    explicit KeychainService(std::shared_ptr<SecretStore> appKeychain = hostKeychain())
        : appKeychain(std::move(appKeychain)) {}

    void set(const std::string& value, Item item);  // a failure is logged, and the old value stays
    bool has(Item item) const;
    void remove(Item item);

    const std::shared_ptr<SecretStore> appKeychain;

 private:
    static std::shared_ptr<SecretStore> hostKeychain();  // the one that the host has registered, if any

    Injected<LoggingService> log;
};

constexpr auto rawValues(KeychainService::Item) {
    return std::array<std::string_view, 2>{"appVersion", "clientId"};
}

}  // namespace corvane
