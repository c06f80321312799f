/*
 * Drives the details screen of a contest against a simulated backend and checks what a player
 * reads, what the backend holds and what the host hears. A test usually puts a matchup into the
 * backend, opens its screen, taps, and advances the clock so that requests and answers can pass
 * before it looks. Changes made directly in the backend reach an open screen after publish() and
 * some time; once the web sockets are muted, the screen has to learn of them through its own
 * requests. Ann is the player at the screen, and her balance starts at 20.
 */
#include "CorvaneSDK/Core/Services/RewardsService.hpp"
#include "StandIn/Backend/ProfessionalGames.hpp"
#include "StandIn/Backend/Subjects.hpp"
#include "Tests/CorvaneSDK/Contests/ContestsTest.hpp"
#include "Tests/Support/GiftShop.hpp"
#include "Tests/Support/HostsEars.hpp"

namespace corvane {

struct SportsMatchupDetailsTest : ContestsTest {
    // Moves the professional games on as far as their startsAt allows, then publishes and waits,
    // so that the open screen already shows the new state when this returns. Set startsAt and the
    // figures before calling it.
    void play() {
        standin::playProfessionalGames(world.backend);
        world.backend.publish();
        advance(2);
    }
};

// The balance follows the money: 20 - 5 = 15 on accepting, then 15 + 10 = 25 when both stakes go
// to ann as the winner.
TEST_F(SportsMatchupDetailsTest, APlayerAcceptsAMatchupAndFollowsItToItsEnd) {
    auto& backend = world.backend;
    const auto& matchup = challenge(bob, 5);
    open(Screen::contestDetails(matchup.id));
    tap("ACCEPT MATCHUP");
    advance(1);
    tap("ACCEPT $5 MATCHUP");
    advance(2);
    EXPECT_EQ(ann.balance, 15);
    tap("Awesome");
    advance(1);

    backend.professionals[0].expected = backend.professionals[1].expected = {};  // nobody hits by chance
    // A start of now is enough for play() to lock the matchup, while the game still runs and its
    // figures can change.
    backend.professionalGames[0].startsAt = Date::now();
    play();
    EXPECT_EQ(matchup.status, "LOCKED");
    backend.professionals[1].figures["HITS"] = 2;  // whom ann backs
    play();
    EXPECT_TRUE(shows("You are winning by 2!")) << outline();

    // A start long ago makes the next play() finish the game and settle the bet.
    backend.professionalGames[0].startsAt = longAgo;
    play();
    EXPECT_TRUE(shows("YOU WON BY 2!")) << outline();
    EXPECT_TRUE(shows("2 H")) << "what has decided it: " << outline();
    EXPECT_TRUE(shows("CREATE ANOTHER MATCHUP"));
    EXPECT_EQ(ann.balance, 25);
    EXPECT_EQ(backend.misunderstandings, std::vector<std::string>());
}

// Without a stake, a reward has to be chosen first. The second touch shows that asking once does
// not open the way: the matchup stays open after both.
TEST_F(SportsMatchupDetailsTest, NobodyAcceptsWhereThereIsNothingToWin) {
    const auto& matchup = challenge(bob);
    open(Screen::contestDetails(matchup.id));
    for (int touch = 0; touch < 2; ++touch) {
        tap("ACCEPT MATCHUP");
        advance(1);
    }
    EXPECT_TRUE(shows("Please select your reward before continuing")) << outline();
    EXPECT_EQ(matchup.status, "OPEN");
}

TEST_F(SportsMatchupDetailsTest, TheWinnerClaimsTheRewardFromTheHost) {
    const auto shop = std::make_shared<GiftShop>();
    auto& matchup = challenge(ann);
    matchup.tenantReward = JSON::object(
        {{"intent_id", "cap"}, {"title", "A cap"}, {"descriptor", "To be worn"}, {"icon_url", ""}});
    // Bob is put into the second group by hand, so the matchup has its two players before the
    // screen opens.
    matchup.groups[1].playerIds = {bob.id};
    // The details are presented above another screen, so that there is something beneath them when
    // the host's screen takes their place.
    open({"feed", text("The feed")});
    stack->present(Screen::contestDetails(matchup.id));
    advance(2);
    EXPECT_TRUE(shows("REWARD ON THE LINE")) << outline();
    tap("A cap");
    EXPECT_FALSE(shows("CLAIM"));

    world.backend.end(matchup, matchup.groups[0].id);
    world.backend.publish();
    advance(2);
    // With no provider set, this touch must neither claim anything nor use up the button, which is
    // needed again below.
    tap("CLAIM");  // the host gives nothing yet
    container().resolve<RewardsService>()->provider = shop;
    // The place is taken before the first touch, because the button may be gone by the second.
    // Both touches come with no time between them, and the shop must still count one claim.
    const Point claim = frame("CLAIM").center();
    tap(claim);
    tap(claim);
    advance(2);
    EXPECT_EQ(shop->claimed, std::vector<std::string>{"cap"});
    EXPECT_FALSE(shows("MATCHUP DETAILS")) << "the host's own screen has the place";
}

// Ann is a mere onlooker here: the texts name cleo instead of saying "you", and the reward of the
// matchup brings ann no button to claim it.
TEST_F(SportsMatchupDetailsTest, WhoeverTakesNoPartReadsWhoWinsAndClaimsNothing) {
    auto& backend = world.backend;
    auto& cleo = backend.add({.username = "cleo"});
    auto& matchup = challenge(bob);
    matchup.tenantReward = JSON::object(
        {{"intent_id", "cap"}, {"title", "A cap"}, {"descriptor", "To be worn"}, {"icon_url", ""}});
    open(Screen::contestDetails(matchup.id));
    EXPECT_TRUE(shows("ACCEPT MATCHUP")) << outline();

    backend.join(matchup, cleo);  // somebody else is faster
    backend.professionals[0].expected = backend.professionals[1].expected = {};
    backend.professionalGames[0].startsAt = Date::now();
    play();
    // Cleo has the second group and so backs the second professional: 2 hits to 0 is a lead of 2.
    backend.professionals[1].figures["HITS"] = 2;
    play();
    EXPECT_TRUE(shows("cleo is winning by 2.")) << outline();

    backend.professionalGames[0].startsAt = longAgo;
    play();
    EXPECT_TRUE(shows("CLEO WON BY 2")) << outline();
    EXPECT_FALSE(shows("CLAIM"));
}

// Cancelling takes two touches, and nothing may change in the backend after the first. The balance
// ends at 25 because the stake of 5 is added to the 20 ann has; challenge() itself does not charge
// it.
TEST_F(SportsMatchupDetailsTest, ItsCreatorTakesBackWhatNobodyHasAcceptedOnce) {
    const auto& matchup = challenge(ann, 5);
    open(Screen::contestDetails(matchup.id));
    tap("CANCEL MATCHUP");
    advance(1);
    EXPECT_EQ(matchup.status, "OPEN") << "they are asked first";
    tap("YES, CANCEL IT");
    advance(2);
    EXPECT_EQ(matchup.status, "CANCELED_BY_OWNER");
    EXPECT_EQ(ann.balance, 25);
    EXPECT_TRUE(shows("CANCELLED BY OWNER")) << outline();
    EXPECT_FALSE(shows("CANCEL MATCHUP"));
    EXPECT_EQ(world.backend.callsOf("CancelPvPMatchup").size(), 1);

    tap("CREATE ANOTHER MATCHUP");
    advance(2);
    EXPECT_TRUE(shows("SET TERMS")) << "with the same two: " << outline();
    // The new matchup starts from the same two professionals, with ann on the side of the first
    // one again.
    EXPECT_TRUE(shows("You win if M. Reyes has more hits than T. Okafor."));
}

TEST_F(SportsMatchupDetailsTest, WhatAPlayerHasDoneIsSeenWhileLiveUpdatesAreSilent) {
    open(Screen::contestDetails(challenge(ann, 5).id));
    // From here on no live update arrives, so what the screen shows after a touch must come from
    // its own requests. This holds for the second matchup below as well.
    world.backend.muteWebSockets();
    tap("CANCEL MATCHUP");
    advance(1);
    tap("YES, CANCEL IT");
    advance(2);
    EXPECT_TRUE(shows("CANCELLED BY OWNER")) << outline();

    open(Screen::contestDetails(challenge(bob, 5).id));
    tap("ACCEPT MATCHUP");
    advance(1);
    tap("ACCEPT $5 MATCHUP");
    advance(2);
    tap("Awesome");
    advance(2);
    EXPECT_FALSE(shows("ACCEPT MATCHUP")) << outline();
}

// The request gets through and ann pays, but the answer is cut off. The screen may therefore call
// the matchup neither accepted nor refused, and repeating the request has to lead to the
// acceptance that already exists.
TEST_F(SportsMatchupDetailsTest, ALostAnswerToAnAcceptanceIsNoRefusal) {
    open(Screen::contestDetails(challenge(bob, 5).id));
    const HostsEars host;
    world.backend.muteWebSockets();
    world.backend.disturb("AcceptPVPMatchup", {.cut = true});
    tap("ACCEPT MATCHUP");
    advance(1);
    tap("ACCEPT $5 MATCHUP");
    advance(2);
    EXPECT_TRUE(shows("Matchup Not Confirmed Yet")) << outline();
    tap("Done");
    advance(1);
    // With nothing left, a check of the balance against the stake would block the second try,
    // although no further payment is due.
    ann.balance = 0;  // they have paid, and need no more
    tap("ACCEPT $5 MATCHUP");
    advance(2);
    EXPECT_TRUE(shows("Matchup accepted!")) << outline();
    // The long wait gives any belated repetition time to show up: the host must hear of the
    // acceptance exactly once, despite two requests.
    advance(30);
    EXPECT_EQ(host.heard, std::vector{Event::Kind::sportsMatchupAccepted});
}

// The first touch meets terms that ann has not read and must leave the matchup open. After "Done"
// the new sentence is on the screen, and the same button then accepts it.
TEST_F(SportsMatchupDetailsTest, NobodyAcceptsTermsThatHaveChangedWhileLiveUpdatesAreSilent) {
    auto& matchup = challenge(bob, 5);
    open(Screen::contestDetails(matchup.id));
    world.backend.muteWebSockets();
    tap("ACCEPT MATCHUP");
    advance(1);
    // The spreads of the two sides are opposite numbers. Ann has the second group, and -2 is added
    // to her professional's hits: 3 more than the rival win, exactly 2 more only tie.
    matchup.groups[0].spread = 2;
    matchup.groups[1].spread = -2;
    tap("ACCEPT $5 MATCHUP");
    advance(2);
    EXPECT_TRUE(shows("The terms have changed meanwhile. Please look again.")) << outline();
    EXPECT_EQ(matchup.status, "OPEN");
    tap("Done");
    advance(1);
    EXPECT_TRUE(shows("You win if T. Okafor has over 2 more hits than M. Reyes.")) << outline();
    tap("ACCEPT $5 MATCHUP");
    advance(2);
    EXPECT_EQ(matchup.status, "CONFIRMED") << outline();
}

// The same rule as for changed terms, applied to the game: the first touch is refused since the
// score is unknown to ann, and the second counts once she has seen the 3 hits. A begun game as
// such is no obstacle.
TEST_F(SportsMatchupDetailsTest, NobodyAcceptsAGameThatHasBegunAsIfItHadNot) {
    auto& matchup = challenge(bob, 5);
    open(Screen::contestDetails(matchup.id));
    world.backend.muteWebSockets();
    tapAndWait("ACCEPT MATCHUP");
    world.backend.professionalGames[0].status = "IN_PROGRESS";
    world.backend.professionals[0].figures["HITS"] = 3;
    tapAndWait("ACCEPT $5 MATCHUP");
    EXPECT_EQ(matchup.status, "OPEN");
    tapAndWait("Done");
    EXPECT_TRUE(shows("M. Reyes: 3 H")) << outline();
    tapAndWait("ACCEPT $5 MATCHUP");
    EXPECT_EQ(matchup.status, "CONFIRMED") << outline();
}

TEST_F(SportsMatchupDetailsTest, TermsThatChangeUnderTheFingerNeedAnotherTouch) {
    auto& matchup = challenge(bob, 5);
    open(Screen::contestDetails(matchup.id));
    tapAndWait("ACCEPT MATCHUP");
    // The change arrives while the finger is on the button. Letting go must not accept the new
    // sentence, which was not there when the touch began.
    tapDuring("ACCEPT $5 MATCHUP", [&] {
        matchup.groups[0].spread = 2;
        matchup.groups[1].spread = -2;
        world.backend.publish();
        advance(2);
    });
    EXPECT_TRUE(shows("You win if T. Okafor has over 2 more hits than M. Reyes.")) << outline();
    EXPECT_EQ(matchup.status, "OPEN");
}

TEST_F(SportsMatchupDetailsTest, WhoIsSlowerThanAnotherReadsSo) {
    auto& matchup = challenge(bob, 5);
    open(Screen::contestDetails(matchup.id));
    world.backend.muteWebSockets();
    tap("ACCEPT MATCHUP");
    advance(1);
    // With live updates muted, ann's screen still offers the place that cleo has just taken, so
    // her touch runs into the refusal.
    world.backend.join(matchup, world.backend.add({.username = "cleo", .balance = 5}));
    tap("ACCEPT $5 MATCHUP");
    advance(2);
    EXPECT_TRUE(shows("Somebody else was faster: there is no place left.")) << outline();
    tap("Done");
    advance(1);
    EXPECT_FALSE(shows("ACCEPT $5 MATCHUP")) << outline();
    // The refused attempt costs nothing: the balance is still the initial 20.
    EXPECT_EQ(ann.balance, 20);
}

TEST_F(SportsMatchupDetailsTest, NobodyIsSlowerThanTheirOwnFirstRequest) {
    auto& matchup = challenge(bob, 5);
    open(Screen::contestDetails(matchup.id));
    world.backend.muteWebSockets();
    // Replaces the backend's own handling of the request. The second join finds ann already in the
    // matchup, and its result is the answer that the screen gets; it must be read as success, and
    // the stake be taken once, leaving 15 and not 10.
    world.backend.on({"AcceptPVPMatchup"}, [&](const standin::Call&) {
        world.backend.join(matchup, ann);  // the first one, whose answer was lost
        return standin::successJSON("accept_matchup__professional_player_stat",
                                    world.backend.join(matchup, ann));
    });
    tap("ACCEPT MATCHUP");
    advance(1);
    tap("ACCEPT $5 MATCHUP");
    advance(2);
    EXPECT_TRUE(shows("Matchup accepted!")) << outline();
    EXPECT_EQ(ann.balance, 15);
}

// The cancellation arrives while the question is open. It has to take away the button there too,
// not just on the screen behind it.
TEST_F(SportsMatchupDetailsTest, WhatIsCancelledUnderAnOpenQuestionCannotBeAccepted) {
    auto& matchup = challenge(bob, 5);
    open(Screen::contestDetails(matchup.id));
    tap("ACCEPT MATCHUP");
    advance(1);
    world.backend.cancel(matchup, "CANCELED_BY_OWNER");
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("This matchup was cancelled.")) << outline();
    EXPECT_FALSE(shows("ACCEPT $5 MATCHUP"));
}

