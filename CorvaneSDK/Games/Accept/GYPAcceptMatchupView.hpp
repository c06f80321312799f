#pragma once

#include "CorvaneSDK/Games/Accept/GYPMatchupAcceptViewModel.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Where a player reads the terms of a game among friends, and joins one of its sides.
struct GYPAcceptMatchupView : Component<GYPAcceptMatchupView> {
    std::shared_ptr<GYPMatchupAcceptViewModel> model;
    CorvaneMatchup matchup;  // as it is now
    Action decline;
    Action answered;  // whatever has come of it, the matchup may be another one now

    View body(Context& context) const;
};

}  // namespace corvane
