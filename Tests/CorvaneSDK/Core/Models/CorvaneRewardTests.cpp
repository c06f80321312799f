/*
 * Pins the JSON form of a reward, which must come back equal after decoding.
 */
#include "CorvaneSDK/Core/Models/CorvaneReward.hpp"

#include <gtest/gtest.h>

#include "Platform/Values/Coding.hpp"

namespace corvane {

TEST(CorvaneRewardTest, AHostCanKeepItAsJSON) {
    CorvaneReward reward{.rewardId = "r1", .title = "Cap", .descriptor = "Blue", .iconUrl = "cap.png"};
    // Metadata that was never set leaves no key behind.
    EXPECT_EQ(encoded(reward),
              JSON::parse(R"({"rewardId":"r1","title":"Cap","descriptor":"Blue","iconUrl":"cap.png"})"));
    reward.metadata.emplace()["size"] = "L";
    EXPECT_EQ(decoded<CorvaneReward>(encoded(reward)), reward);
    // The title is missing, and decoding throws instead of inventing one.
    EXPECT_THROW(decoded<CorvaneReward>(JSON::parse(R"({"rewardId":"r1","descriptor":"","iconUrl":""})")),
                 DecodingError);
}

}  // namespace corvane
