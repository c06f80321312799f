/*
 * Plays the identity check and the tax form as a player would, by typing and tapping, against a
 * simulated backend, network and browser. The fixture signs in an unverified player, and the tests
 * then fill in a form, disturb the backend and move the clock on with advance(). The outcome is
 * read from the screen, from the closure that tells the host, and from the backend's record of
 * calls. The last name typed chooses the course: Bell passes, Scan is asked for a document,
 * Refused is turned down.
 */
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Screens/IDVerify/VerificationNews.hpp"
#include "CorvaneSDK/Core/Services/KnownPlayer.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Storage/UserDefaults.hpp"
#include "Platform/Values/Region.hpp"
#include "StandIn/PaymentPages.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

// A screen from which the check opens at once.
struct Host : Component<Host> {
    Closure<void(bool)> passed;

    View body(Context& context) const {
        // The state starts as true, so the cover opens with the first rendering and no test has to
        // tap the text beneath it.
        auto isOpen = context.state(true);
        return text("Play for money").fullScreenCover(isOpen, [this] {
            return Screen::idVerification(CorvaneIDVerificationProcedure::fullKYCVerification, passed).view;
        });
    }
};

struct IdentityTest : PlayingScreenTest {
    // The members' initializers have run before this body, so the player and the browser exist
    // here. The container hands out the same browser object the tests hold, which is why a later
    // change of browser->choice takes effect.
    IdentityTest() {
        container().add<SystemBrowser>(Scope::application, [this] { return browser; });
        user = container().resolve<UserService>();
        signIn(newcomer);
        advance(5);
    }

    // Until the closure is called, verified stays empty. Comparing it with true therefore fails
    // both when the host heard nothing and when it was told false.
    void openCheck() {
        show(Host{.passed = [this](bool passed) { verified = passed; }});
        advance(2);
    }
    // The birth date is typed as month, day and year without separators: 06142001 is June 14,
    // 2001. The state isn't typed; the newcomer's profile already has NY.
    void fillIn(const std::string& lastName, const std::string& born = "06142001") {
        enter("Legal First Name", "Ann");
        enter("Legal Last Name", lastName);
        enter("Street Address", "1 Main Street");
        enter("City", "New York");
        enter("Zip Code", "10451");
        enter("dateOfBirth", born);
        enter("Email", "ann@example.org");
    }
    // The date is taken as the picker offers it, by opening it and tapping DONE. The form is shown
    // on its own, so it gets a navigation stack through the environment.
    void fillInTaxForm() {
        show(Screen::ssnForm({}).view.environment(make<NavigationStack>()));
        enter("ssn", "123456789");
        tapAndWait("Date of Birth");
        tapAndWait("DONE");
    }
    // Reads the app's copy of the player, not the backend's record, so an expectation on it also
    // requires that the change has reached the app. Somebody with a private profile must be signed
    // in.
    VerificationStatus status() { return user->currentUser.value().private_->accountStatus; }

    // A reference to the backend's own record: writing to it changes what the backend answers from
    // then on, while publish() tells the app that is already running.
    standin::Player& newcomer = world.backend.add({.username = "ann",
                                                   .phoneNumber = "+15551234567",
                                                   .accountStatus = "UNVERIFIED",
                                                   .privateProfile = {{"state", "NY"}}});
    std::shared_ptr<standin::PayingVisitor> browser = make<standin::PayingVisitor>(world);
    std::shared_ptr<UserService> user;
    std::optional<bool> verified;
};

TEST_F(IdentityTest, ANewcomerPassesWithTheirDetails) {
    openCheck();
    fillIn("Bell");
    EXPECT_FALSE(shows("error searching")) << "nobody suggests addresses here";
    // No time passes between the taps, so the second and third meet a request that is still under
    // way. The count of one call below holds only if they send nothing.
    for (int i = 0; i < 3; ++i) tap("Continue");
    advance(3);
    EXPECT_EQ(verified, true) << outline();
    EXPECT_EQ(status(), VerificationStatus::verified);
    EXPECT_EQ(world.backend.callsOf("UpdateUserAndVerifyUserIdComply").size(), 1u);
    EXPECT_EQ(newcomer.username, "ann") << "what wasn't asked for stays";
}

