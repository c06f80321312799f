/*
 * Converts a reward from the backend's fragment to the app's value and from there to the input for
 * a matchup. Missing title, descriptor and icon become empty text and go out as such.
 */
#include "CorvaneSDK/Core/Models/CorvaneReward.hpp"

#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "GeneratedAPI/Inputs.hpp"
#include "GeneratedAPI/TenantRewardFragment.hpp"

namespace corvane {

CorvaneReward CorvaneReward::from(const GraphSchema::TenantRewardFragment& reward) {
    return {
        .rewardId = reward.intentId(),
        .title = reward.title().value_or(""),
        .descriptor = reward.descriptor().value_or(""),
        .iconUrl = reward.iconUrl().value_or(""),
        .bannerIconUrl = reward.bannerIconUrl(),
        .disclaimer = reward.disclaimer(),
        .metadata = reward.metadata() ? jsonStringToDictionary(*reward.metadata()) : std::nullopt,
    };
}

// The id goes out as intentId, the name it came under. Metadata, read from JSON text into a
// dictionary, is written as text again.
GraphSchema::MatchupTenantRewardInput CorvaneReward::tenantRewardInput() const {
    return {
        .bannerIconUrl = orNull(bannerIconUrl),
        .descriptor = descriptor,
        .disclaimer = orNull(disclaimer),
        .iconUrl = iconUrl,
        .intentId = rewardId,
        .metadata = metadata ? orNull(jsonString(*metadata)) : nullptr,
        .title = title,
    };
}

}  // namespace corvane
