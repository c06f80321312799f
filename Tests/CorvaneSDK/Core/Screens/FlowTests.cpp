/*
 * Plays the SDK's screens the way a person in a host app would: a button opens a flow, and taps
 * and typed text lead through it while a simulated backend, identity service and network answer. A
 * test alters that world, for instance a player's status, a failing query or the network's
 * latency, then advances the time so that the change can reach the screen before it looks. A
 * player changed in mid-session is followed by publish(), which sends the news to the client. The
 * fixture keeps one client for the host, and a restart replaces it.
 */
#include <gmock/gmock.h>

#include "CorvaneSDK/APICore/GraphQLAPI/LiveConnection.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Screens/DebugMenu/DebugMenu.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/PublicClient/CorvaneAnalytics.hpp"
#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/Device/System.hpp"
#include "Platform/Values/Region.hpp"
#include "StandIn/PaymentPages.hpp"
#include "StandIn/ScriptedSite.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

using testing::ElementsAre;
using testing::IsEmpty;

namespace corvane {

namespace {

// A host with one button, behind which the SDK's screens open.
struct Host : Component<Host> {
    std::shared_ptr<CorvaneClient> client;
    CorvaneFlow flow;

    // The flow opens when the state is set and not before, so a freshly shown host has just its
    // button. Tapping copies the host's flow into that state, which the modifier watches.
    View body(Context& context) const {
        auto open = context.state(std::optional<CorvaneFlow>());
        return button("Compete", [=, this] { open = flow; }).apply(corvaneFlow, open, client, false);
    }
};

// The players, the empty client pointer and the list are initialised before the constructor body
// runs, so startHost() can already assign the client.
struct FlowTest : PlayingScreenTest {
    FlowTest() { startHost(); }

