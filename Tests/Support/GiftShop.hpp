#pragma once

#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/CorvaneRewardProvider.hpp"

namespace corvane {

// A host that gives rewards of its own.
struct GiftShop : CorvaneRewardProvider {
    Async<std::vector<CorvaneReward>> availableRewards() override { co_return rewards; }
    void claimReward(const CorvaneReward& reward) override { claimed.push_back(reward.rewardId); }
    void viewRewards() override {}

    std::vector<CorvaneReward> rewards{{"cap", "A cap", "To be worn", ""},
                                       {"ball", "A signed ball", "To be kept", ""}};
    std::vector<std::string> claimed;
};

}  // namespace corvane
