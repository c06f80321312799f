/*
 * Plays whole deposits against a simulated backend, browser and location source, and checks what
 * the player is told, which calls were sent and what the balance has become. The fixture signs in
 * ann, who has $20, a stored card and a linked bank account; a test then opens a screen, touches
 * buttons by their text and moves time on with advance. Faults are set up between these steps, so
 * their order and the length of each advance decide which stage of a payment is hit. The last
 * message is kept in a string shared by the whole test, which is cleared where an earlier message
 * could pass for a new one.
 */
#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Components/Messages/SnackBarHost.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Screens/Funds/AddFunds/AddFundsViewModel.hpp"
#include "CorvaneSDK/Core/Screens/Funds/MoneyNews.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Tests/Support/PayingScreenTest.hpp"

namespace corvane {

namespace {

using Choice = standin::PaymentPages::Choice;

// A location source under the test's control, which by default knows the place and may tell it.
// Asking for authorization does nothing, so an undetermined status stands until the test sends a
// change itself.
struct Sensor : LocationManager {
    LocationAuthorization authorizationStatus() const override { return status; }
    std::optional<Location> location() const override { return place; }
    void requestWhenInUseAuthorization() override {}
    void startUpdatingLocation() override {}

    LocationAuthorization status = LocationAuthorization::authorizedWhenInUse;
    std::optional<Location> place = Location{{40.7, -74}};
};

struct DepositTest : PayingScreenTest {
    DepositTest() {
        // Added before the services below are resolved, so that they find this sensor. The member
        // already exists, since member initializers run before the constructor's body.
        container().add<LocationManager>(Scope::application, [this] { return sensor; });
        settings().merchantID = "merchant.test";
        letVenmoLeadBack();
        user = container().resolve<UserService>();
        // The result is dropped; it is resolved so that it exists and can speak up about deposits
        // after their screen has closed.
        container().resolve<MoneyNews>();
        hearing = container().resolve<CorvaneSnackBarManager>()->configuration.publisher().sink(
            [this](const auto& message) { heard = message.message; });
        signIn(ann);
        advance(5);
    }

    // Declares that the app may look for the venmo scheme and can itself be opened through
    // test.venmo. The file is written before the bundle is built from its folder.
    void letVenmoLeadBack() {
        const auto host = mainBundle().path();
        replaceFile(host / "Info.plist",
                    "<plist><dict><key>LSApplicationQueriesSchemes</key><array><string>venmo</string></array>"
                    "<key>CFBundleURLTypes</key><array><dict><key>CFBundleURLSchemes</key>"
                    "<array><string>test.venmo</string></array></dict></array></dict></plist>");
        setMainBundle(Bundle(host));
    }
    void openFunds() {
        show(Screen::addFunds().view);
        advance(5);
    }
    // Ann's own 10 is less than the general maximum of 100, so the screen offers 50% up to $10.
    // All of it is set before the screen opens.
    void openFundsWithBonus() {
        world.backend.configure("DEPOSIT_BONUS_ACTIVE", "true");
        world.backend.configure("DEPOSIT_BONUS_MULTIPLIER", "0.5");
        world.backend.configure("DEPOSIT_BONUS_MAX", "100");
        ann.depositBonus = 10;
        advance(5);
        openFunds();
    }
    // Picks a way to pay. For a method on the processor's page, CONTINUE already opens that page,
    // so no tap on the deposit button follows.
    void choose(const std::string& method) {
        tap("Change");
        advance(1);
        tap(method);
        advance(1);
        tap("CONTINUE");
        advance(1);
    }
    // Counts what has reached the backend since the test began, which tells a refusal on the
    // device from one by the server. Loops have to allow for earlier rounds.
    std::size_t sent(const std::string& operation) { return world.backend.callsOf(operation).size(); }

