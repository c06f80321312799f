#pragma once

#include <optional>
#include <vector>

#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Sports as round chips in a row, to choose one.
struct SportsFilterSelectorV2 : Component<SportsFilterSelectorV2> {
    std::vector<Sport> sports;
    Binding<std::optional<Sport>> selected;
    bool isLoading = false;
    double size = 60;  // of a chip

    View body(Context& context) const;
};

}  // namespace corvane
