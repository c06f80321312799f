#pragma once

#include "CorvaneSDK/Games/MatchupDetails/GYPMatchupDetailsViewModel.hpp"
#include "CorvaneSDK/Games/MatchupDetails/GYPMatchupTexts.hpp"
#include "Platform/UI/Component.hpp"

// Who plays against whom, and for what.
namespace corvane {

// Two sides with the stake between them. Where everybody plays for themselves, all of them on one card.
struct MatchupFaceOff : Component<MatchupFaceOff> {
    std::shared_ptr<GYPMatchupDetailsViewModel> model;
    GYPMatchupTexts texts;

    View body(Context& context) const;
};

// What the creator has put up in place of money.
struct RewardOnTheLine : Component<RewardOnTheLine> {
    CorvaneReward reward;

    View body(Context& context) const;
};

// Where the creator picks the winner, when everybody has played for themselves.
struct WinnerChoice : Component<WinnerChoice> {
    std::shared_ptr<GYPMatchupDetailsViewModel> model;
    GYPMatchupTexts texts;

    View body(Context& context) const;
};

}  // namespace corvane