    void startHost() {
        container().resolve<KeychainService>();  // the test's own, which survives restarts
        client = make<CorvaneClient>(CorvaneClientConfig{.environment = overrides()});
        // Screens and events go into one list, so a test can check their order among each other.
        // The list belongs to the fixture and lives on through a restart.
        CorvaneAnalytics::registerAnalyticsListener([this](const Analytic& analytic) {
            if (auto* event = std::get_if<Analytic::TrackEvent>(&analytic.item))
                recorded.push_back(event->name);
            if (auto* screen = std::get_if<Analytic::TrackScreen>(&analytic.item))
                recorded.push_back(screen->name);
        });
    }
    // The old client is let go before the base class restarts, and the new one is made after it,
    // from what the restart has set up.
    void restart() {
        client.reset();
        PlayingScreenTest::restart();
        startHost();
    }
    // Whatever was open is closed first, because the tap needs the host's button to be on the
    // screen. The 5 seconds afterwards leave time for the player's details to arrive.
    void open(const CorvaneFlow& flow = {CorvaneFlow::profile}) {
        close();
        show(Host{.client = client, .flow = flow});
        tap("Compete");
        advance(5);
    }
    void enterPhoneNumber(const std::string& number) {
        enter("phoneNumber", number);
        tap("Continue");
        advance(2);
    }
    // Waits longer than for the phone number, as a right code is followed by the sign-in and then
    // by the fetching of the player.
    void enterCode(const std::string& code) {
        enter("confirmationCode", code);
        tap("Continue");
        advance(5);
    }
    std::string player() { return container().resolve<UserService>()->currentUser.value().username; }

    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    std::shared_ptr<CorvaneClient> client;
    std::vector<std::string> recorded;  // names of screens and events
};

}  // namespace

// The refusal arrives while the form is being filled in. Its DETAILS must lead back to that same
// form, with the address still in it, and not open a second, empty one on top.
TEST_F(FlowTest, TheDetailsOfARefusalStandInTheFormThatIsOpen) {
    ann.accountStatus = "UNVERIFIED";
    signIn(ann);
    open({CorvaneFlow::verifyIdentity});
    enter("Email", "ann@example.org");
    ann.accountStatus = "VERIFICATION_FAILED";
    world.backend.publish();
    advance(2);
    tapAndWait("Ok");
    tapAndWait("DETAILS");
    EXPECT_TRUE(shows("ann@example.org")) << outline();
    EXPECT_FALSE(shows("DETAILS")) << outline();
}

TEST_F(FlowTest, WhatLeadsOutsideOpensInTheBrowser) {
    const auto browser = make<standin::PayingVisitor>(world);
    // The factory hands out the same browser at each call, so the test can read from its own
    // pointer what the SDK has opened.
    container().add<SystemBrowser>(Scope::application, [=] { return browser; });
    signIn(world.backend.add({.username = "ann", .phoneNumber = "+15551234567"}));
    open();
    tap("Menu");
    advance(1);
    tap("Responsible Gaming");
    advance(2);
    tap("LEARN MORE ABOUT RESPONSIBLE GAMING");
    // Stops the test if nothing was opened, since the next line reads the first element.
    ASSERT_EQ(browser->opened.size(), 1u) << outline();
    EXPECT_EQ(browser->opened[0].path(), "/pages/responsible-gaming.html");
}

TEST_F(FlowTest, PlayersSignInStaySignedInAndMakeRoomForOthers) {
    open();
    EXPECT_TRUE(shows("Verify your phone number to continue.")) << outline();
    enterPhoneNumber("5551234567");
    EXPECT_TRUE(shows("Enter the 6-digit code sent to *4567")) << outline();
    enterCode("123456");
    EXPECT_TRUE(shows("Menu")) << outline();
    EXPECT_EQ(player(), "ann");

    // The keychain outlives the restart, and with it the session: the second open() must reach the
    // menu without a number or a code.
    restart();
    open();
    EXPECT_TRUE(shows("Menu")) << outline();
    EXPECT_EQ(player(), "ann");

    finished(client->logout());
    advance(1);
    EXPECT_TRUE(shows("Verify your phone number to continue.")) << outline();
    // Spaces in the number do no harm: it still has to find bob, who is stored as +15557654321.
    enterPhoneNumber("555 765 4321");
    enterCode("123456");
    EXPECT_TRUE(shows("Menu")) << outline();
    EXPECT_EQ(player(), "bob");
}

TEST_F(FlowTest, ASessionGoesOnUnnoticedOrEndsOnTheScreen) {
    signIn(ann);
    open();
    // Cleared after the screen has opened, so that anything recorded from here on would be a sign
    // that the renewal of the session was noticed.
    recorded.clear();
    // Three lifetimes make sure that the token from the sign-in has run out. The new name can then
    // arrive only if the session was renewed in between.
    advance(3 * world.identity.tokenLifetime);
    ann.username = "anna";
    world.backend.publish();
    advance(60);
    EXPECT_EQ(player(), "anna");
    EXPECT_TRUE(shows("Menu")) << outline();
    EXPECT_THAT(recorded, IsEmpty());

    // Now the identity service refuses to renew. Once the last token has run out, the next news
    // must end in the sign-in and not in a screen that silently stays old.
    world.identity.endSessions();
    advance(3 * world.identity.tokenLifetime);
    ann.username = "annie";
    world.backend.publish();
    advance(60);
    EXPECT_TRUE(shows("Verify your phone number to continue.")) << outline();
}

TEST_F(FlowTest, WhatAPlayerHadOpenGoesWithThem) {
    signIn(ann);
    open();
    ann.accountStatus = "VERIFICATION_FAILED";
    world.backend.publish();
    advance(2);
    // Goes one screen deeper before the logout, which comes from the client and not from a button
    // in the flow. Both the details and the menu beneath them have to make way for the sign-in.
    tap("DETAILS");
    advance(1);
    EXPECT_TRUE(shows("UNABLE TO VERIFY")) << outline();
    finished(client->logout());
    advance(1);
    EXPECT_TRUE(shows("Verify your phone number to continue.")) << outline();
}

TEST_F(FlowTest, WhatAPlayerHasOpenedFromAHostsOwnScreenGoesWithThemToo) {
    signIn(ann);
    // The pill stands directly in the host's screen, without a flow around it. What it opens must
    // therefore be cleared away by the logout without the help of a flow.
    show(client->ui().component({CorvaneComponent::userProfilePill}));
    advance(5);
    tap("drop_down_arrow");
    advance(1);
    tap("Menu");
    advance(1);
    tap("Transaction History");
    advance(2);
    EXPECT_TRUE(shows("No Transactions")) << outline();
    finished(client->logout());
    advance(1);
    EXPECT_FALSE(shows("No Transactions")) << outline();
    EXPECT_FALSE(shows("Menu")) << outline();

    // The sign-in that opens there leads on to where they wanted to go.
    tap("drop_down_arrow");
    advance(1);
    enterPhoneNumber("5557654321");
    enterCode("123456");
    EXPECT_TRUE(shows("bob")) << outline();
}

// However long it takes to tell the identity service.
TEST_F(FlowTest, WhoeverSignsOutIsOutAtOnce) {
    signIn(ann);
    open();
    tap("Menu");
    advance(1);
    // The answer to the sign-out now takes far longer than the one second the test waits, so the
    // host's button can be back only if nobody waits for that answer.
    world.network->latency = 20;
    tap("Sign out of Corvane");
    advance(1);
    // Set back so that bob's sign-in is quick while ann's sign-out may still be under way.
    world.network->latency = 0.02;
    EXPECT_TRUE(shows("Compete")) << outline();
    tap("Compete");
    advance(1);
    enterPhoneNumber("5557654321");
    enterCode("123456");
    // Long enough for the late answer to ann's sign-out to come in. It must not throw out bob, who
    // has signed in meanwhile.
    advance(60);
    EXPECT_TRUE(shows("bob")) << outline();
}

TEST_F(FlowTest, TheSignInSaysWhatIsWrongAndGoesOnFromThere) {
    open();
    tap("Continue");
    EXPECT_TRUE(shows("Please enter a valid phone number and agree to the terms."));
    // Without its host the network has nobody to deliver the request to, which differs from an
    // answer that reports an error and has words of its own.
    world.network->remove(standin::World::host);
    enterPhoneNumber("5551234567");
    EXPECT_TRUE(shows("The sign-in service can't be reached. Please try again later.")) << outline();
    // A failure must give the button back, or the second try below could not begin.
    EXPECT_FALSE(is("disabled", "Continue"));
    world.network->add(standin::World::host, world);
    enterPhoneNumber("5551234567");
    EXPECT_FALSE(shows("The sign-in service can't be reached"));

    enterCode("000000");
    EXPECT_TRUE(shows("Wrong phone number or verification code.")) << outline();
    // Typing takes the complaint away at once, without a further request.
    enter("confirmationCode", "1");
    EXPECT_FALSE(shows("Wrong phone number or verification code."));
    tap("Continue");
    advance(2);
    // A drag from the left edge goes back to the phone number. Continue then opens the code page
    // anew, and the complaint about the earlier code must not reappear there.
    drag(Point{5, 400}, {200, 0});
    advance(1);
    tap("Continue");
    advance(2);
    EXPECT_TRUE(shows("Enter the 6-digit code")) << outline();
    EXPECT_FALSE(shows("Wrong phone number or verification code."));
    world.network->remove(standin::World::host);
    // A failed resend must show its error and not also claim that a code is coming. When the host
    // is back, the same button has to work.
    tap("RESEND CODE");
    advance(2);
    EXPECT_TRUE(shows("The sign-in service can't be reached. Please try again later.")) << outline();
    EXPECT_FALSE(shows("A new code is on its way."));
    world.network->add(standin::World::host, world);
    tap("RESEND CODE");
    advance(1);
    EXPECT_TRUE(shows("A new code is on its way.")) << outline();
    enterCode("123456");
    EXPECT_TRUE(shows("Menu")) << outline();
}

TEST_F(FlowTest, NobodyWaitsForACodeThatWasNotSent) {
    open();
    standin::ScriptedSite site;
    world.network->add(standin::World::host, site);
    // A status of 200 is not enough: a hotel's login page or an empty body doesn't prove that a
    // code was sent. Only an answer with an error_description is quoted; the others get general
    // words.
    const std::pair<HTTPResponse, const char*> cases[] = {
        {{.status = 200, .body = "<html>Welcome to our hotel</html>"}, "Something went wrong."},
        {{.status = 200, .body = ""}, "Something went wrong."},
        {{.status = 503, .body = "<html>Later</html>"}, "Something went wrong."},
        {{.status = 429, .body = R"({"error_description":"Too many codes today."})"},
         "Too many codes today."},
    };
    for (const auto& [response, words] : cases) {
        // Set anew in each round before the number is entered, so a request is answered with the
        // case of its own round.
        site.answers = [&](const auto&) { return standin::Answer{response}; };
        enterPhoneNumber("5551234567");
        EXPECT_TRUE(shows(words)) << response.body << outline();
    }
    // Four cases, four requests: a failed one isn't repeated behind the player's back, which could
    // send several codes.
    EXPECT_EQ(site.requests.size(), std::size(cases));
    // The site is a local of this test and is gone at its end, while the world lives as long as
    // the fixture, so the host is handed back first.
    world.network->add(standin::World::host, world);
}

TEST_F(FlowTest, ABackendThatFailsIsNamedAndForgottenWhenItIsBack) {
    const struct {
        const char* description;
        standin::Disturbance disturbance;
        const char* words;
    } cases[] = {
        {"slow", {.delay = 20, .times = 1000}, "Signing you in..."},
        {"broken", {.status = 503, .times = 1000}, "Login Error"},
        {"nonsense", {.body = "<html>Hello</html>", .times = 1000}, "Login Error"},
    };
    for (const auto& [description, disturbance, words] : cases) {
        SCOPED_TRACE(description);
        world.backend.disturb("PreloadGetUser", disturbance);
        open();
        enterPhoneNumber("5551234567");
        enterCode("123456");
        EXPECT_TRUE(shows(words)) << outline();
        // An empty disturbance lifts the last one. Nobody taps anything after this, so the 60
        // seconds must bring the player through a retry of the client's own.
        world.backend.disturb("PreloadGetUser", {});
        advance(60);
        EXPECT_TRUE(shows("Menu")) << outline();
        EXPECT_FALSE(shows(words));
        // The next round enters a phone number again, which it can do only if nobody is signed in.
        finished(client->logout());
    }
}

TEST_F(FlowTest, AFailureIsReadOnceHoweverManyPiecesAHostShowsAndHoweverLongItLasts) {
    const standin::Disturbance down{.status = 503, .times = 1000};
    const CorvaneUI ui = client->ui();
    // Set before the sign-in, so that the very first fetch of the player fails.
    world.backend.disturb("PreloadGetUser", down);
    signIn(ann);
    // Two pieces see the same failure. One OK must be enough for both, or the second alert would
    // still be there after the tap.
    show(vstack({ui.component({CorvaneComponent::userProfilePill}),
                 ui.component({CorvaneComponent::createContestButton})}));
    advance(2);
    ASSERT_TRUE(shows("Error")) << outline();
    tap("OK");
    // The fetch goes on failing during this minute. Those failures belong to the one already read
    // and must not raise the alert again.
    advance(60);
    EXPECT_FALSE(shows("Error")) << outline();

    // A success in between ends the first failure, which makes the next one news: it has to be
    // shown although the earlier alert was dismissed.
    world.backend.disturb("PreloadGetUser", {});
    advance(60);
    EXPECT_EQ(player(), "ann");
    world.backend.disturb("PreloadGetUser", down);
    ann.username = "anna";
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("Error")) << "another one" << outline();
    world.backend.disturb("PreloadGetUser", {});
    advance(60);
    EXPECT_EQ(player(), "anna");
    // Nobody taps OK this time. The alert goes by itself once the player has been fetched.
    EXPECT_FALSE(shows("Error")) << "it is over" << outline();
}

