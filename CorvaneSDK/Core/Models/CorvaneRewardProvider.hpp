#pragma once

#include <vector>

#include "CorvaneSDK/Core/Models/CorvaneReward.hpp"
#include "Platform/Async/Async.hpp"

namespace corvane {

// For hosts that give rewards of their own, which players put up and win in place of cash. To keep
// or send one, encoded(reward) writes it as JSON and decoded<CorvaneReward>(json) reads it (Platform/Values/Coding.hpp).
class CorvaneRewardProvider {
 public:
    virtual ~CorvaneRewardProvider() = default;
    // Each reward that is offered has an id of its own, since whoever has won one may claim it more than once.
    virtual Async<std::vector<CorvaneReward>> availableRewards() = 0;
    virtual void claimReward(const CorvaneReward& reward) = 0;  // hands it over: see registerRewardProvider
    virtual void viewRewards() = 0;                             // opens the host's list of rewards
};

}  // namespace corvane
