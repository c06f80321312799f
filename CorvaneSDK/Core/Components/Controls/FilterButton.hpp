#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Stands beside a list's search. While anything is filtered it offers to show everything again.
struct FilterButton : Component<FilterButton> {
    bool isActive;
    Action action;

    View body(Context& context) const;
};

}  // namespace corvane
