/*
 * Takes a player with $80 through the ways of withdrawing money and checks both what the screen
 * says and what the backend has booked. A way is chosen, its terms appear, and one tap agrees to
 * amount and fee together; only then may a request leave. Tests change fees, mute the live
 * connection, slow the owner's confirmation or cut off answers between those steps. Counting
 * requests alongside the balance tells a payment that was never sent from one that was sent twice.
 */
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Screens/Funds/MoneyNews.hpp"
#include "CorvaneSDK/Core/Screens/Funds/TransactionHistory/TransactionRows.hpp"
#include "CorvaneSDK/Core/Screens/Funds/WithdrawFunds/WithdrawalFundsViewModel.hpp"
#include "CorvaneSDK/Core/Services/ConvertToCreditService.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Tests/Support/PayingScreenTest.hpp"

namespace corvane {

namespace {

using Choice = standin::PaymentPages::Choice;

// Fees and private profile are in place before sign-in, so the first data the app loads already
// contains them. No fee is configured for bank transfers.
struct WithdrawalScreenTest : PayingScreenTest {
    WithdrawalScreenTest() {
        container().resolve<UserService>();
        ann.privateProfile = {{"first_name", "Ann"}, {"last_name", "Lee"}, {"address", "1 Main St"},
                              {"city", "Chicago"},   {"state", "IL"},      {"zip", "60613"}};
        world.backend.configure("PAYPAL_WITHDRAWAL_FEE_FIXED", "1.5");
        world.backend.configure("CHECK_WITHDRAWAL_FEE_FIXED", "2.99");
        signIn(ann);
        advance(5);
    }

    void openFunds() {
        show(Screen::withdrawalFunds().view);
        advance(5);
    }
    void choose(const std::string& method) {
        tap(method);
        advance(1);
    }
    // Counts what has reached the backend, which the screen's own messages can't prove.
    std::size_t sent(const std::string& operation) { return world.backend.callsOf(operation).size(); }

