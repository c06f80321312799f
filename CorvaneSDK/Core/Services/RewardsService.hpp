#pragma once

#include <memory>

#include "CorvaneSDK/Core/Models/CorvaneRewardProvider.hpp"

namespace corvane {

struct RewardsService {
    std::shared_ptr<CorvaneRewardProvider> provider;  // none until the host has registered one
};

}  // namespace corvane
