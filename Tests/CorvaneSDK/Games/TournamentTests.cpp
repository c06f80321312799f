/*
 * Follows a tournament's page from the offer through terms, payment, rounds and results, against a
 * simulated backend. The fixture signs ann in and keeps references to records inside the backend,
 * so a test changes the server's state by writing to them and calls publish() to tell the open
 * page. Leaving publish() out is deliberate in many places: the page then shows old data, and the
 * tests see whether a join notices. Results are read from the screen, from balances and from the
 * number of join requests.
 */
#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Async/Random.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

struct TournamentScreenTest : PlayingScreenTest {
    // The member initializers below run before this body, so ann is already in the backend when
    // she signs in.
    TournamentScreenTest() {
        enterPlayingGround();
        signIn(ann);
        advance(2);
    }
    // Closes what was open and starts with a fresh stack, so a test can call it repeatedly to see
    // the page as on a new visit. The 2 seconds let it load.
    void open(const standin::Tournament& tournament, bool launchedFromButton = false) {
        close();
        stack = make<NavigationStack>();
        show(NavigationStackView{.stack = stack,
                                 .root = Screen::tournamentDetail(tournament.id, launchedFromButton).view});
        advance(2);
    }
    standin::Tournament& add(standin::Tournament tournament) {
        return world.backend.add(std::move(tournament));
    }
    // From the button on the tournament's page to that below the terms.
    void confirm(const std::string& title) {
        // The title depends on the offer: "Buy in" where it costs something, "Join" where it is
        // free. The terms need a second to appear before they can be confirmed.
        tap(title);
        advance(1);
        tap("Confirm");
        advance(5);
    }
    // Counts from the start of the test, so loops compare it with an earlier value.
    std::size_t joins() { return world.backend.callsOf("MatchupJoinPoolTournament").size(); }

    standin::Player& ann = world.backend.add({.username = "ann",
                                              .email = "ann@example.org",
                                              .phoneNumber = "+15551234567",
                                              .balance = 20,
                                              .privateProfile = {{"zip", "10451"}}});
    standin::Player& bob = world.backend.add({.username = "bob"});
    // Declared after bob, whose id it needs. He stands there with a score of 3, which ann's usual
    // 7 beats, and two attempts are allowed, so a finished round can be followed by another paid
    // one.
    standin::Tournament& derby =
        add({.title = "Derby", .buyIn = 5, .maxAttempts = 2, .entries = {{bob.id, 3}}});
    std::shared_ptr<NavigationStack> stack;
};

}  // namespace

TEST_F(TournamentScreenTest, LeadsBackToTheListFromWhichItWasOpened) {
    stack = make<NavigationStack>();
    show(NavigationStackView{.stack = stack, .root = text("first page")});
    stack->push(text("list"));
    advance(1);
    for (const bool isPushed : {true, false}) {
        const Screen detail = Screen::tournamentDetail(derby.id);
        // Pushed onto the list, the page is left by Back; presented over it, by Close. Either way
        // the list must be covered first and visible again afterwards.
        isPushed ? stack->push(detail) : stack->present(detail);
        advance(2);
        EXPECT_FALSE(shows("list"));
        tap(isPushed ? "Back" : "Close");
        advance(1);
        EXPECT_TRUE(shows("list")) << isPushed << outline();
    }
}

