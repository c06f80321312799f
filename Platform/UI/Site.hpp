#pragma once

#include <cstdint>
#include <source_location>

namespace platform {

// The spot in the source where something was written. It fills itself as a default argument, and with the
// place in the tree it tells one view, or one piece of state, from another.
class Site {
 public:
    consteval Site(std::source_location at = std::source_location::current()) : number(0xcbf29ce484222325) {
        for (const char* letter = at.file_name(); *letter; ++letter) mix(static_cast<unsigned char>(*letter));
        mix(at.line());
        mix(at.column());
    }
    // For what is the same wherever it was written.
    static constexpr Site anywhere() { return Site(std::uint64_t{0}); }

    bool operator==(const Site&) const = default;

 private:
    constexpr explicit Site(std::uint64_t number) : number(number) {}
    constexpr void mix(std::uint64_t value) { number = (number ^ value) * 0x100000001b3; }

    std::uint64_t number;
};

}  // namespace platform
