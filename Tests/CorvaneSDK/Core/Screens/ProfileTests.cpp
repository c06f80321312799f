/*
 * Tests the profile and the self-exclusion screens, each opened as a cover over a small host so
 * that its closing can be seen. Changes go from the screen through the user service to a simulated
 * backend, and the tests compare what is shown, what the service holds and what the backend has
 * stored. Many of them lose, delay or refuse one named answer to see that these three still agree
 * in the end. The self-exclusion tests add that an exclusion may neither be shortened nor
 * forgotten.
 */
#include "CorvaneSDK/Core/Components/Messages/CorvaneSnackBar.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "CorvaneSDK/Core/Screens/Profile/ImageCropperView.hpp"
#include "CorvaneSDK/Core/Services/UserService.hpp"
#include "CorvaneSDK/Core/Surroundings/Settings.hpp"
#include "Platform/Device/PhotoChooser.hpp"
#include "Platform/UI/Drawing/JPEG.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

// Starts with its cover open. Closing the screen sets isOpen to false through the binding, and the
// host's own text is then in sight, which is what isClosed looks for.
struct Host : Component<Host> {
    Screen screen;

    View body(Context& context) const {
        auto isOpen = context.state(true);
        return text("The host's own screen").fullScreenCover(isOpen, [this] { return screen.view; });
    }
};

// Answers at once with file; while that is empty, it is as if the player had chosen no photo.
struct Photos : PhotoChooser {
    Async<std::optional<std::string>> choosePhoto() override { co_return file; }
    std::optional<std::string> file;
};

constexpr std::uint32_t white = 0xFFFFFFFF;

// A plain JPEG of 60 by 60, so the vector needs 60 * 60 = 3600 colours. Equal colours give equal
// bytes, which a comparison further down relies on.
std::string photoIn(std::uint32_t color) {
    const auto photo = Picture::pixels(60, 60, std::vector<std::uint32_t>(3600, color));
    return jpegData(*photo, photo->size(), 90);
}

struct ProfileTest : PlayingScreenTest {
    ProfileTest() {
        container().add<PhotoChooser>(Scope::application, [this] { return photos; });
        user = container().resolve<UserService>();
        signIn(ann);
        advance(5);
    }
    // Closes whatever is open first, so a test can call it repeatedly and gets a new host, with
    // its cover open, each time.
    void open(const Screen& screen) {
        close();
        show(Host{.screen = screen}.environment(make<NavigationStack>()));
        advance(2);
    }
    // Asks for both, since an absent "Close" alone would also be true of an empty screen.
    bool isClosed() { return !shows("Close") && shows("The host's own screen"); }

    // --- Self-exclusion ---