TEST_F(TournamentScreenTest, WhoPaysIsInAndClimbsWhileTheScreenIsOpen) {
    open(derby);
    EXPECT_TRUE(shows("Waiting for players...")) << outline();
    tap("Buy in");
    advance(1);
    EXPECT_TRUE(shows("TERMS")) << outline();
    // The spot is looked up once, before the first tap can change the page. The second tap follows
    // with no time in between and must not pay again: 20 - 5 leaves 15.
    const Point confirm = frame("Confirm").center();
    tap(confirm);
    tap(confirm);
    advance(1);
    EXPECT_EQ(ann.balance, Decimal(15));
    EXPECT_EQ(joins(), 1u);
    const auto event = container().resolve<EventService>()->event.value();
    ASSERT_TRUE(event);
    EXPECT_EQ(event->kind, Event::Kind::tournamentJoined);
    EXPECT_EQ(event->id, derby.id);

    advance(2);
    EXPECT_FALSE(shows("Buy in")) << outline();
    ASSERT_TRUE(shows("ann")) << outline();
    // Without a score ann is listed below bob but above the line that waits for more players. With
    // 7 against his 3 she moves above him, while the page stays open.
    EXPECT_LT(frame("ann").y, frame("Waiting for players...").y) << "she has no place yet" << outline();
    EXPECT_GT(frame("ann").y, frame("bob").y);
    derby.entryOf(ann.id)->score = 7;
    world.backend.publish();
    advance(2);
    EXPECT_LT(frame("ann").y, frame("bob").y) << outline();
}

TEST_F(TournamentScreenTest, ItBeginsAndEndsBeforeTheEyesOfWhoeverWaitsWhateverTheDevicesClockShows) {
    constexpr double hour = 60 * 60;
    for (const double ahead : {0., 2 * hour, -2 * hour}) {
        SCOPED_TRACE(ahead);
        world.backend.clockAhead = ahead;
        const Date now = world.backend.now();
        // Times are reckoned from the backend's clock. After the 2 seconds in open() and 100 more,
        // the start at 90 has passed; after another 200 it is at least 302, just beyond the end at
        // 300. A page that trusted the device would be two hours off in two of the three cases.
        open(add({.title = "Sprint", .startsAt = now + 90, .expiresAt = now + 300, .entries = {{ann.id}}}));
        EXPECT_TRUE(shows("Starts in 0h")) << outline();
        advance(100);
        EXPECT_TRUE(shows("Now Playing") && shows("ENDS")) << outline();
        advance(200);
        EXPECT_TRUE(shows("FINAL RESULTS") && shows("ENDED")) << outline();
    }
}

TEST_F(TournamentScreenTest, AFailedJoinIsToldWithItsReasonAndNotRepeated) {
    const std::string join = "MatchupJoinPoolTournament";
    const struct {
        const char* reason;
        std::function<void()> happens;
    } cases[] = {
        {"We don't know yet", [&] { world.backend.disturb(join, {.cut = true}); }},
        {"This tournament is over", [&] { derby.status = "CLOSED"; }},
        {"This account can't play", [&] { ann.accountStatus = "BLOCKED"; }},
    };
    for (const auto& [reason, happens] : cases) {
        SCOPED_TRACE(reason);
        derby.status = "OPEN";
        std::erase_if(derby.entries, [&](auto& entry) { return entry.playerId == ann.id; });
        open(derby);
        const std::size_t before = joins();
        // Happens after the page has loaded and without publish(), so the button is still offered
        // and the join goes out. The reason has to come from what follows the request, and there
        // must be exactly one.
        happens();
        confirm("Buy in");
        EXPECT_NE(outline().find(reason), std::string::npos) << outline();
        EXPECT_EQ(joins() - before, 1u);
    }
}

TEST_F(TournamentScreenTest, TheHostHearsOnceOfAJoinWhateverBecomesOfItsAnswer) {
    const struct {
        const char* answer;
        standin::Disturbance disturbance;
        bool closes;
    } cases[] = {
        {"arrives", {}, false}, {"is lost", {.cut = true}, false}, {"finds nobody", {.delay = 9}, true}};
    for (const auto& [answer, disturbance, closes] : cases) {
        std::erase_if(derby.entries, [&](auto& entry) { return entry.playerId == ann.id; });
        open(derby);
        std::vector<Event> heard;
        // The subscription begins with the value already held, which is empty at first and later
        // the join of the case before. Dropping it keeps the count to this case and avoids
        // dereferencing an empty value.
        const auto listening = container().resolve<EventService>()->event.publisher().dropFirst().sink(
            [&](const auto& event) { heard.push_back(*event); });
        world.backend.disturb("MatchupJoinPoolTournament", disturbance);
        confirm("Buy in");
        // confirm() ends 5 seconds after the tap and the slow answer takes 9, so it comes when the
        // page is closed. The 30 seconds below leave time for it and for clearing up a lost one.
        if (closes) close();
        advance(30);
        ASSERT_EQ(heard.size(), 1u) << answer;
        EXPECT_EQ(heard[0].kind, Event::Kind::tournamentJoined);
        EXPECT_EQ(heard[0].id, derby.id);
    }
}

