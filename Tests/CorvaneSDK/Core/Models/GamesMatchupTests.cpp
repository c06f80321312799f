/*
 * Checks how a games matchup looks to the signed-in player "me", who may be in a team, invited to
 * one or neither. Two builders make teams and the matchup around them, and the tests ask for
 * sides, stake, state and invitation. The last ones turn the matchup into other forms: a contest
 * between two users, JSON, and an entry in a list shared with other matchups.
 */
#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"

#include <gmock/gmock.h>

#include <unordered_set>

#include "CorvaneSDK/Core/Models/IRLContest.hpp"
#include "CorvaneSDK/Core/Models/MatchupType.hpp"
#include "Platform/Values/Coding.hpp"
#include "Tests/CorvaneSDK/Core/Models/SignedInTest.hpp"

using namespace corvane;
using namespace testing;
using State = GamesMatchupUserState;
using Status = GamesMatchup::Status;

namespace {

GamesMatchupTeam team(const std::string& id, const std::vector<std::string>& users, Decimal wager = 0,
                      std::optional<WinState> outcome = {}) {
    GamesMatchupTeam team{.id = id, .outcome = outcome, .wagerAmount = wager};
    // Everybody carries an equal part, so two users have 0.5 each. An empty team never enters the
    // loop and nothing is divided by zero.
    for (const std::string& user : users)
        team.users.push_back({.user = {.id = user}, .wagerPercentage = Decimal(1) / int64_t(users.size())});
    return team;
}

// invitedTo names the team the player was invited to through a shared link; left out, there is no
// invitation.
GamesMatchup matchup(std::vector<GamesMatchupTeam> teams, Status status = Status::open,
                     std::optional<std::string> invitedTo = {}) {
    return {.id = "m1",
            .game = {.id = "darts", .name = "Darts"},
            .status = status,
            .teams = std::move(teams),
            .textShareTeamId = std::move(invitedTo)};
}

std::string idOf(const Found<GamesMatchupTeam>& team) {
    return team ? team->id : "none";
}

using GamesMatchupTest = SignedInTest;

}  // namespace

TEST_F(GamesMatchupTest, ShowsEachPlayerTheirOwnSide) {
    // own and other are teams of the matchup, the drawn ones are what each side shows. They differ
    // for someone who has not joined: in case 3 the invitation draws A as own although B is found
    // as the current team. Without an invitation the own side has an empty id, and a missing
    // opponent is drawn as "tbd".
    const struct {
        std::vector<GamesMatchupTeam> teams;
        std::optional<std::string> invitedTo;
        std::string own, other, drawnOwn, drawnOther;
    } cases[] = {
        {{team("A", {"me"}), team("B", {"bo"})}, {}, "A", "B", "A", "B"},
        {{team("A", {"bo"}), team("B", {"me"})}, {}, "B", "A", "B", "A"},
        {{team("A", {"bo"}), team("B", {})}, "B", "B", "A", "B", "A"},
        {{team("A", {"bo"}), team("B", {"cy"})}, "A", "B", "A", "A", "B"},
        {{team("A", {"bo"}), team("B", {"cy"})}, {}, "A", "B", "", "B"},
        {{team("A", {"bo"})}, {}, "A", "none", "", "tbd"},
        {{}, {}, "none", "none", "", "tbd"},
    };
    for (const auto& each : cases) {
        const GamesMatchup shown = matchup(each.teams, Status::open, each.invitedTo);
        EXPECT_EQ(idOf(shown.currentUserTeam()), each.own) << &each - cases;
        EXPECT_EQ(idOf(shown.opponentTeam()), each.other) << &each - cases;
        EXPECT_EQ(shown.currentUserSideTeam().id, each.drawnOwn) << &each - cases;
        EXPECT_EQ(shown.opponentSideTeam().id, each.drawnOther) << &each - cases;
        // The drawn side contains the player even where no stored team does.
        EXPECT_TRUE(shown.currentUserSideTeam().find({.id = "me"})) << &each - cases;
    }
}

TEST_F(GamesMatchupTest, AnInvitationHoldsWhileThereIsRoom) {
    // A confirmed matchup still takes players; B holds one user and has room.
    GamesMatchup invited = matchup({team("A", {"bo"}), team("B", {"cy"})}, Status::confirmed, "B");
    EXPECT_TRUE(invited.canJoinInvitedTeam());
    // Cy alone now fills the team.
    configuration().gypMaxTeamSize = 1;
    EXPECT_FALSE(invited.canJoinInvitedTeam());
    // Makes room again, so that the closed status is the only reason for the next refusal.
    configuration().gypMaxTeamSize = 2;
    invited.status = Status::closed;
    EXPECT_FALSE(invited.canJoinInvitedTeam());
    invited.status = Status::open;
    // No team has this id, so there is nothing to join.
    invited.textShareTeamId = "C";
    EXPECT_FALSE(invited.canJoinInvitedTeam());

    invited.textShareTeamId.reset();
    // With the direct invitation gone the shares decide. The first is meant for cy and must be
    // passed over; the second names me through sentToUser and leads to B.
    invited.shares = {
        {.id = "1", .sendingUser = {.id = "bo"}, .teamId = "A", .receivingUserId = "cy"},
        {.id = "2", .sendingUser = {.id = "bo"}, .sentToUser = CorvaneUser{.id = "me"}, .teamId = "B"}};
    EXPECT_TRUE(invited.canJoinInvitedTeam());
    EXPECT_EQ(invited.invitedTeamId(), "B");
}

