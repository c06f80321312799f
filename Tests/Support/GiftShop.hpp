/*
 * Offers a list of rewards that the test can change, and notes down the ids of those that are
 * claimed.
 */
#pragma once

#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/CorvaneRewardProvider.hpp"
#include "Platform/Values/UUID.hpp"

namespace corvane {

// A host that gives rewards of its own.
struct GiftShop : CorvaneRewardProvider {
    // No id is offered twice.
    Async<std::vector<CorvaneReward>> availableRewards() override {
        // The ids go into a copy, so the list stays as written.
        auto offered = rewards;
        for (CorvaneReward& reward : offered) reward.rewardId = UUID::random().toString();
        co_return offered;
    }
    // A reward claimed twice is noted twice.
    void claimReward(const CorvaneReward& reward) override { claimed.push_back(reward.rewardId); }
    void viewRewards() override {}

    std::vector<CorvaneReward> rewards{{"cap", "A cap", "To be worn", ""},
                                       {"ball", "A signed ball", "To be kept", ""}};
    std::vector<std::string> claimed;
};

}  // namespace corvane