TEST_F(TournamentScreenTest, NobodyPaysAPriceThatHasChangedUnderTheirFinger) {
    open(derby);
    tap("Buy in");
    advance(1);
    // The price changes while the finger is still down. Ann could afford 15, so an unchanged 20
    // means that the tap no longer counted.
    tapDuring("Confirm", [this] {
        derby.buyIn = 15;
        world.backend.publish();
        advance(0.2);
    });
    EXPECT_EQ(ann.balance, Decimal(20)) << outline();

    ann.balance = 0;
    world.backend.publish();
    advance(2);
    tap("Buy in");
    advance(1);
    // Here the button itself turns from Add Funds into Confirm during the tap. The finger came
    // down to add funds, so lifting it must not pay, although 20 would now cover the price of 15.
    tapDuring("Add Funds", [this] {
        ann.balance = 20;
        world.backend.publish();
        advance(0.2);
        EXPECT_TRUE(shows("Confirm")) << outline();
    });
    EXPECT_EQ(ann.balance, Decimal(20)) << "they didn't want to pay yet" << outline();
}

TEST_F(TournamentScreenTest, NobodyPaysAPriceThatHasChangedWhileLiveUpdatesAreSilent) {
    open(derby);
    // With updates silent the page goes on showing 5, and the change comes out only on confirming.
    // The first attempt costs nothing; after OK the page shows the new price, and the second one
    // pays it: 20 - 15 leaves 5.
    world.backend.muteWebSockets();
    derby.buyIn = 15;
    confirm("Buy in");
    EXPECT_EQ(ann.balance, Decimal(20));
    EXPECT_TRUE(shows("The price has changed meanwhile. Please look again.")) << outline();
    tap("OK");
    advance(1);
    EXPECT_TRUE(shows("$15.00")) << outline();
    confirm("Buy in");
    EXPECT_EQ(ann.balance, Decimal(5)) << outline();
}

TEST_F(TournamentScreenTest, NobodyJoinsOnOtherTermsThanTheyHaveRead) {
    const struct {
        const char* what;
        std::function<void(standin::Tournament&)> change;
        // False where the change comes from other players and not from the offer. A larger pot
        // must not stop the join, so there ann pays 5 and keeps 15.
        bool isOtherOffer = true;
    } cases[] = {
        {"other prizes", [](auto& cup) { cup.shares = {10, 90}; }},
        {"another end", [](auto& cup) { cup.expiresAt = cup.expiresAt + 24 * 60 * 60; }},
        {"other rules",
         [](auto& cup) { cup.details["terms"] = JSON::parse(R"({"terms_rows":[{"title":"Bunts only"}]})"); }},
        {"a larger pot", [](auto& cup) { cup.entries[0].paid = 500; }, false},
    };
    for (const auto& [what, change, isOtherOffer] : cases)
        for (const bool isSilent : {false, true}) {
            SCOPED_TRACE(what + std::string(isSilent ? ", silently" : ""));
            // The case of the larger pot spends 5, so the balance is put back for each run.
            ann.balance = 20;
            auto& cup = add({.title = "Cup", .buyIn = 5, .entries = {{bob.id}}});
            open(cup);
            tap("Buy in");
            advance(1);
            tapDuring("Confirm", [&] {
                change(cup);
                if (!isSilent) world.backend.publish();
                advance(0.2);
            });
            EXPECT_EQ(ann.balance, Decimal(isOtherOffer ? 20 : 15)) << outline();
            // A published change reaches the page before the finger is lifted, so the tap lapses
            // without a message. A silent one is found on confirming and has to be explained.
            EXPECT_EQ(shows("The terms have changed meanwhile. Please look again."), isOtherOffer && isSilent)
                << outline();
        }
}

