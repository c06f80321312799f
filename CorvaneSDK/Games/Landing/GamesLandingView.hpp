#pragma once

#include "CorvaneSDK/Core/Models/GYPGame.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Where the competitions begin: what is played tonight, against all others or against a friend.
struct GamesLandingView : Component<GamesLandingView> {
    std::optional<std::string> location = {};  // a host that knows where the player is
    std::optional<GYPGame> selectedGame = {};  // to be confirmed at once

    View body(Context& context) const;
};

}  // namespace corvane
