/*
 * Declares how the app sets up a source of feature gates, tells it about the user and asks it for
 * a gate by name.
 */
#pragma once

#include <map>
#include <string>

#include "Platform/Async/Async.hpp"

namespace corvane {

using namespace platform;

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
    // Answers at once, unlike the two calls above, which have to be awaited.
    virtual bool checkGate(const std::string& name) const = 0;
};

}  // namespace corvane
