#pragma once

#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// The frame that all cards of such games share. A tap leads to the details.
struct GYPContestCard : Component<GYPContestCard> {
    GamesMatchup contest;
    View strip;                 // along the lower edge: how it stands, or what to do
    std::string tapEvent = {};  // how the tap is recorded, if at all
    double cornerRadius = 8;

    View body(Context& context) const;
};

}  // namespace corvane
