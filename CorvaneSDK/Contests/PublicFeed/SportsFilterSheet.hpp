#pragma once

#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Narrows a feed to a sport, a game, or both.
struct CorvaneSportsFilterSheet : Component<CorvaneSportsFilterSheet> {
    Closure<void(const std::optional<Sport>& sport, const std::optional<Schedule>& game)> selectedFilters;

    View body(Context& context) const;
};

}  // namespace corvane