TEST_F(IdentityTest, WhoHasPassedIsntToldTheContraryBecauseTheAnswerWasLost) {
    openCheck();
    fillIn("Bell");
    // With the sockets mute and the answer cut off, neither pushed news nor the reply can tell the
    // app of the pass. It has to find out in another way.
    world.backend.muteWebSockets();
    world.backend.disturb("UpdateUserAndVerifyUserIdComply", {.cut = true});
    tap("Continue");
    advance(3);
    EXPECT_EQ(verified, true) << outline();
}

TEST_F(IdentityTest, ASlowBackendIsGivenTheTimeToTellThatTheyHavePassed) {
    openCheck();
    fillIn("Bell");
    world.backend.muteWebSockets();
    // Each load of the player now takes two seconds, and a thousand times is more than the test
    // can use up. The ten seconds below leave room for about five loads in a row.
    world.backend.disturb("PreloadGetUser", {.delay = 2, .times = 1000});
    tap("Continue");
    advance(10);
    EXPECT_EQ(verified, true) << outline();
}

// The train enters a tunnel.
TEST_F(IdentityTest, NobodyIsRefusedBecauseTheConnectionIsGone) {
    // The request leaves while the network is up and its answer is due after five seconds. The
    // network goes after one second, and the clock then runs to the sixth, past the moment the
    // answer would have come. It is back at the end, so the next step starts online.
    const auto loseAnswer = [this](const char* operation) {
        world.backend.muteWebSockets();
        world.backend.disturb(operation, {.delay = 5});
        tap("Continue");
        advance(1);
        world.network->goOffline();
        advance(5);
        EXPECT_NE(outline().find("The connection was lost before the answer came."), std::string::npos);
        EXPECT_EQ(outline().find("UNABLE TO VERIFY"), std::string::npos) << outline();
        world.network->goOnline();
    };
    openCheck();
    fillIn("Bell");
    loseAnswer("UpdateUserAndVerifyUserIdComply");
    // Nothing is tapped here: once the connection is back, the check has to find the pass by
    // itself within a minute.
    advance(60);
    EXPECT_EQ(verified, true) << outline();

    fillInTaxForm();
    loseAnswer("SetUserTaxInformation");
}

TEST_F(IdentityTest, NobodyIsRefusedWhoseDetailsNeverArrived) {
    // Expects the given words and no refusal. Where the message covers the form with EDIT INFO,
    // that is tapped as well, so that the next Continue can be reached.
    const auto hears = [this](const char* words) {
        tapAndWait("Continue");
        EXPECT_NE(outline().find(words), std::string::npos) << outline();
        EXPECT_EQ(outline().find("UNABLE TO VERIFY"), std::string::npos) << outline();
        if (shows("EDIT INFO")) tapAndWait("EDIT INFO");
    };
    // Fails in two ways: first the backend answers 503 with an empty refusal, then its host is
    // missing from the network altogether. The host is added again at the end, without which the
    // final Continue of the test couldn't succeed.
    const auto fails = [&](const char* operation) {
        world.backend.disturb(operation, {.status = 503, .refusal = JSON::object({})});
        hears("The connection was lost before the answer came.");
        world.network->remove(standin::World::host);
        hears("We're having some issues right now");
        world.network->add(standin::World::host, world);
    };
    fillInTaxForm();
    fails("SetUserTaxInformation");

    close();
    openCheck();
    fillIn("Bell");
    fails("UpdateUserAndVerifyUserIdComply");
    tapAndWait("Continue");
    EXPECT_EQ(verified, true) << outline();
}

