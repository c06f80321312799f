#pragma once

#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A game among friends in a list: who plays, what and for how much.
struct GYPMatchupCard : Component<GYPMatchupCard> {
    CorvaneMatchup matchup;
    double cornerRadius = 25;

    View body(Context& context) const;
};

}  // namespace corvane