TEST_F(FlowTest, NobodyHasToWaitForASlowSignIn) {
    open();
    enterPhoneNumber("5551234567");
    enter("confirmationCode", "123456");
    // Set after the code page is open, so that it slows the sign-in and not the way there.
    world.network->latency = 30;
    tap("Continue");
    advance(1);
    tap("Back");
    advance(1);
    EXPECT_FALSE(is("disabled", "Continue")) << "another try may begin";
    // Outlasts the slow answers of the abandoned try. Going back has to cancel it in effect: a
    // late success must not sign anybody in.
    advance(100);
    EXPECT_FALSE(auth()->isSignedIn.value());

    world.network->latency = 0.02;
    // This time the code is accepted quickly and fetching the player is slow, 50 seconds against
    // the 5 waited. Close must work in that state too.
    world.backend.disturb("PreloadGetUser", {.delay = 50, .times = 1000});
    enterPhoneNumber("5557654321");
    enterCode("123456");
    EXPECT_TRUE(shows("Signing you in...")) << outline();
    tap("Close");
    advance(1);
    EXPECT_TRUE(shows("Compete")) << outline();
}

// A host that keeps a flow in one place, and shows another one there.
TEST_F(FlowTest, EachFlowHasItsOwnScreen) {
    signIn(ann);
    // The player is fetched beforehand, so both flows can show their pages at once and the checks
    // need no waiting of their own.
    advance(5);
    const CorvaneUI ui = client->ui();
    show(ui.flow({CorvaneFlow::profile}));
    EXPECT_TRUE(shows("Menu")) << outline();
    // The second flow takes the same place in the view tree as the first. If it took over the
    // state kept there, the menu would stay.
    show(ui.flow({CorvaneFlow::myMatchups}));
    EXPECT_TRUE(shows("Your Matchups")) << outline();
}

