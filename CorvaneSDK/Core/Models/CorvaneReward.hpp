#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "Platform/Values/Decimal.hpp"

namespace GraphSchema {
class TenantRewardFragment;
struct MatchupTenantRewardInput;
}  // namespace GraphSchema

namespace corvane {

using namespace platform;

// Something that the host app gives to winners in place of cash.
struct CorvaneReward {
    std::string rewardId;
    std::string title;
    std::string descriptor;
    std::string iconUrl;
    std::optional<std::string> bannerIconUrl = {};
    std::optional<std::string> disclaimer = {};
    std::optional<std::map<std::string, std::string>> metadata = {};

    static CorvaneReward from(const GraphSchema::TenantRewardFragment&);
    GraphSchema::MatchupTenantRewardInput tenantRewardInput() const;

    bool operator==(const CorvaneReward&) const = default;
};

// What a player puts up or wins: one of the two.
struct RewardType {
    std::optional<Decimal> cashReward = {};
    std::optional<CorvaneReward> tenantReward = {};

    bool operator==(const RewardType&) const = default;
};

enum class CorvaneRewardType : uint8_t { tenantReward };
constexpr auto rawValues(CorvaneRewardType) {
    return std::array<std::string_view, 1>{"TENANT_REWARD"};
}

}  // namespace corvane