TEST_F(GamesMatchupTest, SharesTheStakeAmongTheTeam) {
    const auto stake = [](std::vector<GamesMatchupTeam> teams, std::optional<std::string> invitedTo = {}) {
        return matchup(std::move(teams), Status::open, std::move(invitedTo)).currentUserWagerAmount();
    };
    // Half of 20.01 is 10.005; the share is not rounded to cents.
    EXPECT_EQ(stake({team("A", {"bo"}), team("B", {"cy", "me"}, 20.01_decimal)}), 10.005_decimal);
    // An invited player is counted as if already in the team: alone in B they pay all 10, next to
    // cy half of it.
    EXPECT_EQ(stake({team("A", {"bo"}), team("B", {}, 10)}, "B"), 10);
    EXPECT_EQ(stake({team("A", {"bo"}), team("B", {"cy"}, 10)}, "B"), 5);
    // Neither a member nor invited, so there is no stake to tell.
    EXPECT_EQ(stake({team("A", {"bo"}), team("B", {"cy"}, 10)}), std::nullopt);
}

TEST_F(GamesMatchupTest, KnowsWhatThePlayerCanDoNow) {
    // first and second differ in which team the player is in, and reported adds a result for the
    // player's own team.
    const std::vector first{team("A", {"me"}), team("B", {"bo"})},
        second{team("A", {"bo"}), team("B", {"me"})},
        reported{team("A", {"bo"}), team("B", {"me"}, 0, WinState::win)},
        none{team("A", {"bo"}), team("B", {"cy"})};
    // Having no teams outranks being cancelled, as the first case shows. While open, a player in
    // the first team waits for acceptance, but one in the second is already in progress. Once
    // their own team has a result, they wait for the opponent's.
    const struct {
        std::vector<GamesMatchupTeam> teams;
        Status status;
        State state;
    } cases[] = {
        {{}, Status::canceledByOwner, State::noTeams},
        {first, Status::canceledThroughApi, State::canceled},
        {first, Status::open, State::awaitingAcceptance},
        {second, Status::open, State::inProgress},
        {second, Status::pendingOutcomes, State::inProgress},
        {reported, Status::pendingOutcomes, State::awaitingOpponentResults},
        {second, Status::closedTie, State::inactive},
        {none, Status::open, State::inactive},
    };
    for (const auto& each : cases)
        EXPECT_EQ(matchup(each.teams, each.status).currentUserState(), each.state) << &each - cases;
    // The same teams that left the player inactive can be joined with an invitation.
    EXPECT_EQ(matchup(none, Status::open, "B").currentUserState(), State::canJoin);
}

TEST_F(GamesMatchupTest, BecomesAContestBetweenTwo) {
    // The winner is the first user of the winning team, so "ann" and not "x". If both teams report
    // a win the first team gets it, and a tie has no winner whatever was reported.
    const auto winner = [](std::optional<WinState> first, std::optional<WinState> second, Status status) {
        return matchup({team("A", {"ann", "x"}, 10, first), team("B", {"bo"}, 15, second)}, status)
            .irlContest()
            .winnerId;
    };
    EXPECT_EQ(winner(WinState::win, WinState::win, Status::closed), "ann");
    EXPECT_EQ(winner(WinState::loss, WinState::win, Status::closed), "bo");
    EXPECT_EQ(winner(WinState::win, {}, Status::closedTie), std::nullopt);
    const IRLContest contest =
        matchup({team("A", {"ann"}, 10), team("B", {"bo"}, 15)}, Status::confirmed).irlContest();
    EXPECT_EQ(contest.opponent, CorvaneUser{.id = "bo"});
    EXPECT_EQ(contest.opponentWager.toWin, 15);
    EXPECT_EQ(contest.status, IRLContest::Status::confirmed);
    // A team without users leaves nobody to name, and the result is an empty contest.
    EXPECT_EQ(matchup({team("A", {}), team("B", {"bo"})}).irlContest(), IRLContest());
}

TEST_F(GamesMatchupTest, ComesBackFromItsJSON) {
    GamesMatchup stored = matchup({team("A", {"ann"}, 12.5_decimal, WinState::tie)}, Status::pendingOutcomes);
    stored.shares = {{.id = "1", .sendingUser = {.id = "ann"}}};
    EXPECT_EQ(decoded<GamesMatchup>(encoded(stored)), stored);
    // The status is stored by name, so renaming it would make stored matchups unreadable.
    EXPECT_EQ(encoded(stored)["status"], "pendingOutcomes");
}

TEST_F(GamesMatchupTest, StandsInOneListWithOtherMatchups) {
    const GamesMatchup games = matchup({team("A", {"bo"}, 10), team("B", {"me"}, 20)});
    // Has the same id as the games matchup on purpose.
    const CorvaneMatchup tournament{.id = "m1", .type = CorvaneMatchup::MatchupType::tournament};
    const std::vector<MatchupType> list{games, tournament, games};
    EXPECT_EQ(list[0].id(), list[1].id());
    // Equal ids do not make two entries equal when their kinds differ.
    EXPECT_NE(list[0], list[1]);
    // Three entries, two of them equal: the hash has to agree with the comparison for the set to
    // end at 2.
    EXPECT_EQ((std::unordered_set<MatchupType, RecordHash>(list.begin(), list.end()).size()), 2);
    // This is the first team's 10, not the 20 of the player's own team.
    EXPECT_EQ(list[0].wagerAmount(), 10);
    EXPECT_EQ(list[1].wagerAmount(), 0);
    EXPECT_FALSE(list[1].isRecreationalGame());
    // Picking one kind keeps the order and the duplicates.
    EXPECT_THAT(MatchupType::gamesMatchups(list), ElementsAre(games, games));
    EXPECT_THAT(MatchupType::corvaneMatchups(list), ElementsAre(tournament));
}
