#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// What the player has to play with, and the ways to more or less of it.
struct CurrentFundsSheetOverlay : Component<CurrentFundsSheetOverlay> {
    std::string currentFunds;
    Action addAction;
    Action withdrawalAction;

    View body(Context& context) const;
};

}  // namespace corvane
