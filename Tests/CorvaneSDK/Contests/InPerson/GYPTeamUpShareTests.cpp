/*
 * Shows the sharing page for a contest whose teams still have free places, and checks that each
 * button opens the invitation for its own side. It then fills the player's team and expects the
 * teammate button to give way to the second player.
 */
#include <gtest/gtest.h>

#include "CorvaneSDK/Contests/InPerson/GYPTeamUpShareView.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

using GYPTeamUpShareTest = PlayingScreenTest;

TEST_F(GYPTeamUpShareTest, EachSideHasAnInvitationOfItsOwnUntilTheTeamIsComplete) {
    const auto& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    signIn(ann);
    advance(1);
    GamesMatchup contest{.id = "1", .game = {.id = "DARTS", .name = "Darts"}};
    contest.teams = {
        {.id = "own", .users = {{.user = {.id = ann.id}, .wagerPercentage = 1}}, .wagerAmount = 10},
        {.id = "others"}};
    const std::pair<const char*, const char*> ways[] = {{"Add teammate:", "Invite your teammate!"},
                                                        {"Add opponent:", "Invite your opponent!"}};
    // Each round starts from a fresh page, because the previous one still has an invitation open.
    for (const auto& [button, invitation] : ways) {
        close();
        show(GYPTeamUpShareView{.contest = contest});
        tap(button);
        advance(1);
        EXPECT_TRUE(shows(invitation)) << outline();
    }
    // With a second player the team's stake of 10 appears as $5, half for each.
    contest.teams[0].users.push_back({.user = {.id = "2", .username = "bob"}, .wagerPercentage = 0});
    close();
    show(GYPTeamUpShareView{.contest = contest});
    EXPECT_TRUE(shows("bob"));
    EXPECT_TRUE(shows("$5"));
    EXPECT_FALSE(shows("Add teammate:"));
}

}  // namespace corvane
