#pragma once

#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A game among friends in a list: who plays, what and for how much.
struct GYPMatchupCard : Component<GYPMatchupCard> {
    CorvaneMatchup matchup;
    double cornerRadius = 25;

    // A live list comes anew with each change, and most of its cards are as they were.
    bool operator==(const GYPMatchupCard&) const = default;

    View body(Context& context) const;
};

}  // namespace corvane
