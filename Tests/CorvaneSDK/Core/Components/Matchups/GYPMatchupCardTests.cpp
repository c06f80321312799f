/*
 * Checks the texts and player lists that a matchup card shows, seen by the signed-in player "me".
 * Matchups are built from plain lists of ids, and the resulting items are written out as one
 * string for comparison. The tests cover two sides, a free-for-all and the stake.
 */
#include "CorvaneSDK/Core/Components/Matchups/GYPMatchupCardViewModel.hpp"

#include "Tests/CorvaneSDK/Core/Models/SignedInTest.hpp"

namespace corvane {

class GYPMatchupCardTest : public SignedInTest {
 protected:
    // Each inner list becomes a group whose id is its position, "0" for the first. A player's name
    // equals the id, and each wagers 5.
    static CorvaneMatchup matchup(CorvaneMatchupSubtype subtype,
                                  const std::vector<std::vector<std::string>>& sides) {
        CorvaneMatchup matchup{.id = "m", .creatorId = "ann", .subtype = subtype};
        for (const auto& players : sides) {
            CorvaneMatchupGroup side{.id = std::to_string(matchup.participantGroups.size())};
            for (const auto& id : players)
                side.participants.push_back({.user = {.id = id, .username = id}, .wager = 5});
            matchup.participantGroups.push_back(side);
        }
        return matchup;
    }
    static std::string written(const MatchupPlayers& items) {
        std::string all;
        // An item with a count stands for that many further players and is written as the count
        // alone, without its user.
        for (const auto& [user, more] : items) all += more ? "+" + std::to_string(more) : user.id + " ";
        return all;
    }
};

TEST_F(GYPMatchupCardTest, ThePlayerComesFirstAndTheLastStandsForTheRest) {
    using enum CorvaneMatchupSubtype;
    // Three players share two places, so "me" comes first and the other two become "+2". The title
    // also begins with the player's own side, but keeps the given order and folds the third name
    // into "+1".
    GYPMatchupCardViewModel sides{matchup(groupVsGroup, {{"ann"}, {"bob", "cleo", "me"}})};
    EXPECT_EQ(written(sides.currentUserSideItems()), "me +2");
    EXPECT_EQ(written(sides.opponentSideItems()), "ann ");
    EXPECT_EQ(sides.titleText(), "bob, cleo, +1 vs ann");

    // The empty group is skipped, which leaves seven players. Five places hold four of them and
    // "+3" for dan, eli and fay. "me" and "ann" change places, while bob and cleo stay where they
    // were.
    GYPMatchupCardViewModel all{
        matchup(freeForAll, {{"ann"}, {"bob"}, {"cleo"}, {"me"}, {}, {"dan"}, {"eli"}, {"fay"}})};
    EXPECT_EQ(written(all.groupItems()), "me bob cleo ann +3");
    EXPECT_EQ(all.titleText(), "You, bob, cleo, ann, +3");
}

TEST_F(GYPMatchupCardTest, SaysWhatIsAtStake) {
    CorvaneMatchup game = matchup(CorvaneMatchupSubtype::groupVsGroup, {{"ann"}, {"me"}});
    EXPECT_EQ(GYPMatchupCardViewModel{game}.atStakeText(), "$5 MATCHUP");
    // Group 1 is the player's own side. With nothing wagered there the text is empty, even though
    // ann still has 5 at stake.
    game.participantGroups[1].participants[0].wager = 0;
    EXPECT_EQ(GYPMatchupCardViewModel{game}.atStakeText(), "");
}

}  // namespace corvane
