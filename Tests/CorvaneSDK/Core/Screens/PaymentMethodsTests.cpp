/*
 * Walks a signed-in player through adding a card or a bank account and paying with it, on the real
 * screens but against a simulated backend. Taps and typing drive the screen, and advance lets the
 * seconds pass in which answers arrive. Results are then checked twice, in the outline of what is
 * shown and in the player's record on the backend. Several tests first disturb a named backend
 * call, so that its answer is late, fails or is lost.
 */
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Screens/Funds/PaymentMethods/AddCreditCardView.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Tests/Support/AccountWithPassword.hpp"
#include "Tests/Support/PayingScreenTest.hpp"

namespace corvane {

namespace {

using Choice = standin::PaymentPages::Choice;

// ann refers to the backend's own record, so a test can change it and also read what the app's
// requests have changed. Her default initializer runs before the constructor's body, which is why
// she can be signed in there.
struct PaymentMethodsTest : PayingScreenTest {
    PaymentMethodsTest() {
        signIn(ann);
        advance(5);
    }

    // The last one to confirm counts no more.
    void openFundsAnew() {
        openFunds();
        tap("ADD PAYMENT OPTION");
        advance(10);
    }
    void openFunds() {
        show(Screen::addFunds().view);
        advance(5);
    }
    // Ends on the tap on CONTINUE and lets no time pass after it, so the caller decides what
    // happens to the answer. A disturbance of InsertCreditCard itself must be set before this is
    // called.
    void typeACard() {
        world.backend.openCardGateway();
        ann.privateProfile = {{"first_name", "Ann"},     {"last_name", "Lee"}, {"address", "1 Main St"},
                              {"address_cont", "Apt 2"}, {"city", "Chicago"},  {"state", "IL"},
                              {"zip", "60613"}};
        // The profile was written straight into the backend's record after the sign-in, so the app
        // has to read it again before "Use my account address" has anything to fill in.
        container().resolve<UserService>()->refresh();
        openFunds();
        tap("ADD PAYMENT OPTION");
        advance(1);
        tap("Add Credit/Debit card");
        advance(1);
        EXPECT_TRUE(is("disabled", "CONTINUE"));
        enter("Card Number", "4111 1111 1111 1111");
        // The digits must not be readable in the outline while they are being typed.
        EXPECT_EQ(outline().find("4111"), std::string::npos);
        tap("Exp Month/Year");
        advance(1);
        drag("corvane_date_picker_year", {0, -80});
        tap("DONE");
        advance(1);
        // type writes to whatever has the focus, while enter names its field. This line therefore
        // also depends on the focus having moved on after DONE.
        type("9876");  // the code comes next
        tap("Use my account address");
        advance(1);
        tap("CONTINUE");
    }