TEST_F(TournamentScreenTest, WhoeverIsInAlreadyPaysNothingMore) {
    for (const bool isThrough : {false, true}) {
        // The run before has left ann in the tournament, and the page must offer "Buy in" again.
        std::erase_if(derby.entries, [&](auto& entry) { return entry.playerId == ann.id; });
        open(derby);
        tap("Buy in");
        advance(1);
        derby.entries.push_back({ann.id});  // on another device, or by a request whose answer was lost
        if (isThrough) derby.endRound(*derby.entryOf(ann.id), Date::now());
        tap("Confirm");
        advance(0.8);
        EXPECT_TRUE(shows(isThrough ? "ROUND COMPLETE" : "Let's play!")) << outline();
        EXPECT_EQ(joins(), 0u) << "she would pay for the next round, or read that she can't join";
    }
}

TEST_F(TournamentScreenTest, MoneyIsAskedForOnlyWhereItIsDue) {
    auto& cup = add({.title = "Cup"});
    // A free tournament asks neither for funds nor for more than this account status. The same ann
    // is then stopped at the derby twice: first for lack of money and, once she has 20, for her
    // identity.
    ann.balance = 0;
    ann.accountStatus = "AGE_ASSURED_VERIFIED";
    world.backend.publish();
    advance(2);
    open(cup);
    confirm("Join");
    EXPECT_TRUE(cup.entryOf(ann.id)) << outline();

    open(derby);
    tap("Buy in");
    advance(1);
    EXPECT_TRUE(shows("You have insufficient funds")) << outline();
    tap("Add Funds");
    advance(1);
    EXPECT_FALSE(shows("TERMS"));
    EXPECT_FALSE(derby.entryOf(ann.id));

    ann.balance = 20;
    world.backend.publish();
    advance(2);
    open(derby);
    confirm("Buy in");
    EXPECT_TRUE(shows("Legal First Name")) << "they have to prove who they are" << outline();
    EXPECT_FALSE(derby.entryOf(ann.id));

    // Whether they do so or not, they are back where they wanted to join.
    tap("Close");
    advance(1);
    EXPECT_TRUE(shows("Buy in")) << outline();
}

TEST_F(TournamentScreenTest, AButtonThatSaysJoinJoinsOnceAndOnlyWithAnAccount) {
    auto& cup = add({.title = "Cup"});
    // Opened from a button that already said to join, the page joins by itself. That wish is used
    // up after one request, so when the entry vanishes and the page is told, no second request may
    // follow.
    open(cup, true);
    advance(3);
    EXPECT_TRUE(cup.entryOf(ann.id)) << outline();
    cup.entries.clear();  // as a server that lags behind tells it
    world.backend.publish();
    advance(5);
    EXPECT_EQ(joins(), 1u);

    // Without an email the account is incomplete, so the same wish leads to the setup, and the
    // count stays at 1.
    ann.email = "";
    world.backend.publish();
    advance(2);
    open(cup, true);
    EXPECT_TRUE(shows("Account setup") || shows("ACCOUNT SETUP")) << outline();
    EXPECT_EQ(joins(), 1u);
}

TEST_F(TournamentScreenTest, WhoeverIsntLoadedYetIsNotAskedForWhatTheyHaveGiven) {
    auto& cup = add({.title = "Cup"});
    open(cup);
    // An empty user stands for one still loading. It must be taken neither for an account without
    // an email, which would open the setup, nor for one that may join.
    container().resolve<UserService>()->currentUser.send({});
    advance(1);
    confirm("Join");
    EXPECT_FALSE(shows("ACCOUNT SETUP")) << outline();
    EXPECT_EQ(joins(), 0u);
}