// The host closes them itself. Only pages that have a header of their own keep their button.
TEST_F(FlowTest, AHostMayHideTheCloseButtonOfItsFlows) {
    // Shows a flow without the host's button and modifier, with a dismiss action that does
    // nothing, and tells whether a Close button is there.
    const auto showsIt = [this](const CorvaneFlow& flow, bool hides) {
        show(client->ui().flow(flow, hides).environment(DismissAction{[] {}}));
        advance(5);
        return shows("Close");
    };
    // Signed out comes first, because the sign-in lasts for the rest of the test. Without a player
    // even the two exceptions show no button when it is hidden, as they don't get to their own
    // pages.
    for (const bool isSignedIn : {false, true}) {
        if (isSignedIn) signIn(ann);
        for (const CorvaneFlow& flow : CorvaneFlow::allCases()) {
            const bool keepsIt = isSignedIn && (flow.kind == CorvaneFlow::createGamesMatchup ||
                                                flow.kind == CorvaneFlow::tournamentDetails);
            EXPECT_TRUE(showsIt(flow, false)) << flow.displayName() << outline();
            EXPECT_EQ(showsIt(flow, true), keepsIt) << flow.displayName() << outline();
        }
    }
    // The page for a lost connection stands in for the flow's own and has to follow the host's
    // wish as well.
    world.network->goOffline();
    EXPECT_FALSE(showsIt({CorvaneFlow::profile}, true)) << outline();
    EXPECT_TRUE(shows("Your internet connection appears to be offline"));
}

