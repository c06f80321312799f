#pragma once

#include <optional>

#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// A professional's figures at a glance: how they stand in one metric, or what to expect in all of their position's.
struct PlayerStatsQuickView : Component<PlayerStatsQuickView> {
    std::optional<Player> player;
    std::optional<Metric> metric = {};
    SportsInterval interval = {.interval = 1};

    View body(Context& context) const;
};

}  // namespace corvane