TEST_F(TournamentScreenTest, AWishToJoinEndsWithItsFailure) {
    const auto standing = "GetTournamentAttemptCompletedData";
    for (const int buyIn : {0, 5}) {
        auto& cup = add({.title = "Cup", .buyIn = buyIn, .entries = {{bob.id}}});
        // The page can't learn how things stand, so the wish to join can't be carried out. After a
        // minute it has to be given up, not kept until the backend recovers.
        world.backend.disturb(standing, {.status = 503, .times = 1000});
        open(cup, true);
        advance(60);
        // Zero times lifts the disturbance, and the score of 7 then proves that the page loads
        // again. Only so does the absence of a join or of the terms mean anything: the free cup
        // would join at once, the other would show its terms.
        world.backend.disturb(standing, {.times = 0});
        cup.entries[0].score = 7;  // minutes later somebody hits one
        world.backend.publish();
        advance(5);
        EXPECT_TRUE(shows("7") && shows(buyIn ? "Buy in" : "Join")) << outline();
        EXPECT_FALSE(shows("TERMS")) << outline();
    }
    EXPECT_EQ(joins(), 0u);
}

TEST_F(TournamentScreenTest, WhatIsFullOrCalledOffSellsNothing) {
    // Bob alone fills a tournament for one. Raising the limit brings the offer back, and calling
    // the tournament off removes it for good.
    derby.maxParticipants = 1;
    open(derby);
    EXPECT_TRUE(shows("1 Players (Max)")) << outline();
    EXPECT_FALSE(shows("Buy in")) << outline();
    derby.maxParticipants = 10;
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("Buy in")) << outline();
    derby.status = "CANCELED_BY_OWNER";
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("Tournament Cancelled")) << outline();
    EXPECT_FALSE(shows("Buy in") || shows("Waiting for players...")) << outline();
}

// The backend names only the first hundred, and whoever asks.
TEST_F(TournamentScreenTest, AmongHundredsNobodyIsForgotten) {
    // The rivals score 100 to 249, and with bob there are 151 entries, to which the limit is set.
    // Ann is added to the list directly, past the limit, and her score of 1 puts her last, far
    // outside the first hundred.
    for (int i = 0; i < 150; i++)
        derby.entries.push_back({world.backend.add({.username = "rival" + std::to_string(i)}).id, 100 + i});
    derby.maxParticipants = std::ssize(derby.entries);
    open(derby);
    EXPECT_TRUE(shows("151 Players (Max)")) << outline();

    derby.entries.push_back({ann.id, 1});
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("pinned place")) << outline();
}

TEST_F(TournamentScreenTest, TheResultOfARoundIsShownOnceAndTheNextOneCostsAgain) {
    // The first round is written straight into the entry, so ann still has her 20.
    derby.entries.push_back({.playerId = ann.id, .paid = 5});
    derby.setScore(*derby.entryOf(ann.id), 7);
    open(derby);
    EXPECT_FALSE(shows("Play Again")) << "the round goes on" << outline();
    derby.endRound(*derby.entryOf(ann.id), Date::now());
    world.backend.publish();
    advance(6);
    EXPECT_TRUE(shows("ROUND COMPLETE")) << outline();
    EXPECT_TRUE(shows("RANK 1")) << outline();
    tap("Play Again");
    advance(1);
    // On a new visit the result counts as seen, but the offer to play again is still there.
    open(derby);
    EXPECT_FALSE(shows("ROUND COMPLETE")) << outline();

    tap("Play Again");
    advance(1);
    // Another player's score arrives while the terms are open. That changes nothing in the offer,
    // so Confirm has to go on working.
    derby.entryOf(bob.id)->score = 4;
    world.backend.publish();
    advance(2);
    tap("Confirm");  // whatever the others do meanwhile
    advance(5);
    EXPECT_EQ(ann.balance, Decimal(15));
    EXPECT_EQ(derby.entryOf(ann.id)->attempt, 2);
    EXPECT_FALSE(shows("Play Again")) << outline();

    // The second round has brought her from 20 to 15. She has paid 5 twice and still finishes
    // ahead of bob's 4, so she wins 10 and ends with 25.
    world.backend.end(derby);
    world.backend.publish();
    advance(6);
    EXPECT_TRUE(shows("You have won $10.00")) << outline();
    EXPECT_EQ(ann.balance, Decimal(25));
}

