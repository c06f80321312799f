#pragma once

#include <optional>
#include <string>

namespace corvane {

// A venue that has tournaments of its own.
struct FeaturedLocation {
    std::string id;
    std::optional<std::string> name = {};
    std::optional<std::string> displayName = {};
    std::optional<std::string> city = {};
    std::optional<std::string> state = {};
    std::optional<bool> hasActivePrivateTournaments = {};

    // Of one of the locations that a LocationsQuery finds.
    static FeaturedLocation from(const auto& location) {
        return {
            .id = location.id(),
            .name = location.name(),
            .displayName = location.displayName(),
            .city = location.city(),
            .state = location.state(),
            .hasActivePrivateTournaments = location.hasActivePrivateTournaments(),
        };
    }

    bool operator==(const FeaturedLocation&) const = default;
};

}  // namespace corvane
