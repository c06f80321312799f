#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

class UUID {
 public:
    static UUID random();
    // Reads the form with hyphens, in capitals or small letters.
    static std::optional<UUID> parse(std::string_view text);

    std::string toString() const;  // in capitals

    friend auto operator<=>(const UUID&, const UUID&) = default;

 private:
    std::array<uint8_t, 16> bytes{};
};

}  // namespace platform
