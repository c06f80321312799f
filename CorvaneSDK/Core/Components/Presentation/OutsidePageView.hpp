#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Stands in front of a screen while the player is busy on somebody else's page.
struct OutsidePageView : Component<OutsidePageView> {
    std::string title;
    std::string headline;
    std::string explanation;
    bool isWaiting = true;
    Action openAgain;
    Action close;

    View body(Context& context) const;
};

}  // namespace corvane