TEST_F(TournamentScreenTest, AnEndThatOvertakesTheResultOfARoundIsToldOfOnceAsWell) {
    derby.entries.push_back({.playerId = ann.id, .paid = 5});
    derby.setScore(*derby.entryOf(ann.id), 7);
    derby.endRound(*derby.entryOf(ann.id), Date::now());
    open(derby);
    EXPECT_TRUE(shows("ROUND COMPLETE")) << outline();
    // The end arrives while the round's result is still on the screen. Its own message has to
    // follow, and opening the page again must not bring it back.
    world.backend.end(derby);
    world.backend.publish();
    advance(6);
    EXPECT_TRUE(shows("You have won $5.00")) << outline();
    open(derby);
    advance(4);
    EXPECT_FALSE(shows("You have won $5.00")) << outline();
}

TEST_F(TournamentScreenTest, TheNextPlayerSeesNothingOfTheLastOnes) {
    auto& eve = world.backend.add({.username = "eve", .phoneNumber = "+15550000001", .balance = 9});
    derby.entries.push_back({.playerId = ann.id});
    derby.setScore(*derby.entryOf(ann.id), 7);
    derby.endRound(*derby.entryOf(ann.id), Date::now());
    open(derby);
    EXPECT_TRUE(shows("ROUND COMPLETE")) << outline();
    // The page stays open while the player changes. Ann's result and her count of attempts have to
    // go, and eve is offered her first entry.
    finished(auth()->signOut());
    signIn(eve);
    advance(3);
    EXPECT_FALSE(shows("ROUND COMPLETE")) << outline();
    EXPECT_FALSE(shows("1st Attempt")) << outline();
    EXPECT_TRUE(shows("Buy in")) << outline();
}

TEST_F(TournamentScreenTest, OnesOwnPlaceStaysInSight) {
    derby.entries.push_back({.playerId = ann.id});
    open(derby);
    EXPECT_TRUE(shows("pinned place")) << outline();
    // The pinned line stands in for ann's row as long as that is out of sight. Scrolling down to
    // the row removes the line, and scrolling back restores it.
    scroll(300);
    advance(1);
    EXPECT_FALSE(shows("pinned place")) << outline();
    scroll(-300);
    advance(1);
    EXPECT_TRUE(shows("pinned place")) << outline();

    const auto& cup = add({.title = "Cup", .entries = {{.playerId = ann.id, .score = 7}}});
    // The page is given what a list would already know, including ann's place. Her row is in view
    // from the start, so the pinned line would only show her twice.
    const TournamentsMatchup known{.id = cup.id,
                                   .title = cup.title,
                                   .participants = {{.id = ann.id, .username = "ann", .place = 1}},
                                   .expiresAt = cup.expiresAt};
    show(NavigationStackView{.root = Screen::tournamentDetail(known).view});
    advance(2);
    EXPECT_LT(frame("ann").y, scene->size().height) << outline();
    EXPECT_FALSE(shows("pinned place")) << "it is in sight from the beginning" << outline();
}

