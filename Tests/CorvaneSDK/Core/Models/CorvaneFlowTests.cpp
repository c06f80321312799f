/*
 * Pins the names and the order of the flows a host can list.
 */
#include "CorvaneSDK/Core/Models/CorvaneFlow.hpp"

#include <gmock/gmock.h>

namespace corvane {

TEST(CorvaneFlowTest, HostsCanListThoseThatNeedNothing) {
    std::vector<std::string> names;
    for (const CorvaneFlow& flow : CorvaneFlow::allCases()) names.push_back(flow.displayName());
    EXPECT_THAT(names,
                testing::ElementsAre("Onboarding", "Add Funds", "Withdraw Funds", "Create Games Matchup",
                                     "Create Sports Matchup", "Profile", "Public Feed", "My Matchups",
                                     "Verify Identity", "Tournament Details"));
    // Index 3 is "Create Games Matchup" in the order above; listed without a game, it carries an
    // empty id instead of failing.
    EXPECT_EQ(CorvaneFlow::allCases()[3].gameId, "");
}

}  // namespace corvane
