#pragma once

#include "CorvaneSDK/Games/MatchupDetails/GYPMatchupDetailsViewModel.hpp"
#include "CorvaneSDK/Games/MatchupDetails/GYPMatchupTexts.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// How the matchup has ended: who won what, and the figures of the game.
struct MatchupOutcome : Component<MatchupOutcome> {
    std::shared_ptr<GYPMatchupDetailsViewModel> model;
    GYPMatchupTexts texts;

    View body(Context& context) const;
};

// The same when nobody has won anything.
struct CancelledMatchup : Component<CancelledMatchup> {
    GYPMatchupTexts texts;

    View body(Context& context) const;
};

}  // namespace corvane