TEST_F(SportsMatchupDetailsTest, ALinkThatCallsAMatchupAnotherKindHidesNoStake) {
    const auto& matchup = challenge(bob, 5);
    // The link names another kind than the matchup has. The question with its stake must still
    // come up, and the balance stays at 20 as long as it is unanswered.
    open(Screen::gypContestDetails(matchup.id));
    tap("ACCEPT MATCHUP");
    advance(2);
    EXPECT_TRUE(shows("ACCEPT $5 MATCHUP")) << outline();
    EXPECT_EQ(ann.balance, 20);

    const auto& cup = world.backend.add(standin::Tournament{.title = "Cup", .buyIn = 5});
    // The second group is empty, which leaves a place for an opponent. No professional is named,
    // so this is a bet on a game between the players themselves.
    const auto& darts = world.backend.matchups.emplace_back(
        standin::Matchup{.creatorId = bob.id, .stake = 5, .groups = {{.playerIds = {bob.id}}, {}}});
    // The opposite direction: the link for sports matchups leads to a tournament and to a game,
    // and what opens must follow from what is found under the id.
    for (const auto& [id, sign] : {std::pair(cup.id, "Cup"), {darts.id, "bob challenges you!"}}) {
        open(Screen::contestDetails(id));
        EXPECT_TRUE(shows(sign)) << outline();
    }
}

