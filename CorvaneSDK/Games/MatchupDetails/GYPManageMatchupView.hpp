#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Where the creator of a game among friends carries players from one team to the other, or out of it.
struct GYPManageMatchupView : Component<GYPManageMatchupView> {
    std::string matchupId;

    View body(Context& context) const;
};

}  // namespace corvane
