#include "CorvaneSDK/Core/Services/PlayersContests.hpp"
#include "Tests/CorvaneSDK/Contests/ContestsTest.hpp"

namespace corvane {

struct MyContestsTest : ContestsTest {
    // Leaving the opponent out keeps the second group empty, as in an invitation nobody has taken.
    // The returned reference is to the backend's own record, so tests can move the matchup on
    // later.
    standin::Matchup& own(const std::string& status, const std::string& opponent = "") {
        auto& matchup = challenge(ann);
        if (!opponent.empty()) matchup.groups[1].playerIds = {opponent};
        matchup.status = status;
        return matchup;
    }
};

TEST_F(MyContestsTest, FourListsFollowEachMatchupFromTheInvitationToTheResult) {
    auto& matchup = own("OPEN");
    open(Screen::myContests());
    EXPECT_TRUE(shows("Waiting to be Accepted")) << outline();
    EXPECT_FALSE(shows("Completed Matchups"));

    const std::pair<const char*, const char*> steps[] = {{"CONFIRMED", "Accepted Upcoming Matchups"},
                                                         {"LOCKED", "In Progress Matchups"},
                                                         {"CLOSED_TIE", "Completed Matchups"}};
    // The opponent joins before the status changes, so that no published state is a confirmed
    // matchup with an empty side.
    matchup.groups[1].playerIds = {bob.id};
    for (const auto& [status, section] : steps) {
        matchup.status = status;
        world.backend.publish();
        advance(2);
        EXPECT_TRUE(shows(section)) << outline();
        EXPECT_FALSE(shows("Waiting to be Accepted"));
    }
}

TEST_F(MyContestsTest, AFriendsGameIsAlwaysInOneListAlone) {
    const std::string lists[] = {"In Progress Matchups", "Accepted Upcoming Matchups",
                                 "Waiting to be Accepted", "Completed Matchups"};
    // The order also runs backwards, for example from CLOSED to CONFIRMED, so a game has to leave
    // the completed list again. The empty name at the end equals none of the four titles, which
    // means that a disputed game may appear in no list.
    const std::pair<const char*, std::string> steps[] = {{"OPEN", "Waiting to be Accepted"},
                                                         {"PENDING_OUTCOMES", "In Progress Matchups"},
                                                         {"CLOSED", "Completed Matchups"},
                                                         {"CONFIRMED", "Accepted Upcoming Matchups"},
                                                         {"PENDING_OUTCOMES", "In Progress Matchups"},
                                                         {"CLOSED_TIE", "Completed Matchups"},
                                                         {"PENDING_OUTCOMES", "In Progress Matchups"},
                                                         {"CANCELED_DISPUTE", ""}};
    auto& game = world.backend.matchups.emplace_back(
        standin::Matchup{.creatorId = bob.id, .groups = {{.playerIds = {bob.id}}, {.playerIds = {ann.id}}}});
    open(Screen::myContests());
    for (const auto& [status, its] : steps) {
        game.status = status;
        world.backend.publish();
        advance(2);
        // Comparing the two truth values checks presence in the right list and absence from the
        // other three at once.
        for (const std::string& list : lists)
            EXPECT_EQ(shows(list), list == its) << status << ", " << list << outline();
    }
}

TEST_F(MyContestsTest, WhatTheServiceCallsOffIsCompleted) {
    for (const char* status : {"OPEN", "CONFIRMED", "LOCKED", "PENDING_OUTCOMES"}) {
        auto& matchup = own(status, bob.id);
        open(Screen::myContests());
        EXPECT_FALSE(shows("Completed Matchups")) << status;
        matchup.status = "CANCELED_THROUGH_API";
        world.backend.publish();
        advance(2);
        EXPECT_TRUE(shows("Completed Matchups")) << status << outline();
        // A completed matchup left over from this round would break the first expectation of the
        // next one.
        world.backend.matchups.clear();
    }
}

TEST_F(MyContestsTest, CardsAndFullListsLeadBackToWhereTheyWereOpened) {
    // These three account for the "(3)" in the full list's title; the completed one below must not
    // be counted there. It also gives the overview a section by which it can be recognised after
    // closing.
    for (int i = 0; i < 3; ++i) own("CONFIRMED", bob.id);
    own("CLOSED_TIE", bob.id);
    open(Screen::myContests());
    tap("VIEW ALL Accepted Upcoming Matchups");
    advance(1);
    EXPECT_TRUE(shows("Accepted Upcoming Matchups (3)")) << outline();
    // No matchup contains this text, so the message has to speak of the search and not of missing
    // activity.
    enter("Search Matchups", "nobody");
    advance(1);
    EXPECT_TRUE(shows("You currently have no matchups matching your search.")) << outline();
    tap("Close");
    advance(1);
    EXPECT_TRUE(shows("Completed Matchups")) << outline();
}

TEST_F(MyContestsTest, EachKindOfCardLeadsToItsOwnDetails) {
    own("OPEN");
    open(Screen::myContests());
    tap("M. Reyes");
    advance(2);
    EXPECT_TRUE(shows("MATCHUP DETAILS")) << outline();

    // Replacing the whole list removes the matchup on professionals. This one names only its
    // players, and its card leads to a page from which the game can be started.
    world.backend.matchups = {
        {.creatorId = ann.id, .groups = {{.playerIds = {ann.id}}, {.playerIds = {bob.id}}}}};
    open(Screen::myContests());
    tap("SEE DETAILS");
    advance(2);
    EXPECT_TRUE(shows("Start Matchup")) << outline();

    world.backend.matchups.clear();
    world.backend.add(standin::Tournament{
        .title = "Derby", .status = "CLOSED", .entries = {{.playerId = ann.id, .score = 7}, {bob.id, 9}}});
    open(Screen::myContests());
    EXPECT_TRUE(shows("Completed Matchups")) << outline();
    tap("Derby");
    advance(2);
    EXPECT_TRUE(shows("FINAL RESULTS")) << outline();
}

// Three entries of 100 make 300. The shares of 70 and 30 divide that pot, so showing only the
// first prize would give 210 instead.
TEST_F(MyContestsTest, ThePotOfATournamentHoldsAllItsPrizes) {
    const std::string cleo = world.backend.add({.username = "cleo"}).id;
    world.backend.add(standin::Tournament{.title = "Derby",
                                          .rewardType = "POOL_TOURNAMENT_CASH_PERCENTAGE_REWARD",
                                          .status = "CLOSED",
                                          .entries = {{.playerId = ann.id, .score = 1, .paid = 100},
                                                      {.playerId = bob.id, .score = 9, .paid = 100},
                                                      {.playerId = cleo, .score = 8, .paid = 100}},
                                          .shares = {70, 30}});
    open(Screen::myContests());
    EXPECT_TRUE(shows("$300.00 Pot Total")) << outline();
}

TEST_F(MyContestsTest, ListsRestWhileSomethingStandsInFront) {
    own("OPEN");
    open(Screen::myContests());
    const auto timesAsked = [this] { return world.backend.callsOf("CompletedCorvaneMatchups").size(); };
    tap("M. Reyes");
    advance(2);
    // The count is taken once the details cover the list, so requests made while opening them do
    // not matter.
    const auto asked = timesAsked();
    own("CLOSED_TIE", bob.id);
    world.backend.publish();
    advance(5);
    // Five seconds after a published change the hidden list has still not asked again. Closing the
    // details below must therefore fetch what was missed.
    EXPECT_EQ(timesAsked(), asked);
    tap("Close");
    advance(2);
    EXPECT_TRUE(shows("Waiting to be Accepted")) << outline();
    EXPECT_TRUE(shows("Completed Matchups")) << outline();
}

TEST_F(MyContestsTest, TheScoreIsFollowedWhereverAGameIsPlayed) {
    auto& hits = world.backend.professionals[0].figures["HITS"];
    // Each call raises the figure first, so the expected text is new and an old display cannot
    // satisfy it.
    const auto expectNextHit = [&](const std::string& where) {
        hits = hits + 1;
        world.backend.publish();
        advance(2);
        EXPECT_TRUE(shows(hits.toString() + " H")) << where << outline();
    };
    world.backend.professionalGames[0].status = "IN_PROGRESS";
    auto& matchup = own("LOCKED", bob.id);
    open(Screen::viewAllContests(ViewAllMatchupsOption::inProgress));
    expectNextHit("full list");
    // The matchup's own status varies while the professional game stays in progress, because the
    // score has to be followed in each of these sections.
    for (const char* status : {"OPEN", "CONFIRMED", "LOCKED"}) {
        matchup.status = status;
        open(Screen::myContests());
        expectNextHit(status);
    }
    // Opening the details puts the list to rest, and closing them has to start its updates again.
    tapAndWait("M. Reyes");
    tapAndWait("Close");
    expectNextHit("after a look elsewhere");
}

TEST_F(MyContestsTest, SaysWhyThereIsNothing) {
    open(Screen::myContests());
    EXPECT_TRUE(shows("You currently have no matchup activity.")) << outline();
    // These are the requests behind the four sections. The screen offers "Retry" here because each
    // of them fails.
    const char* const lists[] = {"InProgressCorvaneMatchups", "ConfirmedCorvaneMatchups",
                                 "SentCorvaneMatchupInvites", "CompletedCorvaneMatchups"};
    // Repeating the failure keeps a second or third request from succeeding during the minute that
    // follows.
    for (const char* list : lists) world.backend.disturb(list, {.status = 500, .times = 20});
    open(Screen::myContests());
    advance(60);
    EXPECT_TRUE(shows("Retry")) << outline();
    EXPECT_FALSE(shows("You currently have no matchup activity."));
}

TEST_F(MyContestsTest, ALostListIsNotTakenForAnEmptyOne) {
    // Only one of the four requests fails here, so the other lists load normally and are empty.
    // The error must still win over any message about emptiness.
    world.backend.disturb("CompletedCorvaneMatchups", {.status = 500, .times = 20});
    open(Screen::myContests());
    advance(60);
    EXPECT_FALSE(shows("You currently have no matchups matching your search.")) << outline();
    EXPECT_TRUE(shows("That was an error fetching the data. Please try again later.")) << outline();
}

}  // namespace corvane