TEST_F(SportsMatchupDetailsTest, TheHostHearsOnceThatAGameWasCancelledWhichALinkCalledSports) {
    auto& darts = world.backend.matchups.emplace_back(
        standin::Matchup{.creatorId = bob.id, .stake = 5, .groups = {{.playerIds = {bob.id}}, {}}});
    open(Screen::contestDetails(darts.id));
    // Listening starts after the screen has opened, so anything sent while opening is not counted.
    const HostsEars host;
    world.backend.cancel(darts, "CANCELED_DISPUTE");
    world.backend.publish();
    advance(2);
    EXPECT_EQ(host.heard, std::vector{Event::Kind::gamesMatchupCanceled});
}

TEST_F(SportsMatchupDetailsTest, TheHostHearsOnceOfACancellationAlsoWhenTheAnswerIsLost) {
    // When the answer arrives, the cancellation can become known through it and through the live
    // update, yet one event is allowed. When the answer is lost, that one event must still come.
    for (const bool isAnswerLost : {false, true}) {
        open(Screen::contestDetails(challenge(ann).id));
        const HostsEars host;
        world.backend.disturb("CancelPvPMatchup", {.cut = isAnswerLost});
        tapAndWait("CANCEL MATCHUP");
        tapAndWait("YES, CANCEL IT");
        EXPECT_EQ(host.heard, std::vector{Event::Kind::sportsMatchupCanceled}) << isAnswerLost << outline();
    }
}

