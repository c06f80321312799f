#pragma once

#include <optional>
#include <string>

#include "Platform/Values/JSON.hpp"

namespace corvane {

using namespace platform;

// Tells how the product is used. Nobody waits for it.
class AnalyticsClient {
 public:
    virtual ~AnalyticsClient() = default;

    virtual void start(const std::string& writeKey) = 0;
    virtual void identify(const std::optional<std::string>& userId, const JSON& traits) = 0;
    virtual void track(const std::string& name, const JSON& properties) = 0;
    virtual void screen(const std::string& title, const JSON& properties) = 0;
};

}  // namespace corvane
