#include "CorvaneSDK/Contests/InPerson/GYPContestDetails.hpp"

#include "CorvaneSDK/Contests/InPerson/GYPContestDetailsViewModel.hpp"
#include "CorvaneSDK/Contests/InPerson/SampleContest.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

using Status = GamesMatchup::Status;
using Outcome = std::optional<WinState>;

// Signing in and loading the user come before any test body, since the answers built below put
// CorvaneUser::current() on the first team.
struct GYPContestDetailsTest : PlayingScreenTest {
    GYPContestDetailsTest() {
        const auto& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
        signIn(ann);
        finished(container().resolve<UserService>()->loadUser(ann.id));
    }
};

TEST_F(GYPContestDetailsTest, SaysWhatBothTeamsHaveSaid) {
    constexpr auto win = WinState::win, loss = WinState::loss, tie = WinState::tie;
    // Each team reports from its own point of view, so win against win is a contradiction and win
    // against loss is agreement. The third column is a choice that has been tapped but not sent.
    // If the other team says win, choosing loss agrees and offers CONFIRM, while choosing win
    // offers CHALLENGE. Once both reports are in and nothing is selected, the prompt tells of the
    // tie or the dispute.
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
        // The selection is set on the finished view model, as a tap would do it, because it is not
        // part of the contest.
        details->selectedOutcome = each.selected;
        EXPECT_EQ(details->outcomePrompt(), each.prompt);
        EXPECT_EQ(details->submitButtonTitle(), each.button) << each.prompt;
    }
}

TEST_F(GYPContestDetailsTest, NamesTheStakeUntilItNamesWhatHasComeOfIt) {
    for (const auto status : {Status::confirmed, Status::closed}) {
        close();
        show(GYPContestDetails{.contest = sampleContest(status, WinState::win)});
        advance(1);
        // Both rounds carry the same winning outcome, so only the status can make the stake
        // disappear.
        EXPECT_EQ(shows("$12.50 MATCHUP"), status == Status::confirmed) << outline();
    }
}

TEST_F(GYPContestDetailsTest, WhatTheBackendDoesntTakeIsntSaidToBeSent) {
    show(GYPContestDetails{.contest = sampleContest(Status::confirmed)});
    advance(1);
    tap("They won");
    tap("SEND RESULTS");
    advance(3);
    // Exactly one request went out, so the error below is the answer to it and not a refusal
    // before sending. GYPEnterOutcome has no handler in this test.
    const auto calls = world.backend.callsOf("GYPEnterOutcome");
    ASSERT_EQ(calls.size(), 1u);
    EXPECT_TRUE(shows("An Error Occurred")) << outline();
    EXPECT_FALSE(shows("Results sent!"));
    tap("OK");
    advance(1);
    EXPECT_TRUE(shows("SEND RESULTS")) << "they can try again";
}

TEST_F(GYPContestDetailsTest, TeamsThatContradictEachOtherHearOfItAndCanChangeTheirWord) {
    // Both handlers capture these by reference, so a later change shows up in the next answer.
    // They start as null, which means that neither team has reported.
    JSON ownOutcome, othersOutcome;
    world.backend.on({"GYPContestById"}, [&](const standin::Call&) {
        const auto team = [](const char* id, const std::string& playerId, const JSON& outcome) {
            const JSON entry = JSON::object({{"user", JSON::object({{"id", playerId}})}});
            return JSON::object(
                {{"id", id}, {"outcome", outcome}, {"games_matchup_team_users", JSON::array({entry})}});
        };
        const std::vector<JSON> teams{team("a", CorvaneUser::current().id, ownOutcome),
                                      team("b", "2", othersOutcome)};
        return JSON::object({{"games_matchup_by_pk", JSON::object({{"status", "PENDING_OUTCOMES"},
                                                                   {"games_matchup_teams", teams}})}});
    });
    // Keeping the sent outcome lets the next GYPContestById answer include it, as a real backend
    // would after storing it.
    world.backend.on({"GYPEnterOutcome"}, [&](const standin::Call& call) {
        ownOutcome = call["params"]["outcome"];
        return JSON::object({{"enter_games_matchup_outcome", JSON::object({{"id", "1"}})}});
    });
    show(GYPContestDetails{.contest = sampleContest(Status::confirmed)});
    advance(1);
    tap("We won");
    tap("SEND RESULTS");
    advance(2);
    EXPECT_EQ(ownOutcome, "WIN");
    EXPECT_TRUE(shows("Results sent!")) << outline();
    tap("OK");
    advance(1);

    // Now both teams claim "WIN". Publishing is needed because the change was made behind the
    // page's back.
    othersOutcome = "WIN";
    world.backend.publish();
    advance(1);
    EXPECT_TRUE(
        shows("the other team has disputed the results and the matchup will be cancelled if not resolved."))
        << outline();
    tap("CHANGE RESULTS");
    tap("They won");
    tap("CONFIRM RESULTS");
    advance(2);
    // "They won" is sent as a loss for the player's own team, which agrees with the other team's
    // "WIN".
    EXPECT_EQ(ownOutcome, "LOSS");
}

}  // namespace corvane
