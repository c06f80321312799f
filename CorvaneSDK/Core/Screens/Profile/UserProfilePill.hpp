#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The way to a player's own profile: picture, balance, and a sign when there is news. It opens on the stack around it,
// after the sign-in if need be.
struct UserProfilePill : Component<UserProfilePill> {
    View body(Context& context) const;
};

}  // namespace corvane
