#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// A version by the rules of Semantic Versioning, read leniently: "2" is 2.0.0.
struct SemanticVersion {
    int64_t major = 0;
    int64_t minor = 0;
    int64_t patch = 0;
    std::string preRelease;  // "beta.2" comes before the release
    std::string build;       // plays no part in comparisons

    static std::optional<SemanticVersion> parse(std::string_view text);
    std::string toString() const;

    friend std::strong_ordering operator<=>(const SemanticVersion&, const SemanticVersion&);
    friend bool operator==(const SemanticVersion& a, const SemanticVersion& b) { return (a <=> b) == 0; }
};

// The older comparison of app versions, which differs on purpose: numbers between dots, any count of them,
// and whatever isn't a number is left out. "2.x.1" is 2.1.
bool isVersion(std::string_view version, std::string_view lessThan);

}  // namespace platform
