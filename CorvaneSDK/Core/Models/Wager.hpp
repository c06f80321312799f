#pragma once

#include "CorvaneSDK/Core/Models/Sports.hpp"

namespace corvane {

// Money on a professional player.
struct Wager {
    Metric metric;
    std::optional<Decimal> metricValue = {};  // the line, where one is set
    Player player;
    Schedule schedule;
    Decimal spread = {};
    Decimal atStake = {};
    Decimal toWin = {};

    bool operator==(const Wager&) const = default;
};

}  // namespace corvane
