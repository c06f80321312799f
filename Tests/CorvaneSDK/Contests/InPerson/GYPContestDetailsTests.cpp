#include "CorvaneSDK/Contests/InPerson/GYPContestDetails.hpp"

#include "CorvaneSDK/Contests/InPerson/ContestRequests.hpp"
#include "CorvaneSDK/Contests/InPerson/GYPContestDetailsViewModel.hpp"
#include "CorvaneSDK/Contests/InPerson/SampleContest.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

using Status = GamesMatchup::Status;
using Outcome = std::optional<WinState>;

struct GYPContestDetailsTest : PlayingScreenTest {
    GYPContestDetailsTest() {
        const auto& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
        signIn(ann);
        finished(container().resolve<UserService>()->loadUser(ann.id));
    }
};

TEST_F(GYPContestDetailsTest, SaysWhatBothTeamsHaveSaid) {
    constexpr auto win = WinState::win, loss = WinState::loss, tie = WinState::tie;
    const struct {
        Outcome own, other, selected;
        std::string prompt, button;
    } cases[] = {
        {{}, {}, {}, "Tap the winner.", "SEND RESULTS"},
        {{}, {}, win, "You have selected yourself as the winner.", "SEND RESULTS"},
        {{}, loss, {}, "Maximilian the Magnificent selected you as the winner.", "CONFIRM RESULTS"},
        {{}, win, {}, "Maximilian the Magnificent selected themself as the winner.", "CONFIRM RESULTS"},
        {{}, win, loss, "You have selected Maximilian the Magnificent as the winner.", "CONFIRM RESULTS"},
        {{}, win, win, "You have selected yourself as the winner.", "CHALLENGE RESULTS"},
        {tie, tie, {}, "You have selected \"tie\" as the result.", "CONFIRM RESULTS"},
        {win,
         win,
         {},
         "the other team has disputed the results and the matchup will be cancelled if not resolved.",
         "CONFIRM RESULTS"},
    };
    for (const auto& each : cases) {
        const auto details =
            make<GYPContestDetailsViewModel>(sampleContest(Status::pendingOutcomes, each.own, each.other));
        details->selectedOutcome = each.selected;
        EXPECT_EQ(details->outcomePrompt(), each.prompt);
        EXPECT_EQ(details->submitButtonTitle(), each.button) << each.prompt;
    }
}

TEST_F(GYPContestDetailsTest, WhatTheBackendDoesntTakeIsntSaidToBeSent) {
    show(GYPContestDetails{.contest = sampleContest(Status::confirmed)});
    advance(1);
    tap("They won");
    tap("SEND RESULTS");
    advance(3);
    const auto calls = world.backend.callsOf("GYPEnterOutcome");
    ASSERT_EQ(calls.size(), 1u);
    EXPECT_TRUE(shows("An Error Occurred")) << outline();
    EXPECT_FALSE(shows("Results sent!"));
    tap("OK");
    advance(1);
    EXPECT_TRUE(shows("SEND RESULTS")) << "they can try again";
}

TEST_F(GYPContestDetailsTest, ReadsWhatTheBackendTellsOfAContest) {
    const JSON told = JSON::parse(R"({"games_matchup_by_pk": {
        "id": "m", "created_by_user_id": "1", "wager_amount": 12.5, "status": "PENDING_OUTCOMES",
        "is_archive": false, "created_at": "2026-07-01T12:00:00Z", "updated_at": "2026-07-01T13:00:00Z",
        "game": {"game_id": "DARTS", "name": "Darts", "categories": []},
        "games_matchup_teams": [{"id": "a", "outcome": "WIN", "games_matchup_team_users": [
            {"percent_wager_covered": 0.5, "user": {"id": "1", "username": "bob"}}]}],
        "shares": [{"id": "s", "games_matchup_team_id": "a", "sharing_user": {"id": "1", "username": "bob"},
                    "social_connection": {"id": "c", "friend": {"id": "2", "username": "cleo"}}}]}})");
    const GraphSchema::GYPContestByIdSubscription::Data data(std::make_shared<const JSON>(told));
    const GamesMatchup contest = gamesMatchup(*data.gamesMatchupByPk());
    EXPECT_EQ(contest.status, Status::pendingOutcomes);
    EXPECT_EQ(contest.teams[0].outcome, WinState::win);
    EXPECT_EQ(contest.teams[0].wagerAmount * contest.teams[0].users[0].wagerPercentage, 6.25_decimal);
    EXPECT_EQ(contest.shares[0].sentToUser->username, "cleo");
}

}  // namespace corvane