TEST_F(FlowTest, NewsThatDidNotArriveAreFetchedLater) {
    signIn(ann);
    open();
    // The name changes while fetching fails, so the news is heard but can't be followed up. The
    // player isn't published a second time: the new name must come from a retry within 30 seconds.
    world.backend.disturb("PreloadGetUser", {.status = 503, .times = 1000});
    ann.username = "anna";
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("Login Error")) << outline();
    world.backend.disturb("PreloadGetUser", {});
    advance(30);
    EXPECT_TRUE(shows("Menu")) << outline();
    EXPECT_EQ(player(), "anna");
}

TEST_F(FlowTest, NothingIsLostWhileThereIsNoConnection) {
    open();
    enterPhoneNumber("5551234567");
    // Left unfinished on purpose. The offline page covers the form, and the four digits show
    // afterwards that the form was kept and not built anew.
    enter("confirmationCode", "1234");
    world.network->goOffline();
    advance(1);
    EXPECT_TRUE(shows("Your internet connection appears to be offline"));
    EXPECT_FALSE(shows("Verify your phone"));
    world.network->goOnline();
    advance(1);
    EXPECT_FALSE(shows("Your internet connection appears to be offline"));
    EXPECT_TRUE(shows("1234")) << outline();

    // Being offline must not trap anybody: Close has to lead back to the host without a
    // connection.
    world.network->goOffline();
    advance(1);
    tap("Close");
    advance(1);
    EXPECT_TRUE(shows("Compete")) << outline();
}

TEST_F(FlowTest, WhoHearsNoNewsKnowsWhy) {
    // Waits first and looks then, so the times add up: the notice is absent after 1 second and
    // there after 6.
    const auto isTold = [this](double seconds) {
        advance(seconds);
        return shows("No connection. Trying again...");
    };
    open();
    // The connection's end and beginning are reported by hand, which tests the notice without
    // cutting anything.
    liveConnection().hasEnded();
    EXPECT_FALSE(isTold(1)) << "it may be back before anybody misses it";
    EXPECT_TRUE(isTold(5)) << outline();
    liveConnection().hasBegun();
    EXPECT_FALSE(isTold(1));
}

TEST_F(FlowTest, WhoseSessionEndsWithTheirConnectionIsntToldThatThereIsNone) {
    open();
    enterPhoneNumber("5551234567");
    enterCode("123456");
    EXPECT_TRUE(shows("Menu")) << outline();
    // All three are needed. With the sockets alone cut, the client could connect again; with its
    // tokens revoked and its session ended, a new connection can't be had, and the sign-in is the
    // right answer.
    world.identity.endSessions();
    world.backend.revokeTokens();
    world.backend.cutWebSockets();
    // Well past the 6 seconds after which a lost connection is announced, so a wrong notice would
    // have had time to appear.
    advance(20);
    EXPECT_TRUE(shows("Verify your phone number to continue.")) << outline();
    EXPECT_FALSE(shows("No connection. Trying again..."));
}