TEST_F(IdentityTest, WhoeverIsntFoundShowsADocument) {
    // Without a choice the visitor leaves the page undecided, so DONE finds an unfinished scan.
    browser->choice = std::nullopt;
    openCheck();
    fillIn("Scan");
    tap("Continue");
    advance(3);
    // Leaving the offer of a scan leads back to the form, and sending the same details again
    // brings the same offer.
    tap("Exit");
    advance(1);
    tap("Continue");
    advance(3);
    tap("Go To ID Scan");
    advance(1);
    EXPECT_TRUE(shows("Show your ID in your browser")) << outline();
    tap("DONE");
    advance(2);
    EXPECT_TRUE(shows("ID Scanning is not complete")) << outline();
    // The same browser now agrees, so opening the page a second time completes the scan.
    browser->choice = standin::PaymentPages::Choice::agree;
    tap("Continue With Scan");
    advance(3);
    EXPECT_TRUE(shows("VERIFYING YOUR ID")) << outline();
    // The pending status is checked before the clock moves on, since fifteen seconds later it has
    // given way to verified.
    EXPECT_EQ(status(), VerificationStatus::pendingScanVerification);
    advance(15);
    EXPECT_EQ(status(), VerificationStatus::verified);
    EXPECT_EQ(verified, true) << outline();
}

TEST_F(IdentityTest, AShownDocumentCountsAlsoWhileNoNewsArrive) {
    openCheck();
    fillIn("Scan");
    tapAndWait("Continue");
    // Muted only after the details were answered, so that the scan alone has to do without news.
    world.backend.muteWebSockets();
    browser->choice = standin::PaymentPages::Choice::agree;
    tapAndWait("Go To ID Scan");
    tap("DONE");
    advance(2);
    EXPECT_TRUE(shows("VERIFYING YOUR ID")) << outline();
}

TEST_F(IdentityTest, WhoHasPassedMeanwhileIsntAskedAlsoWhileNoNewsArrive) {
    // The sockets are muted before the record changes, so the pass isn't pushed. The check has to
    // ask for it when it opens, and it tells the host without a form being filled in.
    world.backend.muteWebSockets();
    newcomer.accountStatus = "VERIFIED";
    openCheck();
    EXPECT_EQ(verified, true) << outline();
}

TEST_F(IdentityTest, ADocumentCanBeShownWhenTheServiceIsBack) {
    browser->choice = standin::PaymentPages::Choice::agree;
    openCheck();
    fillIn("Scan");
    tap("Continue");
    advance(3);
    // The failure is set for a thousand calls so that repeated attempts during the next minute
    // fail too. Setting times to 0 further down ends it.
    world.backend.disturb("VerifyUserScanStartOutput", {.status = 503, .times = 1000});
    tap("Go To ID Scan");
    advance(60);
    EXPECT_TRUE(shows("ID Verification Error")) << outline();
    tap("OK");
    advance(1);
    EXPECT_TRUE(shows("The page can't be opened")) << outline();
    world.backend.disturb("VerifyUserScanStartOutput", {.times = 0});
    tap("OPEN THE PAGE AGAIN");
    advance(3);
    EXPECT_TRUE(shows("VERIFYING YOUR ID")) << outline();
}

TEST_F(IdentityTest, TheScanCanBeLeftWhileTheBackendFails) {
    browser->choice = std::nullopt;
    openCheck();
    fillIn("Scan");
    tapAndWait("Continue");
    tapAndWait("Go To ID Scan");
    world.backend.disturb("VerifyUserScanFinishOutput", {.status = 503, .times = 1000});
    tapAndWait("DONE");
    EXPECT_TRUE(shows("ID Verification Error")) << outline();
    tapAndWait("Quit Scanning");
    EXPECT_FALSE(shows("Show your ID in your browser")) << outline();
    EXPECT_TRUE(shows("Legal First Name")) << outline();
}