    standin::Player& ann = world.backend.add({.username = "ann",
                                              .phoneNumber = "+15551234567",
                                              .balance = 20,
                                              .creditCards = {standin::storedCard("card", "4242")},
                                              .bankAccounts = {standin::linkedAccount("My bank", "6789")}});
};

// Nothing is tapped to pick the new card: it has to become the default by itself, and the stored
// one has to lose that mark. The balance goes from 20 to 70, so 50 is deposited.
TEST_F(PaymentMethodsTest, ANewCardIsReadByTheGatewayAloneAndPaysNext) {
    typeACard();
    advance(3);
    ASSERT_EQ(ann.creditCards.size(), 2u) << outline();
    EXPECT_EQ(ann.creditCards[1]["last4"].text(), "1111");
    EXPECT_EQ(ann.creditCards[1]["address_cont"].text(), "Apt 2");
    EXPECT_TRUE(shows("Visa - 1111")) << outline();
    EXPECT_EQ(ann.creditCards[0]["default_card"], JSON(false));
    tap("Deposit Funds");
    advance(3);
    EXPECT_EQ(ann.balance, Decimal(70));
}

// With the sockets muted, the new card can only be learnt from the list, which takes 5 seconds.
// After 3 seconds the deposit button must still be hidden; after 8 the card is there and pays.
TEST_F(PaymentMethodsTest, ANewCardPaysAlsoBeforeThereIsNewsOfIt) {
    typeACard();
    world.backend.muteWebSockets();
    world.backend.disturb("PreloadGetCreditCards", {.delay = 5});
    advance(3);
    EXPECT_FALSE(shows("Deposit Funds")) << "the former card would pay";
    advance(5);
    EXPECT_TRUE(shows("Visa - 1111")) << outline();
    tap("Deposit Funds");
    advance(3);
    EXPECT_EQ(ann.balance, Decimal(70)) << outline();
}

// Only the backend knows what a card pays with.
TEST_F(PaymentMethodsTest, ANewCardThatCannotBeReadYetPaysAsSoonAsTheListHasBroughtIt) {
    typeACard();
    world.backend.muteWebSockets();
    // 99 failures outlast the test's first half, so the list stays unread until the disturbance is
    // replaced by an empty one further down.
    world.backend.disturb("PreloadGetCreditCards", {.status = 503, .times = 99});
    advance(3);
    // Without the list the card goes by this plainer name; the tests above see "Visa - 1111" once
    // the list has been read.
    EXPECT_TRUE(shows("Card Ending In - 1111")) << outline();
    tap("Deposit Funds");
    advance(1);
    EXPECT_TRUE(shows("Your card isn't ready yet. Please try again in a moment.")) << outline();
    // The refusal has to come before a deposit is requested, not as the backend's answer to one.
    EXPECT_TRUE(world.backend.callsOf("CreateCardDeposit").empty());
    world.backend.disturb("PreloadGetCreditCards", {});
    world.backend.cutWebSockets();
    advance(10);
    tap("Deposit Funds");
    advance(3);
    EXPECT_EQ(ann.balance, Decimal(70)) << outline();
}

// The first tap finds no address and must not be remembered: when the profile arrives later, the
// form stays as it is until the player taps again.
TEST_F(PaymentMethodsTest, WhoSignsInByEMailHasAnAddressTooAsSoonAsItIsKnown) {
    auto& bob = world.backend.add({.username = "bob", .email = "bob@example.org"});
    finished(auth()->signOut());
    finished(auth()->signInWithEmailPassword(bob.email, world.identity.phoneCode));
    advance(5);
    show(AddCreditCardView{}.environment(make<NavigationStack>()));
    tap("useMyAccountAddress");
    bob.privateProfile = {{"first_name", "Bob"}, {"last_name", "Lee"}, {"address", "1 Main St"},
                          {"city", "Chicago"},   {"state", "IL"},      {"zip", "60613"}};
    world.backend.publish();
    advance(2);
    EXPECT_FALSE(shows("1 Main St")) << "there was nothing to choose yet";
    tap("useMyAccountAddress");
    EXPECT_TRUE(shows("1 Main St")) << outline();
}

// The test keeps the view model to read the address from it. The text is typed without tapping a
// field, so it lands in the address only if NEXT has moved the focus there.
TEST_F(PaymentMethodsTest, TheKeyboardLeadsFromTheNameToTheAddress) {
    auto card = make<AddCreditCardViewModel>();
    show(AddCreditCardView{.viewModel = card}.environment(make<NavigationStack>()));
    tap("Last Name");
    tap("NEXT");
    advance(1);
    type("1 Main St");
    EXPECT_EQ(card->address(), "1 Main St");
    EXPECT_FALSE(shows("NEXT")) << "the suggestions take over";
}

// The insert takes 5 seconds, and the swipe from the left edge comes after 1. Leaving must not
// work until the answer is in; then the screen closes by itself.
TEST_F(PaymentMethodsTest, ACardThatIsOnItsWayKeepsItsScreen) {
    world.backend.disturb("InsertCreditCard", {.delay = 5});
    typeACard();
    advance(1);
    drag(Point{5, 400}, {200, 0});
    advance(1);
    EXPECT_TRUE(shows("Card Number")) << outline();
    advance(10);
    EXPECT_EQ(ann.creditCards.size(), 2u);
    EXPECT_FALSE(shows("Card Number")) << outline();
}

// A cut call is carried out and only its answer is lost: the backend has two cards although the
// app can't know it. The message therefore sends the player to look first, as a blind second try
// could add the card again.
TEST_F(PaymentMethodsTest, NobodyAddsACardTwiceBecauseTheAnswerWasLost) {
    world.backend.disturb("InsertCreditCard", {.cut = true});
    typeACard();
    advance(5);
    EXPECT_TRUE(
        shows("We don't know yet whether this was added. Please look at your payment methods before "
              "you try again."))
        << outline();
    EXPECT_EQ(ann.creditCards.size(), 2u);
}

// Goes through the ways a bank page can end, one after the other on the same screen: cancelled,
// declined, not opened at all, agreed. Only the last may add an account, hence two at the end.
TEST_F(PaymentMethodsTest, ALinkedBankAccountPaysNext) {
    openFunds();
    tap("ADD PAYMENT OPTION");
    advance(1);
    browser->choice = Choice::cancel;
    tap("Add Bank Account");
    advance(3);
    EXPECT_TRUE(shows("Add Payment Method")) << "there are other ways" << outline();
    browser->choice = Choice::decline;
    tap("Add Bank Account");
    advance(3);
    EXPECT_TRUE(shows("Your bank account couldn't be linked. Please try again.")) << outline();
    browser->choice = std::nullopt;
    tap("OPEN THE PAGE AGAIN");
    advance(1);
    // No choice is set for this round; the failure comes from this notification instead.
    notificationCentre().post(Notification::browserDidFail);
    advance(1);
    EXPECT_TRUE(shows("Nothing on this device opens web pages.")) << outline();
    browser->choice = Choice::agree;
    tap("OPEN THE PAGE AGAIN");
    advance(5);
    EXPECT_TRUE(shows("First Bank")) << outline();
    EXPECT_EQ(ann.bankAccounts.size(), 2u);
}

TEST_F(PaymentMethodsTest, OnlyTheDevicesOwnerAddsAWayToPay) {
    struct Thief : standin::WillingOwner {
        Async<bool> evaluate(AuthenticationPolicy, std::string) override { co_return false; }
    };
    openFundsAnew();
    // The screen is already open when Thief takes over, so the refusals below show that the
    // owner's confirmation is looked up no earlier than the tap.
    container().add<AuthenticationContext>(Scope::shared, [] { return make<Thief>(); });
    for (const char* way : {"Add Credit/Debit card", "Add Bank Account"}) {
        tap(way);
        advance(1);
        EXPECT_TRUE(shows("Your password wasn't confirmed. Please try again.")) << outline();
        tap("OK");
        advance(1);
        EXPECT_TRUE(shows("Add Payment Method")) << way << outline();
    }
    EXPECT_EQ(browser->opened.size(), 0u);
}

// "Secret" differs from the password in its capital letter alone and must be refused. The right
// one is then typed without tapping the field again, so the focus has to survive the refusal.
TEST_F(PaymentMethodsTest, ThePasswordOfTheComputerIsItsPasscode) {
    openFundsAnew();
    AccountWithPassword::signIn("secret");
    tap("Add Credit/Debit card");
    advance(1);
    type("Secret");
    EXPECT_EQ(outline().find("Secret"), std::string::npos);
    tap("CONFIRM");
    advance(1);
    EXPECT_TRUE(shows("That wasn't the password. Please try again.")) << outline();
    type("secret");
    tap("CONFIRM");
    advance(1);
    EXPECT_TRUE(shows("Card Number")) << outline();

    // Starts over so that the confirmation just given no longer counts; otherwise no question
    // would appear and there would be no CANCEL to tap.
    close();
    openFundsAnew();
    tap("Add Credit/Debit card");
    advance(1);
    tap("CANCEL");
    advance(1);
    EXPECT_TRUE(shows("Your password wasn't confirmed. Please try again.")) << outline();
}

// ann ends up with four cards, of which EXPIRED and INVALID are to be deleted while UNDER_REVIEW
// stays. That makes two calls; the first removes a card and the second doesn't, which leaves
// three.
TEST_F(PaymentMethodsTest, OnlyCardsThatAreKnownToBeBadAreRemovedAndOnce) {
    for (const char* status : {"EXPIRED", "UNDER_REVIEW", "INVALID"}) {
        ann.creditCards.push_back(standin::storedCard(status, std::string(status).substr(0, 4)));
        ann.creditCards.back()["status"] = status;
    }
    // std::exchange yields false on the first call and true from then on, so one handler can
    // answer both ways.
    world.backend.on({"DeleteCreditCard"}, [&, done = false](const standin::Call& call) mutable {
        // The first is gone; the second can't be deleted.
        if (std::exchange(done, true)) return JSON::object({});
        std::erase_if(ann.creditCards, [&](auto& card) { return card["id"] == call["id"]; });
        return JSON::object({{"delete_credit_cards_by_pk", JSON::object({{"id", call["id"]}})}});
    });
    openFunds();
    advance(5);
    EXPECT_TRUE(shows("cards removed")) << outline();
    EXPECT_NE(outline().find("*EXPI - Your card has expired"), std::string::npos);
    // A card whose deletion didn't succeed must not be reported as removed.
    EXPECT_EQ(outline().find("*INVA"), std::string::npos);
    // The news brings the undeletable card to the app again, and a minute passes; the count of two
    // calls shows that it isn't tried a second time.
    world.backend.publish();
    advance(60);
    EXPECT_EQ(world.backend.callsOf("DeleteCreditCard").size(), 2u);
    EXPECT_EQ(ann.creditCards.size(), 3u);
}

}  // namespace

}  // namespace corvane
