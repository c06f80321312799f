#pragma once

#include "CorvaneSDK/Core/Models/CorvaneReward.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// Lets a player choose one of the host's rewards. A tap on a card is the choice, however the sheet is left.
struct RewardSelectionView : Component<RewardSelectionView> {
    Binding<std::optional<CorvaneReward>> selectedReward;
    std::vector<CorvaneReward> rewards;

    View body(Context& context) const;
};

// The small one, for rows of cards whose owner knows which is chosen.
struct RewardCardMinimalist : Component<RewardCardMinimalist> {
    CorvaneReward reward;
    bool isSelected;
    double cardHeight;
    double cornerRadius;

    View body(Context& context) const;
};

}  // namespace corvane
