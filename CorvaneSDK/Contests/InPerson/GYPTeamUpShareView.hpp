#pragma once

#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Whoever has created a game asks a friend to their own side, if they like, and others to the opposing one.
struct GYPTeamUpShareView : Component<GYPTeamUpShareView> {
    GamesMatchup contest;

    View body(Context& context) const;
};

}  // namespace corvane
