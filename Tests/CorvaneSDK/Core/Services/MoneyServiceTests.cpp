#include "CorvaneSDK/Core/Services/MoneyService.hpp"

#include <gmock/gmock.h>

#include "CorvaneSDK/Core/Services/Stakes.hpp"
#include "GeneratedAPI/CreateCardDepositMutation.hpp"
#include "Platform/Async/Progress.hpp"
#include "Tests/Support/PlayingTest.hpp"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace corvane {

namespace {

// Everything that an operation can ask for.
struct Deposit {
    Decimal amount;
    bool ownerAgrees = true;
    double ownerThinks = 0;  // seconds
    std::string token = "";

    MoneyTerms terms() const { return {.context = LocationCheckContext::deposit}; }
    void check() const {
        // 500 still passes and 501 doesn't. The error leaves confirm() itself, before there is an
        // attempt to send.
        if (amount > 500) throw APIError("At most $500.");
    }
    Async<> authorize() {
        if (!ownerAgrees) throw APIError("That isn't your finger.");
        // Gives a test time to sign the player out while the operation still waits for its owner.
        co_await sleepFor(ownerThinks);
        // Kept in the operation, where send() reads it. Authorizing and sending must therefore
        // work on the same object, in this order.
        token = "card";
    }
    Async<Decimal> send(MoneySender sender) const {
        co_await sender.api->mutation(GraphSchema::CreateCardDepositMutation{
            .amount = amount, .geoPacket = sender.geoPacket, .token = token});
        // This becomes the outcome's answer(), which the model below prints in its receipt.
        co_return amount;
    }
};

// What a screen keeps that asks once more before it sends anything.
struct DepositModel : ObservableObject {
    Submission depositing{this};
    Published<std::optional<MoneyAttempt<Deposit>>> attempt{this};
    std::string receipt;

    void depositTapped(Decimal amount) {
        depositing.start([=, this]() -> Async<> {
            // An exception from confirm() is thrown inside the submission, which makes it its
            // errorMessage. The attempt of an earlier tap then stays as it is.
            attempt = money->confirm(Deposit{.amount = amount});
            co_return;
        });
    }
    void agreed() {
        depositing.start([this]() -> Async<> {
            const auto outcome = co_await attempt()->send();
            receipt = "You received $" + outcome.answer().toString();
        });
    }

    Injected<MoneyService> money;
};

struct MoneyServiceTest : PlayingTest {
    MoneyServiceTest() {
        enterPlayingGround();
        // The user service is created before the sign-in so that it is there when ann arrives. The
        // five seconds let her record load, without which the checks in confirm() would have no
        // balance to go by.
        userService();
        signIn(ann);
        mainQueue().advance(5);
    }

    std::shared_ptr<MoneyService> money() { return container().resolve<MoneyService>(); }
    std::shared_ptr<UserService> userService() { return container().resolve<UserService>(); }
    // Minus one stands for a balance that isn't known, so that it can't be confused with an empty
    // account.
    Decimal shownBalance() { return userService()->userBalance().value_or(-1); }

    // As a button's action does it: what was said is kept in the order in which it was said.
    template <class Operation>
    void tap(Operation operation) {
        try {
            // The capture calls confirm() right here and not in the task, so its exceptions reach
            // the catch below. What goes wrong later is read from the outcome, and an attempt that
            // yields no outcome adds nothing to told.
            Task([this, attempt = money()->confirm(operation)]() -> Async<> {
                const auto outcome = co_await attempt.send();
                told.push_back(outcome.ending() == MoneyEnding::done ? "done" : outcome.problem());
            });
        } catch (const std::exception& error) {
            told.push_back(error.what());
        }
    }
    void tapJoin() { tap(JoinTournament{.id = derby.id, .buyIn = 5}); }
    size_t sent(const std::string& operation) { return world.backend.callsOf(operation).size(); }

