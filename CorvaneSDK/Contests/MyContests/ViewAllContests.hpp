#pragma once

#include "CorvaneSDK/Core/Services/PlayersContests.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Every contest of one kind that a player has.
struct ViewAllContests : Component<ViewAllContests> {
    ViewAllMatchupsOption option;

    View body(Context& context) const;
};

}  // namespace corvane