TEST_F(IdentityTest, WhoeverIsRefusedFindsAWayOn) {
    openCheck();
    fillIn("Refused");
    tap("Continue");
    advance(3);
    EXPECT_TRUE(shows("UNABLE TO VERIFY")) << outline();
    tap("Ok");
    advance(1);
    // Only the last name is typed anew; the other entries must have survived the refusal for this
    // Continue to pass.
    enter("Legal Last Name", "Bell");
    tap("Continue");
    advance(3);
    EXPECT_EQ(verified, true) << outline();
}

TEST_F(IdentityTest, TheDetailsOfARefusalStandInTheFormThatIsOpen) {
    const auto news = container().resolve<VerificationNews>();
    const auto stack = make<NavigationStack>();
    show(NavigationStackView{.stack = stack, .root = text("Play for money")});
    // The check is presented on a stack the test made, above a root that stays, instead of in the
    // cover of Host.
    stack->present(Screen::idVerification(CorvaneIDVerificationProcedure::fullKYCVerification));
    advance(2);
    fillIn("Refused");
    tapAndWait("Continue");
    tapAndWait("Ok");
    tapAndWait("DETAILS");
    // Refused is the last name typed above. Finding it shows that DETAILS led to the form with its
    // entries and not to an empty one.
    EXPECT_TRUE(shows("Refused")) << outline();
    EXPECT_FALSE(shows("DETAILS")) << outline();
}

TEST_F(IdentityTest, AMinorOrAnImpossibleDayIsNeverSent) {
    openCheck();
    // June 14, 2020 makes a player who is under 18 until 2038, February 30 doesn't exist, and the
    // third entry has seven digits instead of eight.
    for (const char* born : {"06142020", "02302001", "0614200"}) {
        fillIn("Bell", born);
        tap("Continue");
        EXPECT_TRUE(is("disabled", "Continue")) << born;
    }
    EXPECT_TRUE(shows("Please enter a valid date of birth. You must be 18 or older to continue."))
        << "until there is another one";
    EXPECT_TRUE(world.backend.callsOf("UpdateUserAndVerifyUserIdComply").empty());
}

TEST_F(IdentityTest, TheKeyboardLeadsThroughTheForm) {
    openCheck();
    fillIn("Bell");
    tap("Legal First Name");
    tap("NEXT");
    // Fields are recognized by their content here: Bell stands in the last name, 1 Main Street in
    // the street address.
    EXPECT_TRUE(is("focused", "Bell")) << outline();
    tap("NEXT");
    EXPECT_TRUE(is("focused", "1 Main Street")) << outline();
    tap("NEXT");
    EXPECT_TRUE(is("focused", "1 Main Street")) << "the suggestions are the way on";
    tap("dateOfBirth");
    tap("NEXT");
    EXPECT_TRUE(is("focused", "ann@example.org")) << outline();
    // The email is the last field, so NEXT sends the form and no Continue is needed.
    tap("NEXT");
    advance(3);
    EXPECT_EQ(verified, true) << outline();
}

TEST_F(IdentityTest, WhoeverWasntFoundLastTimeIsAskedToLookAgain) {
    newcomer.email = "ann@example.org";
    newcomer.privateProfile = {{"first_name", "Ann"}, {"last_name", "Bell"}, {"address", "1 Main Street"},
                               {"city", "New York"},  {"state", "NY"},       {"zip", "10451"}};
    world.backend.publish();
    advance(2);
    // Both texts mean the same moment, noon UTC on June 14, 2001: once as ISO 8601, once as
    // seconds since 1970. Either must be understood when read from the defaults.
    for (const char* born : {"2001-06-14T12:00:00Z", "992520000"}) {
        close();
        userDefaults().set("dateOfBirth", born);
        openCheck();
        EXPECT_TRUE(shows("Date of Birth: 6/14/2001")) << outline();
    }
}

