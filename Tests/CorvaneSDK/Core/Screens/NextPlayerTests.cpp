/*
 * Hands the device from Ann to Bob at an awkward moment and checks that nothing of hers reaches
 * him: no birth date, payment message, password prompt, waiting news or location. Each test starts
 * something for Ann, moves the clock to where it is still open, ends her session and lets enough
 * time pass for the late result to arrive. The order matters, because a result that came before
 * she signed out would prove nothing.
 */
#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Screens/Root/CorvaneSDKRootView.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Device/Location.hpp"
#include "Tests/Support/AccountWithPassword.hpp"
#include "Tests/Support/PayingScreenTest.hpp"

namespace corvane {

namespace {

// Ann hands the device over while something of hers is still on its way.
struct NextPlayerTest : PayingScreenTest {
    // Nobody is signed in yet, so a test can still change Ann's record, the defaults or the
    // container before begin().
    NextPlayerTest() { user = container().resolve<UserService>(); }
    void begin() {
        signIn(ann);
        advance(5);
    }
    // Signing out is started as a task of its own and Bob follows without any waiting on the
    // clock. The ten seconds at the end outlast the three-second delays the tests set, so Ann's
    // answers arrive during his session.
    void handOver() {
        Task([this]() -> Async<> { co_await auth()->signOut(); });
        mainQueue().settle();
        close();
        signIn(bob);
        advance(10);
    }

