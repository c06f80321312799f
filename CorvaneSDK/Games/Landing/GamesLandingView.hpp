#pragma once

#include "Platform/UI/Component.hpp"
#include "Platform/Values/Decimal.hpp"

namespace corvane {

using namespace platform;

// Where the competitions begin: what is played tonight, against all others or against a friend.
struct GamesLandingView : Component<GamesLandingView> {
    std::optional<std::string> location = {};        // a host that knows where the player is
    std::optional<std::string> selectedGameId = {};  // to be confirmed at once
    std::optional<Decimal> initialAtStake = {};

    View body(Context& context) const;
};

}  // namespace corvane
