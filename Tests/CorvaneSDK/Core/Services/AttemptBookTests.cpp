/*
 * Checks what happens to payments and bookings whose answer is lost: the player must not pay twice
 * by accident and must hear the true end once. An operation is confirmed by the MoneyService,
 * sent, and kept under "openAttempts" until its fate is known; the news then arrives as a snack
 * bar message, which the fixture collects. The backend can be told to refuse, delay or cut an
 * answer, and its state outlives a restart of the program. Time passes only as the tests advance
 * the main queue, so silence before a deadline can be checked as well as the news after it.
 */
#include "CorvaneSDK/Core/Services/AttemptBook.hpp"

#include <gmock/gmock.h>

#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Screens/Funds/MoneyNews.hpp"
#include "CorvaneSDK/Core/Services/Deposits.hpp"
#include "CorvaneSDK/Core/Services/NuveiService.hpp"
#include "CorvaneSDK/Core/Services/Stakes.hpp"
#include "CorvaneSDK/Core/Services/Withdrawals.hpp"
#include "StandIn/FullDisk.hpp"
#include "StandIn/WillingOwner.hpp"
#include "Tests/Support/PlayingTest.hpp"

using testing::AnyOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace corvane {

namespace {

struct AttemptBookTest : PlayingTest {
    // The players are members with initializers, so the backend knows them before this body runs.
    // begin() comes before the sign-in so that the owner's consent and the listening are in place
    // when the session starts.
    AttemptBookTest() {
        enterPlayingGround();
        begin();
        signIn(ann);
        mainQueue().advance(5);
    }
    // Whatever belongs to one run of the program is set up here, so restart() has to call it
    // again. MoneyNews is resolved for its effect alone; its messages come through the snack bar
    // manager.
    void begin() {
        container().add<AuthenticationContext>(Scope::shared, [] { return make<standin::WillingOwner>(); });
        container().resolve<MoneyNews>();
        hearing = container().resolve<CorvaneSnackBarManager>()->configuration.publisher().sink(
            [this](const auto& message) { heard.push_back(message.message); });
    }
    void restart() {
        // The subscription belongs to the manager of the run that is ending. The list of heard
        // messages is kept, so a test can compare across the restart.
        hearing.cancel();
        PlayingTest::restart();
        begin();
        mainQueue().advance(5);
    }

    // As a screen does it that stays open.
    template <class Operation>
    std::string tap(Operation operation) {
        // An operation can fail at two points: confirm() throws while an earlier attempt is open,
        // and send() yields an outcome with a problem. Both become text here, next to "done" for
        // success, so that one comparison covers all ends.
        try {
            const auto outcome = finished(container().resolve<MoneyService>()->confirm(operation).send());
            mainQueue().advance(1);
            return outcome.ending() == MoneyEnding::done ? "done" : outcome.problem();
        } catch (const std::exception& error) {
            return error.what();
        }
    }
    Deposit deposit(int amount) const {
        const CreditDebitCard card{.id = "1",
                                   .cardToken = "card",
                                   .last4 = "4242",
                                   .expMonth = 1,
                                   .expYear = 2030,
                                   .issuer = CardIssuer::visa};
        return {.price = {.amount = amount}, .method = card};
    }

    // Once they are asked.
    void insistOn(const Deposit& deposit) {
        // This needs an open attempt of the same kind: confirm() must throw. After insist() the
        // next confirm() of such a deposit goes through, so callers can simply tap again.
        try {
            container().resolve<MoneyService>()->confirm(deposit);
            FAIL();
        } catch (const StillOpen& open) {
            EXPECT_TRUE(open.insist());
        }
    }

    static Withdrawal tenDollarsByCheck() {
        const auto config = container().resolve<ConfigurationService>();
        return {.amount = 10,
                .method = Check{},
                .conditions = WithdrawalConditions::of(*config, WithdrawalType::check)};
    }

    standin::Player& ann = world.backend.add({.username = "ann",
                                              .phoneNumber = "+15551234567",
                                              .balance = 100,
                                              .creditCards = {standin::storedCard("card")}});
    standin::Player& bob =
        world.backend.add({.username = "bob", .phoneNumber = "+15557654321", .balance = 100});
    std::vector<std::string> heard;
    AnyCancellable hearing;
};

// Whatever it is, and whatever becomes of the program meanwhile.
TEST_F(AttemptBookTest, EveryLostAnswerIsToldOnceTheBackendCanBeAsked) {
    // The second group is empty, and that is the place Ann books below.
    auto& darts = world.backend.matchups.emplace_back(
        standin::Matchup{.creatorId = bob.id, .stake = 5, .groups = {{.playerIds = {bob.id}}, {}}});
    auto& derby = world.backend.add(standin::Tournament{.title = "Derby", .buyIn = 5, .maxAttempts = 2});
    auto& played = world.backend.add(standin::Tournament{.title = "Played", .buyIn = 5, .maxAttempts = 2});
    // Ann has finished her first of two attempts, which is what makes a second round possible.
    played.entries = {{.playerId = ann.id, .score = 3, .finishedAt = Date::now()}};
    const CorvaneMatchup offered{
        .id = darts.id,
        .recreationGameExtension = CorvaneMatchupRecreationalGameExtension{
            .gameId = "DARTS", .buyInAmount = 5, .game = {.id = "DARTS", .name = ""}}};
    const CorvaneReward burger{
        .rewardId = standin::newId(), .title = "free burger", .descriptor = "", .iconUrl = ""};
    const CreditWithdrawal credit{.id = standin::newId(), .title = "Arcade", .convertedAmount = 1000};
    const auto game = [](const RewardType& atStake) {
        return CreateGame{.gameId = "DARTS", .atStake = atStake, .playStyle = PlayStyle::freeForAll};
    };
    // Each case names the backend request to disturb, the tap that causes it and the news expected
    // once its fate is known.
    const struct {
        const char* request;
        std::function<std::string()> tap;
        const char* told;
    } cases[] = {
        {"CreateCardDeposit", [&] { return tap(deposit(20)); }, "Your deposit of $20.00 has arrived."},
        {"CreateCheckWithdrawal", [&] { return tap(tenDollarsByCheck()); },
         "Your withdrawal of $10.00 has gone through."},
        {"CreateC2CWithdrawal", [&] { return tap(CreditConversion{.amount = 10, .offer = credit}); },
         "Your conversion of $10.00 has gone through."},
        {"CreateRecreationalGame", [&] { return tap(game({.cashReward = Decimal(5)})); },
         "Your new matchup has been created."},
        {"CreateRecreationalGame", [&] { return tap(game({.tenantReward = burger})); },
         "Your new matchup has been created."},
        {"AcceptRecreationMatchup",
         [&] { return tap(AcceptGame{.matchup = offered, .groupId = darts.groups[1].id}); },
         "Your place in the matchup has been booked."},
        {"MatchupJoinPoolTournament", [&] { return tap(JoinTournament{.id = derby.id, .buyIn = 5}); },
         "Your place in the tournament has been booked."},
        {"MatchupJoinPoolTournament",
         [&] { return tap(JoinTournament{.id = played.id, .buyIn = 5, .round = 2}); },
         "Your next round in the tournament has been booked."},
    };
    for (const bool restarts : {false, true}) {
        for (const auto& [request, tap, told] : cases) {
            // Both requests that book a place contain "Match". Ann took those places in the first
            // pass, so asking again would be refused for that reason; creating and paying can be
            // repeated.
            if (restarts && std::string(request).find("Match") != std::string::npos) continue;  // they are in
            SCOPED_TRACE(told);
            heard.clear();
            // A refusal is a clear answer: it must read neither as success nor as doubt. It must
            // leave no news behind either, because the list is compared as a whole below.
            for (const JSON& refusal : world.backend.refusalsOf(request)) {
                world.backend.disturb(request, {.refusal = refusal});
                EXPECT_THAT(tap(), Not(AnyOf("done", HasSubstr("We don't know yet")))) << refusal.toString();
            }
            // The backend carries the request out and only the answer is lost, so the news to come
            // has to be the good one.
            world.backend.disturb(request, {.cut = true});
            EXPECT_THAT(tap(), HasSubstr("We don't know yet"));
            // After this the attempt is known only from what was stored on the device.
            if (restarts) restart();
            mainQueue().advance(10);
            EXPECT_THAT(heard, ElementsAre(told));
            mainQueue().advance(1000);
            EXPECT_EQ(heard.size(), 1u) << "they know it";
        }
    }
    // Once every end has been told, nothing may stay stored, or a later start would ask about it
    // again.
    EXPECT_EQ(userDefaults().value("openAttempts"), JSON());
}

TEST_F(AttemptBookTest, NothingIsDoneTwiceUnlessThePlayerInsistsAndEachHearsOfItsOwnEnd) {
    // With a refusal as well as a cut the backend does nothing, and the program can't tell this
    // from a lost success.
    world.backend.disturb("CreateCardDeposit", {.cut = true, .refusal = JSON::object({})});
    tap(deposit(20));
    mainQueue().advance(30);
    EXPECT_THAT(heard, IsEmpty()) << "it may still be at work";
    // Another amount doesn't make it another wish: the message names the open $20.00, not the
    // $25.00 just asked for. A withdrawal, in contrast, isn't held up.
    EXPECT_THAT(tap(deposit(25)), HasSubstr("whether your deposit of $20.00 has arrived"));
    EXPECT_THAT(tap(tenDollarsByCheck()), "done") << "that is another wish";
    EXPECT_EQ(ann.balance, 90);
    insistOn(deposit(20));
    EXPECT_EQ(tap(deposit(20)), "done");
    // 100 less the withdrawal of 10 is 90, and the one deposit that arrived makes it 110.
    EXPECT_EQ(ann.balance, 110);
    mainQueue().advance(1000);
    // Both deposits are of $20.00, so an attempt can't be matched with a transaction by its
    // amount. The second one's success mustn't be told as the end of the first.
    EXPECT_THAT(heard, ElementsAre("Your deposit of $20.00 hasn't arrived."))
        << "the row is that of the second";
}

TEST_F(AttemptBookTest, APlaceThatWasAskedForTwiceIsBookedOnce) {
    for (const bool isLostAgain : {false, true}) {
        auto& derby = world.backend.add(standin::Tournament{.title = "Derby", .buyIn = 5});
        const JoinTournament join{.id = derby.id, .buyIn = 5};
        heard.clear();
        world.backend.disturb("MatchupJoinPoolTournament", {.cut = true, .refusal = JSON::object({})});
        tap(join);
        if (isLostAgain) world.backend.disturb("MatchupJoinPoolTournament", {.cut = true});
        // Unlike a deposit, the same place can be asked for again without insisting, since it can
        // be booked only once.
        EXPECT_EQ(tap(join) == "done", !isLostAgain);
        mainQueue().advance(1000);
        if (isLostAgain)
            EXPECT_THAT(heard, ElementsAre("Your place in the tournament has been booked."));
        else
            EXPECT_THAT(heard, IsEmpty());
    }
    // Two tournaments at 5 each were paid for, out of 100, although each was asked for twice.
    EXPECT_EQ(ann.balance, 90);
}

TEST_F(AttemptBookTest, WhatWasPaidOnAPageIsNoOtherDeposit) {
    world.backend.disturb("CreateCardDeposit", {.cut = true, .refusal = JSON::object({})});
    tap(deposit(20));
    insistOn(deposit(20));
    const auto opening = container().resolve<MoneyService>()->confirm(
        HostedPayment{.amount = 20,
                      .type = GraphSchema::NuveiTransactionType::deposit,
                      .paymentMethod = GraphSchema::NuveiPaymentMethod::ccCard});
    const HostedPage page = finished(opening.send()).answer();
    // This stands for the player agreeing on the hosted page; the payment is then closed by its
    // transaction ID.
    world.answer({.url = page.url.toString(), .method = "POST", .body = "choice=agree"});
    EXPECT_EQ(finished(container().resolve<NuveiService>()->closeTransaction(page.transactionID)),
              MoneyResult::done);
    EXPECT_EQ(ann.balance, 120);
    mainQueue().advance(1000);
    // The page's $20.00 has arrived, which makes the balance 120, but it must not pass for the
    // lost card deposit of the same amount.
    EXPECT_THAT(heard, ElementsAre("Your deposit of $20.00 hasn't arrived.")) << "the first, that is";
}

// Two windows may ask at the same time.
TEST_F(AttemptBookTest, WhatWasConfirmedBeforeAnAnswerWasLostIsAskedAboutToo) {
    const auto money = container().resolve<MoneyService>();
    // Neither has been sent yet, so both confirmations succeed. The check made in confirm() can't
    // catch this case, and send() has to look again.
    const auto first = money->confirm(deposit(20)), second = money->confirm(deposit(20));
    world.backend.disturb("CreateCardDeposit", {.cut = true});
    EXPECT_EQ(finished(first.send()).ending(), MoneyEnding::notKnownYet);
    const auto outcome = finished(second.send());
    // The second send doesn't throw by itself: the open attempt is carried in the outcome and
    // thrown when the answer is read. The balance of 120 shows that one deposit was sent, not two.
    EXPECT_THROW(outcome.answer(), StillOpen);
    EXPECT_EQ(ann.balance, 120);
}

// After a restart nobody could tell what has become of it.
TEST_F(AttemptBookTest, WhatAFullDiskCantRememberIsNotSent) {
    const HostedPayment onPage{.amount = 20,
                               .type = GraphSchema::NuveiTransactionType::deposit,
                               .paymentMethod = GraphSchema::NuveiPaymentMethod::ccCard};
    {
        // The disk is full for as long as this object lives, so the block ends before the deposit
        // is tried again.
        const standin::FullDisk disk;
        EXPECT_THAT(tap(deposit(20)), HasSubstr("Is its disk full?"));
        EXPECT_THAT(tap(onPage), HasSubstr("Is its disk full?"));
    }
    EXPECT_EQ(ann.balance, 100);
    // This goes through without insisting: an attempt that couldn't be stored wasn't sent and must
    // not count as open.
    EXPECT_EQ(tap(deposit(20)), "done");
    EXPECT_EQ(ann.balance, 120);
    restart();
    mainQueue().advance(1000);
    EXPECT_THAT(heard, IsEmpty()) << "they have read it";
}

TEST_F(AttemptBookTest, AnAttemptThatCantBeReadHidesNoOther) {
    world.backend.disturb("CreateCardDeposit", {.cut = true});
    tap(deposit(20));
    // The unreadable entry comes first, so a reader that gave up at it would lose the real attempt
    // behind it.
    std::vector<JSON> stored{JSON("torn")};
    for (const JSON& attempt : userDefaults().value("openAttempts").elements()) stored.push_back(attempt);
    userDefaults().set("openAttempts", JSON::array(std::move(stored)));
    restart();
    mainQueue().advance(10);
    EXPECT_THAT(heard, ElementsAre("Your deposit of $20.00 has arrived."));
}

TEST_F(AttemptBookTest, ASlowClockEndsNoAttemptBeforeItsTime) {
    // The device is 1000 seconds behind the backend. If the two clocks were compared as they
    // stand, the attempt could look long expired at once; it must instead stay open through the
    // 200 seconds after the restart.
    world.backend.clockAhead = 1000;
    EXPECT_EQ(tap(deposit(5)), "done");
    world.backend.disturb("CreateCardDeposit", {.cut = true, .refusal = JSON::object({})});
    tap(deposit(20));
    restart();
    mainQueue().advance(200);
    EXPECT_THAT(heard, IsEmpty()) << "it may still be at work";
    mainQueue().advance(1000);
    EXPECT_THAT(heard, ElementsAre("Your deposit of $20.00 hasn't arrived."));
}

// What has to be known first may take minutes.
TEST_F(AttemptBookTest, WhatWasSentLateHasAsMuchTimeAsTheRest) {
    for (const char* list : {"SentCorvaneMatchupInvites", "ConfirmedCorvaneMatchups",
                             "InProgressCorvaneMatchups", "CompletedCorvaneMatchups"})
        world.backend.disturb(list, {.delay = 50});
    world.backend.disturb("CreateRecreationalGame", {.cut = true, .refusal = JSON::object({})});
    const CreateGame game{
        .gameId = "DARTS", .atStake = {.cashReward = Decimal(5)}, .playStyle = PlayStyle::freeForAll};
    // The send runs beside the test, which advances the clock itself to look at a moment in
    // between.
    Task([attempt = container().resolve<MoneyService>()->confirm(game)]() -> Async<> {
        co_await attempt.send();
    });
    // Four lists of 50 seconds each, asked for one after another, hold the request back for 200
    // seconds. Another 250 pass after it, and the attempt must still be open: its time counts from
    // the sending, not from the tap.
    mainQueue().advance(4 * 50 + 250);
    EXPECT_EQ(world.backend.callsOf("CreateRecreationalGame").size(), 1u);
    EXPECT_THAT(heard, IsEmpty()) << "it may still be at work";
    mainQueue().advance(500);
    EXPECT_THAT(heard, ElementsAre("Your new matchup hasn't been created."));
}

TEST_F(AttemptBookTest, AnErrorBesideAnAnswerIsNoRefusal) {
    for (const char* code : {"unexpected", "invalid-jwt"}) {
        heard.clear();
        const standin::Refusal error("The receipt can't be printed", code);
        // The deposit is carried out and its answer arrives with an error next to it. That proves
        // no refusal, so the end stays unknown until the backend is asked, even for a code that
        // looks like a rejected session.
        world.backend.disturb("CreateCardDeposit", {.errorBeside = error});
        EXPECT_THAT(tap(deposit(20)), HasSubstr("We don't know yet"));
        mainQueue().advance(10);
        EXPECT_THAT(heard, ElementsAre("Your deposit of $20.00 has arrived."));
    }
    // Both deposits of 20 arrived: 100 becomes 140.
    EXPECT_EQ(ann.balance, 140);
    for (const JSON& refusal : world.backend.refusalsOf("CreateCardDeposit")) {
        world.backend.disturb("CreateCardDeposit", {.refusal = refusal});
        EXPECT_THAT(tap(deposit(20)), Not(HasSubstr("We don't know yet"))) << refusal.toString();
    }
    mainQueue().advance(1000);
    EXPECT_EQ(heard.size(), 1u) << "the screen has told of the others";
}

TEST_F(AttemptBookTest, WheneverTheProgramEndsThePlayerPaysOnceAndHearsTheTruth) {
    int sent = 0, unsent = 0;
    // The program is ended at a slightly later moment in each round, in steps of 0.02 seconds, to
    // hit the times before, during and after the request.
    for (double time = 0; time < 0.8; time += 0.02) {
        SCOPED_TRACE(time);
        heard.clear();
        const Decimal before = ann.balance;
        bool isKnown = false;
        Task([&, attempt = container().resolve<MoneyService>()->confirm(deposit(20))]() -> Async<> {
            co_await attempt.send();
            isKnown = true;
        });
        mainQueue().advance(time);
        // Noted before the restart, because the task holds a reference to isKnown and might still
        // set it afterwards.
        const bool wasKnown = isKnown;
        restart();
        mainQueue().advance(1000);
        const bool isPaid = ann.balance != before;
        ++(isPaid ? sent : unsent);
        EXPECT_EQ(ann.balance, before + (isPaid ? 20 : 0));
        // Paid without an answer on the screen has to be told. Unpaid may stay silent, as the
        // program can end before the attempt is stored, or be told as not arrived. Paid and
        // already answered must not be told again.
        if (isPaid && !wasKnown)
            EXPECT_THAT(heard, ElementsAre("Your deposit of $20.00 has arrived."));
        else if (!isPaid)
            EXPECT_THAT(heard, AnyOf(IsEmpty(), ElementsAre("Your deposit of $20.00 hasn't arrived.")));
        else
            EXPECT_THAT(heard, IsEmpty()) << "the screen has told it";
    }
    // Both counts must be above zero, or the steps would have missed one side of the sending and
    // proved little.
    EXPECT_GT(sent, 0);
    EXPECT_GT(unsent, 0);
}

// Ann hands the device over while her money is on its way, or closes the screen.
TEST_F(AttemptBookTest, WhoHasTurnedAwayHearsOfItWhenTheyAreBack) {
    for (const bool leaves : {true, false}) {
        heard.clear();
        world.backend.disturb("CreateCardDeposit", {.delay = 5});
        // The listener is bound to the screen's life: once the screen is gone, send() ends with
        // Abandoned although the deposit goes on.
        MoneyListener listener;
        auto screen = make<MoneyScreen>();
        listener.isOn(screen);
        std::string told;
        Task([&, attempt = container().resolve<MoneyService>()->confirm(deposit(20))]() -> Async<> {
            try {
                co_await attempt.send(listener);
                told = "an end";
            } catch (const Abandoned&) {
                told = "nothing";
            }
        });
        // The answer takes 5 seconds, so after 1 the deposit is still on its way when the screen
        // closes.
        mainQueue().advance(1);
        screen.reset();
        if (leaves) {
            finished(auth()->signOut());
            signIn(bob);
        }
        mainQueue().advance(20);
        EXPECT_EQ(told, "nothing");
        if (leaves) {
            EXPECT_THAT(heard, IsEmpty()) << "it isn't Bob's";
            finished(auth()->signOut());
            signIn(ann);
            mainQueue().advance(5);
        }
        EXPECT_THAT(heard, ElementsAre("Your deposit of $20.00 has arrived."));
    }
}

TEST_F(AttemptBookTest, WhoeverComesNextIsAskedNothingAboutTheOneBefore) {
    auto& derby = world.backend.add(standin::Tournament{.title = "Derby", .buyIn = 5});
    for (const char* request : {"CreateCardDeposit", "MatchupJoinPoolTournament"})
        world.backend.disturb(request, {.cut = true});
    tap(deposit(20));
    tap(JoinTournament{.id = derby.id, .buyIn = 5});
    // The question about the lost deposit is slow and then fails, so it is still under way when
    // Ann signs out after 6 seconds. Neither it nor a repetition may be asked in Bob's session
    // with Ann's ID.
    world.backend.disturb("PreloadGetTransactions", {.delay = 10, .cut = true});
    mainQueue().advance(6);
    finished(auth()->signOut());
    mainQueue().advance(10);
    signIn(bob);
    mainQueue().advance(100);
    for (const auto& call : world.backend.calls)
        if (call.userId == bob.id) EXPECT_NE(call["currentUserId"].text(), ann.id) << call.name();
}

TEST_F(AttemptBookTest, NobodyTakesTheNewsOfTheNextPlayerForTheirOwn) {
    const auto book = container().resolve<AttemptBook>();
    // Three states matter: empty while the wait goes on, false when it ended without news, true
    // when news came. Comparing with false therefore also proves that the wait has ended.
    std::optional<bool> isTold;
    Task([&]() -> Async<> { isTold = (co_await book->newsAbout("1")).has_value(); });
    mainQueue().advance(1);
    finished(auth()->signOut());
    signIn(bob);
    // The news carries the very ID that was waited for, so the ID alone can't keep it from the
    // earlier player's waiter.
    book->news.send(
        {.trace = JoinTournament{}.trace(), .result = MoneyResult::done, .rowID = "", .attemptID = "1"});
    mainQueue().advance(1);
    EXPECT_EQ(isTold, false);
}

// Whoever does so keeps the screen of somebody who has left.
TEST_F(AttemptBookTest, NobodyWaitsForNewsThatOnlyTheLastPlayerWillHear) {
    auto attempt = container().resolve<MoneyService>()->confirm(deposit(20));
    world.backend.disturb("CreateCardDeposit", {.cut = true});
    finished(attempt.send());
    finished(auth()->signOut());
    signIn(bob);
    std::optional<bool> isTold;
    // The wait begins only after Ann has left, unlike in the test before. It has to end without
    // news, since her attempt isn't followed up while Bob is signed in.
    Task([&]() -> Async<> {
        isTold = (co_await container().resolve<AttemptBook>()->newsAbout(attempt.id())).has_value();
    });
    mainQueue().advance(1);
    EXPECT_EQ(isTold, false);
}

}  // namespace

}  // namespace corvane
