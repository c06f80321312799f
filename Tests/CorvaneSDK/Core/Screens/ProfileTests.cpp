#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

struct Host : Component<Host> {
    Screen screen;

    View body(Context& context) const {
        auto isOpen = context.state(true);
        return text("The host's own screen").fullScreenCover(isOpen, [this] { return screen.view; });
    }
};

struct ProfileTest : PlayingScreenTest {
    ProfileTest() {
        user = container().resolve<UserService>();
        signIn(ann);
        advance(5);
    }
    void open(const Screen& screen) {
        close();
        show(Host{.screen = screen}.environment(make<NavigationStack>()));
        advance(2);
    }
    bool isClosed() { return !shows("Close") && shows("The host's own screen"); }

    // --- Self-exclusion ---

    void confirmExclusion() {
        tap("I understand I cannot change this once it's submitted.");
        tap("CONFIRM");
        advance(1);
        tap("CONFIRM SELF-EXCLUSION");
        advance(3);
    }
    std::size_t requests() { return world.backend.callsOf("SetSelfExclusion").size(); }

    standin::Player& ann =
        world.backend.add({.username = "ann", .phoneNumber = "+15551234567", .balance = 12.5_decimal});
    std::shared_ptr<UserService> user;
};

TEST_F(ProfileTest, FollowsThePlayerAndLeadsToWhatBelongsToThem) {
    open(Screen::profile());
    EXPECT_TRUE(shows("ann")) << outline();
    EXPECT_TRUE(shows("$12.50")) << outline();
    ann.balance = 20;
    ann.notifications = {{{"id", "n1"}, {"type", "FRIEND_REQUEST"}}};
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("$20.00")) << outline();
    EXPECT_TRUE(shows("icon_bell_fill")) << outline();

    tap("Menu");
    advance(1);
    tap("Responsible Gaming");
    advance(2);
    EXPECT_TRUE(shows("Self-Exclusion")) << outline();
    tap("Close");
    advance(1);
    EXPECT_TRUE(shows("$20.00")) << outline();
    EXPECT_FALSE(shows("Sign out of Corvane")) << "each row closes the menu";
}

TEST_F(ProfileTest, SignsOutAndCloses) {
    open(Screen::profile());
    tap("Menu");
    advance(1);
    tap("Sign out of Corvane");
    advance(5);
    EXPECT_FALSE(auth()->isSignedIn.value());
    EXPECT_TRUE(isClosed()) << outline();
}

TEST_F(ProfileTest, ANewNameIsSeenAtOnceAndAWrongOneStaysToBeMended) {
    open(Screen::profile());
    tap("ann");
    advance(1);
    enter("username", "an");
    tap("SAVE");
    advance(1);
    EXPECT_TRUE(shows("Username must be less than 15 characters, and longer than 3 characters."))
        << outline();
    enter("username", "annabel");
    EXPECT_FALSE(shows("Username must be less than 15 characters, and longer than 3 characters."));
    tap("SAVE");
    advance(3);
    EXPECT_FALSE(shows("SAVE")) << outline();
    EXPECT_TRUE(shows("annabel")) << outline();
}

TEST_F(ProfileTest, PlayersExcludeThemselvesAfterTheyHaveSaidThatTheyKnow) {
    open(Screen::responsibleGaming());
    tap("CONFIRM");
    advance(1);
    EXPECT_TRUE(shows("Please accept the terms of self-exclusion")) << outline();
    confirmExclusion();
    EXPECT_TRUE(shows("Self-Exclusion Active")) << outline();
    const Date end = addDays(Date::now(), 1);
    ASSERT_TRUE(ann.excludedUntil);
    EXPECT_LT(end - *ann.excludedUntil, 10);
    EXPECT_EQ(user->excludedUntil.value(), ann.excludedUntil) << "no stake until then";
    tap("DONE");
    advance(1);
    EXPECT_TRUE(isClosed()) << outline();

    open(Screen::responsibleGaming());
    EXPECT_TRUE(shows("You currently have an exclusion set until " + DateFormatter::monthDayYear(end)))
        << outline();
    EXPECT_FALSE(shows("CONFIRM"));
}

TEST_F(ProfileTest, NothingShortensAnExclusion) {
    const Date nextYear = addYears(Date::now(), 1);

    // It can't be known whether there is one: there is only another try.
    ann.excludedUntil = nextYear;
    world.backend.disturb("GetUserSelfExclusionQuery", {.status = 503, .times = 1000});
    open(Screen::responsibleGaming());
    advance(30);
    EXPECT_TRUE(shows("Retry")) << outline();
    EXPECT_FALSE(shows("CONFIRM"));
    world.backend.disturb("GetUserSelfExclusionQuery", {.times = 0});

    // Another device was faster.
    ann.excludedUntil = std::nullopt;
    open(Screen::responsibleGaming());
    ann.excludedUntil = nextYear;
    confirmExclusion();
    EXPECT_TRUE(shows("Error")) << outline();
    EXPECT_EQ(requests(), 0u);
    EXPECT_EQ(ann.excludedUntil, nextYear);

    // One that has ended doesn't count.
    ann.excludedUntil = Date::now() - 60;
    open(Screen::responsibleGaming());
    EXPECT_TRUE(shows("CONFIRM")) << outline();
}

}  // namespace

}  // namespace corvane
