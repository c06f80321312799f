#pragma once

#include <optional>

#include "CorvaneSDK/Core/Models/Sports.hpp"

namespace corvane {

// What the matchups of a feed have to be about.
struct FeedFilters {
    std::optional<Sport> sport = {};
    std::optional<Schedule> schedule = {};
    std::optional<Team> team = {};
    std::optional<Player> player = {};

    explicit operator bool() const { return sport || schedule || team || player; }
};

}  // namespace corvane
