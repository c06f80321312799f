#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// What the player has to play with, and below it the host's word on deposits, until the player has put that away.
struct BalanceWithPromo : Component<BalanceWithPromo> {
    View body(Context& context) const;
};

}  // namespace corvane