TEST_F(IdentityTest, WhatTheHostKnowsIsNoEarlierTry) {
    newcomer.email = "ann@example.org";
    newcomer.privateProfile = {{"first_name", "Ann"}, {"last_name", "Bell"}, {"address", "1 Main Street"},
                               {"city", "New York"},  {"state", "NY"},       {"zip", "10451"}};
    // The profile is as complete as in the test before, but the birth date comes from the host. So
    // the form is expected, with its two-digit month 06/14/2001, and not the summary with
    // 6/14/2001.
    finished(make<KnownPlayer>(SDKUser{.id = newcomer.id, .dateOfBirth = Date::parse("2001-06-14T12:00:00Z")})
                 ->update());
    openCheck();
    EXPECT_TRUE(shows("06/14/2001")) << outline();
    EXPECT_FALSE(shows("Date of Birth: 6/14/2001")) << outline();
}

TEST_F(IdentityTest, NewsOfThePlayerLeaveTheFormAlone) {
    openCheck();
    enter("Legal First Name", "Annabel");
    newcomer.balance = 5;
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("Annabel")) << outline();
}

TEST_F(IdentityTest, ALateRecordFillsOnlyWhatIsStillEmpty) {
    // The fixture has already loaded the player, so she signs out and in again with the delay in
    // place. Her record then arrives after ten seconds, while openCheck() takes only two.
    finished(auth()->signOut());
    newcomer.privateProfile = {{"first_name", "Ann"}, {"city", "New York"}};
    world.backend.disturb("PreloadGetUser", {.delay = 10, .times = 1000});
    signIn(newcomer);
    openCheck();
    enter("Legal First Name", "Annabel");
    enter("dateOfBirth", "06142001");
    // Proves that the record hasn't arrived yet and that the entries above were made before it.
    EXPECT_FALSE(shows("New York")) << outline();
    advance(20);
    for (const char* entry : {"Annabel", "06/14/2001", "New York"}) EXPECT_TRUE(shows(entry)) << outline();
}

TEST_F(IdentityTest, ABirthdayStaysTheSameDayWhereverThePlayerIs) {
    // In June Honolulu is six hours behind New York. Midnight of June 14 in New York is 6 p.m. on
    // June 13 there, so a birthday kept as a local midnight would show as 6/13/2001.
    region().timeZone = "America/New_York";
    openCheck();
    fillIn("Bell");
    tap("Continue");
    advance(3);
    region().timeZone = "Pacific/Honolulu";
    show(Screen::ssnForm({}).view.environment(make<NavigationStack>()));
    EXPECT_TRUE(shows("6/14/2001")) << outline();
}

TEST_F(IdentityTest, TheTaxFormTakesNumbersThatExistAndForgetsThem) {
    auto stack = make<NavigationStack>();
    show(Screen::ssnForm({}).view.environment(stack));
    enter("ssn", "123456789");
    tap("Continue");
    EXPECT_TRUE(shows("Please enter your date of birth")) << outline();
    tapAndWait("Date of Birth");
    tapAndWait("DONE");
    // Numbers that are not issued: the first three digits are 000, 666 or begin with 9, the middle
    // two are 00, or the last four are 0000. The last entry is a digit short.
    for (const char* wrong : {"000123456", "666123456", "912345678", "123004567", "123450000", "12345678"}) {
        enter("ssn", wrong);
        tap("Continue");
        EXPECT_TRUE(shows("Please enter a valid SSN")) << wrong;
    }
    enter("ssn", "123456789");
    EXPECT_NE(outline().find("secure field"), std::string::npos) << "nobody reads it over a shoulder";
    tap("Continue");
    advance(2);
    EXPECT_TRUE(shows("Thank you for submitting")) << outline();
    // One call in all: neither the attempt without a birth date nor the wrong numbers were sent.
    EXPECT_EQ(world.backend.callsOf("SetUserTaxInformation").size(), 1u);
}

}  // namespace

}  // namespace corvane
