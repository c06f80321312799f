#pragma once

#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// What to expect of a professional in one metric. A tap tells more of their figures.
struct ProjectionOrSeasonAvgText : Component<ProjectionOrSeasonAvgText> {
    Player player;
    Metric metric;

    View body(Context& context) const;
};

}  // namespace corvane