    // This refers to the backend's own record: changing it is a change on the server, which the
    // app learns of when it asks or is told, and the balance read here is what the server holds.
    standin::Player& ann = world.backend.add({.username = "ann",
                                              .phoneNumber = "+15551234567",
                                              .balance = 20,
                                              .creditCards = {standin::storedCard("card", "4242")},
                                              .bankAccounts = {standin::linkedAccount("My bank", "6789")}});
    std::shared_ptr<Sensor> sensor = std::make_shared<Sensor>();
    std::shared_ptr<UserService> user;
    std::string heard;  // what a message has said last; it doesn't stay on the screen
    // Declared after the string it writes to, so it is destroyed first.
    AnyCancellable hearing;
};

TEST_F(DepositTest, AStoredCardPaysWhatTheScreenSaysOnce) {
    world.backend.configure("CREDIT_CARD_DEPOSIT_FEE_RATE", "0.0351");
    world.backend.configure("CREDIT_CARD_DEPOSIT_FEE_FIXED", "0.3");
    openFunds();
    EXPECT_TRUE(shows("Visa - 4242"));
    tap("$20");
    EXPECT_TRUE(
        shows("By continuing I agree to pay $21.01 (deposit plus 3.51% service fee and $0.30 flat fee) "
              "and I agree to Corvane's Terms & Conditions."))
        << outline();
    // Three quick taps must come to a single deposit. The fee isn't credited either, so the
    // balance goes from 20 to 40.
    for (int i = 0; i < 3; i++) tap("Deposit Funds");
    advance(3);
    EXPECT_TRUE(shows("Funds deposit successful")) << outline();
    EXPECT_EQ(sent("CreateCardDeposit"), 1u);
    EXPECT_EQ(user->userBalance(), Decimal(40));
}

TEST_F(DepositTest, TheAmountIsTheOneThatWasTouched) {
    const auto model = make<AddFundsViewModel>(false);
    advance(5);
    model->amount = 20;
    model->submitDeposit();
    // Had the model read the amount again on its way, the balance would be 50 instead of 40.
    model->amount = 30;  // while it is on its way
    advance(5);
    EXPECT_EQ(ann.balance, Decimal(40)) << heard;
}

TEST_F(DepositTest, NobodyPaysInAnotherWayThanTheyHaveTouched) {
    openFunds();
    // The card disappears while the button is being touched, so this tap must not pay by whatever
    // has taken its place. The second tap is made in view of the new method and pays the preset
    // $50: 20 + 50 = 70.
    tapDuring("Deposit Funds", [this] {
        ann.creditCards.clear();  // on another device
        world.backend.publish();
        advance(0.5);
        EXPECT_FALSE(shows("Visa - 4242")) << outline();
    });
    EXPECT_EQ(ann.balance, Decimal(20));
    tap("Deposit Funds");
    advance(10);
    EXPECT_EQ(ann.balance, Decimal(70)) << outline();
}

// A screen of another flow, on which somebody was short of money.
struct ShortOfMoney : Component<ShortOfMoney> {
    View body(Context& context) const {
        // Open from the start; closing the cover uncovers the text behind it.
        auto isOpen = context.state(true);
        return text("Your matchup").fullScreenCover(isOpen, [] { return Screen::missingFunds().view; });
    }
};

TEST_F(DepositTest, WhoeverWasShortOfMoneyGetsBackToWhatTheyWanted) {
    // The host surrounds the whole flow, so the message can still be seen when the funds screen
    // has gone.
    show(SnackBarHost{.content = ShortOfMoney{}, .presentScreenOnTap = nullptr});
    advance(5);
    tap("Deposit Funds");
    advance(3);
    EXPECT_TRUE(shows("Your matchup") && !shows("ADD FUNDS")) << outline();
    EXPECT_TRUE(shows("Funds deposit successful")) << outline();
}

TEST_F(DepositTest, WhoGetsBackToWhatTheyWantedIsStillToldOfTheMoney) {
    auto stack = make<NavigationStack>();
    show(SnackBarHost{.content = NavigationStackView{.stack = stack, .root = text("What they wanted")},
                      .presentScreenOnTap = nullptr});
    stack->present(Screen::missingFunds());
    advance(5);
    tap("Deposit Funds");
    advance(3);
    EXPECT_TRUE(shows("What they wanted")) << outline();
    EXPECT_TRUE(shows("Funds deposit successful")) << outline();

    stack->present(Screen::addFunds());  // they may want more than they need
    advance(5);
    tap("Deposit Funds");
    advance(3);
    // This screen stays open after a success, while the one for missing funds leaves by itself.
    EXPECT_TRUE(shows("ADD FUNDS")) << outline();
}

// Whoever has to agree may do so, say no, think better of it, or say nothing at all.
TEST_F(DepositTest, NoMoneyMovesUnlessThePlayerAndTheCompanyAgree) {
    struct Case {
        const char* method;
        // Without a value the player leaves the company's page unanswered.
        std::optional<Choice> choice;
        std::string told;
    };
    const std::string done = "Funds deposit successful";
    const Case cases[] = {
        {"PayPal", Choice::agree, done},
        {"PayPal", Choice::decline, "PayPal has declined the payment."},
        {"PayPal", std::nullopt, "The payment was cancelled."},
        {"Venmo", Choice::agree, done},
        {"Venmo", Choice::cancel, "You have cancelled the payment."},
        {"Venmo", std::nullopt, "The payment was cancelled."},
        {"Apple Pay", Choice::agree, done},
        {"Apple Pay", Choice::cancel, "The payment was cancelled."},
        {"My bank", std::nullopt, done},  // asks nobody
    };
    // The fees are there to show that they aren't credited: a success adds exactly 40 to the
    // balance.
    for (const char* fee :
         {"PAYPAL_DEPOSIT_FEE_FIXED", "VENMO_DEPOSIT_FEE_FIXED", "CREDIT_CARD_DEPOSIT_FEE_FIXED"})
        world.backend.configure(fee, "1.5");
    openFunds();
    Decimal balance = ann.balance;
    for (const auto& [method, choice, told] : cases) {
        SCOPED_TRACE(method + (" " + told));
        heard.clear();
        browser->choice = choice;
        tap("$40");
        choose(method);
        tap("Deposit Funds");
        advance(2);
        notificationCentre().post(Notification::sceneDidActivate);  // the player is back
        advance(5.5);
        // An unanswered page can leave the screen waiting, which would hold up the next case.
        if (shows("CANCEL")) tap("CANCEL");
        EXPECT_EQ(heard, told);
        if (told == done) balance += 40;
        EXPECT_EQ(ann.balance, balance);
        advance(10);
    }
    EXPECT_EQ(world.backend.misunderstandings, std::vector<std::string>());
}

// Who hands the device on while PayPal is being prepared.
TEST_F(DepositTest, TheNextPlayerIsNotAskedToPayForTheLast) {
    const auto& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321", .balance = 20});
    // The payment can hang in two places before a page opens: at the check of its owner, or at the
    // token for PayPal.
    for (const bool isOwnerSlow : {false, true}) {
        SCOPED_TRACE(isOwnerSlow);
        signIn(ann);
        advance(5);
        openFunds();
        choose("PayPal");
        if (isOwnerSlow)
            slowTheOwner();
        else
            world.backend.disturb("BraintreeGenerateClientToken", {.delay = 20});
        advance(20);
        tap("Deposit Funds");
        advance(2);
        // Ann leaves two seconds after her tap, while the payment still hangs. The 60 seconds that
        // follow let the late answers come in, and none of them may open a page in front of bob.
        finished(auth()->signOut());
        signIn(bob);
        advance(60);
        EXPECT_EQ(browser->opened.size(), 0u);
        EXPECT_EQ(sent("BraintreePayPalDeposit"), 0u);
    }
}

TEST_F(DepositTest, TheNextPlayerHearsNothingOfTheLast) {
    const auto& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321", .balance = 20});
    // With a bonus on offer, the deposit also has to ask about the bonus, which gives the second
    // question a chance to fail.
    world.backend.configure("DEPOSIT_BONUS_ACTIVE", "true");
    world.backend.configure("DEPOSIT_BONUS_MULTIPLIER", "0.5");
    world.backend.configure("DEPOSIT_BONUS_MAX", "100");
    ann.depositBonus = 10;
    for (const char* question : {"PreloadGetConfigurationData", "UserDepositBonus"}) {
        SCOPED_TRACE(question);
        signIn(ann);
        advance(5);
        openFunds();
        // The answer gets lost after ten seconds, when bob has long been signed in. Ann's failure
        // must then be dropped in silence, and her deposit must not go out in his session.
        world.backend.disturb(question, {.delay = 10, .cut = true});
        tap("Deposit Funds");
        advance(1);
        finished(auth()->signOut());
        signIn(bob);
        advance(60);
        EXPECT_EQ(heard, "");
        EXPECT_EQ(sent("CreateCardDeposit"), 0u);
    }
}

TEST_F(DepositTest, ADoubleClickDepositsOnceHoweverFastTheAnswerIs) {
    openFunds();
    tap("$20");
    advance(1);
    doubleClick("Deposit Funds");
    // There is nothing left to cancel once the deposit has been sent, so the second click can't
    // land on that button.
    EXPECT_FALSE(shows("CANCEL")) << "it has been sent";
    advance(5);
    EXPECT_EQ(ann.balance, Decimal(40));
    // A success resets the amount, so this tap has nothing to deposit until $20 is touched again.
    tap("Deposit Funds");
    advance(5);
    EXPECT_EQ(ann.balance, Decimal(40)) << "nobody has said how much";
    tap("$20");
    tap("Deposit Funds");
    advance(5);
    EXPECT_EQ(ann.balance, Decimal(60));
}

TEST_F(DepositTest, NobodyPaysAFeeThatTheScreenDoesNotShow) {
    openFunds();
    tap("$20");
    // Without web sockets the new fee isn't pushed to the screen, so it has to be noticed by the
    // check that the tap sets off.
    world.backend.muteWebSockets();
    world.backend.configure("CREDIT_CARD_DEPOSIT_FEE_FIXED", "5");
    advance(1);
    tap("Deposit Funds");
    advance(3);
    EXPECT_EQ(heard, "The fee has changed meanwhile. Please look again.");
    EXPECT_EQ(ann.balance, Decimal(20));
    EXPECT_TRUE(
        shows("By continuing I agree to pay $25.00 (deposit plus $5.00 flat fee) and I agree to "
              "Corvane's Terms & Conditions."))
        << outline();
    // The new fee has now been shown, so the same tap counts as agreement. The balance grows by
    // the $20 alone, not by the $25 paid.
    tap("Deposit Funds");
    advance(3);
    EXPECT_EQ(ann.balance, Decimal(40));
}

// While they read why their location is needed, the makers think of another fee.
TEST_F(DepositTest, WhoIsAskedForPermissionsFirstPaysWhatTheyHaveTouched) {
    container().resolve<ConfigurationService>()->permissionPrimerEnabled = true;
    openFunds();
    // The player has agreed to the fee shown at this tap. DONE merely goes on with that deposit,
    // so a fee that changes in between must stop it.
    tap("Deposit Funds");
    advance(1);
    world.backend.configure("CREDIT_CARD_DEPOSIT_FEE_FIXED", "5");
    advance(1);
    tap("DONE");
    advance(3);
    EXPECT_EQ(heard, "The fee has changed meanwhile. Please look again.");
    EXPECT_EQ(ann.balance, Decimal(20));
}

TEST_F(DepositTest, NobodyPaysAFeeThatHasComeWhileTheyWereAtTheCompany) {
    // The consent comes after 30 seconds and the fee changes after about 10, so it has to be
    // compared once more between the consent and the deposit.
    browser->after = 30;
    openFunds();
    choose("PayPal");
    tap("Deposit Funds");
    advance(10);
    world.backend.configure("PAYPAL_DEPOSIT_FEE_FIXED", "5");
    advance(30);
    EXPECT_EQ(heard, "The fee has changed meanwhile. Please look again.");
    EXPECT_EQ(sent("BraintreePayPalDeposit"), 0u);
}

// They may look at the game while the page is open. A consent counts until they have left, or closed the screen.
TEST_F(DepositTest, WhoIsStillPayingInTheBrowserIsWaitedForUntilTheyLeave) {
    browser->after = 30;
    // The first way is to stay; the other two leave while the page is still open.
    const std::function<void()> ways[] = {[] {}, [this] { tap("CANCEL"); }, [this] { close(); }};
    for (const auto& leave : ways) {
        ann.balance = 20;
        close();
        openFunds();
        choose("PayPal");
        tap("Deposit Funds");
        advance(2);
        // Coming back to the app doesn't end the wait, since the page may still be answered.
        notificationCentre().post(Notification::sceneDidActivate);
        advance(10);
        EXPECT_TRUE(shows("Opening PayPal...")) << outline();
        leave();
        advance(60);
        // The count runs over all rounds: the first sends one deposit, and the rounds that leave
        // must add none.
        EXPECT_EQ(sent("BraintreePayPalDeposit"), 1u);
        // The address tells whether this is the first way, the one that stays and gets 20 + 50 =
        // 70.
        EXPECT_EQ(ann.balance, Decimal(&leave == ways ? 70 : 20));
    }
    // A consent that was given up must not block the next deposit.
    browser->after = 1;
    openFunds();
    tap("Deposit Funds");
    advance(3);
    EXPECT_EQ(heard, "Funds deposit successful") << "nothing is on its way any more";
}

// The desktop asks whether the program may know the place, and that question stands unanswered.
TEST_F(DepositTest, WhoDoesNotLetTheirPlaceBeKnownCanLeaveAndPaysNothingLater) {
    sensor->status = LocationAuthorization::notDetermined;
    const std::function<void()> ways[] = {[this] { tap("CANCEL"); }, [this] { close(); }};
    for (const auto& leave : ways) {
        // The deposit now waits for an authorization that doesn't come, so leaving has to end it
        // and free the service for another one.
        openFunds();
        tap("Deposit Funds");
        advance(5);
        leave();
        advance(1);
        EXPECT_FALSE(container().resolve<MoneyService>()->isUnderWay()) << "they may pay in another way";
    }
    // The status is stored and announced in one step, so that listeners who read it find the new
    // value. The late permission must not wake the deposits that were given up.
    sensor->didChangeAuthorizationStatus.send(sensor->status = LocationAuthorization::authorizedWhenInUse);
    advance(60);
    EXPECT_EQ(sent("CreateCardDeposit"), 0u);
}

TEST_F(DepositTest, WhoClosesTheScreenHearsThatNothingCouldBeSent) {
    // Both stop a deposit before it is sent. The missing place isn't restored, so it has to come
    // last.
    const std::function<void()> obstacles[] = {
        [this] { world.backend.disturb("PreloadGetTransactions", {.delay = 5, .cut = true}); },
        [this] { sensor->place = std::nullopt; },
    };
    for (const auto& hinder : obstacles) {
        heard.clear();
        openFunds();
        // Set up after the screen has opened, so that the deposit meets the obstacle and not the
        // loading.
        hinder();
        tap("Deposit Funds");
        advance(2);
        close();
        advance(60);
        // The screen that would have shown the failure is gone, so the message names the amount:
        // the preset $50.
        EXPECT_EQ(heard, "Your deposit of $50.00 hasn't arrived.");
        EXPECT_EQ(sent("CreateCardDeposit"), 0u);
    }
}

TEST_F(DepositTest, WhoHasCancelledIsNotSentToTheCompanyAnyMore) {
    openFunds();
    choose("PayPal");
    // The cancellation comes at five seconds and the token at ten; a token that arrives for a
    // cancelled payment must not open the browser.
    world.backend.disturb("BraintreeGenerateClientToken", {.delay = 10});
    tap("Deposit Funds");
    advance(5);
    tap("CANCEL");
    advance(60);
    EXPECT_EQ(browser->opened.size(), 0u);
}

TEST_F(DepositTest, WhoClosesTheScreenBeforeAnybodyIsAskedHasPaidNothing) {
    for (const char* method : {"PayPal", "My bank"}) {
        openFunds();
        choose(method);
        // The screen closes one second in, while the first questions are still open. Nothing has
        // been asked of the bank or the company, so unlike a deposit that got further this one
        // ends without a message.
        world.backend.disturb("PreloadGetConfigurationData", {.delay = 5});
        tap("Deposit Funds");
        advance(1);
        close();
        advance(60);
        EXPECT_EQ(browser->opened.size(), 0u);
        EXPECT_EQ(ann.balance, Decimal(20));
        EXPECT_EQ(heard, "");
    }
}

TEST_F(DepositTest, NoPageOpensForAScreenThatIsClosed) {
    switchOn({"release_nuvei_deposits"});
    for (const bool isOwnerAsked : {false, true}) {
        SCOPED_TRACE(isOwnerAsked);
        openFunds();
        tap("Change");
        advance(1);
        tap("Add Credit Card");
        advance(1);
        // As the page would open from CONTINUE, both delays hold it up there: once at the owner,
        // once at the configuration.
        if (isOwnerAsked)
            slowTheOwner();
        else
            world.backend.disturb("PreloadGetConfigurationData", {.delay = 5});
        tap("CONTINUE");
        advance(1);
        close();
        advance(1);
        // Closing must free the service at once, not when the delayed answer comes in.
        EXPECT_FALSE(container().resolve<MoneyService>()->isUnderWay()) << "they may pay in another way";
        advance(60);
        EXPECT_EQ(sent("NuveiGetURL"), 0u);
    }
}

TEST_F(DepositTest, ThePaySheetSaysSoWhenNobodyWaitsForItAnyMore) {
    // Agrees after ten seconds and notes each outcome it is told, so the test can see that it is
    // told exactly once.
    struct Sheet : PaymentSheet {
        Async<std::optional<std::string>> authorize(PaymentRequest) override {
            if (!co_await sleepFor(10)) co_return std::nullopt;
            co_return "paid";
        }
        void complete(bool paid) override { told.push_back(paid); }
        std::vector<bool> told;
    };
    const auto sheet = std::make_shared<Sheet>();
    // Added before the screen opens, so that the deposit resolves this sheet.
    container().add<PaymentSheet>(Scope::application, [=] { return sheet; });
    openFunds();
    choose("Apple Pay");
    tap("Deposit Funds");
    advance(2);
    tap("CANCEL");
    advance(20);
    // The sheet's consent comes eight seconds after the cancellation. It still has to be told that
    // nothing was paid, and no deposit may follow from it.
    EXPECT_EQ(sheet->told, std::vector<bool>{false});
    EXPECT_EQ(sent("CreateApplePayDeposit"), 0u);
}

TEST_F(DepositTest, WhoHasNoBrowserReadsItAtOnce) {
    // The page would stay unanswered, so the message can come from the failed browser alone.
    browser->choice = std::nullopt;
    openFunds();
    choose("PayPal");
    tap("Deposit Funds");
    advance(1);
    notificationCentre().post(Notification::browserDidFail);
    advance(1);
    EXPECT_EQ(heard, "There is no browser to pay in.");
}

TEST_F(DepositTest, ALostAnswerIsNeitherSuccessNorFailureAndNothingIsSentAgain) {
    // The backend carries out the deposit, but its answer is lost, so the app can't know how it
    // went.
    world.backend.disturb("CreateCardDeposit", {.cut = true});
    openFunds();
    tap("$20");
    tap("Deposit Funds");
    advance(5);
    EXPECT_TRUE(shows("Deposit not confirmed yet")) << outline();
    EXPECT_EQ(heard, "");
    tap("OK");
    // While the doubt lasts, another tap brings up a question instead of a second deposit, and OK
    // leaves it at that.
    tap("Deposit Funds");
    advance(1);
    EXPECT_TRUE(shows("Not Confirmed Yet")) << outline();
    tap("OK");
    advance(120);
    EXPECT_EQ(sent("CreateCardDeposit"), 1u);
    EXPECT_EQ(user->userBalance(), Decimal(40)) << "it had gone through";
    EXPECT_EQ(heard, "Your deposit of $20.00 has arrived.");
    // The doubt is over, so this is sent without a question. The amount was kept this time: 40 +
    // 20 = 60.
    tap("Deposit Funds");
    advance(3);
    EXPECT_EQ(ann.balance, Decimal(60)) << "that is a new wish";
}

// The news of cards that can't be used any more wait.
TEST_F(DepositTest, NothingTakesThePlaceOfWhatHasBecomeOfTheMoney) {
    world.backend.disturb("CreateCardDeposit", {.cut = true});
    openFunds();
    tap("Deposit Funds");
    advance(2);
    // The expired card becomes known while the doubt about the deposit is on the screen; its own
    // notice has to queue behind that.
    ann.creditCards.push_back(standin::storedCard("old", "1111"));
    ann.creditCards.back()["status"] = "EXPIRED";
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("Deposit not confirmed yet")) << outline();
    tap("OK");
    advance(1);
    EXPECT_TRUE(shows("cards removed")) << outline();
}

TEST_F(DepositTest, WhatTheBankStillHasHasNotArrived) {
    // The bank holds the money for 60 seconds, so its yes means that a deposit is under way, not
    // that it has arrived.
    world.backend.bankTakes = 60;
    show(Screen::missingFunds().view);
    advance(5);
    choose("My bank");
    tap("Deposit Funds");
    advance(3);
    EXPECT_EQ(heard, "Your deposit is on its way");
    EXPECT_TRUE(shows("ADD FUNDS")) << "they are still short of money" << outline();
    tap("Deposit Funds");
    advance(3);
    EXPECT_EQ(sent("CreateBankDeposit"), 1u) << "nobody has said how much";

    heard.clear();
    world.backend.disturb("CreateBankDeposit", {.delay = 5});
    tap("$20");
    tap("Deposit Funds");
    advance(2);
    // From here on the app can't look the deposit up. The answer to the deposit itself has to be
    // enough to tell the player.
    world.backend.disturb("PreloadGetTransactions", {.status = 503, .times = 99});
    advance(5);
    EXPECT_EQ(heard, "Your deposit is on its way") << "the bank has said yes, and nobody can say more";
    // Empty settings lift the disturbance.
    world.backend.disturb("PreloadGetTransactions", {});

    world.backend.disturb("CreateBankDeposit", {.delay = 5});
    tap("$40");
    tap("Deposit Funds");
    advance(2);
    close();
    advance(10);
    // With the screen closed the message names the amount, since nothing else shows which deposit
    // is meant.
    EXPECT_EQ(heard, "Your deposit of $40.00 is on its way.");
}

TEST_F(DepositTest, RefusalsAreToldAsTheyAre) {
    ann.creditCards[0]["declines"] = true;
    openFunds();
    tap("Deposit Funds");
    advance(3);
    EXPECT_EQ(heard, "Your card was declined.");
    // The preset $50 is now above the maximum, so the app refuses by itself.
    world.backend.configure("DEFAULT_MAX_DEPOSIT_AMOUNT", "30");
    advance(5);
    tap("Deposit Funds");
    advance(1);
    EXPECT_EQ(heard, "Please enter an amount between $1.00 and $30.00");
    world.backend.configure("DEFAULT_MIN_DEPOSIT_AMOUNT", "10");
    advance(5);
    enter("$50", "5");
    tap("Deposit Funds");
    advance(3);
    // An amount of 5 is refused and not raised to the minimum.
    EXPECT_EQ(heard, "Please enter an amount between $10.00 and $30.00") << "nobody has agreed to pay $10";
    // That one call is the declined card; the two amounts out of range never got as far as the
    // backend.
    EXPECT_EQ(sent("CreateCardDeposit"), 1u);
    EXPECT_EQ(ann.balance, Decimal(20));
}

// --- On the processor's page ---

TEST_F(DepositTest, ThePageTellsWhatHasBecomeOfThePayment) {
    switchOn({"release_nuvei_deposits"});
    const struct {
        const char* method;
        std::optional<Choice> choice;
        const char* told;
        // What has been credited by the time of the check. It is 0 for the bank, whose money comes
        // later.
        int paid;
    } cases[] = {
        {"Add Credit Card", Choice::agree, "Funds deposit successful", 20},
        {"Add Credit Card", Choice::decline, "Funds deposit unsuccessful", 0},
        {"Add Bank Account", Choice::agree, "Your deposit is on its way", 0},
    };
    openFunds();
    for (const auto& [method, choice, told, paid] : cases) {
        SCOPED_TRACE(told);
        const Decimal before = ann.balance;
        browser->choice = choice;
        tap("$20");
        choose(method);
        advance(3);
        // The page may have closed by itself once the payment was settled.
        if (shows("DONE")) tap("DONE");
        advance(1);
        EXPECT_EQ(heard, told);
        EXPECT_EQ(ann.balance, before + Decimal(paid));
        advance(10);
    }
    browser->choice = std::nullopt;
    heard.clear();
    tap("$20");
    // The method chosen last is still set, so the deposit button opens the bank's page again.
    tap("Deposit Funds");
    advance(5);
    tap("DONE");
    advance(1);
    EXPECT_EQ(heard, "") << "nobody has paid anything";

    // They pay, and are back before the news; then the news can't be had at all.
    browser->choice = Choice::agree;
    for (const bool isReachable : {true, false}) {
        // A reported deposit resets the amount, while an unconfirmed one leaves it.
        if (shows("$0")) tap("$20");
        tap("Deposit Funds");
        // The news can't be pushed, so the app has to ask for it when the player taps DONE.
        world.backend.muteWebSockets();
        advance(1.5);
        if (!isReachable) world.network->goOffline();
        heard.clear();
        tap("DONE");
        // Without a network it takes longer until the app gives up and admits the doubt.
        advance(isReachable ? 3 : 11);
        EXPECT_EQ(heard, isReachable ? "Your deposit is on its way" : "");
        EXPECT_EQ(shows("Deposit not confirmed yet"), !isReachable) << outline();
    }
    tap("OK");
    world.network->goOnline();
    advance(60);
    // The card paid 20 once and the bank 20 three times, the last of them unnoticed: 20 + 20 + 60
    // = 100.
    EXPECT_EQ(ann.balance, Decimal(100)) << "the bank's money has arrived";
}

TEST_F(DepositTest, WhoIsInDoubtAboutAPageIsAskedBeforeTheyPayAgainUntilTheDoubtIsOver) {
    switchOn({"release_nuvei_deposits"});
    const struct {
        std::optional<Choice> choice;
        bool readsOn;  // in the question, until the doubt is over
    } cases[] = {{Choice::agree, false}, {std::nullopt, false}, {Choice::agree, true}, {std::nullopt, true}};
    for (const auto& [choice, readsOn] : cases) {
        SCOPED_TRACE(testing::Message() << choice.has_value() << readsOn);
        heard.clear();
        browser->choice = choice;
        openFunds();
        world.backend.muteWebSockets();
        choose("Add Credit Card");
        advance(1);
        // Counted anew in each round, as pages of earlier rounds are included.
        const auto pages = sent("NuveiGetURL");
        // The page is left while nobody can be asked about it, so the app can't tell a payment
        // from none, whichever the player has done.
        world.network->goOffline();
        tap("DONE");
        advance(11);
        EXPECT_TRUE(shows("Deposit not confirmed yet")) << outline();
        tap("OK");
        world.network->goOnline();
        tap("Deposit Funds");
        advance(1);
        EXPECT_TRUE(shows("Not Confirmed Yet")) << outline();
        // Left open, the question is still on the screen when the doubt ends, and its button then
        // rests on outdated words.
        if (!readsOn) tap("OK");
        advance(60);
        EXPECT_EQ(heard, choice ? "Your deposit of $50.00 has arrived." : "");
        EXPECT_EQ(sent("NuveiGetURL"), pages);
        tap(readsOn ? "DO IT AGAIN ANYWAY" : "Deposit Funds");
        advance(3);
        const bool isAnswered = readsOn && choice;  // they have just heard what they wanted to know
        // In three of the four cases a new page opens. Where the player has paid and read on, the
        // arrival was announced meanwhile, so even the button for doing it again must not open
        // one.
        EXPECT_EQ(sent("NuveiGetURL"), pages + (isAnswered ? 0 : 1)) << outline();
        close();
    }
}

TEST_F(DepositTest, WhoPaysAfterTheyHaveLeftThePageHearsOfItAllTheSame) {
    switchOn({"release_nuvei_deposits"});
    browser->choice = Choice::agree;
    // The payment is made long after DONE, so leaving the page must not end the watch over it. At
    // first there is nothing to tell.
    browser->after = 30;
    openFunds();
    choose("Add Credit Card");
    advance(3);
    tap("DONE");
    advance(1);
    EXPECT_EQ(heard, "");
    close();
    advance(60);
    EXPECT_EQ(heard, "Your deposit of $50.00 has arrived.");
}

TEST_F(DepositTest, NoPageOpensForAFeeThatTheScreenDoesNotShow) {
    switchOn({"release_nuvei_deposits"});
    openFunds();
    tap("Change");
    advance(1);
    tap("Add Credit Card");
    advance(1);
    // The fee changes under the player's finger and reaches the screen, so the touch no longer
    // counts.
    tapDuring("CONTINUE", [this] {
        world.backend.configure("NUVEI_CC_DEPOSIT_FEE_FIXED", "4");
        advance(1);
    });
    EXPECT_EQ(sent("NuveiGetURL"), 0u);
    // This time the change can't reach the screen, so the comparison with the server has to find
    // it and say so.
    world.backend.muteWebSockets();
    world.backend.configure("NUVEI_CC_DEPOSIT_FEE_FIXED", "5");
    advance(1);
    tap("CONTINUE");
    advance(3);
    EXPECT_EQ(heard, "The fee has changed meanwhile. Please look again.");
    EXPECT_EQ(sent("NuveiGetURL"), 0u);
}

TEST_F(DepositTest, NoPageOpensForAFeeThatHasComeWhileTheyConfirmed) {
    switchOn({"release_nuvei_deposits"});
    openFunds();
    tap("Change");
    advance(1);
    tap("Add Credit Card");
    advance(1);
    // This holds the page up after the first checks, and the fee changes meanwhile. It therefore
    // has to be compared again right before the page is requested.
    slowTheOwner();
    tap("CONTINUE");
    advance(10);
    world.backend.configure("NUVEI_CC_DEPOSIT_FEE_FIXED", "5");
    advance(30);
    EXPECT_EQ(heard, "The fee has changed meanwhile. Please look again.");
    EXPECT_EQ(sent("NuveiGetURL"), 0u);
}

// Another window has a page of its own.
TEST_F(DepositTest, APageTellsOfItsOwnPaymentOnly) {
    switchOn({"release_nuvei_deposits", "release_nuvei_withdrawals"});
    browser->choice = std::nullopt;
    openFunds();
    choose("Add Credit Card");
    // The deposit's window is set aside and not closed, so that its page stays open while the next
    // screen gets a window of its own.
    auto window = std::move(scene);

    browser->choice = Choice::agree;
    show(Screen::withdrawalFunds().view);
    advance(5);
    tap("Instant Bank Transfer");
    advance(1);
    tap("Withdraw $10");
    advance(3);
    // Back to the deposit, whose page is unpaid. The withdrawal that has just gone through must
    // not be taken for its payment.
    std::swap(scene, window);
    tap("DONE");
    advance(1);
    EXPECT_EQ(heard, "") << "nobody has paid anything in";
}

// --- The bonus, and who may deposit ---

TEST_F(DepositTest, TheBonusGoesWhenItIsUsedUp) {
    openFundsWithBonus();
    const std::string offer = "We'll match 50% of your deposit, up to $10!";
    EXPECT_TRUE(shows(offer)) << outline();
    tap("$20");
    tap("Deposit Funds");
    advance(5);
    EXPECT_FALSE(shows(offer));
    // 20 at first, 20 deposited and 50% of that as a bonus, which uses up ann's 10.
    EXPECT_EQ(user->userBalance(), Decimal(50));
}

TEST_F(DepositTest, ABonusThatHasJustBeenUsedIsOfferedNoMore) {
    openFundsWithBonus();
    ASSERT_TRUE(shows("We'll match")) << outline();
    world.backend.disturb("CreateCardDeposit", {.delay = 5});
    tap("Deposit Funds");
    advance(2);
    // The deposit is already on its way when questions about the bonus begin to fail. The app
    // can't learn from the server that the bonus is spent, so it has to withdraw the offer on
    // account of the deposit.
    world.backend.disturb("UserDepositBonus", {.status = 503, .times = 99});
    advance(10);
    EXPECT_EQ(heard, "Funds deposit successful");
    EXPECT_FALSE(shows("We'll match")) << outline();
}

TEST_F(DepositTest, NobodyDepositsForABonusThatIsGone) {
    openFundsWithBonus();
    const std::string offer = "We'll match 50% of your deposit, up to $10!";
    EXPECT_TRUE(shows(offer)) << outline();
    // If the bonus can't be confirmed, nothing is deposited, as the player may be paying because
    // of it.
    world.backend.disturb("UserDepositBonus", {.status = 503, .times = 99});
    tap("Deposit Funds");
    advance(5);
    EXPECT_EQ(heard, "Hey! We're having some issues right now, please try back soon.");
    EXPECT_TRUE(shows(offer)) << "nobody knows that it has changed" << outline();
    world.backend.disturb("UserDepositBonus", {});
    // The change isn't published, so the check on the next tap has to discover it.
    ann.depositBonus = 0;  // on another device
    tap("Deposit Funds");
    advance(5);
    EXPECT_EQ(heard, "The bonus has changed meanwhile. Please look again.");
    EXPECT_FALSE(shows(offer));
    EXPECT_EQ(ann.balance, Decimal(20));
    tap("Deposit Funds");
    advance(5);
    // The offer is gone from the screen, so this tap agrees to a deposit without it: 20 + 50.
    EXPECT_EQ(ann.balance, Decimal(70));
}

TEST_F(DepositTest, WhoeverIsNotKnownYetCanLeave) {
    // Signed out first, so that the app has to ask who ann is when she returns, and gets no
    // answer.
    finished(auth()->signOut());
    world.backend.disturb("PreloadGetUser", {.status = 503, .times = 1000});
    signIn(ann);
    show(ShortOfMoney{});
    advance(5);
    EXPECT_FALSE(shows("ADD FUNDS")) << outline();
    // Without a known player there is no form and so no button of its own to leave by; the cover
    // has to offer one.
    tap("Close");
    advance(2);
    EXPECT_FALSE(shows("Close")) << outline();
}

TEST_F(DepositTest, WhoIsNotVerifiedProvesTheirIdentityFirst) {
    ann.accountStatus = "AGE_ASSURED_VERIFIED";
    // The status was changed on the server, so the app has to fetch it before the screen opens.
    user->refresh();
    advance(2);
    openFunds();
    EXPECT_TRUE(shows("VERIFICATION")) << outline();
    EXPECT_FALSE(shows("ADD FUNDS"));
    EXPECT_EQ(outline().find("AnimatedLoadingIcon"), std::string::npos) << "Nothing loads behind the form.";
}

}  // namespace

}  // namespace corvane
