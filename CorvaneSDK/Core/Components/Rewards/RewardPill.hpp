#pragma once

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Models/CorvaneReward.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

enum class RewardPillSize { small, regular, large };

// One of the host's rewards on a matchup. It shows what is played for, lets the player choose that, or lets the winner
// claim it from the host:
//
//     RewardPill{.selectedReward = Binding<std::optional<CorvaneReward>>::constant(reward), .size = RewardPillSize::small}
struct RewardPill : Component<RewardPill> {
    enum class State { redeeming, displaying, selecting };

    bool isLoading = false;
    Binding<std::optional<CorvaneReward>> selectedReward;
    std::vector<CorvaneReward> availableRewards = {};  // to choose from
    Color backgroundColor = CorvaneColor::background;
    RewardPillSize size = RewardPillSize::regular;
    State state = State::displaying;

    View body(Context& context) const;
};

}  // namespace corvane
