#pragma once

#include "CorvaneSDK/Games/MatchupDetails/GYPMatchupDetailsViewModel.hpp"
#include "CorvaneSDK/Games/MatchupDetails/GYPMatchupTexts.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// What the player can do next, at the lower edge of a matchup's details. Shows nothing when that is up to others.
struct MatchupFooter : Component<MatchupFooter> {
    std::shared_ptr<GYPMatchupDetailsViewModel> model;
    GYPMatchupTexts texts;

    View body(Context& context) const;
};

}  // namespace corvane
