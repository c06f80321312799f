#pragma once

#include <optional>
#include <vector>

#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// What a player can be measured by, each with what is expected of them.
struct MetricSelector : Component<MetricSelector> {
    std::optional<std::vector<Metric>> metrics;  // none while they load
    Player player;
    SportsInterval interval = {.interval = 1};
    Binding<std::optional<Metric>> selected;
    double cornerRadius = 8;

    View body(Context& context) const;
};

}  // namespace corvane
