/*
 * Plays through the matchup details page with simulated taps, drags and time, and checks what
 * players read, what they pay and what the host app hears. Ann's open $5 matchup is in the
 * simulated backend before a test body begins, and `look` opens its page as one of the players.
 * Tests then change the backend directly, behind the page's back. `tell` publishes such a change
 * as a live update; once web sockets are muted, the page has to find out through its own requests.
 * Balances are the main proof: ann and bob own 20 each before anything is staked.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"
#include "CorvaneSDK/Core/Services/RewardsService.hpp"
#include "Platform/Device/Location.hpp"
#include "Platform/Values/Text.hpp"
#include "Tests/CorvaneSDK/Games/DartsTest.hpp"
#include "Tests/Support/GiftShop.hpp"
#include "Tests/Support/HostsEars.hpp"

namespace corvane {

namespace {

struct MatchupDetailsTest : DartsTest {
    // Reads the id at the moment of the call, so a test that wants another matchup has to reassign
    // `matchup` first. Calling it again with another player changes whose view the test sees.
    void look(const standin::Player& player) { open(player, Screen::gypContestDetails(matchup->id)); }
    // Drags one named element onto another. The finger rests before it moves, and the target is
    // measured after that rest, so the drop goes where the target stands by then. The last second
    // gives the page time to settle after the release.
    void carry(const std::string& name, const std::string& to, double rest = 0.6) {
        scene->pointer({PointerEvent::Phase::down, frame(name).center()});
        advance(rest);
        const Point target = frame(to).center();
        for (int i = 0; i < 3; ++i) scene->pointer({PointerEvent::Phase::move, target});
        scene->pointer({PointerEvent::Phase::up, target});
        advance(1);
    }
    // Publishing alone is not enough: the two seconds let the update reach the page and be drawn
    // before the test looks at it.
    void tell() {
        world.backend.publish();
        advance(2);
    }
    // Takes the creator's stake by hand, because the matchup is put straight into the backend's
    // list. Ann goes from 20 to 15, and a test that calls this again takes another 5 from her. The
    // first group holds ann and the second is empty, so free-for-all tests with a fixed number of
    // places resize the groups themselves.
    standin::Matchup* challenge(const std::string& subtype = "GROUP_VS_GROUP") {
        ann.balance = ann.balance - 5;
        return &world.backend.matchups.emplace_back(standin::Matchup{
            .creatorId = ann.id, .subtype = subtype, .stake = 5, .groups = {{.playerIds = {ann.id}}, {}}});
    }

    // Initialised after the base class, so `ann` and `world` already exist when `challenge` uses
    // them. Tests that reassign it leave this first matchup in the backend.
    standin::Matchup* matchup = challenge();
};

}  // namespace

TEST_F(MatchupDetailsTest, WhoeverWasTakenOutCanAcceptAgain) {
    look(bob);
    tap("Team 1");
    tapAndWait("ACCEPT $5 MATCHUP");
    // Takes bob out without touching his balance, since this is about the button alone. The page
    // must forget that he had accepted, or it would not let him choose a team and accept a second
    // time.
    for (auto& group : matchup->groups) std::erase(group.playerIds, bob.id);
    tell();
    tapAndWait("Team 1");
    EXPECT_FALSE(is("disabled", "ACCEPT $5 MATCHUP")) << outline();
}

TEST_F(MatchupDetailsTest, TwoFriendsPlayForMoney) {
    look(bob);
    EXPECT_TRUE(shows("ann challenges you!")) << outline();
    // No team is chosen yet. The button names the price from the start but stays disabled until
    // the tap on a side.
    EXPECT_TRUE(is("disabled", "ACCEPT $5 MATCHUP"));
    tap("Team 1");
    tapAndWait("ACCEPT $5 MATCHUP");
    EXPECT_EQ(bob.balance, 15);
    EXPECT_TRUE(shows("You've joined!")) << outline();
    EXPECT_TRUE(shows("To make any changes to the matchup, talk with ann"));
    tapAndWait("Invite a Teammate");
    EXPECT_TRUE(shows("Invite your teammate!")) << outline();

    look(ann);
    EXPECT_TRUE(shows("bob"));
    tapAndWait("Start Matchup");
    EXPECT_EQ(matchup->status, "PENDING_OUTCOMES");
    tapAndWait("I Won!");
    EXPECT_TRUE(shows("YOU WON!")) << outline();
    // The text names the gain, the balance shows the whole payout: ann had 15 left after staking 5
    // and gets both stakes, 15 + 10 = 25. Bob has already paid and stays at 15.
    EXPECT_TRUE(shows("You won $5"));
    EXPECT_EQ(ann.balance, 25);
    EXPECT_EQ(bob.balance, 15);

    look(bob);
    EXPECT_TRUE(shows("WHOMP WHOMP")) << outline();
    tapAndWait("Dispute");
    EXPECT_FALSE(shows("WHOMP WHOMP"));
}

TEST_F(MatchupDetailsTest, WhatSomebodyHasWonIsWhatTheOthersHadPutUp) {
    matchup = challenge("FREE_FOR_ALL");
    // A third group makes room for a third player. Three stakes of $5 make a pot of 15; ann's own
    // 5 is no gain, so the page must say $10.
    matchup->groups.resize(3);
    world.backend.join(*matchup, bob);
    world.backend.join(*matchup, player("cleo"));
    world.backend.begin(*matchup);
    world.backend.end(*matchup, matchup->groups[0].id);
    look(ann);
    EXPECT_TRUE(shows("You won $10")) << outline();
}

TEST_F(MatchupDetailsTest, OnlyOneAgainstOneIsTheStakeCalledThePrize) {
    // The number is the index of the group that the third player enters. In a group matchup cleo
    // joins bob's side, index 1, making it one against two; in a free-for-all she gets a side of
    // her own, index 2. Resizing to index + 1 gives two or three groups to match.
    const std::pair<const char*, std::size_t> places[] = {{"GROUP_VS_GROUP", 1}, {"FREE_FOR_ALL", 2}};
    for (const auto& [subtype, ofTheThird] : places) {
        matchup = challenge(subtype);
        matchup->groups.resize(ofTheThird + 1);
        world.backend.join(*matchup, bob, matchup->groups[1].id);
        look(bob);
        // With two players the prize equals the stake, so the badge may say "Win". As soon as a
        // third comes in, the two amounts differ and the same number has to be called "Buy in".
        EXPECT_TRUE(shows("Win") && !shows("Buy in")) << outline();
        world.backend.join(*matchup, player("cleo"), matchup->groups[ofTheThird].id);
        tell();
        EXPECT_TRUE(shows("Buy in") && !shows("Win")) << outline();
    }
}

TEST_F(MatchupDetailsTest, WhoHasPaidIsNotAskedAgainWhileLiveUpdatesAreSilent) {
    for (const bool isAnswerLost : {false, true}) {
        matchup = challenge();
        look(bob);
        tap("Team 1");
        world.backend.muteWebSockets();
        // With `cut` the backend carries out the request but its answer is lost. As web sockets
        // are muted too, the page has to ask again to learn that bob is in.
        world.backend.disturb("AcceptRecreationMatchup", {.cut = isAnswerLost});
        tapAndWait("ACCEPT $5 MATCHUP");
        EXPECT_TRUE(shows("You've joined!")) << outline();
    }
    // Two rounds at $5 each: 20 - 5 - 5 = 10. A repeated request that charged twice after the lost
    // answer would leave 5.
    EXPECT_EQ(bob.balance, 10);
}

TEST_F(MatchupDetailsTest, NobodyAcceptsAPriceThatHasChangedUnderTheirFinger) {
    look(bob);
    tap("Team 1");
    // The stake rises while the press on the button is under way. The press must then count for
    // nothing, because it was meant for $5, and the button has to come back with the new price.
    tapDuring("ACCEPT $5 MATCHUP", [this] {
        matchup->stake = 15;
        tell();
    });
    EXPECT_EQ(bob.balance, 20);
    EXPECT_TRUE(shows("ACCEPT $15 MATCHUP")) << outline();
}

TEST_F(MatchupDetailsTest, ItsCreatorSeesWhatTheyHaveDoneWhileLiveUpdatesAreSilent) {
    world.backend.join(*matchup, bob, matchup->groups[1].id);
    look(ann);
    world.backend.muteWebSockets();
    tapAndWait("Start Matchup");
    // No live update can bring the new status here, so the button disappears only if the page
    // takes it from its own request.
    EXPECT_FALSE(shows("Start Matchup")) << outline();
    world.backend.disturb("EnterRecreationalMatchupOutcome", {.cut = true});
    tapAndWait("I Won!");
    tapAndWait("DONE");
    EXPECT_TRUE(shows("YOU WON!")) << outline();
}

TEST_F(MatchupDetailsTest, ItsCreatorSeesWhatOthersDo) {
    look(ann);
    // Nobody is on the other side yet, so there is no game to start. Bob's arrival has to enable
    // the button through the live update alone.
    EXPECT_TRUE(is("disabled", "Start Matchup")) << outline();
    EXPECT_TRUE(shows("Waiting..."));
    world.backend.join(*matchup, bob, matchup->groups[1].id);
    tell();
    EXPECT_FALSE(shows("Waiting...")) << outline();
    EXPECT_FALSE(is("disabled", "Start Matchup"));

    tapAndWait("Options");
    tapAndWait("Cancel Matchup");
    EXPECT_TRUE(shows("Matchup cancelled by you.")) << outline();
    EXPECT_TRUE(shows("You get your $5 back."));
    // Cancelling returns both stakes: ann and bob had 15 left each and are back at 20.
    EXPECT_EQ(ann.balance, 20);
    EXPECT_EQ(bob.balance, 20);
}

TEST_F(MatchupDetailsTest, WhatIsRefusedIsSaidAndCostsNothing) {
    // Each case spoils something about bob or his location, then names the text he must read.
    // Where two things are wrong, the case fixes which one is told first: low funds before
    // verification, and self-exclusion before low funds.
    const struct {
        std::function<void()> before;
        std::string news;
    } cases[] = {
        {[&] { bob.accountStatus = "UNVERIFIED"; }, "VERIFICATION"},
        {[&] { bob.balance = 4; }, "Low Funds"},
        {[&] { bob.balance = 4, bob.accountStatus = "UNVERIFIED"; }, "Low Funds"},
        {[&] { bob.balance = 4, bob.excludedUntil = Date::now() + 3600; },
         "Your self-exclusion is still in force."},
        {[&] { world.backend.goodGeoPacket = "elsewhere"; }, "Error Accepting Matchup"},
    };
    for (const auto& [before, news] : cases) {
        // Bob is put right again before each case, so that no case inherits the trouble of the one
        // before.
        bob.balance = 20;
        bob.accountStatus = "VERIFIED";
        bob.excludedUntil = {};
        finished(auth()->signOut());  // an exclusion is asked for at the sign-in
        before();
        // Read after `before`, because some cases set the balance themselves: with 4 it must still
        // be 4 afterwards, not 20.
        const Decimal balance = bob.balance;
        look(bob);
        tap("Team 1");
        tapAndWait("ACCEPT $5 MATCHUP");
        EXPECT_TRUE(shows(news)) << news << "\n" << outline();
        EXPECT_EQ(bob.balance, balance);
        // The location belongs to the backend and not to bob, so the reset at the top of the loop
        // does not cover it.
        world.backend.goodGeoPacket = "stand-in location";
    }
}

TEST_F(MatchupDetailsTest, WhoeverAddsFundsToAcceptStaysThereWhenTheMatchupEndsWithoutThem) {
    bob.balance = 4;
    look(bob);
    tap("Team 1");
    tapAndWait("ACCEPT $5 MATCHUP");
    tapAndWait("ADD FUNDS");
    // The matchup ends while bob is still on the way to pay. The funds page must stay open under
    // his hands; he reads of the cancellation after closing it himself.
    world.backend.cancel(*matchup, "CANCELED_BY_OWNER");
    tell();
    EXPECT_TRUE(shows("ADD FUNDS")) << outline();
    tapAndWait("Close");
    EXPECT_TRUE(shows("Matchup cancelled by ann.")) << outline();
}

TEST_F(MatchupDetailsTest, WhoPlaysForNothingIsAskedForTheLeast) {
    matchup->stake = 0;
    bob.privateProfile["zip"] = "";
    look(bob);
    tap("Team 1");
    // Without a stake the button names no price. The setup that follows must not ask for a legal
    // name, and closing it leads back to the challenge.
    tapAndWait("ACCEPT MATCHUP");
    EXPECT_TRUE(shows("ACCOUNT SETUP")) << outline();
    EXPECT_FALSE(shows("Legal First Name"));
    tapAndWait("Close");
    EXPECT_TRUE(shows("ann challenges you!")) << outline();
}

TEST_F(MatchupDetailsTest, WhoComesTooLateReadsSo) {
    look(bob);
    tap("Team 1");
    // Muted before the status changes, so that the page still offers the button and the refusal
    // has to come as the answer to the tap.
    world.backend.muteWebSockets();
    matchup->status = "PENDING_OUTCOMES";
    tapAndWait("ACCEPT $5 MATCHUP");
    EXPECT_TRUE(shows("It's too late to join this matchup.")) << outline();
    tapAndWait("Done");
    EXPECT_TRUE(shows("Too late to join")) << outline();
    EXPECT_FALSE(shows("ACCEPT $5 MATCHUP"));
    EXPECT_EQ(bob.balance, 20);
}

TEST_F(MatchupDetailsTest, OnlookersReadWhoHasWon) {
    standin::Player &cleo = player("cleo"), &dana = player("dana");
    const struct {
        std::string subtype, winner;
    } cases[] = {{"GROUP_VS_GROUP", "bob, cleo"}, {"FREE_FOR_ALL", "bob"}};
    for (const auto& [subtype, winner] : cases) {
        matchup = challenge(subtype);
        // The groups are filled directly instead of through `join`, as balances play no part here.
        // Dana is in none of them, so she sees the result as an onlooker.
        matchup->groups[1].playerIds = {bob.id};
        if (subtype == "GROUP_VS_GROUP") matchup->groups[1].playerIds.push_back(cleo.id);
        world.backend.end(*matchup, matchup->groups[1].id);
        look(dana);
        EXPECT_TRUE(shows(uppercased(winner) + " WON!")) << outline();
        EXPECT_TRUE(shows(winner)) << outline();
    }
}

TEST_F(MatchupDetailsTest, TheSecondTapStakesNothing) {
    look(bob);
    tap("Team 1");
    // The delay keeps the first request unanswered while the second tap lands.
    world.backend.disturb("AcceptRecreationMatchup", {.delay = 2});
    // The position is taken once, before the first tap, so that the second hits the same spot even
    // if the button has changed its label or gone by then.
    const Point accept = frame("ACCEPT $5 MATCHUP").center();
    tap(accept);
    tap(accept);
    advance(5);
    EXPECT_EQ(world.backend.callsOf("AcceptRecreationMatchup").size(), 1u);
    EXPECT_EQ(bob.balance, 15);
}

TEST_F(MatchupDetailsTest, NobodyPaysAPriceThatHasChangedWhileLiveUpdatesAreSilent) {
    look(bob);
    tap("Team 1");
    world.backend.muteWebSockets();
    matchup->stake = 15;
    // The page still shows $5 while the backend wants $15. The tap must cost nothing and lead to a
    // message; after that the button names $15, and accepting it takes bob from 20 to 5.
    tapAndWait("ACCEPT $5 MATCHUP");
    EXPECT_EQ(bob.balance, 20);
    EXPECT_TRUE(shows("The terms have changed meanwhile. Please look again.")) << outline();
    tapAndWait("Done");
    tapAndWait("ACCEPT $15 MATCHUP");
    EXPECT_EQ(bob.balance, 5) << outline();
}

TEST_F(MatchupDetailsTest, WhosePlaceWasTakenFindsTheNext) {
    matchup = challenge("FREE_FOR_ALL");
    // Four places: ann has one and cleo takes another unseen, so two are left. The first attempt
    // fails because bob's page still aims at the place that cleo got, and the second must find a
    // free one.
    matchup->groups.resize(4);
    look(bob);
    world.backend.muteWebSockets();
    world.backend.join(*matchup, player("cleo"));
    tapAndWait("ACCEPT $5 MATCHUP");
    EXPECT_TRUE(shows("Could not accept matchup. Please try again.")) << outline();
    tapAndWait("Done");
    tapAndWait("ACCEPT $5 MATCHUP");
    EXPECT_TRUE(shows("You've joined!")) << outline();
}

TEST_F(MatchupDetailsTest, WhoeverIsTooSlowForTheLastPlaceReadsWhy) {
    matchup = challenge("FREE_FOR_ALL");
    // Eighteen players join, numbered 2 to 19, which makes nineteen with ann. One place is left,
    // so bob still sees the button; cleo then takes the twentieth during his press.
    for (int others = 2; others < 20; ++others)
        world.backend.join(*matchup, player("player " + std::to_string(others)));
    look(bob);
    EXPECT_TRUE(shows("ACCEPT $5 MATCHUP")) << outline();
    world.backend.muteWebSockets();
    tapDuring("ACCEPT $5 MATCHUP", [this] { world.backend.join(*matchup, player("cleo")); });
    EXPECT_TRUE(shows("Somebody else was faster: there is no place left.")) << outline();
    tapAndWait("Done");
    EXPECT_TRUE(shows("All places are taken")) << outline();
    EXPECT_FALSE(shows("ACCEPT $5 MATCHUP"));
    EXPECT_EQ(bob.balance, 20);
}

TEST_F(MatchupDetailsTest, WhoTakesAPlacePaysOnlyWithTheButtonThatNamesThePrice) {
    matchup = challenge("FREE_FOR_ALL");
    look(bob);
    tapAndWait("Join");
    // Taking a place is not yet a promise to pay: bob appears as "You" and his 20 stay whole until
    // he taps the button that names the price.
    EXPECT_TRUE(shows("You") && shows("Only accepting costs money")) << outline();
    EXPECT_EQ(bob.balance, 20);
    tapAndWait("ACCEPT $5 MATCHUP");
    EXPECT_EQ(bob.balance, 15);
}

TEST_F(MatchupDetailsTest, ADoubleClickDoesOneThingHoweverFastTheAnswerIs) {
    const auto shop = std::make_shared<GiftShop>();
    // The shop has to be in place before the page opens, as it records which rewards are claimed.
    container().resolve<RewardsService>()->provider = shop;
    matchup->stake = 0;
    matchup->tenantReward = JSON::object(
        {{"intent_id", "cap"}, {"title", "A cap"}, {"descriptor", "To be worn"}, {"icon_url", ""}});
    world.backend.join(*matchup, bob, matchup->groups[1].id);
    look(ann);
    // The order follows the game: each button appears as the result of the one before. The second
    // click comes so soon that it may meet either the old button or what has replaced it, and
    // neither may cause an error or a second claim.
    for (const char* button : {"Start Matchup", "I Won!", "REDEEM"}) {
        doubleClick(button, 0.05);
        advance(3);
        EXPECT_FALSE(shows("An Error Occurred")) << button << outline();
    }
    EXPECT_EQ(matchup->groups[0].outcome, "WIN");
    EXPECT_EQ(shop->claimed, std::vector<std::string>{"cap"});
}

TEST_F(MatchupDetailsTest, NobodyIsSentAwayOnceTheGameHasBegun) {
    // The game begins elsewhere once while the options are open and once while the players are
    // being managed. Both must close by themselves, since neither cancelling nor moving players is
    // possible any more.
    for (const char* last : {"Options", "Manage Players"}) {
        matchup = challenge();
        world.backend.join(*matchup, bob, matchup->groups[1].id);
        look(ann);
        tapAndWait("Options");
        // The comparison goes through std::string because comparing two `const char*` would
        // compare addresses instead of text.
        if (last != std::string("Options")) tapAndWait(last);
        world.backend.begin(*matchup);  // on another device
        tell();
        EXPECT_FALSE(shows("Cancel Matchup") || shows("MANAGE PLAYERS")) << outline();
        EXPECT_TRUE(shows("I Won!"));
    }
}

TEST_F(MatchupDetailsTest, NoGameBeginsWithPlayersWhomItsCreatorHasNotSeen) {
    const auto& sides = matchup->groups;
    world.backend.join(*matchup, bob, sides[1].id);
    look(ann);
    // Here the live update arrives during the press, so the press must not start a game with cleo,
    // whom ann had not seen when she put her finger down.
    tapDuring("Start Matchup", [&] {
        world.backend.join(*matchup, player("cleo"), sides[1].id);
        tell();
    });
    EXPECT_EQ(matchup->status, "OPEN");

    // Now the page cannot know of dora when ann taps, so the start has to fail with a message.
    // Once ann has been shown the new players, the same button works.
    world.backend.muteWebSockets();
    world.backend.join(*matchup, player("dora"), sides[1].id);
    tapAndWait("Start Matchup");
    EXPECT_EQ(matchup->status, "OPEN");
    EXPECT_TRUE(shows("The players have changed meanwhile. Please look again.")) << outline();
    tapAndWait("DONE");
    tapAndWait("Start Matchup");
    EXPECT_EQ(matchup->status, "PENDING_OUTCOMES") << outline();
}

TEST_F(MatchupDetailsTest, WhoIsOvertakenByTheirOwnPhoneIsNotToldToTryAgain) {
    world.backend.join(*matchup, bob, matchup->groups[1].id);
    look(ann);
    world.backend.muteWebSockets();
    const std::string start = "UpdateRecreationalMatchup";
    // A real refusal while the matchup is still open: ann's wish is not fulfilled, so she must be
    // told.
    world.backend.disturb(start, {.refusal = world.backend.refusalsOf(start).front()});
    tapAndWait("Start Matchup");
    EXPECT_TRUE(shows("Failed to start matchup, please try again later.")) << outline();
    tapAndWait("DONE");

    // The game is begun behind the page's back. Ann's tap then asks for what is already so, and an
    // error would only confuse her.
    world.backend.begin(*matchup);
    tapAndWait("Start Matchup");
    EXPECT_FALSE(shows("An Error Occurred")) << "it is as they want it: " << outline();

    // This time the matchup has gone further than the page shows, and "I Won!" no longer fits. She
    // is asked to look again, and then finds the result.
    world.backend.end(*matchup, "");
    tapAndWait("I Won!");
    EXPECT_TRUE(shows("The matchup has changed meanwhile. Please look again.")) << outline();
    tapAndWait("DONE");
    EXPECT_TRUE(shows("IT'S A TIE")) << outline();
}

TEST_F(MatchupDetailsTest, ALostAnswerIsNoRefusal) {
    world.backend.join(*matchup, bob, matchup->groups[1].id);
    world.backend.begin(*matchup);
    look(ann);
    world.backend.disturb("EnterRecreationalMatchupOutcome", {.cut = true});
    tap("I Lost");
    // Long enough for the page to give up waiting for the answer that was cut off.
    advance(90);
    EXPECT_TRUE(shows("We don't know yet whether this went through.")) << outline();
    tapAndWait("DONE");
    EXPECT_TRUE(shows("WHOMP WHOMP")) << outline();
    // The outcome did count although its answer was lost: bob had 15 after joining and receives
    // the pot of 10. The single call below shows that the page did not send the result again by
    // itself.
    EXPECT_EQ(bob.balance, 25);
    EXPECT_EQ(world.backend.callsOf("EnterRecreationalMatchupOutcome").size(), 1u);
}

TEST_F(MatchupDetailsTest, NobodyIsHeldUpBecauseTheConnectionIsGone) {
    world.backend.join(*matchup, bob, matchup->groups[1].id);
    world.backend.begin(*matchup);
    look(ann);
    world.network->goOffline();
    tapAndWait("I Won!");
    // With no connection at all the page must say plainly that it failed, instead of leaving ann
    // waiting.
    EXPECT_TRUE(shows("Failed to submit results, please try again later.")) << outline();
}

TEST_F(MatchupDetailsTest, TheHostHearsOnceWhatItsCreatorHasDoneAlsoWhenTheAnswerIsLost) {
    using enum Event::Kind;
    world.backend.join(*matchup, bob, matchup->groups[1].id);
    for (const bool isAnswerLost : {false, true}) {
        // Set back by hand so that the same matchup can be started again in the second round, and
        // below so that it can still be cancelled after the start.
        matchup->status = "OPEN";
        look(ann);
        // Begins to listen after the page has opened and is made anew in each round, so the lists
        // below hold just what ann's own taps have caused.
        const HostsEars host;
        world.backend.disturb("UpdateRecreationalMatchup", {.cut = isAnswerLost});
        tapAndWait("Start Matchup");
        EXPECT_EQ(host.heard, std::vector{gamesMatchupStarted}) << isAnswerLost;

        matchup->status = "OPEN";
        look(ann);
        world.backend.disturb("GYPCancelMatchup", {.cut = isAnswerLost});
        tapAndWait("Options");
        tapAndWait("Cancel Matchup");
        EXPECT_EQ(host.heard, (std::vector{gamesMatchupStarted, gamesMatchupCanceled})) << isAnswerLost;
    }
}

TEST_F(MatchupDetailsTest, WhoeverLeavesWhileTheyCancelLeavesNoQuestionToTheNextPlayer) {
    look(ann);
    // The answer is held back for three seconds, so that ann has signed out and closed the page
    // before it comes.
    world.backend.disturb("GYPCancelMatchup", {.delay = 3});
    tapAndWait("Options");
    tapAndWait("Cancel Matchup");
    finished(auth()->signOut());
    close();
    advance(5);
    EXPECT_EQ(matchup->status, "CANCELED_BY_OWNER");
    // Forgets ann's requests. Whatever is counted below was sent after bob signed in, and a
    // question about ann's matchup would be a leftover from her session.
    world.backend.calls.clear();
    signIn(bob);
    advance(5);
    EXPECT_EQ(world.backend.callsOf("MatchupById").size(), 0u);
}

TEST_F(MatchupDetailsTest, NobodyTellsTheHostAgainOfAGameThatWasCancelledLongAgo) {
    world.backend.cancel(*matchup, "CANCELED_DISPUTE");
    // Listens before the page opens, unlike the other tests, because the opening itself must not
    // report the old cancellation as news.
    const HostsEars host;
    look(ann);
    EXPECT_EQ(host.heard, std::vector<Event::Kind>());
}

TEST_F(MatchupDetailsTest, TheHostHearsOnceWhoIsInAlsoWhenLiveUpdatesAreFaster) {
    // Without delay the answer comes at once; with two seconds the live update can tell of bob's
    // place before the answer does. Both ways lead to one event, not two.
    for (const double delay : {0, 2}) {
        matchup = challenge();
        look(bob);
        const HostsEars host;
        world.backend.disturb("AcceptRecreationMatchup", {.delay = delay});
        tap("Team 1");
        tapAndWait("ACCEPT $5 MATCHUP");
        EXPECT_TRUE(shows("You've joined!")) << outline();
        EXPECT_EQ(host.heard, std::vector{Event::Kind::gamesMatchupAccepted}) << delay;
    }
}

TEST_F(MatchupDetailsTest, TheHostHearsOnceWhoIsInWhateverBecomesOfTheAnswers) {
    // `isLost` is carried out and loses its answer. `neverArrives` is refused as well, so bob is
    // not in after it, and neither he nor the page gets to know that.
    const standin::Disturbance isLost{.cut = true}, neverArrives{.cut = true, .refusal = JSON::object({})};
    const struct {
        const char* answers;
        std::vector<standin::Disturbance> disturbances;
        bool closes;
    } cases[] = {{"one is lost", {isLost}, false},
                 {"two are lost", {neverArrives, isLost}, false},
                 {"it finds nobody", {{.delay = 9}}, true}};
    for (const auto& [answers, disturbances, closes] : cases) {
        matchup = challenge();
        look(bob);
        tap("Team 1");
        const HostsEars host;
        for (const auto& disturbance : disturbances) {
            world.backend.disturb("AcceptRecreationMatchup", disturbance);
            tapAndWait("ACCEPT $5 MATCHUP");
            // A message covers the page after some of the attempts and has to go before the next
            // tap can reach the button.
            if (shows("Done")) tap("Done");
        }
        // In the last case the page is gone before the answer, due after nine seconds, can find
        // it. The host must still hear of bob's place.
        if (closes) close();
        // Ten minutes leave room for late answers and repeated questions, so that a second event
        // would show up in the list.
        advance(600);
        EXPECT_TRUE(matchup->holds(bob.id)) << answers;
        EXPECT_EQ(host.heard, std::vector{Event::Kind::gamesMatchupAccepted}) << answers;
    }
}

TEST_F(MatchupDetailsTest, WhoPlaysForThemselvesWinsThePot) {
    matchup = challenge("FREE_FOR_ALL");
    world.backend.join(*matchup, player("cleo"));
    look(bob);
    tapAndWait("ACCEPT $5 MATCHUP");
    EXPECT_TRUE(shows("You've joined!")) << outline();

    look(ann);
    tapAndWait("Start Matchup");
    // In a free-for-all the creator names the winner, so nothing can be submitted until a player
    // is chosen.
    EXPECT_TRUE(is("disabled", "Submit")) << outline();
    tap("bob");
    EXPECT_TRUE(shows("bob is the winner")) << outline();
    tapAndWait("Submit");
    EXPECT_TRUE(shows("BOB WON!")) << outline();
    // Bob has 15 left after his stake and wins all three stakes: 15 + 15 = 30.
    EXPECT_EQ(bob.balance, 30);
}

TEST_F(MatchupDetailsTest, ItsCreatorCarriesPlayersFromTeamToTeamAndOut) {
    standin::Player& cleo = player("cleo");
    world.backend.join(*matchup, bob, matchup->groups[1].id);
    world.backend.join(*matchup, cleo, matchup->groups[1].id);
    look(ann);
    tapAndWait("Options");
    tapAndWait("Manage Players");
    carry("bob", "Team 1", 0);  // few know that they may wait
    // The update brings the second team as cleo, bob instead of bob, cleo. Membership is
    // unchanged, so bob's move to Team 1, which is not yet sent, must survive it.
    std::ranges::reverse(matchup->groups[1].playerIds);
    tell();  // the same players in another order
    carry("cleo", "Remove player");
    EXPECT_FALSE(shows("cleo")) << outline();
    carry("You", "Remove player");
    EXPECT_TRUE(shows("You cannot delete yourself.")) << outline();
    tapAndWait("OK");
    // Muted before the update is sent, so that the page has to show the new sides from its own
    // request.
    world.backend.muteWebSockets();
    tapAndWait("Update");
    EXPECT_FALSE(shows("MANAGE PLAYERS")) << outline();
    EXPECT_TRUE(shows("Waiting...")) << "nobody is on the other side any more" << outline();
    EXPECT_THAT(matchup->groups[0].playerIds, testing::ElementsAre(ann.id, bob.id));
    // Whoever is taken out gets the stake back, cleo from 15 to 20. Bob has merely changed sides,
    // so his 5 stay in the pot.
    EXPECT_EQ(cleo.balance, 20);
    EXPECT_EQ(bob.balance, 15);
}

TEST_F(MatchupDetailsTest, WhoeverJoinsUndoesNoMoveInSilence) {
    standin::Player& cleo = player("cleo");
    world.backend.join(*matchup, bob, matchup->groups[1].id);
    look(ann);
    tapAndWait("Options");
    tapAndWait("Manage Players");
    carry("bob", "Team 1");
    // Cleo joins while ann presses the button, so the arrangement she is about to send no longer
    // covers all the players.
    tapDuring("Update", [&] {
        world.backend.join(*matchup, cleo, matchup->groups[1].id);
        tell();
    });
    EXPECT_TRUE(shows("The players have changed meanwhile. Please look again.")) << outline();
    tapAndWait("OK");
    EXPECT_TRUE(shows("MANAGE PLAYERS")) << outline();
    // Bob has to be carried again: the page went back to the sides as they are now, with cleo, and
    // said so instead of dropping the move unnoticed.
    carry("bob", "Team 1");
    tapAndWait("Update");
    EXPECT_FALSE(shows("MANAGE PLAYERS")) << outline();
    EXPECT_THAT(matchup->groups[0].playerIds, testing::ElementsAre(ann.id, bob.id));
}

TEST_F(MatchupDetailsTest, WhoseArrangementWasSentSeesWhatHasBecomeOfIt) {
    world.backend.join(*matchup, bob, matchup->groups[1].id);
    look(ann);
    tapAndWait("Options");
    tapAndWait("Manage Players");
    carry("bob", "Remove player");
    world.backend.muteWebSockets();
    // The removal is carried out but its answer is lost, and no live update can make up for it.
    // The page can therefore promise neither success nor failure.
    world.backend.disturb("UpdateRecreationalMatchup", {.cut = true});
    tapAndWait("Update");
    EXPECT_TRUE(shows("We don't know yet whether this went through.")) << outline();
    tapAndWait("OK");
    // Sending once more must lead to the sides as they have become. Bob has his stake back just
    // once, 15 + 5 = 20.
    tapAndWait("Update");
    EXPECT_TRUE(shows("Waiting...")) << outline();
    EXPECT_EQ(bob.balance, 20);
}

TEST_F(MatchupDetailsTest, WhoHasJoinedUnseenKeepsTheirPlace) {
    look(ann);
    tapAndWait("Options");
    tapAndWait("Manage Players");
    world.backend.muteWebSockets();
    world.backend.join(*matchup, bob, matchup->groups[1].id);
    // Ann has moved nobody, yet her arrangement knows nothing of bob. Sent as it is, it would put
    // him out, so it has to be held back until she has seen him.
    tapAndWait("Update");
    EXPECT_TRUE(shows("The players have changed meanwhile. Please look again.")) << outline();
    tapAndWait("OK");
    EXPECT_TRUE(shows("bob"));
    tapAndWait("Update");
    EXPECT_FALSE(shows("MANAGE PLAYERS")) << outline();
    EXPECT_TRUE(matchup->holds(bob.id));
}

TEST_F(MatchupDetailsTest, WhoJoinsWhileTheSidesAreOnTheirWayKeepsTheirPlace) {
    // Permission is given but no position is known, and asking for one brings nothing. Whatever
    // needs a location therefore waits until the test sends one itself.
    struct SlowSensor : LocationManager {
        LocationAuthorization authorizationStatus() const override {
            return LocationAuthorization::authorizedAlways;
        }
        std::optional<Location> location() const override { return {}; }
        void requestWhenInUseAuthorization() override {}
        void startUpdatingLocation() override {}
    };
    const auto sensor = std::make_shared<SlowSensor>();
    // Registered before the page opens. The lambda hands out the same sensor that the test keeps,
    // so the position sent later reaches those who wait for it.
    container().add<LocationManager>(Scope::application, [sensor] { return sensor; });
    look(ann);
    tapAndWait("Options");
    tapAndWait("Manage Players");
    tapAndWait("Update");
    // Bob joins after the tap on "Update" but before the location is there. The arrangement was
    // made without him and must be checked against the players as they are at the end of that
    // wait.
    world.backend.join(*matchup, bob, matchup->groups[1].id);
    tell();
    sensor->didUpdateLocations.send({Location{}});
    advance(3);
    EXPECT_TRUE(matchup->holds(bob.id)) << outline();
    EXPECT_TRUE(shows("The players have changed meanwhile. Please look again.")) << outline();
}

TEST_F(MatchupDetailsTest, WhatTellsOfAMatchupGoesWithIt) {
    look(ann);
    for (const char* badgeOrSide : {"Win", "Team 1"}) {
        tapAndWait(badgeOrSide);
        EXPECT_FALSE(shows("MATCHUP DETAILS")) << outline();
        // Empties the backend and keeps a copy. With the matchup gone, the explanation opened by
        // the tap must go too, or it would hide that nothing was found.
        const auto all = std::exchange(world.backend.matchups, {});
        tell();
        EXPECT_TRUE(shows("No matchup found")) << outline();
        // Put back so that the page shows the matchup again and the next round has something to
        // tap.
        world.backend.matchups = all;
        tell();
    }
}

TEST_F(MatchupDetailsTest, ALinkInvitesOthersOrIsMissedAloud) {
    look(ann);
    tapAndWait("Invite Players");
    EXPECT_TRUE(shows("Failed to create share link. Please Try again.")) << outline();
    tapAndWait("DONE");
    // Captured by reference below, so that the test can slow the same provider down later.
    double wait = 0;
    container().resolve<DeeplinkService>()->deeplinkProvider = [&](std::string link) -> Async<std::string> {
        co_await sleepFor(wait);
        co_return link;
    };
    tapAndWait("Invite Players");
    EXPECT_TRUE(shows("Scan QR Code")) << outline();
    tapAndWait("Copy Link");
    EXPECT_TRUE(shows("Invite link copied to clipboard!"));
    // The provider returns the link it was given, so the copied text must still contain the id of
    // the matchup.
    EXPECT_NE(pasteboard.find(matchup->id), std::string::npos) << pasteboard;

    world.backend.join(*matchup, bob, matchup->groups[1].id);
    world.backend.begin(*matchup);  // on another device
    tell();
    EXPECT_FALSE(shows("Scan QR Code")) << "nobody can join any more" << outline();

    matchup = challenge();
    world.backend.join(*matchup, bob, matchup->groups[1].id);
    look(ann);
    // The link now takes five seconds. The game begins meanwhile, and two seconds of `tell` plus
    // five more carry the test past the moment when the link arrives, which must no longer open
    // the invitation.
    wait = 5;
    tap("Invite Players");
    world.backend.begin(*matchup);
    tell();
    advance(5);
    EXPECT_FALSE(shows("Scan QR Code")) << "nor when the link comes late" << outline();
}

}  // namespace corvane
