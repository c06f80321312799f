#include "CorvaneSDK/Core/Services/ContestService.hpp"

#include "Tests/Support/PlayingTest.hpp"

namespace corvane {

namespace {

struct ContestServiceTest : PlayingTest {
    ContestServiceTest() {
        // The order counts: a test changes the first matchup by its index, and the completed list
        // is read back in this order.
        for (const char* status : {"PENDING_OUTCOMES", "CONFIRMED", "OPEN", "CLOSED"})
            addMatchup(ann, status);
    }

    void addMatchup(const standin::Player& player, const std::string& status) {
        // The id is built from the first status and stays when the status changes later, so it
        // shows where a moved contest came from.
        world.backend.matchups.push_back({.id = status + " of " + player.username,
                                          .creatorId = player.id,
                                          .status = status,
                                          .groups = {{.id = "a", .playerIds = {player.id}}}});
    }
    // What a follower reads at the moment: the list's ids, or that there is no list.
    static AnyCancellable follow(const Publisher<ContestService::Contests>& list, std::string& read) {
        // The sink holds read by reference, so the string has to outlive the returned cancellable.
        return list.sink([&read](const auto& contests) {
            read = contests ? "" : "none";
            if (contests)
                for (const MatchupType& contest : *contests) read += contest.id() + ".";
        });
    }
    ContestService& contests() { return *container().resolve<ContestService>(); }

    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
};

}  // namespace

TEST_F(ContestServiceTest, EachListHoldsThePlayersContestsAsTheyAreNow) {
    signIn(ann);
    std::string live, open, confirmed, completed, invited;
    Cancellables following{follow(contests().myLiveContestsPublisher(), live),
                           follow(contests().myOpenContestsPublisher(), open),
                           follow(contests().myConfirmedContestsPublisher(), confirmed),
                           follow(contests().myCompletedContestsPublisher(), completed),
                           follow(contests().privateContestsPublisher(), invited)};
    EXPECT_EQ(live, "none");
    // The string starts empty, so this rules out an absent list but does not prove that a list has
    // arrived.
    EXPECT_EQ(invited, "");
    mainQueue().advance(2);
    EXPECT_EQ(live, "PENDING_OUTCOMES of ann.");
    EXPECT_EQ(open, "OPEN of ann.");
    EXPECT_EQ(confirmed, "CONFIRMED of ann.");
    EXPECT_EQ(completed, "CLOSED of ann.");

    world.backend.matchups[0].status = "CLOSED";
    world.backend.publish();
    mainQueue().advance(2);
    EXPECT_EQ(live, "");
    EXPECT_EQ(completed, "PENDING_OUTCOMES of ann.CLOSED of ann.");
}

TEST_F(ContestServiceTest, AListRestsWhileNobodyFollowsIt) {
    signIn(ann);
    auto timesAsked = [&] { return world.backend.callsOf("InProgressCorvaneMatchups").size(); };
    std::string first, second;
    auto one = follow(contests().myLiveContestsPublisher(), first);
    auto other = follow(contests().myLiveContestsPublisher(), second);
    mainQueue().advance(2);
    EXPECT_EQ(second, "PENDING_OUTCOMES of ann.");
    const auto together = timesAsked();

    one.cancel();
    addMatchup(ann, "LOCKED");
    world.backend.publish();
    mainQueue().advance(2);
    EXPECT_EQ(second, "PENDING_OUTCOMES of ann.LOCKED of ann.");
    EXPECT_GT(timesAsked(), together);

    other.cancel();
    // Counted after the last follower has left, so that a single request in the next minute would
    // show.
    const auto atRest = timesAsked();
    world.backend.matchups.clear();
    world.backend.publish();
    mainQueue().advance(60);
    EXPECT_EQ(timesAsked(), atRest);

    // The string has not changed since its follower was cancelled, so the empty result must come
    // from the new one.
    one = follow(contests().myLiveContestsPublisher(), first);
    mainQueue().advance(2);
    EXPECT_EQ(first, "");
}

TEST_F(ContestServiceTest, TheNextPlayerSeesNothingOfTheLast) {
    addMatchup(bob, "LOCKED");
    std::string live;
    auto following = follow(contests().myLiveContestsPublisher(), live);
    EXPECT_EQ(live, "");
    signIn(ann);
    mainQueue().advance(2);
    EXPECT_EQ(live, "PENDING_OUTCOMES of ann.");
    // Both followers now write to the same string, so it shows whichever list spoke last.
    auto rested = follow(contests().myOpenContestsPublisher(), live);
    mainQueue().advance(2);
    EXPECT_EQ(live, "OPEN of ann.");
    rested.cancel();

    finished(auth()->signOut());
    EXPECT_EQ(live, "");
    signIn(bob);
    rested = follow(contests().myOpenContestsPublisher(), live);
    // The open list last held ann's contests; bob must start without a list instead of seeing
    // them.
    EXPECT_EQ(live, "none");
    // Cancelled before the clock moves on, so that only the live list can write the next value.
    rested.cancel();
    mainQueue().advance(2);
    EXPECT_EQ(live, "LOCKED of bob.");
}

TEST_F(ContestServiceTest, RecommendationsAreForEveryone) {
    std::optional<size_t> recommended;
    // Nobody signs in here, so the list has to arrive without a player.
    auto following = contests().recommendedMatchupsPublisher().sink(
        [&](const auto& list) { recommended = list ? std::optional(list->size()) : std::nullopt; });
    EXPECT_FALSE(recommended);
    mainQueue().advance(5);
    EXPECT_EQ(recommended, 0u);
}

}  // namespace corvane
