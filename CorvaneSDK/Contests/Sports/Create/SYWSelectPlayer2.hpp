#pragma once

#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// The second step of a matchup on players: the figure that decides, and who stands against the creator's player.
struct SYWSelectPlayer2 : Component<SYWSelectPlayer2> {
    Player player;
    Action close;  // the whole creation

    View body(Context& context) const;
};

}  // namespace corvane
