#pragma once

#include <map>
#include <optional>
#include <string>

#include "Platform/UI/Drawing/Color.hpp"
#include "Platform/Values/Decimal.hpp"

namespace corvane {

using namespace platform;

// What a player gets with a host's partner in place of cash.
struct CreditWithdrawal {
    struct Theme {
        Color cardColor, cardTextColor, pillColor, pillTextColor;

        bool operator==(const Theme&) const = default;
    };

    std::string id;
    std::string title;
    std::optional<std::string> iconUrl = {};
    std::optional<Theme> theme = {};
    std::string conversionTerms = {};
    Decimal convertedAmount = {};
    std::string convertedDisplayAmount = {};
    std::string shortDescription = {};
    std::string longDescription = {};
    std::optional<std::map<std::string, std::string>> metaData = {};  // comes back to the host unchanged

    bool operator==(const CreditWithdrawal&) const = default;
};

// What the partner says to it.
struct CreditConversionReceipt {
    std::string status;
    std::string message;
};

}  // namespace corvane
