/*
 * Plays through signing in by phone number and code, mostly from a button that is guarded by a
 * sign-in. A simulated identity service and backend answer, and two counters tell apart the end of
 * the sign-in from the button's own action. The tests also watch the keyboard, what is kept in the
 * fields after a refusal or a step back, and what the analytics listener is told.
 */
#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/AuthenticateOnTap.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/OnboardingFlow.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/SignInScreen.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/PublicClient/CorvaneAnalytics.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

struct SignInTest : PlayingScreenTest {
    // Types without tapping a field, so it works only if each step puts the focus into its field
    // by itself. The default number is ann's without the country code.
    void signInOnScreen(const std::string& number = "5551234567", const std::string& code = "123456") {
        type(number);
        press(Key::enter);
        advance(2);
        type(code);
        press(Key::enter);
        advance(5);
    }
    // joined counts the button's own action and signedIn the guard's completion, so a test can see
    // which of the two a tap has led to.
    void showFeed() {
        View join = button("Join", [this] {
                        joined++;
                    }).apply(AuthenticateOnTap{.completion = [this] { signedIn++; }});
        show(NavigationStackView{.stack = stack, .root = join});
        advance(5);
    }

    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    std::shared_ptr<NavigationStack> stack = make<NavigationStack>();
    int joined = 0, signedIn = 0;
};

}  // namespace

// Closing the sign-in completes nothing. Finishing it runs the completion but not the action that
// was first tapped: Join has to be tapped again. After a sign-out the guard asks anew.
TEST_F(SignInTest, AGuardedButtonAsksForASignInFirst) {
    showFeed();
    tap("Join");
    advance(1);
    tap("Close");
    advance(1);
    EXPECT_EQ(signedIn, 0);

    tap("Join");
    advance(1);
    signInOnScreen();
    EXPECT_EQ(signedIn, 1);
    EXPECT_EQ(joined, 0);
    tap("Join");
    EXPECT_EQ(joined, 1) << outline();

    finished(auth()->signOut());
    advance(1);
    tap("Join");
    advance(1);
    EXPECT_TRUE(shows("Verify your phone number to continue.")) << outline();
    EXPECT_EQ(joined, 1);
}

TEST_F(SignInTest, AGuardedTapIsRecordedWithWhatTheScreenKnows) {
    std::string recorded;
    CorvaneAnalytics::registerAnalyticsListener([&](const Analytic& analytic) {
        if (auto* event = std::get_if<Analytic::TrackEvent>(&analytic.item))
            recorded += event->name + " " + event->properties->toString() + "\n";
    });
    // Nobody is signed in, so the screen adds isLoggedIn as false, unless the gate brings its own
    // value, as the second does. The third has no name and must leave no record.
    const AuthenticateOnTap gates[] = {
        {.analyticName = "CardPressed"},
        {.analyticName = "CardPressed", .analyticProperties = {{"isLoggedIn", true}, {"card", 7}}},
        {.analyticProperties = {{"card", 7}}},
    };
    for (const AuthenticateOnTap& gate : gates) {
        show(NavigationStackView{.root = text("Card").apply(gate)});
        advance(1);
        tap("Card");
        close();
    }
    EXPECT_EQ(recorded,
              "CardPressed {\"isLoggedIn\":false}\n"
              "CardPressed {\"card\":7,\"isLoggedIn\":true}\n");
}

// With a welcome image configured, the completion has to wait for "Let's play!" and not run
// already when the code is accepted.
TEST_F(SignInTest, AWelcomeAfterTheSignInTellsOnceThatItIsOver) {
    world.backend.configure("WELCOME_SCREEN_BG_URL", "https://standin.example.org/welcome.png");
    showFeed();
    tap("Join");
    advance(1);
    signInOnScreen();
    EXPECT_EQ(signedIn, 0);
    tap("Let's play!");
    advance(1);
    EXPECT_EQ(signedIn, 1);
    EXPECT_TRUE(shows("Join")) << outline();
}

TEST_F(SignInTest, AScreenWithASignInWithinGoesOnByItself) {
    world.backend.configure("WELCOME_SCREEN_BG_URL", "https://standin.example.org/welcome.png");
    bool open = true;
    // The binding reads and writes the local variable, so open would turn false if the flow closed
    // its cover. With doNotDismiss it must only report that it is done.
    show(text("The game").fullScreenCover({[&] { return open; }, [&](bool shown) { open = shown; }}, [this] {
        return OnboardingFlow{.completion = [this] { signedIn++; }, .doNotDismiss = true};
    }));
    advance(5);
    signInOnScreen();
    EXPECT_EQ(signedIn, 0);
    drag(Point{10, 400}, {120, 0});  // there is no way back
    advance(1);
    tap("Let's play!");
    advance(1);
    EXPECT_EQ(signedIn, 1);
    EXPECT_TRUE(open);
}