// "Share to Public Feed" stands on the invitation sheet, so its absence tells that the sheet has
// closed: first by "DONE", which also makes the matchup public, then by itself as soon as bob
// joins.
TEST_F(SportsMatchupDetailsTest, ItsCreatorInvitesOthersUntilSomebodyHasAccepted) {
    auto& matchup = challenge(ann);
    matchup.isPublic = false;
    open(Screen::contestDetails(matchup.id));
    tap("INVITE YOUR OPPONENT");
    advance(1);
    tap("DONE");
    advance(2);
    EXPECT_TRUE(matchup.isPublic);
    EXPECT_FALSE(shows("Share to Public Feed")) << outline();

    tap("INVITE YOUR OPPONENT");
    advance(1);
    world.backend.join(matchup, bob);
    world.backend.publish();
    advance(2);
    EXPECT_FALSE(shows("Share to Public Feed")) << outline();
    EXPECT_FALSE(shows("INVITE YOUR OPPONENT"));
}

TEST_F(SportsMatchupDetailsTest, NobodyIsAskedWhetherToCancelWhatHasBeenAccepted) {
    auto& matchup = challenge(ann, 5);
    open(Screen::contestDetails(matchup.id));
    tapAndWait("CANCEL MATCHUP");
    EXPECT_TRUE(shows("YES, CANCEL IT")) << outline();
    world.backend.join(matchup, bob);
    world.backend.publish();
    advance(2);
    EXPECT_FALSE(shows("YES, CANCEL IT")) << outline();
}

