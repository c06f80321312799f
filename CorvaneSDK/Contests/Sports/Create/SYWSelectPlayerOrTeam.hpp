#pragma once

#include <optional>

#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// The first step of a new sports matchup: whom its creator backs.
struct SYWSelectPlayerOrTeam : Component<SYWSelectPlayerOrTeam> {
    std::optional<Sport> sport = {};  // leads the way, if the player comes from there
    Action close;

    View body(Context& context) const;
};

}  // namespace corvane
