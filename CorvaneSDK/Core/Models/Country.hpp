#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace corvane {

// A country or region with a code of its own.
struct Country {
    std::string_view rawValue;  // "US"
    std::string_view name;      // in English

    static std::span<const Country> allCases();  // by name
    static std::optional<Country> fromRawValue(std::string_view code);

    std::string emojiFlag() const { return emojiFlag(rawValue); }
    static std::string emojiFlag(std::string_view code);

    bool operator==(const Country& other) const { return rawValue == other.rawValue; }
};

}  // namespace corvane