// Since live updates are muted, the question outlives bob's acceptance and the request is sent too
// late. The message has to say what happened, and afterwards the button to cancel is gone.
TEST_F(SportsMatchupDetailsTest, WhoCancelsWhatHasJustBeenAcceptedIsNotToldToTryAgain) {
    auto& matchup = challenge(ann, 5);
    open(Screen::contestDetails(matchup.id));
    world.backend.muteWebSockets();
    tapAndWait("CANCEL MATCHUP");
    world.backend.join(matchup, bob);
    tapAndWait("YES, CANCEL IT");
    EXPECT_TRUE(shows("The matchup has changed meanwhile. Please look again.")) << outline();
    tapAndWait("DONE");
    EXPECT_FALSE(shows("CANCEL MATCHUP")) << outline();
}

// A request that cannot leave must end the waiting text and leave a button to get out with.
TEST_F(SportsMatchupDetailsTest, NobodyIsHeldUpBecauseTheConnectionIsGone) {
    open(Screen::contestDetails(challenge(ann, 5).id));
    tapAndWait("CANCEL MATCHUP");
    world.network->goOffline();
    tapAndWait("YES, CANCEL IT");
    EXPECT_FALSE(shows("Cancelling Matchup...")) << outline();
    EXPECT_TRUE(shows("DONE")) << outline();
}

TEST_F(SportsMatchupDetailsTest, ACardTellsMoreOfItsPlayersAndStaysWhenTheMatchupHasGone) {
    open(Screen::contestDetails(challenge(bob, 5).id));
    tapAndWait("PROJECTED: 1");
    EXPECT_TRUE(shows("TUNDE OKAFOR")) << outline();
    tapAndWait("GOT IT!");
    // The matchup disappears from the backend altogether; the open screen keeps what it last knew
    // instead of going blank.
    world.backend.matchups.clear();
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("$5 MATCHUP")) << outline();
}

TEST_F(SportsMatchupDetailsTest, AMatchupThatNobodyAcceptsEndsWithItsGame) {
    const auto& matchup = challenge(ann, 5);
    world.backend.professionalGames[0].startsAt = longAgo;
    play();
    // The second round would show a refund that is repeated: 20 + 5 = 25 is right, 30 would mean
    // it was paid twice.
    play();
    EXPECT_EQ(matchup.status, "CANCELED_NOT_ACCEPTED");
    EXPECT_EQ(ann.balance, 25) << "the stake comes back once";
}

}  // namespace corvane
