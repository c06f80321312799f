#pragma once

#include <map>
#include <optional>
#include <string>

#include "Platform/Async/Async.hpp"
#include "Platform/Values/JSON.hpp"

namespace platform {

struct FeatureFlagUser {
    std::string userId;
    std::string appVersion;
    std::map<std::string, std::string> custom;
};

// Switches features on and off from afar.
class FeatureFlagClient {
 public:
    virtual ~FeatureFlagClient() = default;

    virtual Async<> initialize(std::string sdkKey, std::string environmentTier) = 0;
    virtual Async<> updateUser(FeatureFlagUser user) = 0;
    virtual bool checkGate(const std::string& name) const = 0;
};

// Tells how the product is used. Nobody waits for it.
class AnalyticsClient {
 public:
    virtual ~AnalyticsClient() = default;

    virtual void start(const std::string& writeKey) = 0;
    virtual void identify(const std::optional<std::string>& userId, const JSON& traits) = 0;
    virtual void track(const std::string& name, const JSON& properties) = 0;
    virtual void screen(const std::string& title, const JSON& properties) = 0;
};

// Values that the product's makers can change after it was installed.
class RemoteConfiguration {
 public:
    virtual ~RemoteConfiguration() = default;

    virtual Async<> fetch() = 0;
    virtual Async<> activate() = 0;                                // what was fetched takes effect
    virtual std::string string(const std::string& key) const = 0;  // empty when there is no value
    // Sends when there is something new to activate.
    virtual Publisher<Unit> updates() = 0;
};

}  // namespace platform
