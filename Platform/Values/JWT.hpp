#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Platform/Values/Date.hpp"
#include "Platform/Values/JSON.hpp"

namespace platform {

// What a token says of itself. The signature isn't checked: good for display and routing, never for granting
// anything.
struct JWT {
    JSON claims;

    static std::optional<JWT> decode(std::string_view token);

    std::optional<std::string> subject() const { return claims["sub"].string(); }
    std::optional<Date> expiresAt() const;
    std::optional<double> lifetime() const;  // seconds from its issue to its expiry
};

}  // namespace platform
