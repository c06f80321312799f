#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <ostream>
#include <span>
#include <string>
#include <string_view>

#include "Platform/Values/JSON.hpp"

namespace GraphSchema {

using platform::JSON;

// A value of a schema enum. The backend may know more cases than this program: a text without a case is kept
// as it came and goes back unchanged.
//
//     if (matchup.status() == Matchup_status_enum::open) ...
//     switch (matchup.status().known().value_or(Matchup_status_enum::closed)) ...
template <class Enum>
class SchemaEnumValue {
 public:
    SchemaEnumValue(Enum value) : text(rawValues(value)[static_cast<size_t>(value)]) {}
    explicit SchemaEnumValue(std::string_view rawValue) : text(rawValue) {}

    std::optional<Enum> known() const {
        const auto texts = rawValues(Enum());
        const auto found = std::ranges::find(texts, text);
        if (found == texts.end()) return std::nullopt;
        return static_cast<Enum>(found - texts.begin());
    }
    const std::string& rawValue() const { return text; }
    JSON toJSON() const { return text; }

    friend bool operator==(const SchemaEnumValue&, const SchemaEnumValue&) = default;
    friend std::ostream& operator<<(std::ostream& out, const SchemaEnumValue& value) {
        return out << value.text;
    }

 private:
    std::string text;
};

}  // namespace GraphSchema