    standin::Player& ann = world.backend.add({.username = "ann",
                                              .email = "ann@example.org",
                                              .phoneNumber = "+15551234567",
                                              .accountStatus = "UNVERIFIED",
                                              .balance = 20,
                                              .privateProfile = {{"state", "NY"}}});
    // Bob's record has no more than a name and a phone number, so a birth date found in his
    // session can't be his own.
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    std::shared_ptr<UserService> user;
};

TEST_F(NextPlayerTest, FindsNoBirthDateInTheirForms) {
    const struct {
        Screen screen;
        const char* operation;
        std::vector<std::pair<const char*, const char*>> entries;
    } forms[] = {
        {Screen::ssnForm({}), "SetUserTaxInformation", {{"ssn", "123456789"}}},
        {Screen::idVerification(CorvaneIDVerificationProcedure::fullKYCVerification),
         "UpdateUserAndVerifyUserIdComply",
         {{"Legal First Name", "Ann"},
          {"Legal Last Name", "Bell"},
          {"Street Address", "1 Main Street"},
          {"City", "New York"},
          {"Zip Code", "10451"},
          {"dateOfBirth", "06142001"},
          {"Email", "ann@example.org"}}},
    };
    // Each round begins with nobody signed in, which is why Bob signs out at the end of it.
    for (const auto& [screen, operation, entries] : forms) {
        SCOPED_TRACE(operation);
        begin();
        show(screen.view.environment(make<NavigationStack>()));
        advance(2);
        for (const auto& [field, text] : entries) enter(field, text);
        // Of the two forms only the tax form shows this field. Its date comes from a picker, while
        // the other form had it typed with the entries.
        if (shows("ssn")) {
            tapAndWait("Date of Birth");
            tapAndWait("DONE");
        }
        // The answer takes three seconds and the handover begins after one, so the request has
        // been sent but is still unanswered.
        world.backend.disturb(operation, {.delay = 3});
        tap("Continue");
        advance(1);
        EXPECT_EQ(world.backend.callsOf(operation).size(), 1u) << outline();
        handOver();
        EXPECT_EQ(CorvaneUser::dateOfBirth(), std::nullopt);
        finished(auth()->signOut());
    }
}

TEST_F(NextPlayerTest, HearsNothingOfAPaymentOnAPage) {
    ann.accountStatus = "VERIFIED";
    userDefaults().set("featureGates", JSON::object({{"release_nuvei_deposits", true}}));
    begin();
    std::string heard;
    // Keeps the text of the latest message, so an empty string at the end means that no text was
    // announced.
    const auto hearing = container().resolve<CorvaneSnackBarManager>()->configuration.publisher().sink(
        [&](const auto& message) { heard = message.message; });
    show(Screen::addFunds().view);
    advance(5);
    tap("Select Deposit Method");
    advance(1);
    browser->choice = standin::PaymentPages::Choice::agree;
    tap("Add Bank Account");
    tap("CONTINUE");
    // The payment can't be announced by push any more, and the list of transactions is delayed by
    // three seconds. One second after DONE the app therefore doesn't know the outcome yet when Ann
    // leaves.
    world.backend.muteWebSockets();
    advance(2);
    world.backend.disturb("PreloadGetTransactions", {.delay = 3});
    tap("DONE");
    advance(1);
    handOver();
    EXPECT_EQ(heard, "");
}

TEST_F(NextPlayerTest, IsNotAskedForAPasswordForTheLastOnesPayment) {
    ann.accountStatus = "VERIFIED";
    ann.creditCards = {standin::storedCard("card")};
    userDefaults().set("viewedWelcomeScreen", true);
    AccountWithPassword::signIn("secret");
    begin();
    show(CorvaneSDKRootView{.flow = {CorvaneFlow::addFunds}});
    advance(5);
    tap("Deposit Funds");
    advance(2);
    EXPECT_TRUE(shows("Password of this computer")) << outline();
    // Unlike handOver(), this leaves the root view open, so the prompt has to go because the
    // session ended and not because its screen was closed.
    finished(auth()->signOut());  // the session has ended
    signIn(bob);
    advance(5);
    EXPECT_FALSE(shows("Password of this computer")) << outline();
}

TEST_F(NextPlayerTest, ReadsNoNewsThatWaitedForTheLastOne) {
    begin();
    show(CorvaneSDKRootView{.flow = {CorvaneFlow::profile}});
    advance(5);
    const auto snackBars = container().resolve<CorvaneSnackBarManager>();
    std::string told;
    const auto host = snackBars->forHost.publisher().sink([&](const auto& message) { told = message; });
    // Two messages come at once, so one is on the screen while the other may still be waiting;
    // neither may be seen by Bob.
    for (const char* news : {"Paid in", "Paid out"})
        snackBars->show({.message = news, .screenToPresent = Screen{.view = text("Why")}});
    advance(1);
    EXPECT_TRUE(shows("Paid out")) << outline();
    finished(auth()->signOut());
    signIn(bob);
    advance(5);
    EXPECT_FALSE(shows("Paid out") || shows("Paid in")) << outline();
    close();
    // Checked after close(), so that news passed to the host for want of a screen would be noticed
    // too.
    EXPECT_EQ(told, "");
}

// Takes its time.
struct SlowMaps : MapService {
    // The answer takes three seconds. Ann signs out after one, so NY is found when she is already
    // gone and mustn't be stored as the last known state.
    Async<std::vector<Placemark>> reverseGeocode(Location) override {
        co_await sleepFor(3);
        co_return std::vector{
            Placemark{PostalAddress{.street = "", .city = "", .state = "NY", .postalCode = ""}}};
    }
    Async<std::vector<AddressSuggestion>> complete(std::string) override {
        co_return std::vector<AddressSuggestion>();
    }
    Async<std::vector<Placemark>> search(AddressSuggestion) override { co_return std::vector<Placemark>(); }
};

TEST_F(NextPlayerTest, IsntWhereTheLastOneWas) {
    // Registered before the sign-in, so that a lookup made during Ann's session meets the slow
    // answer.
    container().add<MapService, SlowMaps>(Scope::application);
    signIn(ann);
    advance(1);
    Task([this]() -> Async<> { co_await auth()->signOut(); });
    advance(10);
    EXPECT_EQ(userDefaults().string("lastKnownState"), std::nullopt);
}

}  // namespace

}  // namespace corvane