TEST_F(SignInTest, WhoPutsTheKeyboardAwayKeepsItAway) {
    showFeed();
    tap("Join");
    advance(1);
    EXPECT_TRUE(scene->typing()) << outline();
    press(Key::escape);
    // The waits add up to 0.1, 1.1 and 6.1 seconds, to catch a focus that would come back late.
    for (double seconds : {0.1, 1.0, 5.0}) {
        advance(seconds);
        EXPECT_FALSE(scene->typing()) << seconds;
    }
}

// The five digits stay in the field together with the focus, so a single "6" completes the code to
// 123456.
TEST_F(SignInTest, AfterAWrongCodeOneCanTypeAtOnce) {
    showFeed();
    tap("Join");
    advance(1);
    signInOnScreen("5551234567", "12345");
    EXPECT_EQ(signedIn, 0);
    type("6");
    press(Key::enter);
    advance(5);
    EXPECT_EQ(signedIn, 1) << outline();
}

TEST_F(SignInTest, AWordyRefusalLeavesTheFormAndTheWayBackInSight) {
    std::string refusal;
    // 500 times 11 characters make 5500, far more than fits on either phone. The text has to give
    // way, and the centre of each control must stay on the screen.
    for (int i = 0; i < 500; i++) refusal += "Not today. ";
    for (const Size phone : {Size(390, 844), Size(320, 568)}) {
        screen().become(phone, {}, 2);
        show(SignInScreen{.leading = text("Back"),
                          .title = "Verify your phone",
                          .explanation = "Enter the code",
                          .problem = refusal,
                          .answer = textField("Code", Binding<std::string>::constant("")),
                          .isLoading = false,
                          .onContinue = [] {}},
             phone);
        advance(1);
        for (const char* part : {"Back", "AUTHENTICATION", "Code", "Continue"})
            EXPECT_TRUE(Rect({}, phone).contains(frame(part).center())) << part << " at " << phone.width;
    }
}

// A code belongs to the number it was typed for: once the number has changed, the old digits must
// be gone.
TEST_F(SignInTest, AnotherNumberHasAnotherCode) {
    showFeed();
    tap("Join");
    advance(1);
    signInOnScreen("5557654321", "12345");
    tap("Back");
    advance(1);
    EXPECT_TRUE(scene->typing()) << "at once";
    enter("phoneNumber", "5551234567");
    tap("Continue");
    advance(2);
    EXPECT_FALSE(shows("12345")) << outline();

    // Nobody is asked for the code of a number that they are still mending.
    tap("Back");
    advance(1);
    // The answer now takes at least 2 seconds, and the number is edited after 1. When the answer
    // arrives, it is for a number no longer in the field and must not lead on to the code page.
    world.network->latency = 2;
    tap("Continue");
    advance(1);
    enter("phoneNumber", "5557654321");
    advance(5);
    EXPECT_TRUE(shows("Verify your phone number to continue.")) << outline();
}

// Such a player signs in by an address made of the number's bare digits and the test domain, and
// the code field takes the password. The formatted number must therefore be stripped first.
TEST_F(SignInTest, NumbersThatNobodyOwnsNeedAPasswordAndNoMessage) {
    world.backend.add({.username = "tester", .email = "2125550123@" + settings().testPlayersDomain});
    world.identity.passwords["2125550123@" + settings().testPlayersDomain] = "secret";
    showFeed();
    tap("Join");
    advance(1);
    signInOnScreen("(212) 555-0123", "secre");
    EXPECT_TRUE(shows("Wrong phone number or verification code.")) << outline();
    type("t");
    press(Key::enter);
    advance(5);
    EXPECT_EQ(signedIn, 1) << outline();
    // The loop makes sure that no text message was requested on the way.
    for (const auto& request : world.identity.requests)
        EXPECT_EQ(request.url.find("/passwordless/start"), std::string::npos);
}

// The number comes from the prefilled user and not from typing. It is shown in full but locked,
// and the next page names just its last four digits.
TEST_F(SignInTest, AKnownNumberCanOnlyBeConfirmed) {
    container().resolve<UserService>()->prefill(
        {.id = "", .private_ = PrivateInfo{.phoneNumber = "+15551234567"}});
    show(OnboardingFlow{});
    EXPECT_TRUE(shows("(555) 123-4567")) << outline();
    tap("phoneNumber");
    advance(1);
    EXPECT_TRUE(shows("This phone number cannot be edited.")) << outline();
    tap("OK");
    advance(1);
    tap("Continue");
    advance(2);
    EXPECT_TRUE(shows("Enter the 6-digit code sent to *4567")) << outline();
}

}  // namespace corvane
