#include "CorvaneSDK/Contests/InPerson/GYPCompletedContestCard.hpp"
#include "CorvaneSDK/Contests/InPerson/GYPOpenContestCards.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

using Status = GamesMatchup::Status;

// The player and matchup members have initialisers, so they exist before the constructor body
// signs Ann in. Loading her user comes last, because invitation() reads CorvaneUser::current().
struct GYPContestCardTest : PlayingScreenTest {
    GYPContestCardTest() {
        enterPlayingGround();
        signIn(ann);
        finished(container().resolve<UserService>()->loadUser(ann.id));
    }

    // Bob invites Ann to the other team.
    GamesMatchup invitation() const {
        const CorvaneUser host{.id = bob.id, .username = "bob"};
        // Sharing the id with the backend's matchup is what lets an acceptance on the card change
        // that record.
        return {.id = matchup.id,
                .game = {.id = "DARTS", .name = "Darts"},
                .status = Status::open,
                .shares =
                    {{.id = "s1", .sendingUser = host, .sentToUser = CorvaneUser::current(), .teamId = "b"}},
                .teams = {{.id = "a", .users = {{.user = host, .wagerPercentage = 1}}, .wagerAmount = 5},
                          {.id = "b", .wagerAmount = 5}}};
    }
    void showCard(const View& card) {
        show(NavigationStackView{.root = card});
        advance(1);
    }

    // This reference stays in use after Bob is added, so adding a player must not move the earlier
    // ones.
    standin::Player& ann = world.backend.add({.username = "ann",
                                              .email = "ann@example.org",
                                              .phoneNumber = "+15551234567",
                                              .balance = 20,
                                              .privateProfile = {{"zip", "60613"}}});
    standin::Player& bob =
        world.backend.add({.username = "bob", .phoneNumber = "+15557654321", .balance = 20});
    standin::Matchup& matchup = world.backend.matchups.emplace_back(standin::Matchup{
        .creatorId = bob.id, .stake = 5, .groups = {{.id = "a", .playerIds = {bob.id}}, {.id = "b"}}});
};

}  // namespace

TEST_F(GYPContestCardTest, AnInvitationIsAcceptedOnItsCardForTheStakeThatStandsThere) {
    showCard(GYPPendingContestCard{.contest = invitation()});
    EXPECT_TRUE(shows("You win if you beat bob at Darts")) << outline();
    tap("accept matchup button");
    advance(1);
    // The first tap only opens the confirmation, so the stake may not be taken yet.
    EXPECT_EQ(ann.balance, 20) << "they are asked once more";
    tap("ACCEPT $5 MATCHUP");
    advance(3);
    EXPECT_TRUE(shows("Matchup accepted!")) << outline();
    // The stake of 5 leaves 20 - 5 = 15, and Ann fills the group that Bob left empty.
    EXPECT_EQ(ann.balance, 15);
    EXPECT_EQ(matchup.groups[1].playerIds, std::vector{ann.id});
}

TEST_F(GYPContestCardTest, WhoeverPassesIsAskedAndHearsWhatGoesWrong) {
    GamesMatchup game = invitation();
    game.showDeclineButton = true;
    showCard(GYPPendingContestCard{.contest = game});
    const auto pass = [this] {
        tap("Pass");
        advance(1);
        tap("YES, I'M SURE");
        advance(3);
    };
    // No answer for GYPDeclineMatchup has been registered at this point, and the attempt ends in
    // the error message.
    pass();
    EXPECT_TRUE(shows("Failed to decline matchup, please try again later.")) << outline();
    tap("OK");
    advance(1);

    world.backend.on({"GYPDeclineMatchup"}, [](const standin::Call&) {
        return JSON::object({{"decline_games_matchup_invite", JSON::object({{"success", true}})}});
    });
    pass();
    // One failed and one successful attempt make two calls, so the failure did not block a second
    // try.
    EXPECT_EQ(world.backend.callsOf("GYPDeclineMatchup").size(), 2u);
    EXPECT_FALSE(shows("Failed to decline matchup, please try again later."));
}

TEST_F(GYPContestCardTest, SaysHowAGameHasEnded) {
    GamesMatchup game = invitation();
    game.teams[1].users = {{.user = CorvaneUser::current(), .wagerPercentage = 1}};
    // Outcomes are set on Ann's team, the second one. A closed game without an outcome reads as a
    // tie, just like closedTie, and its amount carries no sign. Cancelled and still open games
    // show no amount.
    const struct {
        Status status;
        std::optional<WinState> outcome;
        std::string text, amount;
    } cases[] = {
        {Status::closed, WinState::win, "YOU WON", "+$5"},
        {Status::closed, WinState::loss, "YOU LOST", "-$5"},
        {Status::closed, {}, "YOU TIED", "$5"},
        {Status::closedTie, {}, "YOU TIED", "$5"},
        {Status::canceledByOwner, {}, "CANCELLED BY OWNER", ""},
        {Status::open, {}, "UNAVAILABLE", ""},
    };
    for (const auto& [status, outcome, text, amount] : cases) {
        game.status = status;
        game.teams[1].outcome = outcome;
        const GYPCompletedContestCardViewModel card{game};
        EXPECT_EQ(card.statusTextAndColor().first, text);
        EXPECT_EQ(card.amountText(), amount);
    }
    // With Ann gone from both the team and the invitation, the result is told from outside and
    // names the winner instead of saying "you".
    game.teams[1].users = {};
    game.shares = {};
    game.teams[0].outcome = WinState::win;
    game.status = Status::closed;
    EXPECT_EQ(GYPCompletedContestCardViewModel{game}.statusTextAndColor().first, "BOB WON");
    showCard(GYPCompletedContestCard{.contest = game});
    EXPECT_FALSE(shows("You")) << "whoever only watches isn't among those who play";
}

}  // namespace corvane