    void confirmExclusion() {
        // Acceptance, CONFIRM and a second confirmation are all needed before the request goes
        // out; the seconds afterwards leave room for its answer.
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
    std::shared_ptr<Photos> photos = std::make_shared<Photos>();
};

// The balance of 12.5 is shown without its cents. What changes on the backend must reach the open
// profile through publish, without the player doing anything.
TEST_F(ProfileTest, FollowsThePlayerAndLeadsToWhatBelongsToThem) {
    open(Screen::profile());
    EXPECT_TRUE(shows("ann")) << outline();
    EXPECT_TRUE(shows("$12")) << outline();
    ann.balance = 20;
    ann.notifications = {{{"id", "n1"}, {"type", "FRIEND_REQUEST"}}};
    world.backend.publish();
    advance(2);
    EXPECT_TRUE(shows("$20")) << outline();
    EXPECT_TRUE(shows("icon_bell_fill")) << outline();

    // The debug menu must stay hidden also when the environment isn't known, not just when it is
    // known to be the real one.
    settings().environment = CorvaneEnvironment::unknown;
    tap("Menu");
    advance(1);
    EXPECT_FALSE(shows("Sandbox Debug Menu")) << "nobody has said that this is one";
    tap("Responsible Gaming");
    advance(2);
    EXPECT_TRUE(shows("Self-Exclusion")) << outline();
    tap("Close");
    advance(1);
    EXPECT_TRUE(shows("$20")) << outline();
    EXPECT_FALSE(shows("Sign out of Corvane")) << "each row closes the menu";
}

TEST_F(ProfileTest, HasTwoHalves) {
    open(Screen::profile());
    EXPECT_TRUE(shows("You currently have no matchup activity.")) << outline();
    tap("STATS");
    advance(2);
    EXPECT_TRUE(shows("YOUR MATCHUPS STATS")) << outline();
    EXPECT_TRUE(shows("ann"));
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

// "an" has two letters and is refused. The complaint has to go as soon as the name is edited,
// before it is saved again.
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

// The cut loses the answer but not the change, so the backend already holds "annabel" when SAVE is
// tapped again. That the name is in use by the player themselves must not count as taken.
TEST_F(ProfileTest, ANameIsntTakenByThoseWhoBearIt) {
    open(Screen::profile());
    tap("ann");
    advance(1);
    enter("username", "annabel");
    world.backend.disturb("UpdateUsername", {.cut = true});
    tap("SAVE");
    advance(3);
    EXPECT_TRUE(shows("annabel")) << outline();
    tap("SAVE");
    advance(3);
    EXPECT_FALSE(shows("SAVE")) << outline();
}

TEST_F(ProfileTest, ANewNameIsTheirsAlsoWithoutLiveUpdates) {
    // The row to tap bears the current name, which differs from call to call, so it is read from
    // the service.
    const auto save = [this](const char* name) {
        open(Screen::profile());
        tap(user->currentUser.value().username);
        advance(1);
        enter("username", name);
        world.backend.muteWebSockets();
        tap("SAVE");
        advance(3);
    };
    save("annabel");
    EXPECT_EQ(user->currentUser.value().username, "annabel");

    // The answer is lost, yet the user can still be read: the service must find out the new name
    // by itself while the form stays open.
    world.backend.disturb("UpdateUsername", {.cut = true});
    save("annette");
    EXPECT_TRUE(shows("SAVE")) << outline();
    EXPECT_EQ(user->currentUser.value().username, "annette") << "whether they try again or not";

    world.backend.disturb("UpdateUsername", {.cut = true});
    // Now the user can't be read either, so nothing can tell the app that the change went through.
    // It keeps "annette" until reading works again and another SAVE settles it.
    world.backend.disturb("PreloadGetUser", {.status = 503, .times = 1000});
    save("anneliese");
    EXPECT_EQ(user->currentUser.value().username, "annette");
    world.backend.disturb("PreloadGetUser", {});
    tap("SAVE");
    advance(3);
    EXPECT_FALSE(shows("SAVE")) << outline();
    EXPECT_EQ(user->currentUser.value().username, "anneliese");
}

TEST_F(ProfileTest, OnlyAPictureThatIsStoredIsShown) {
    const auto shown = [this] { return user->avatarImage.value(); };
    const auto choose = [this](const char* answer) {
        tap("EDIT");
        advance(1);
        // With no photo chosen no dialog opens, so the button is tapped only where it exists.
        if (shows(answer)) tap(answer);
        advance(10);
    };
    // Three tries that must store nothing: no file, a file that isn't an image, and a good one
    // that is cancelled.
    open(Screen::profile());
    choose("DONE");
    EXPECT_FALSE(shows("DONE")) << "none was chosen";
    photos->file = "no picture";
    choose("Ok");
    photos->file = photoIn(0xFF336699);
    choose("CANCEL");
    EXPECT_FALSE(shown());
    EXPECT_FALSE(ann.profile.contains("avatar_url"));

    choose("DONE");
    EXPECT_TRUE(ann.profile.contains("avatar_url")) << outline();
    ASSERT_TRUE(shown());
    photos->file = photoIn(white);
    // Each attempt to store the white photo fails, and the minute below gives the app time to give
    // up.
    world.backend.disturb("CreatePresignedUploadPost", {.status = 503, .times = 1000});
    choose("DONE");
    advance(60);
    EXPECT_TRUE(shows("Ok")) << outline();
    // Pictures are compared by their JPEG bytes: those of the white photo would mean that the
    // failed one is still showing.
    EXPECT_NE(jpegData(*shown(), {60, 60}, 90), photoIn(white)) << "the one before is back";
}

TEST_F(ProfileTest, WhoHasClosedTheirProfileHearsThatTheirPictureCouldntBeStored) {
    std::vector<std::string> told;
    // Kept in a variable for both rounds of the loop. told is declared before it and so outlives
    // it, which the captured reference needs.
    const auto listening = container().resolve<CorvaneSnackBarManager>()->forHost.publisher().sink(
        [&](const std::string& message) { told.push_back(message); });
    photos->file = photoIn(white);
    world.backend.disturb("CreatePresignedUploadPost", {.status = 503, .times = 1000});
    for (const bool isStillThere : {true, false}) {
        told.clear();
        open(Screen::profile());
        tap("EDIT");
        advance(1);
        tap("DONE");
        // Closed right after DONE, while the upload is still under way, so the failure can no
        // longer be shown on the profile itself. The host gets one message if the same player is
        // still signed in, and none after a sign-out.
        tap("Close");
        if (!isStillThere) finished(auth()->signOut());
        advance(60);
        EXPECT_TRUE(isClosed()) << outline();
        EXPECT_EQ(told.size(), isStillThere ? 1u : 0u);
    }
}

TEST_F(ProfileTest, APictureThatCouldntBeStoredLeavesTheNextPlayersAlone) {
    const auto upload = [this](std::uint32_t color) {
        Task([user = user, photo = Picture::pixels(60, 60, std::vector(3600, color))]() -> Async<> {
            co_await user->uploadAvatar(photo);
        });
        // Lets the upload begin before the helper returns, so that it meets the disturbance set
        // just before and not a later one.
        mainQueue().settle();
    };
    world.backend.disturb("CreatePresignedUploadPost", {.delay = 20, .status = 503});
    upload(0xFF336699);
    advance(1);
    finished(auth()->signOut());
    signIn(world.backend.add({.username = "bob", .phoneNumber = "+15557654321"}));
    advance(2);
    world.backend.disturb("CreatePresignedUploadPost", {.delay = 60});
    upload(0xFFFFFFFF);
    const auto chosen = user->avatarImage.value();
    ASSERT_TRUE(chosen);
    // ann's upload fails 20 seconds after its start, which falls before the end of this wait,
    // while bob's takes 60 and is still going. Her failure must not put back a picture in his
    // session.
    advance(30);
    EXPECT_EQ(user->avatarImage.value(), chosen);
}

// At scale 1 the photo's shorter side fills the frame: 2000 photo pixels on 300 points. The
// visible square is centred, so it starts at (3000 - 2000) / 2 = 500.
TEST(PhotoPositionTest, SeesWhatLiesBehindTheFrame) {
    const Size photo{3000, 2000};
    EXPECT_EQ(PhotoPosition().seen(photo, 300), Rect(500, 0, 2000, 2000));
    // Moving the photo 30 points to the right uncovers what lies left: 30 / 300 * 2000 = 200
    // pixels, and 500 - 200 = 300.
    EXPECT_EQ((PhotoPosition{1, {30, 0}}.seen(photo, 300)), Rect(300, 0, 2000, 2000));
    // At scale 2 half as much is seen, 1000 pixels, centred at (1000, 500). The same 30 points are
    // now worth 100 pixels, giving 1000 - 100 = 900 and 500 + 100 = 600.
    EXPECT_EQ((PhotoPosition{2, {30, -30}}.seen(photo, 300)), Rect(900, 600, 1000, 1000));
}

TEST_F(ProfileTest, PlayersExcludeThemselvesAfterTheyHaveSaidThatTheyKnow) {
    open(Screen::responsibleGaming());
    tap("CONFIRM");
    advance(1);
    EXPECT_TRUE(shows("Please accept the terms of self-exclusion")) << outline();
    confirmExclusion();
    EXPECT_TRUE(shows("Self-Exclusion Active")) << outline();
    // Taken after the exclusion was set, so it is later than the stored end by the few seconds
    // that passed; hence the margin of 10.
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

// The end has to be counted by the backend's clock. With the backend 3 days ahead, a day counted
// on the device would be over 2 days ago; with it 3 days behind, it would last 4 days.
TEST_F(ProfileTest, AnExclusionLastsAsLongAsItSaysWhateverTheDevicesClockShows) {
    constexpr double hour = 60 * 60, day = 24 * hour;
    for (const double ahead : {3 * day, -3 * day}) {
        finished(auth()->signOut());
        world.backend.clockAhead = ahead;
        // Clears what the previous round left behind; with an exclusion in force there would be no
        // form to confirm.
        ann.excludedUntil = std::nullopt;
        signIn(ann);
        advance(5);
        open(Screen::responsibleGaming());
        confirmExclusion();
        ASSERT_TRUE(ann.excludedUntil) << outline();
        EXPECT_NEAR(*ann.excludedUntil - world.backend.now(), day, hour);
    }
}

TEST_F(ProfileTest, AnExclusionIsInForceAlsoWhenItsAnswerWasLost) {
    open(Screen::responsibleGaming());
    world.backend.disturb("SetSelfExclusion", {.cut = true});
    confirmExclusion();
    EXPECT_TRUE(shows("Self-Exclusion Active")) << outline();
    EXPECT_TRUE(user->excludedUntil.value());
}

// The sign-in asks for the exclusion and hears back only after 20 seconds. One is set in the
// meantime, so the late answer must not overwrite it.
TEST_F(ProfileTest, AnAnswerFromBeforeAnExclusionDoesntEndIt) {
    finished(auth()->signOut());
    world.backend.disturb("GetUserSelfExclusionQuery", {.delay = 20});
    signIn(ann);
    advance(2);
    open(Screen::responsibleGaming());
    confirmExclusion();
    advance(30);
    EXPECT_TRUE(user->excludedUntil.value()) << outline();
}

TEST_F(ProfileTest, NothingShortensAnExclusion) {
    const Date nextYear = addYears(Date::now(), 1);

    // It can't be known whether there is one: there is only another try.
    ann.excludedUntil = nextYear;
    // Without an answer the page may offer neither the form nor the claim that there is no
    // exclusion.
    world.backend.disturb("GetUserSelfExclusionQuery", {.status = 503, .times = 1000});
    open(Screen::responsibleGaming());
    advance(30);
    EXPECT_TRUE(shows("Retry")) << outline();
    EXPECT_FALSE(shows("CONFIRM"));
    world.backend.disturb("GetUserSelfExclusionQuery", {.times = 0});

    // Another device was faster.
    ann.excludedUntil = std::nullopt;
    open(Screen::responsibleGaming());
    // Set behind the app's back and without publish, after the page has opened. The app must look
    // again before it sends anything, since its one day would replace a whole year; so no
    // SetSelfExclusion may go out.
    ann.excludedUntil = nextYear;
    confirmExclusion();
    EXPECT_TRUE(shows("Error")) << outline();
    EXPECT_EQ(requests(), 0u);
    EXPECT_EQ(ann.excludedUntil, nextYear);
    EXPECT_TRUE(user->excludedUntil.value()) << "it counts here, too";

    // One that has ended doesn't count.
    ann.excludedUntil = Date::now() - 60;
    open(Screen::responsibleGaming());
    EXPECT_TRUE(shows("CONFIRM")) << outline();
}

}  // namespace

}  // namespace corvane