TEST_F(FlowTest, WhoIsShutOutGetsNoFurther) {
    signIn(ann);
    open();
    ann.accountStatus = "SUSPENDED";
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("Your account is suspended.")) << outline();
    // The link is part of a longer text and can't be tapped by name. The point is worked out from
    // the text's frame: 30 to the right of its centre and 5 above its lower edge.
    const Rect message = frame("Corvane support.");
    tap(Point{message.center().x + 30, message.bottom() - 5});
    advance(1);
    EXPECT_TRUE(shows("Contact Us")) << outline();
    // The contact page opens within the SDK and not in the browser.
    EXPECT_TRUE(openedInBrowser.empty());
    tap("Close");
    advance(1);
    // A suspension leaves the session alone: once it is lifted, the menu returns without a new
    // sign-in. Being blocked, further down, ends the session.
    ann.accountStatus = "VERIFIED";
    recorded.clear();
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("Menu")) << outline();

    ann.accountStatus = "BLOCKED";
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("Your account is blocked.")) << outline();
    EXPECT_FALSE(auth()->isSignedIn.value());
}

// Each of them leads to a form that would make the account a good one again, or to its money.
TEST_F(FlowTest, WhoeverIsShutOutSeesTheBlockWhereverTheyEnter) {
    // Set before the sign-in, so there is no moment at which the account was good. The balance
    // gives the test an amount to look for.
    ann.accountStatus = "SUSPENDED";
    ann.balance = 100;
    signIn(ann);
    advance(2);
    // The block alone isn't proof enough. The name field of the identity form and the balance of
    // 100 must not be on the screen beside it.
    const auto seesOnlyTheBlock = [this](const std::string& way) {
        advance(5);
        EXPECT_TRUE(shows("Your account is suspended.")) << way << outline();
        EXPECT_FALSE(shows("Legal First Name") || shows("$100.00")) << way << outline();
    };
    for (const CorvaneFlow& flow : CorvaneFlow::allCases()) {
        open(flow);
        seesOnlyTheBlock(flow.displayName());
    }
    // The loop's flows carry no game of the test's choosing. With one named, the flow has a page
    // of its own to show, which must be covered too.
    open({.kind = CorvaneFlow::createGamesMatchup, .gameId = "DARTS"});
    seesOnlyTheBlock("a game that only needs a word of confirmation");

    close();
    show(client->ui().component({CorvaneComponent::userProfilePill}));
    advance(1);
    tap("drop_down_arrow");
    seesOnlyTheBlock("the pill");

    // In the middle of something.
    ann.accountStatus = "UNVERIFIED";
    // The suspension is lifted first so that the withdrawal can open. It then strikes while the
    // flow is on the screen, and the block has to replace what is there.
    world.backend.publish();
    open({CorvaneFlow::withdrawFunds});
    ann.accountStatus = "SUSPENDED";
    world.backend.publish();
    seesOnlyTheBlock("a flow that was open");
}

TEST_F(FlowTest, WhoeverIsShutOutCanMakeRoomForTheNext) {
    ann.accountStatus = "SUSPENDED";
    signIn(ann);
    open();
    EXPECT_TRUE(shows("Your account is suspended.")) << outline();
    // A suspended player stays signed in, so without this button the block would keep everybody
    // else from using the device.
    tap("Sign out of Corvane");
    advance(2);
    EXPECT_FALSE(shows("Your account is suspended.")) << outline();
    EXPECT_TRUE(shows("Verify your phone number to continue.")) << outline();

    // In a flow, the program itself signs out who is blocked; beside the host's own pieces nobody does.
    close();
    ann.accountStatus = "BLOCKED";
    signIn(ann);
    show(client->ui().component({CorvaneComponent::userProfilePill}));
    advance(1);
    tap("drop_down_arrow");
    advance(1);
    EXPECT_TRUE(shows("Your account is blocked.")) << outline();
    tap("Sign out of Corvane");
    advance(1);
    // The same arrow that led to the block must now lead to the sign-in, which shows that the
    // session is really over.
    tap("drop_down_arrow");
    advance(1);
    EXPECT_TRUE(shows("Verify your phone number to continue.")) << outline();
}

