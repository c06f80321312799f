#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The ways to a game among friends: a code to scan, and a link that goes wherever the player likes.
struct GameInvitation : Component<GameInvitation> {
    std::string link;

    View body(Context& context) const;
};

}  // namespace corvane