    // This label contains the fee of 1.5 set above. Once a test changes that fee the text no
    // longer exists, which is why such tests tap "PaypalBanner" instead.
    const std::string payPal = "$1.50 Flat Fee | Instant Transfer!";
    standin::Player& ann =
        world.backend.add({.username = "ann", .phoneNumber = "+15551234567", .balance = 80});
};

// The fee comes out of the amount, not on top of it: of 25.50 the player receives 25.50 - 1.50 =
// 24, and the wallet drops from 80 to 54.50.
TEST_F(WithdrawalScreenTest, WhatWasAgreedToLeavesTheWalletOnceAndIsToldToTheCent) {
    openFunds();
    EXPECT_TRUE(shows("$80.00")) << outline();
    enter("$10", "25.5");
    choose(payPal);
    EXPECT_TRUE(
        shows("I understand that PayPal transfers will complete momentarily and there is a $1.50 "
              "processing fee."))
        << outline();
    // An impatient player taps for as long as the button is there. However many taps land, a
    // single request may result.
    for (int i = 0; i < 3; i++)
        if (shows("Withdraw $25.50")) tap("Withdraw $25.50");
    advance(3);
    EXPECT_TRUE(shows("WITHDRAWAL COMPLETE")) << outline();
    EXPECT_TRUE(
        shows("Your $24 withdrawal has been completed\n\nYour balance and transaction history have "
              "been updated."))
        << outline();
    EXPECT_EQ(sent("PayPalWithdraw"), 1u);
    EXPECT_EQ(ann.balance, 54.5_decimal);
    tap("Transaction history");
    advance(2);
    EXPECT_TRUE(shows("Withdrawal\nPaypal")) << outline();
    tap("Close");
    advance(1);
    EXPECT_TRUE(shows("WITHDRAW FUNDS")) << outline();
}

// Choosing a way fixes the amount. The later 30 must not count: 80 - 20 leaves 60, whereas 80 - 30
// would leave 50.
TEST_F(WithdrawalScreenTest, TheAmountIsTheOneThatWasAgreedTo) {
    const auto model = make<WithdrawalFundsViewModel>();
    advance(5);
    model->amount = 20;
    model->choose(PayPalWithdrawal{});
    model->amount = 30;
    model->withdraw();
    advance(5);
    EXPECT_EQ(ann.balance, Decimal(60)) << model->errorText().value_or("");
}

TEST_F(WithdrawalScreenTest, NobodyPaysAFeeToWhichTheyHaveNotAgreed) {
    switchOn({"release_nuvei_withdrawals"});
    // The label the way was chosen under is outdated by the new fee. In the first case the app is
    // told of the change; in the silent ones it can learn of it only by asking when the player
    // withdraws. Every case must end with the new fee on display and no request for money or a
    // payment page.
    const struct {
        const char* method;
        const char* fee;
        const char* amount;
        bool isSilent;
        const char *told, *refusal;
    } cases[] = {
        {"PaypalBanner", "PAYPAL_WITHDRAWAL_FEE_FIXED", "3", false, "$3.00 Flat Fee | Instant Transfer!",
         "The terms have changed meanwhile. Please look again."},
        {"PaypalBanner", "PAYPAL_WITHDRAWAL_FEE_FIXED", "4", true, "$4.00 Flat Fee | Instant Transfer!",
         "The terms have changed meanwhile. Please look again."},
        {"Instant Bank Transfer", "ACH_WITHDRAWAL_FEE_FIXED", "5", true, "$5.00 Fee | Instant Transfer!",
         "The fee has changed meanwhile. Please look again."},
    };
    for (const auto& [method, fee, amount, isSilent, told, refusal] : cases) {
        SCOPED_TRACE(told);
        openFunds();
        choose(method);
        if (isSilent) world.backend.muteWebSockets();
        world.backend.configure(fee, amount);
        advance(2);
        tap("Withdraw $10");
        advance(3);
        EXPECT_TRUE(shows(refusal)) << outline();
        EXPECT_TRUE(shows(told)) << outline();
        // Added up so that neither way of paying can slip through in any round.
        EXPECT_EQ(sent("PayPalWithdraw") + sent("NuveiGetURL"), 0u);
        close();
    }
}

// The refusal must come within a second, while the slowed owner would still be confirming. So the
// terms are compared before the owner is asked, and not merely afterwards.
TEST_F(WithdrawalScreenTest, NobodyConfirmsTermsThatHaveChangedAlready) {
    openFunds();
    slowTheOwner();
    choose(payPal);
    world.backend.muteWebSockets();  // nobody has told
    world.backend.configure("PAYPAL_WITHDRAWAL_FEE_FIXED", "5");
    advance(2);
    tap("Withdraw $10");
    advance(1);
    EXPECT_TRUE(shows("The terms have changed meanwhile. Please look again.")) << outline();
}

// The counterpart of the test above: the terms are right when confirmation begins and change 10
// seconds into it. They must be compared again once it is over, before anything is sent.
TEST_F(WithdrawalScreenTest, NobodyPaysAFeeThatHasComeWhileTheyConfirmed) {
    switchOn({"release_nuvei_withdrawals"});
    openFunds();
    slowTheOwner();
    const struct {
        const char *method, *fee, *told;
    } cases[] = {{"PaypalBanner", "PAYPAL_WITHDRAWAL_FEE_FIXED", "The terms have changed"},
                 {"Instant Bank Transfer", "ACH_WITHDRAWAL_FEE_FIXED", "The fee has changed"}};
    for (const auto& [method, fee, told] : cases) {
        choose(method);
        tap("Withdraw $10");
        advance(10);
        world.backend.configure(fee, "5");
        advance(30);
        // The conversion to std::string is needed because two plain character pointers can't be
        // joined with +.
        EXPECT_TRUE(shows(told + std::string(" meanwhile. Please look again."))) << outline();
    }
    EXPECT_EQ(ann.balance, Decimal(80));
    EXPECT_EQ(sent("NuveiGetURL"), 0u);
}

TEST_F(WithdrawalScreenTest, ADoubleClickAgreesToNothingAndWithdrawsOnce) {
    openFunds();
    // The second click may land on whatever has appeared in place of the first. It must not count
    // as agreement to terms nobody has read.
    doubleClick("PaypalBanner");
    advance(2);
    EXPECT_EQ(sent("PayPalWithdraw"), 0u);
    doubleClick("Withdraw $10");
    advance(3);
    // 80 - 10 = 70; a second withdrawal would have left 60.
    EXPECT_EQ(ann.balance, Decimal(70));
    EXPECT_TRUE(shows("WITHDRAWAL COMPLETE")) << outline();
}

// The connection is cut after the backend has done its work, so the app can't know the result. It
// must say so and leave it there: a repeat would pay twice.
TEST_F(WithdrawalScreenTest, ALostAnswerIsNeitherSuccessNorFailureAndNothingIsSentAgain) {
    world.backend.disturb("PayPalWithdraw", {.cut = true});
    openFunds();
    choose(payPal);
    tap("Withdraw $10");
    advance(5);
    EXPECT_TRUE(shows("WITHDRAWAL NOT CONFIRMED YET")) << outline();
    // Two minutes give any automatic retry time to show itself.
    advance(120);
    EXPECT_EQ(sent("PayPalWithdraw"), 1u);
    EXPECT_EQ(ann.balance, Decimal(70)) << "it had gone through";
}

// The window closes 2 seconds after the tap, while the answer takes 5, so the outcome can reach
// the player only as a message outside the screen.
TEST_F(WithdrawalScreenTest, WhoClosesTheWindowHearsWhatBecomesOfTheirMoneyAllTheSame) {
    // Both this object and the subscription below are kept in variables so that they last for the
    // whole test.
    const auto news = container().resolve<MoneyNews>();
    std::string heard;
    const auto hearing = container().resolve<CorvaneSnackBarManager>()->configuration.publisher().sink(
        [&](const auto& message) { heard = message.message; });
    world.backend.bankTakes = 1000;
    const struct {
        std::vector<std::string> way;
        const char* request;
        standin::Disturbance disturbance;
        const char* told;
    } cases[] = {
        {{payPal}, "PayPalWithdraw", {.delay = 5}, "Your withdrawal of $10.00 has gone through."},
        {{payPal},
         "PayPalWithdraw",
         {.delay = 5, .refusal = JSON::object({{"errors", JSON::array({})}})},
         "Your withdrawal of $10.00 hasn't gone through."},
        {{"Other Options", "Physical Check"},
         "CreateCheckWithdrawal",
         {.delay = 5},
         "Your withdrawal of $10.00 is on its way."},
    };
    for (const auto& [way, request, disturbance, told] : cases) {
        // Cleared in each round, or the message of the round before could be taken for the new
        // one.
        heard.clear();
        openFunds();
        for (const auto& step : way) choose(step);
        world.backend.disturb(request, disturbance);
        tap("Withdraw $10");
        advance(2);
        close();
        advance(500);
        EXPECT_EQ(heard, told);
    }
    // The refused withdrawal costs nothing, so two of the three count: 80 - 10 - 10 = 60.
    EXPECT_EQ(ann.balance, Decimal(60));
}

// An amount is refused below the minimum of 10 and above the balance of 80, and also when the fee
// leaves nothing of it. In these cases the terms stay hidden, so there is nothing to agree to.
TEST_F(WithdrawalScreenTest, RefusalsAreToldAsTheyAre) {
    openFunds();
    enter("$10", "5");
    choose(payPal);
    EXPECT_TRUE(shows("Please enter an amount between $10.00 and $80.00")) << outline();
    EXPECT_FALSE(shows("TERMS"));
    enter("$10", "10");
    EXPECT_FALSE(shows("Please enter an amount")) << outline();
    // A fee equal to the amount is the limit case: 10 - 10 leaves nothing to mail.
    world.backend.configure("CHECK_WITHDRAWAL_FEE_FIXED", "10");
    advance(2);
    choose("Other Options");
    choose("Physical Check");
    advance(1);
    EXPECT_TRUE(shows("The processing fee of $10.00 would use up the whole amount")) << outline();
    EXPECT_FALSE(shows("TERMS"));
    // An answer that reports no error but confirms nothing must be treated as a failure, and the
    // balance stays at 80.
    world.backend.on({"PayPalWithdraw"}, [](const standin::Call&) { return JSON::object({}); });
    choose(payPal);
    tap("Withdraw $10");
    advance(3);
    EXPECT_TRUE(shows("UNABLE TO WITHDRAW")) << outline();
    EXPECT_NE(outline().find("PayPal didn't take the money."), std::string::npos);
    tap("Contact support");
    advance(1);
    EXPECT_TRUE(shows("Contact Us")) << outline();
    tap("Close");
    advance(1);
    // Closing the support form leads back to the withdrawal form, not to the failure message.
    EXPECT_TRUE(shows("WITHDRAW FUNDS")) << "they may try again" << outline();
    EXPECT_FALSE(shows("UNABLE TO WITHDRAW"));
    EXPECT_EQ(ann.balance, Decimal(80));
}

TEST_F(WithdrawalScreenTest, ABankAccountIsTypedAndPaid) {
    openFunds();
    choose("Other Options");
    EXPECT_TRUE(shows("$2.99 Fee | 5-7 biz days")) << outline();
    choose("ACH Deposit");
    enter("Account Number", "7654321");
    // Fields are found by the text they currently show, so the last step names the routing number
    // typed in the first. Each entry removes one problem and reveals the next: unequal account
    // numbers, then a routing number with 8 digits instead of 9, then the missing consent. That
    // order is part of what is tested.
    const struct {
        const char* field;
        const char* text;
        const char* problem;
    } steps[] = {
        {"Routing Number", "12345678", "account number does not match repeat account number"},
        {"Confirm Account Number", "7654321", "routing number is not valid"},
        {"12345678", "021000021", "please accept our terms of service below"},
    };
    for (const auto& [field, typed, problem] : steps) {
        enter(field, typed);
        tap("CONTINUE");
        advance(1);
        EXPECT_TRUE(shows(problem)) << outline();
    }
    // The full account number must not be readable anywhere on the screen, although it has been
    // typed twice.
    EXPECT_EQ(outline().find("7654321"), std::string::npos);
    tap("Savings");
    tap("ACH authorization");
    tap("CONTINUE");
    advance(2);
    EXPECT_TRUE(
        shows("I understand that bank transfers may take 3-5 business days to complete and there is a "
              "$0.00 processing fee."))
        << outline();
    // Only the last four digits of 7654321 are shown, enough for the player to recognise the
    // account.
    EXPECT_TRUE(shows("***4321")) << "into this account" << outline();
    tap("Withdraw $10");
    advance(3);
    EXPECT_TRUE(shows("WITHDRAWAL PENDING")) << outline();
    EXPECT_EQ(ann.balance, Decimal(70));
}

TEST_F(WithdrawalScreenTest, NoCheckIsMailedToNowhere) {
    ann.privateProfile["address"] = "";
    // The profile was loaded at sign-in, so the emptied address has to be published before the
    // screen opens.
    world.backend.publish();
    openFunds();
    choose("Other Options");
    choose("Physical Check");
    EXPECT_TRUE(
        shows("We don't know where to mail a check to. Please contact support, or choose another way."))
        << outline();
    EXPECT_FALSE(shows("TERMS"));
}

TEST_F(WithdrawalScreenTest, ACheckGoesWhereThePlayerLives) {
    openFunds();
    choose("Other Options");
    choose("Physical Check");
    advance(1);
    // The address is put together from six separate profile entries, as it would stand on an
    // envelope.
    EXPECT_TRUE(shows("Ann Lee\n1 Main St\nChicago, IL 60613")) << outline();
    tap("Withdraw $10");
    advance(3);
    EXPECT_EQ(sent("CreateCheckWithdrawal"), 1u);
}

// No choice means that the player leaves the page without deciding, which brings back the form
// without any verdict. Agreement ends as pending rather than complete. The three rounds share one
// screen, so each has to find its way back to the form.
TEST_F(WithdrawalScreenTest, TheProcessorsPageTellsWhatHasBecomeOfIt) {
    switchOn({"release_nuvei_withdrawals"});
    const struct {
        std::optional<Choice> choice;
        const char* told;
    } cases[] = {{Choice::decline, "UNABLE TO WITHDRAW"},
                 {std::nullopt, "WITHDRAW FUNDS"},
                 {Choice::agree, "WITHDRAWAL PENDING"}};
    openFunds();
    for (const auto& [choice, told] : cases) {
        browser->choice = choice;
        choose("Instant Bank Transfer");
        tap("Withdraw $10");
        advance(3);
        // Not every outcome has these buttons, so they are tapped only if present.
        if (shows("DONE")) tap("DONE");
        advance(2);
        EXPECT_TRUE(shows(told)) << outline();
        if (shows("Ok")) tap("Ok");
        advance(2);
    }
}

// The first withdrawal ends without a usable answer and may have gone through. Choosing another
// way could therefore pay twice, so the page is not even requested until the player insists.
TEST_F(WithdrawalScreenTest, WhoIsInDoubtIsAskedBeforeTheyRepeatItOnAPage) {
    switchOn({"release_nuvei_withdrawals"});
    world.backend.disturb("PayPalWithdraw", {.cut = true, .refusal = JSON::object({})});
    openFunds();
    choose(payPal);
    tap("Withdraw $10");
    advance(5);
    tap("Ok");
    advance(1);
    choose("Instant Bank Transfer");
    tap("Withdraw $10");
    advance(3);
    EXPECT_EQ(sent("NuveiGetURL"), 0u);
    tap("DO IT AGAIN ANYWAY");
    advance(3);
    EXPECT_EQ(sent("NuveiGetURL"), 1u);
}

// Here the lost answer leaves no doubt: without its address the page never opened, so no money can
// have moved. The message is therefore neither that of a failed nor of an unconfirmed withdrawal.
TEST_F(WithdrawalScreenTest, APageThatCannotBeOpenedHasMovedNothing) {
    switchOn({"release_nuvei_withdrawals"});
    world.backend.disturb("NuveiGetURL", {.cut = true});
    openFunds();
    choose("Instant Bank Transfer");
    tap("Withdraw $10");
    advance(3);
    EXPECT_TRUE(shows("There was an error, please try again later.")) << outline();
    EXPECT_FALSE(shows("UNABLE TO WITHDRAW") || shows("WITHDRAWAL NOT CONFIRMED YET"));
}

// Stands for an app that presents the withdrawal over its own content. The cover is open from the
// start, and closing it must uncover this text, not the withdrawal form.
struct Host : Component<Host> {
    View body(Context& context) const {
        auto isOpen = context.state(true);
        return text("Your profile").fullScreenCover(isOpen, [] { return Screen::withdrawalFunds().view; });
    }
};

TEST_F(WithdrawalScreenTest, NobodyIsPaidBeforeTheTaxOfficeKnowsThem) {
    world.backend.configure("REQUIRE_SSN_FOR_WITHDRAWAL", "true");
    advance(5);
    const auto open = [this] {
        close();
        show(Host{});
        advance(5);
        EXPECT_TRUE(shows("SSN VERIFICATION")) << outline();
    };
    open();
    // A swipe from the left edge, the usual gesture for going back. Neither it nor the button may
    // lead past the tax question to the form.
    drag(Point{10, 400}, {120, 0});
    advance(2);
    EXPECT_FALSE(shows("WITHDRAW FUNDS")) << outline();
    tap("Back");
    advance(2);
    EXPECT_FALSE(shows("WITHDRAW FUNDS")) << outline();

    // Opened anew because "Back" has closed the cover. This time the question is answered, and the
    // withdrawal goes ahead.
    open();
    enter("ssn", "123456789");
    tapAndWait("Date of Birth");
    tapAndWait("DONE");
    tap("Continue");
    advance(3);
    choose(payPal);
    tap("Withdraw $10");
    advance(3);
    EXPECT_TRUE(shows("WITHDRAWAL COMPLETE")) << outline();
    EXPECT_EQ(ann.balance, Decimal(70));
}

// The requirement appears after the terms were shown, with nobody telling the app. It turns up
// only when withdrawing, and must lead to the question instead of being reported as a failure.
TEST_F(WithdrawalScreenTest, TheTaxOfficeMayWantToKnowThemAtTheLastMoment) {
    openFunds();
    choose(payPal);
    world.backend.muteWebSockets();
    world.backend.configure("REQUIRE_SSN_FOR_WITHDRAWAL", "true");
    tap("Withdraw $10");
    advance(3);
    EXPECT_TRUE(shows("SSN VERIFICATION")) << outline();
    EXPECT_FALSE(shows("UNABLE TO WITHDRAW"));
}

// A partner that takes its time.
struct Arcade : ConvertToCreditProvider {
    // Gives 100 points for each dollar after 2 seconds: 10 becomes "1000 points", 20 becomes "2000
    // points". The delay leaves a gap in which an outdated offer could still be tapped.
    Async<CreditWithdrawal> withdrawMethod(Decimal amount) override {
        co_await sleepFor(2);
        co_return CreditWithdrawal{.id = standin::newId(),
                                   .title = "Arcade",
                                   .convertedAmount = amount * 100,
                                   .convertedDisplayAmount = (amount * 100).toString() + " points"};
    }
};

TEST_F(WithdrawalScreenTest, AnOfferIsGoodForItsOwnAmountOnly) {
    switchOn({"convert_to_credit"});
    container().resolve<ConvertToCreditService>()->provider = std::make_shared<Arcade>();
    openFunds();
    EXPECT_TRUE(shows("1000 points")) << outline();
    enter("$10", "20");
    // Checked before any time passes: the old offer must vanish with the new amount, not only when
    // the next one arrives.
    EXPECT_FALSE(shows("1000 points"));
    advance(5);
    choose("2000 points");
    doubleClick("Convert Funds");
    advance(3);
    EXPECT_TRUE(shows("Transaction Completed")) << outline();
    // 80 - 20 = 60, and one request in spite of the double click.
    EXPECT_EQ(ann.balance, Decimal(60));
    EXPECT_EQ(sent("CreateC2CWithdrawal"), 1u);
    // The backend must receive the text of the offer the player saw, not that of the earlier one
    // for 10.
    EXPECT_EQ(world.backend.callsOf("CreateC2CWithdrawal")[0]["convertedAmountDisplay"], "2000 points");
}

TEST_F(WithdrawalScreenTest, WhoCancelsReadsOfNoError) {
    switchOn({"convert_to_credit"});
    container().resolve<ConvertToCreditService>()->provider = std::make_shared<Arcade>();
    openFunds();
    // The owner has to be slow, or the confirmation would be over before "CANCEL" could be tapped.
    slowTheOwner();
    for (const auto& [way, agreement] :
         {std::pair(payPal.c_str(), "Withdraw $10"), std::pair("1000 points", "Convert Funds")}) {
        choose(way);
        tap(agreement);
        advance(2);
        tap("CANCEL");
        advance(1);
        EXPECT_TRUE(shows("The payment was cancelled.")) << outline();
        EXPECT_FALSE(shows("UNABLE TO WITHDRAW") || shows("An Error Occurred"));
    }
    EXPECT_EQ(ann.balance, Decimal(80));
}

// The screen is already open without an offer when the provider is set, and has to notice it
// without being reopened.
TEST_F(WithdrawalScreenTest, APartnerMayComeLaterThanTheScreen) {
    switchOn({"convert_to_credit"});
    openFunds();
    container().resolve<ConvertToCreditService>()->provider = std::make_shared<Arcade>();
    advance(5);
    EXPECT_TRUE(shows("1000 points")) << outline();
}

TEST_F(WithdrawalScreenTest, TheHistoryFindsWhatIsSearchedFor) {
    for (const auto& [type, method] : {std::pair("DEPOSIT", "CARD"), std::pair("CONTEST", "LOSS")})
        ann.transactions.push_back({{"id", standin::newId()},
                                    {"owner_id", ann.id},
                                    {"amount", 7},
                                    {"type", type},
                                    {"method", method},
                                    {"status", "COMPLETED"},
                                    {"created_at", Date::now().toISO8601()},
                                    {"updated_at", Date::now().toISO8601()}});
    show(NavigationStackView{.root = Screen::transactionHistory().view});
    advance(5);
    EXPECT_TRUE(shows("Deposit\nCard") && shows("Matchup\nLoss")) << outline();
    // Upper and lower case make no difference, and the search runs on the readable label. It takes
    // effect at once, without waiting for the backend.
    enter("Search Transactions", "dePos");
    EXPECT_TRUE(shows("Deposit\nCard") && !shows("Matchup\nLoss")) << outline();
    enter("dePos", "nothing like it");
    EXPECT_TRUE(shows("No Transactions")) << outline();
}

// Words joined by underscores are capitalised one by one and keep the underscores. CONTEST becomes
// Matchup even as part of a longer type, and CORVANE_BUCKS is replaced as a whole by Promo Funds.
// C2C keeps its capitals.
TEST(TransactionRowsTest, TheBackendsWordsAreWrittenForPeople) {
    const auto label = [](const char* type, std::optional<std::string> method) {
        CorvaneTransaction transaction{};
        transaction.type = type;
        transaction.method = std::move(method);
        return typeLabel(transaction);
    };
    EXPECT_EQ(label("CONTEST", "WIN"), "Matchup\nWin");
    EXPECT_EQ(label("CONTEST_REFUND", "WIN"), "Matchup_Refund\nWin");
    EXPECT_EQ(label("WITHDRAWAL", "C2C_WITHDRAWAL"), "Withdrawal\nC2C_Withdrawal");
    EXPECT_EQ(label("DEPOSIT", "CORVANE_BUCKS"), "Deposit\nPromo Funds");
    // Without a method the line break remains, with nothing after it.
    EXPECT_EQ(label("FREE_TO_PLAY_MATCHUP", std::nullopt), "Free_To_Play_Matchup\n");
}

}  // namespace

}  // namespace corvane
