#include "StandIn/Friends.hpp"

#include "StandIn/World.hpp"
#include "Tests/Platform/FreshProgram.hpp"

namespace standin {

struct FriendsTest : FreshProgram {
    // The world has to come first, since the two members below are made from its backend.
    World world;
    Player& ann = world.backend.add({.username = "ann", .balance = 20});
    Friends friends{world.backend};
};

TEST_F(FriendsTest, TheyPlayWithWhoeverComes) {
    // This reference is still used after a second challenge has been added, so the list must not
    // move its elements.
    Matchup& theirs = world.backend.matchups[0];
    mainQueue().advance(60);
    EXPECT_EQ(theirs.status, "OPEN");
    EXPECT_TRUE(world.backend.join(theirs, ann, theirs.groups[1].id));
    mainQueue().advance(8);
    EXPECT_EQ(theirs.status, "PENDING_OUTCOMES");
    EXPECT_EQ(world.backend.matchups.size(), 2u) << "the next challenge is open already";
    mainQueue().advance(15);
    EXPECT_EQ(theirs.status, "CLOSED");
    EXPECT_EQ(ann.balance, 25);

    Matchup& own = world.backend.matchups.emplace_back(
        Matchup{.creatorId = ann.id, .stake = 5, .groups = std::vector<Matchup::Group>(2)});
    world.backend.join(own, ann, own.groups[0].id);
    mainQueue().advance(8);
    EXPECT_EQ(own.playerIds().size(), 2u);
    world.backend.begin(own);
    mainQueue().advance(150);
    EXPECT_EQ(own.status, "CANCELED_DISPUTE") << "nobody has said who won";
    // The stake of 5 was given back, so the balance is what it was before this matchup.
    EXPECT_EQ(ann.balance, 25);
}

}  // namespace standin