TEST_F(FlowTest, ChangedTermsWantToBeAcceptedAgain) {
    // The time of the change names no zone and has to be read as UTC. Taken for Auckland's time,
    // twelve hours ahead in June, 10:00:01 would be 22:00:01 UTC of the day before, and the
    // question below would not appear.
    region() = {"de_DE", "Pacific/Auckland"};
    ann.privateProfile["tos_accept_timestamp"] = "2025-06-14T10:00:00+00:00";
    // The same second as the acceptance, which still counts as accepted. One second later, further
    // down, does not.
    world.backend.configure("TERMS_AND_CONDITIONS_LAST_CHANGED", "2025-06-14 10:00:00.000000");
    signIn(ann);
    open();
    EXPECT_TRUE(shows("Menu")) << outline();
    world.backend.configure("TERMS_AND_CONDITIONS_LAST_CHANGED", "2025-06-14 10:00:01.000000");
    advance(2);
    EXPECT_TRUE(shows("We have updated our Terms & Conditions...")) << outline();
    // A tap beside the question closes the flow and doesn't count as consent: the next open() asks
    // again.
    tap(Point{5, 5});
    advance(1);
    EXPECT_TRUE(shows("Compete")) << "nobody goes on without them" << outline();
    open();
    EXPECT_TRUE(shows("We have updated our Terms & Conditions...")) << outline();

    // Also when this device believes that it is still before the change.
    world.backend.configure("TERMS_AND_CONDITIONS_LAST_CHANGED", "2035-06-14 10:00:00.123456");
    // An acceptance stamped with a clock that is still before 2035 would be older than the change,
    // and the question would return at the next open(). Accepting has to settle it all the same.
    advance(2);
    tap("Checkbox Button");
    tap("CONTINUE");
    advance(2);
    open();
    EXPECT_FALSE(shows("We have updated our Terms & Conditions...")) << outline();
}

TEST_F(FlowTest, NobodyAcceptsNewTermsInTheNameOfTheLastPlayer) {
    world.backend.configure("TERMS_AND_CONDITIONS_LAST_CHANGED", "2025-06-14 10:00:00.000000");
    signIn(ann);
    open();
    EXPECT_TRUE(shows("We have updated our Terms & Conditions...")) << outline();
    tap("Sign out of Corvane");
    advance(2);
    EXPECT_FALSE(shows("We have updated our Terms & Conditions...")) << outline();
    EXPECT_TRUE(shows("Verify your phone number to continue.")) << outline();
    // The question vanishes because the player leaves, not because it was answered. A call here
    // would have stored ann's consent without her giving it.
    EXPECT_THAT(world.backend.callsOf("UpdateTOSAcceptTimestamp"), IsEmpty());
}

TEST_F(FlowTest, WelcomesEveryoneOnce) {
    // The welcome appears when this picture is configured; the tests that leave it out go straight
    // from the code to the menu.
    world.backend.configure("WELCOME_SCREEN_BG_URL", "https://standin.example.org/welcome.png");
    advance(1);
    open();
    enterPhoneNumber("5551234567");
    enterCode("123456");
    EXPECT_TRUE(shows("Let's play!")) << outline();
    tap("Let's play!");
    EXPECT_TRUE(shows("Menu")) << outline();
    // The whole list in its exact order: a screen recorded twice, or the profile recorded before
    // the welcome is over, would fail here.
    EXPECT_THAT(recorded, ElementsAre("SignInPhone", "PhoneAuthEntryContinuePressed", "PhoneAuthCodeEntry",
                                      "WelcomeScreen", "WelcomeScreenCTAPressed", "Profile"));
    open();
    EXPECT_TRUE(shows("Menu")) << outline();
}

TEST_F(FlowTest, AnOnboardingEndsWithItsWelcome) {
    world.backend.configure("WELCOME_SCREEN_BG_URL", "https://standin.example.org/welcome.png");
    open({CorvaneFlow::onboarding});
    enterPhoneNumber("5551234567");
    enterCode("123456");
    // In the profile flow the same button leads on to the menu. An onboarding has nothing behind
    // its welcome and gives the screen back to the host.
    tap("Let's play!");
    advance(1);
    EXPECT_TRUE(shows("Compete")) << outline();
}