    // A reference to the backend's own record: deposits and joins change it, and a test that
    // changes it changes what the backend answers next.
    standin::Player& ann = world.backend.add({.username = "ann",
                                              .phoneNumber = "+15551234567",
                                              .balance = 20,
                                              .creditCards = {standin::storedCard("card")}});
    standin::Player& bob = world.backend.add({.username = "bob",
                                              .phoneNumber = "+15557654321",
                                              .balance = 20,
                                              .creditCards = {standin::storedCard("card")}});
    standin::Tournament& derby = world.backend.add(standin::Tournament{.title = "Derby", .buyIn = 5});
    std::vector<std::string> told;
    const std::string join = "MatchupJoinPoolTournament";
};

TEST_F(MoneyServiceTest, TheBalanceIsAskedForAgainWhereLiveUpdatesAreSilent) {
    // With the live updates muted, the rise from 20 to 50 can only be seen if the balance is asked
    // for after the deposit.
    world.backend.muteWebSockets();
    const Decimal before = shownBalance();
    const Task<> depositing([this]() -> Async<> { co_await money()->confirm(Deposit{.amount = 30}).send(); });
    mainQueue().advance(5);
    EXPECT_EQ(shownBalance(), before + 30);
}

TEST_F(MoneyServiceTest, WhatIsShownIsSentOnceHoweverOftenOneTaps) {
    auto model = make<DepositModel>();
    model->depositTapped(501);
    mainQueue().settle();
    EXPECT_EQ(model->depositing.errorMessage(), "At most $500.");
    model->depositTapped(12.5_decimal);
    mainQueue().settle();
    // A copy, kept to try the same attempt again after it was used.
    const MoneyAttempt<Deposit> attempt = *model->attempt();
    EXPECT_EQ(attempt->amount, 12.5_decimal);

    // None of these waits for the one before, so all three meet before anything has been sent.
    for (int i = 0; i < 3; i++) model->agreed();
    tap(Deposit{.amount = 100});  // on another screen, in the same moment and in the next
    mainQueue().settle();
    EXPECT_TRUE(money()->isUnderWay());
    tap(Deposit{.amount = 100});
    mainQueue().advance(5);
    // The two taps for 100 give one message between them and move no money. Only the 12.5 arrive,
    // which makes 20 + 12.5 = 32.5.
    EXPECT_THAT(told, ElementsAre(HasSubstr("still on its way")));
    EXPECT_EQ(model->receipt, "You received $12.5");
    EXPECT_EQ(world.backend.callsOf("CreateCardDeposit").at(0)["token"], "card");
    EXPECT_EQ(ann.balance, 32.5_decimal);
    EXPECT_EQ(shownBalance(), ann.balance);

    EXPECT_FALSE(money()->isUnderWay());
    // An attempt is good for one sending. The second try throws, and the number of calls stays at
    // one.
    EXPECT_THROW(finished(attempt.send()), APIError);
    EXPECT_EQ(sent("CreateCardDeposit"), 1u);
}

TEST_F(MoneyServiceTest, ALostAnswerIsNeitherRepeatedNorTakenForARefusal) {
    const struct {
        const char* description;
        standin::Disturbance disturbance;
    } cases[] = {
        {"the connection dies", {.cut = true}},
        {"it comes too late", {.delay = 1000}},
        {"somebody on the way fails", {.status = 504, .body = "<html>"}},
        {"it can't be read", {.body = "<html>"}},
    };
    // In each case the backend carries out the deposit and only its answer is lost, late or
    // unreadable. Ann's balance thus grows by one each time, from 20 to 24, while she is told that
    // the result isn't known.
    for (const auto& [description, disturbance] : cases) {
        SCOPED_TRACE(description);
        const Decimal before = ann.balance;
        world.backend.disturb("CreateCardDeposit", disturbance);
        tap(Deposit{.amount = 1});
        // Much less than the delay of 1000 seconds in the second case, so the wait has to end
        // without the answer.
        mainQueue().advance(100);
        EXPECT_THAT(told.back(), HasSubstr("We don't know yet"));
        EXPECT_EQ(ann.balance, before + 1);
        EXPECT_EQ(shownBalance(), ann.balance);
    }
    // One call for each case. A repetition would show here, and could move the money twice.
    EXPECT_EQ(sent("CreateCardDeposit"), std::size(cases));
}

TEST_F(MoneyServiceTest, ARefusalHasItsReasonAndLeavesTheMoneyWhereItIs) {
    // This one fails in authorize(), so its own words are told and nothing is sent.
    tap(Deposit{.amount = 1, .ownerAgrees = false});
    mainQueue().advance(1);
    world.network->goOffline();
    tapJoin();
    mainQueue().advance(1);
    world.network->goOnline();
    world.backend.disturb(join, {.status = 403, .body = "Forbidden"});
    // The join costs 5 but isn't stopped as "Insufficient funds.", because the check goes by the
    // balance known here, which is still the old one.
    ann.balance = 1;  // spent elsewhere, and the live news are late
    tapJoin();
    mainQueue().advance(5);
    // The packet that the deposit carries no longer matches the one that the backend accepts.
    world.backend.goodGeoPacket = "far from here";
    tap(Deposit{.amount = 1});
    mainQueue().advance(5);
    EXPECT_THAT(told, ElementsAre("That isn't your finger.", HasSubstr("please try back soon"),
                                  HasSubstr("please try back soon"), "You can't play where you are"));
    EXPECT_EQ(ann.balance, 1);
}

TEST_F(MoneyServiceTest, WhatForbidsItIsSaidBeforeAnythingIsSent) {
    // A change to ann's record isn't known to the service until it is loaded again.
    const auto refresh = [this] { finished(userService()->loadUser(ann.id)); };
    tap(Deposit{.amount = 501});
    // One more than the balance of 20.
    tap(JoinTournament{.id = derby.id, .buyIn = 21});
    // An assured age is not a verified identity: both the join and the deposit are refused.
    ann.accountStatus = "AGE_ASSURED_VERIFIED";
    refresh();
    tapJoin();
    tap(Deposit{.amount = 1});
    ann.accountStatus = "SUSPENDED";
    refresh();
    tapJoin();
    ann.accountStatus = "VERIFIED";
    refresh();
    userService()->excludedUntil.send(Date::now() + 60);
    tapJoin();
    // An exclusion that ended a minute ago no longer counts, so the next refusal is about the
    // missing sign-in.
    userService()->excludedUntil.send(Date::now() - 60);
    finished(auth()->signOut());
    tapJoin();
    EXPECT_THAT(told,
                ElementsAre("At most $500.", "Insufficient funds.", "Please verify your identity first.",
                            "Please verify your identity first.", "Your account can't be used to play.",
                            "Your self-exclusion is still in force.", "Please sign in first."));
    // Leaves time for a call that might have been started all the same, so that the count of zero
    // means something.
    mainQueue().advance(5);
    EXPECT_EQ(sent(join) + sent("CreateCardDeposit"), 0u);
}

TEST_F(MoneyServiceTest, AnExclusionIsKnownFromTheSignInOn) {
    ann.excludedUntil = Date::now() + 1000;
    finished(auth()->signOut());
    // The first question about the exclusion gets no answer. The 40 seconds below leave room for
    // asking again, and until the exclusion is known the join could slip through.
    world.backend.disturb("GetUserSelfExclusionQuery", {.cut = true});
    signIn(ann);
    mainQueue().advance(40);
    tapJoin();
    // The exclusion ended 500 seconds ago by the backend's clock, but on this clock, 1000 seconds
    // behind, it would last 500 more. The join succeeds only if the backend's time decides.
    mainQueue().useTestClock(world.backend.now().since1970() - 1000);  // a clock that is slow
    ann.excludedUntil = {};
    userService()->excludedUntil.send(world.backend.now() - 500);
    tapJoin();
    mainQueue().advance(5);
    EXPECT_THAT(told, ElementsAre("Your self-exclusion is still in force.", "done"));
}

// The first one's answer comes when the next one plays already.
TEST_F(MoneyServiceTest, WhoComesNextNeitherPaysNorHearsOfIt) {
    // Ann's answer needs 20 seconds, but she signs out after five, and bob is there when it
    // arrives.
    world.backend.disturb(join, {.delay = 20});
    tapJoin();
    mainQueue().advance(5);
    finished(auth()->signOut());
    signIn(bob);
    mainQueue().advance(5);
    // Ann's join is still open at the backend, yet it must not block bob.
    EXPECT_FALSE(money()->isUnderWay());
    tap(Deposit{.amount = 1});
    mainQueue().advance(30);
    EXPECT_THAT(told, ElementsAre("done"));
    // Her buy-in of 5 was taken from the 20, although nobody was told.
    EXPECT_EQ(ann.balance, 15) << "it was finished all the same";

    // This one hasn't left yet when its player goes, whether or not they come back.
    for (const auto& next : {bob, ann}) {
        // The owner needs ten seconds and the player leaves after one. When the 30 seconds below
        // are over, the authorization would long have been given, so a deposit that survived the
        // sign-out would show.
        tap(Deposit{.amount = 1, .ownerThinks = 10});
        mainQueue().advance(1);
        finished(auth()->signOut());
        signIn(next);
        mainQueue().advance(30);
    }
    EXPECT_THAT(told, ElementsAre("done"));
    // Ann has 20 - 5 and bob 20 + 1. Neither of the two abandoned deposits was added.
    EXPECT_EQ(ann.balance + bob.balance, 15 + 21);
}

}  // namespace

}  // namespace corvane