TEST_F(TournamentScreenTest, TournamentsBeginFillUpEndAndPayWhileOneWatches) {
    // A fixed seed makes the rivals play the same way on each run.
    randomSource().seed(4);
    for (const char* name : {"casey", "ruth"}) world.backend.add({.username = name, .balance = 100});
    standin::Tournament& sprint = add({.title = "Sprint",
                                       .buyIn = 2,
                                       .startsAt = Date::now() + 60,
                                       .expiresAt = Date::now() + 600,
                                       .isRegular = true});
    world.backend.letRivalsPlay();
    open(sprint);
    EXPECT_TRUE(shows("Early Buy In")) << outline();
    advance(120);
    EXPECT_TRUE(shows("casey")) << outline();
    EXPECT_TRUE(shows("Now Playing")) << outline();
    advance(600);
    EXPECT_TRUE(shows("FINAL RESULTS")) << outline();
    EXPECT_TRUE(shows("You didn't take part in this one.")) << outline();
    // Ann brings 20, casey and ruth 100 each, which makes 220. Money is either in a balance or in
    // the pot of an open tournament; pots of ended ones are left out, because they have been paid
    // out and would count twice.
    Decimal money = 0;
    for (const auto& player : world.backend.players) money += player.balance;
    for (const auto& tournament : world.backend.tournaments)
        if (tournament.status == "OPEN") money += tournament.pot();
    EXPECT_EQ(money, Decimal(220)) << "nothing is lost, and nothing comes from nowhere";
    EXPECT_EQ(world.backend.tournaments.back().title, "Sprint") << "the next one";
}

TEST_F(TournamentScreenTest, NobodyIsAskedToBuyIntoATournamentThatHasJustEnded) {
    open(derby);
    tap("Buy in");
    advance(1);
    EXPECT_TRUE(shows("TERMS")) << outline();
    // The terms are open when the end is published. They have to close by themselves, and the page
    // behind them may not offer the purchase either.
    derby.status = "CLOSED";
    world.backend.publish();
    advance(2);
    EXPECT_FALSE(shows("TERMS")) << outline();
    EXPECT_FALSE(shows("Buy in"));
}

TEST_F(TournamentScreenTest, ASmallPhoneShowsWhatStandsInFront) {
    // Twenty equal shares of 5 make 100 and give the payout a long table, which has to fit the
    // small screen. The parentheses matter: braces would make a list of just 20 and 5.
    auto& cup = add({.title = "Cup",
                     .rewardType = "POOL_TOURNAMENT_CASH_FIXED_REWARD",
                     .entries = {{.playerId = ann.id}},
                     .shares = std::vector<int64_t>(20, 5)});
    screen().become({320, 568}, {}, 2);
    show(NavigationStackView{.root = Screen::tournamentDetail(cup.id).view}, screen().size());
    advance(2);
    tap("Payout structure, fees, and ties. Learn more.");
    advance(1);
    // The top edge may not be above 0 nor the last button below the height of 568, or part of the
    // window could not be read or tapped.
    EXPECT_GE(frame("ABOUT THE PAYOUT").y, 0);
    EXPECT_LE(frame("Got It").bottom(), 568);
    tap("Got It");

    cup.setScore(*cup.entryOf(ann.id), 7);
    cup.endRound(*cup.entryOf(ann.id), Date::now());
    world.backend.publish();
    advance(6);
    EXPECT_GE(frame("ROUND COMPLETE").y, 0);
    EXPECT_LE(frame("Ok").bottom(), 568);
}

TEST_F(TournamentScreenTest, ASmallPhoneNamesTheWinners) {
    const std::string name = "Maximilian";
    screen().become({320, 568}, {}, 2);
    // The buy-in also serves as Maximilian's score, so he leads ruth's 1 both times. With 1000000
    // the amounts and the score grow wide and compete with the names for 320 points.
    for (const int buyIn : {5, 1000000}) {
        const auto& over = add({.title = "Derby",
                                .rewardType = "POOL_TOURNAMENT_CASH_FIXED_REWARD",
                                .buyIn = buyIn,
                                .status = "CLOSED",
                                .entries = {{world.backend.add({.username = name}).id, buyIn},
                                            {world.backend.add({.username = "ruth"}).id, 1}}});
        show(NavigationStackView{.root = Screen::tournamentDetail(over.id).view}, screen().size());
        advance(2);
        // The long name may be shortened but has to keep a readable width, while the short one
        // must appear in full.
        EXPECT_GT(frame("Maximil...").width, 30) << buyIn << outline();
        EXPECT_TRUE(shows("ruth") && !shows("ruth...")) << outline();
        EXPECT_GE(frame("Leaderboard").x, 32) << "nothing is pushed off the edge" << outline();
    }
}

}  // namespace corvane