TEST_F(FlowTest, TheFeedIsForEveryoneAndStaysThroughASignIn) {
    world.backend.configure("WELCOME_SCREEN_BG_URL", "https://standin.example.org/welcome.png");
    open({CorvaneFlow::publicFeed});
    EXPECT_TRUE(shows("Public Matchups Feed")) << outline();
    // The sign-in happens while the feed is open. The welcome is due from now on, but must not
    // push the feed aside; it waits for the next open().
    signIn(ann);
    advance(5);
    EXPECT_TRUE(shows("Public Matchups Feed")) << outline();
    open({CorvaneFlow::publicFeed});
    EXPECT_TRUE(shows("Let's play!")) << outline();
}

TEST_F(FlowTest, TheHostLearnsWhichFlowsHaveGoneAndMayCloseThem) {
    struct Listener : CorvaneFlowListener {
        void flowDismissed(const CorvaneFlow& flow) override { gone.push_back(flow.displayName()); }
        std::vector<std::string> gone;
    };
    // The test holds its own pointer to the listener and reads from it what the client has
    // reported.
    auto listener = std::make_shared<Listener>();
    client->corvaneFlowListener = listener;
    signIn(ann);
    open({CorvaneFlow::addFunds});
    tap("Close");
    advance(1);
    EXPECT_THAT(listener->gone, ElementsAre("Add Funds"));
    open({CorvaneFlow::myMatchups});
    // Closed by the host this time and not by the player. The listener has to hear of it in the
    // same way, once for each flow.
    client->closeFullScreenCorvaneFlows();
    advance(1);
    EXPECT_TRUE(shows("Compete"));
    EXPECT_THAT(listener->gone, ElementsAre("Add Funds", "My Matchups"));

    // The backend must know the game, as the flow names it only by its id.
    world.backend.games = {{.id = "DARTS", .name = "Darts"}};
    open({.kind = CorvaneFlow::createGamesMatchup, .gameId = "DARTS"});
    EXPECT_TRUE(shows("CREATE MATCHUP")) << outline();
    client->closeFullScreenCorvaneFlows();
    advance(1);
    EXPECT_FALSE(shows("CREATE MATCHUP")) << outline();
}

TEST_F(FlowTest, ACreatedMatchupTakesThePlaceOfItsConfirmation) {
    world.backend.games = {{.id = "DARTS", .name = "Darts"}};
    signIn(ann);
    // Holds the flow outside the view, so the test can change it while a screen is open, as a host
    // does.
    struct Choice : ObservableObject {
        Published<std::optional<CorvaneFlow>> flow{this};
    };
    auto choice = make<Choice>();
    show(text("The host").apply(corvaneFlow, choice->flow, client, false));
    choice->flow = CorvaneFlow{.kind = CorvaneFlow::createGamesMatchup, .gameId = "DARTS"};
    advance(1);
    EXPECT_TRUE(shows("CREATE MATCHUP")) << outline();
    // Goes from one flow straight to the next, without an empty value between them. The details
    // must replace the form that is already up.
    choice->flow = CorvaneFlow{.kind = CorvaneFlow::gamesMatchupDetails, .matchupId = "1"};
    advance(5);
    EXPECT_TRUE(shows("MATCHUP DETAILS")) << outline();

    choice->flow = CorvaneFlow{.kind = CorvaneFlow::createGamesMatchup, .gameId = "DARTS"};
    advance(1);
    tap("Close");
    advance(1);
    // Closing writes back into the host's own value. If it stayed set, the host would believe that
    // the flow was still open.
    EXPECT_EQ(choice->flow(), std::nullopt);
    EXPECT_TRUE(shows("The host")) << outline();
}

TEST_F(FlowTest, TheDebugMenuTellsWhoIsPlayingAndSignsThemOut) {
    signIn(ann);
    advance(5);
    auto menu = make<NavigationStack>();
    show(NavigationStackView{.stack = menu, .root = text("Menu")});
    // Presented on top of a root text, so the test can tell that the menu has gone once that text
    // is visible again.
    menu->present(DebugMenu{.isShowing = Binding<bool>::constant(true)});
    advance(1);
    EXPECT_TRUE(shows("Username: ann")) << outline();
    EXPECT_TRUE(shows("Account Status: VERIFIED"));
    tap("COPY USER ID TO CLIPBOARD");
    // The copied value is the player's id, not the name shown above.
    EXPECT_EQ(pasteboard, ann.id);
    tap("LOG OUT");
    advance(1);
    EXPECT_TRUE(shows("Menu")) << outline();
    EXPECT_FALSE(auth()->isSignedIn.value());
}

}  // namespace corvane
