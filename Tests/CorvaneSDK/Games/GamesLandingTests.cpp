/*
 * Tests the landing page with its featured tournaments and games, the reminders, the search, the
 * choice of a store and the ways that lead from there into other screens. The fixture fills the
 * simulated backend with tiles and shows the page at the root of a NavigationStack that the tests
 * can reach. That lets them tell a pushed screen from one that only covers the page. Several tests
 * change the backend while the page is open or a finger is down, then check that the player isn't
 * taken anywhere they didn't choose.
 */
#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/PublicClient/CorvaneAnalytics.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

struct GamesLandingTest : PlayingScreenTest {
    // The members below have their initial values before this body runs, so the tiles can already
    // refer to derby and mill.
    GamesLandingTest() {
        auto& backend = world.backend;
        backend.games = {{.id = "DARTS", .name = "Darts", .categories = {"bar games"}},
                         {.id = "HOOPS", .name = "Hoops", .categories = {"backyard", "bar games"}}};
        backend.featured = {
            {.title = "Tonight", .type = "BIG", .tiles = {{.tournamentId = derby.id}}},
            {.title = "Friends", .tiles = {{.gameId = "DARTS"}, {.gameId = "HOOPS", .locationId = mill}}}};
        signIn(ann);
    }
    // Each call shows the page on a new stack, so whatever still applies after reopening was
    // remembered outside the views.
    void open(const std::optional<std::string>& location = {}) {
        close();
        stack = make<NavigationStack>();
        show(NavigationStackView{.stack = stack, .root = Screen::tournamentLanding(location).view});
        advance(2);
    }
    void back() {
        stack->popToRoot();
        advance(1);
    }
    // True while nothing has been pushed. A cover in front of the page doesn't count, so tests for
    // one also look at the text on the screen.
    bool isOnPage() { return !stack->currentView(); }

    const std::string mill = standin::newId(), dugout = standin::newId();
    void openVenues() {
        // The stores use the same ids as the tiles, and without this call the backend offers none
        // to choose from.
        world.backend.locations = {{{"id", mill}, {"display_name", "Old Mill"}},
                                   {{"id", dugout}, {"display_name", "Lucky Dugout"}}};
    }

    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    standin::Player& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    // Declared after ann and bob because its entries use their ids, and members are initialized in
    // the order of their declaration.
    standin::Tournament& derby = world.backend.add(
        standin::Tournament{.title = "Derby",
                            .maxAttempts = 3,
                            .entries = {{.playerId = ann.id, .score = 4, .finishedAt = Date::now()},
                                        {.playerId = bob.id, .score = 6, .finishedAt = Date::now()}}});
    std::shared_ptr<NavigationStack> stack;
};

}  // namespace

TEST_F(GamesLandingTest, CardsLeadToTheirTournamentsAndGames) {
    ann.email = "ann@example.org";
    ann.privateProfile["zip"] = "10451";
    world.backend.publish();
    auto& cup = world.backend.add(standin::Tournament{.title = "Cup"});
    world.backend.featured.push_back({.type = "BIG", .tiles = {{.tournamentId = cup.id}}});
    open();
    EXPECT_FALSE(shows("Hoops")) << "it is played at the mill only";
    tap("Tonight");
    EXPECT_TRUE(isOnPage());
    // The reminder, the name of a player, a tournament's title and its button each push a screen,
    // so each round has to go back before the next.
    for (const char* way : {"Derby", "ann", "Cup", "Join Tournament"}) {
        tap(way);
        advance(1);
        EXPECT_FALSE(isOnPage()) << way;
        back();
    }
    // A game opens its confirmation as a cover, which is why the stack stays empty although the
    // page is hidden.
    tap("Darts");
    advance(1);
    EXPECT_TRUE(isOnPage());
    EXPECT_FALSE(shows("Tonight")) << "the confirmation stands in front" << outline();
}

TEST_F(GamesLandingTest, WhoeverProvesWhoTheyAreComesToTheTournamentTheyWantedToJoin) {
    auto& cup = world.backend.add(standin::Tournament{.title = "Cup", .buyIn = 5});
    world.backend.featured.push_back({.type = "BIG", .tiles = {{.tournamentId = cup.id}}});
    ann.accountStatus = "UNVERIFIED";
    world.backend.publish();
    advance(2);
    open();
    tap("Join Tournament");
    advance(1);
    EXPECT_TRUE(shows("Legal First Name")) << outline();
    EXPECT_TRUE(isOnPage());
    // From here on nobody taps anything: the change of status alone has to close the form and open
    // the tournament that was asked for.
    ann.accountStatus = "VERIFIED";
    world.backend.publish();
    advance(3);
    EXPECT_FALSE(shows("Legal First Name")) << outline();
    EXPECT_FALSE(isOnPage()) << outline();
}

TEST_F(GamesLandingTest, AFreeTournamentOpensOnceTheAccountIsSetUp) {
    auto& cup = world.backend.add(standin::Tournament{.title = "Cup"});
    world.backend.featured = {{.type = "BIG", .tiles = {{.tournamentId = cup.id}}}};
    // The zip code is left out on purpose of the setup below, since that gap is what brings up the
    // account form.
    ann.email = "ann@example.org";
    enterPlayingGround();
    world.backend.publish();
    advance(2);
    open();
    tap("Join Tournament");
    advance(1);
    EXPECT_TRUE(shows("ACCOUNT SETUP")) << outline();
    // Giving up the setup must also give up joining, so the player is still on the page.
    tap("Close");
    advance(2);
    EXPECT_TRUE(isOnPage()) << outline();

    tap("Join Tournament");
    advance(1);
    enter("Your Zip Code", "10451");
    tap("Birth Date");
    advance(1);
    // Accepts the date that the picker offers, without choosing another.
    tap("DONE");
    advance(1);
    tap("Continue");
    advance(5);
    EXPECT_FALSE(isOnPage()) << outline();
    // Finishing the setup has joined the tournament as well, not just opened it.
    EXPECT_TRUE(cup.entryOf(ann.id)) << outline();
}

TEST_F(GamesLandingTest, AGameThatIsChosenAlreadyOnlyNeedsConfirmation) {
    // With a game id the confirmation hides the page; an empty id means that no game was chosen
    // and the page is shown.
    const std::pair<std::string, bool> cases[] = {{"DARTS", false}, {"", true}};
    for (const auto& [gameId, showsPage] : cases) {
        close();
        show(Screen::createGamesMatchup(gameId, {}).view);
        advance(2);
        EXPECT_EQ(shows("Tonight"), showsPage) << gameId << outline();
    }
}

TEST_F(GamesLandingTest, TheNewFlowAsksFirstWhatIsPutForward) {
    userDefaults().set("featureGates", JSON::object({{"new_gyp_flow", true}}));
    const auto openFlow = [this](const std::string& gameId) {
        close();
        show(Screen::createGamesMatchup(gameId, {}).view);
    };
    world.backend.disturb("GamesFeatured", {.delay = 3});
    openFlow("");
    // Only 1 of the 3 has passed, so there is nothing to show yet, but the player can already
    // leave.
    advance(1);
    EXPECT_TRUE(shows("Close") && !shows("Search")) << outline();
    advance(5);
    EXPECT_TRUE(shows("Tonight")) << outline();

    // Nine failures in a row also cover repeated attempts, so the page has to appear without this
    // answer.
    world.backend.disturb("GamesFeatured", {.status = 500, .times = 9});
    openFlow("");
    advance(5);
    EXPECT_TRUE(shows("Tonight")) << "the page doesn't need it" << outline();

    // The count is taken first so that the check below covers just the last opening: a given game
    // makes the request needless.
    const auto asked = world.backend.callsOf("GamesFeatured").size();
    openFlow("DARTS");
    advance(2);
    EXPECT_FALSE(shows("Tonight")) << "the confirmation stands in front" << outline();
    EXPECT_EQ(world.backend.callsOf("GamesFeatured").size(), asked);
}

TEST_F(GamesLandingTest, TheHeaderLeadsToFundsAndProfile) {
    ann.balance = 1234;
    open();
    tap("Funds");
    advance(1);
    EXPECT_TRUE(shows("$1,234")) << outline();
    tap("Close");
    advance(1);
    EXPECT_FALSE(shows("$1,234")) << outline();
    tap("Funds");
    advance(1);
    tap("Add Funds");
    advance(1);
    EXPECT_TRUE(shows("ADD FUNDS")) << outline();
    // Closes the form for adding funds and lands on the games, not on the funds page in between.
    tap("Close");
    advance(1);
    EXPECT_TRUE(shows("Tonight")) << "the games are still there" << outline();
    tap("Profile");
    advance(1);
    EXPECT_TRUE(shows("WITHDRAW FUNDS")) << outline();
}

TEST_F(GamesLandingTest, ThePlayerSaysOnceWhereTheyAre) {
    openVenues();
    open();
    // Nothing can be confirmed until a store is picked.
    EXPECT_TRUE(is("disabled", "Select")) << outline();
    tap("Old Mill");
    tap("Select");
    advance(2);
    EXPECT_TRUE(shows("Hoops")) << outline();

    // The store was remembered, so the new page neither asks again nor hides Hoops.
    open();
    EXPECT_FALSE(shows("SELECT A STORE"));
    EXPECT_TRUE(shows("Hoops"));
    // The name of the current store is also the button that changes it.
    tap("Old Mill");
    advance(1);
    tap("Lucky Dugout");
    tap("Select");
    advance(2);
    EXPECT_FALSE(shows("Hoops")) << outline();
    EXPECT_TRUE(shows("Darts"));

    // A second landing page is put over the first, so that a change made in one can be observed in
    // the other.
    stack->present(Screen::tournamentLanding({}));
    advance(2);
    tap("Lucky Dugout");
    advance(1);
    tap("Old Mill");
    tap("Select");
    advance(2);
    stack->dismissPresented();
    advance(2);
    EXPECT_TRUE(shows("Old Mill")) << "the page below goes along" << outline();
    EXPECT_TRUE(shows("Hoops"));
}

TEST_F(GamesLandingTest, AHostThatKnowsThePlaceAsksNobody) {
    openVenues();
    open(mill);
    EXPECT_TRUE(shows("Hoops")) << outline();
    // Opened without a place this time: the mill that the host gave before still applies, and its
    // name isn't offered for changing.
    open();
    EXPECT_TRUE(shows("Hoops")) << outline();
    EXPECT_FALSE(shows("Old Mill")) << "nobody may choose another one";
}

TEST_F(GamesLandingTest, AHostMayKnowThePlaceFromTheBeginning) {
    openVenues();
    settings().locationId = mill;
    open();
    EXPECT_TRUE(shows("Hoops")) << outline();
    EXPECT_FALSE(shows("Old Mill"));
    // The place passed to the page wins over the one in the settings, and Hoops isn't played at
    // the dugout.
    open(dugout);
    EXPECT_FALSE(shows("Hoops")) << "whoever opens the page knows better" << outline();
}

TEST_F(GamesLandingTest, RemindersThatArePutAwayStayAway) {
    // The copy brings the entries of both players along, so it earns a second reminder. It needs
    // an id of its own, or the two tournaments couldn't be told apart.
    auto& other = world.backend.add(derby);
    other.id = standin::newId();
    other.title = "Finals";
    world.backend.featured[0].tiles.push_back({.tournamentId = other.id});
    open();
    EXPECT_TRUE(shows("1/2")) << outline();
    scroll(40);
    // Remembered to check that coming back leaves the page scrolled as it was.
    const double place = frame("Replay your round").y;
    tap("Replay your round");
    advance(1);
    EXPECT_FALSE(isOnPage());
    EXPECT_TRUE(shows("Derby")) << outline();
    back();
    EXPECT_EQ(frame("Replay your round").y, place);

    // A drag to the right puts nothing away; a long one to the left does.
    drag("Replay your round", {60, 0});
    advance(1);
    EXPECT_TRUE(shows("1/2")) << "it was not meant";
    drag("Replay your round", {-150, 0});
    advance(1);
    EXPECT_FALSE(shows("1/2"));
    // Opening the page again shows one reminder of one, so the dismissal was kept and not merely
    // animated.
    open();
    EXPECT_TRUE(shows("1/1")) << outline();
    tap("Dismiss reminder");
    // The closing message is short-lived: it is there after half a unit of time and gone 2 later.
    advance(0.5);
    EXPECT_TRUE(shows("You're all caught up!")) << outline();
    advance(2);
    EXPECT_FALSE(shows("You're all caught up!"));
    EXPECT_FALSE(shows("Replay your round"));

    // What ann put away must not be hidden from bob, who has entries in both tournaments.
    finished(auth()->signOut());
    signIn(bob);
    open();
    EXPECT_TRUE(shows("1/2")) << "those are bob's" << outline();
}

TEST_F(GamesLandingTest, OnlyAButtonThatSaysSoLeadsIntoATournament) {
    ann.email = "ann@example.org";
    ann.privateProfile["zip"] = "10451";
    enterPlayingGround();
    for (const int buyIn : {0, 5}) {
        // The only place is taken by bob, so the card offers details instead of joining.
        auto& cup = world.backend.add(standin::Tournament{
            .title = "Cup", .buyIn = buyIn, .maxParticipants = 1, .entries = {{.playerId = bob.id}}});
        world.backend.featured = {{.title = "Tonight", .type = "BIG", .tiles = {{.tournamentId = cup.id}}}};
        // The paid round uses an unverified account, so a wrong attempt to join would end in
        // verification rather than in the details.
        ann.accountStatus = buyIn ? "UNVERIFIED" : "VERIFIED";
        world.backend.publish();
        open();
        // The backend has room now, but the button still says See Details, and the label the
        // player read decides what the tap does.
        cup.entries.clear();  // there is room again
        tap("See Details");
        advance(5);
        EXPECT_TRUE(shows("TOURNAMENT DETAILS")) << outline();
        EXPECT_FALSE(cup.entryOf(ann.id));
    }
}

TEST_F(GamesLandingTest, FindsByNameAndByKind) {
    open();
    tap("Search");
    advance(1);
    enter("Search games by name", "DAR");
    EXPECT_TRUE(shows("Darts"));
    EXPECT_FALSE(shows("Hoops"));
    EXPECT_FALSE(shows("Derby"));
    tap("Tournaments");
    advance(1);
    EXPECT_TRUE(shows("Derby")) << outline();
    EXPECT_FALSE(shows("Darts")) << "the words don't count beside a kind";
    tap("Backyard");
    advance(1);
    EXPECT_TRUE(shows("Hoops"));
    EXPECT_FALSE(shows("Derby"));
    // A second tap takes the category away, and from then on the words decide again.
    tap("Backyard");
    tap("search_bar_icon");
    enter("Search games by name", "chess");
    EXPECT_TRUE(shows("Nothing here is called that.")) << outline();
    tap("search_bar_icon");
    advance(1);
    // With the words removed as well, the full list is back and Derby can be opened from it.
    tap("Derby");
    advance(1);
    EXPECT_FALSE(isOnPage());
    back();
    EXPECT_TRUE(shows("Tonight")) << outline();
}

TEST_F(GamesLandingTest, APrivateTournamentOpensWithItsCode) {
    world.backend.add(standin::Tournament{.title = "The regulars", .joinCode = "FIREFLY"});
    openVenues();
    // Lets the store offer the entry for private tournaments, which the plain search doesn't list.
    world.backend.locations[0]["has_active_private_tournaments"] = true;
    open(mill);
    tap("Search");
    advance(1);
    EXPECT_FALSE(shows("The regulars"));
    tap("Private tournament");
    advance(1);
    EXPECT_TRUE(is("disabled", "Submit")) << outline();
    // The enter key has to respect the disabled button: no request may go out for an empty code.
    press(Key::enter);
    advance(1);
    EXPECT_TRUE(world.backend.callsOf("GetPrivateTournamentByCode").empty());

    enter("joinCode", "GLOWWORM");
    tap("Submit");
    advance(1);
    EXPECT_TRUE(shows("Invalid join code")) << outline();
    // Any change to the code removes the old error. The typing below completes it to FIREFLY.
    enter("joinCode", "F");
    EXPECT_FALSE(shows("Invalid join code"));
    type("IREFLY");
    world.network->goOffline();
    tap("Submit");
    // Long enough for the request to give up without a network. The message differs from the one
    // for a wrong code, because the code was not judged.
    advance(30);
    EXPECT_TRUE(shows("The code couldn't be checked. Please try again.")) << outline();
    world.network->goOnline();
    tap("Submit");
    advance(0.5);
    // Cancelled between the submission and the joining that follows a moment later, which must
    // then not happen.
    tap("Cancel");
    advance(2);
    EXPECT_TRUE(isOnPage()) << "they have thought better of it";
    tap("Private tournament");
    advance(1);
    // The code is still in the field from before, so it is submitted without typing.
    tap("Submit");
    advance(0.5);
    EXPECT_TRUE(shows("Success! Joining now...")) << outline();
    EXPECT_TRUE(isOnPage());
    // Success is shown first and the tournament opens after a short pause.
    advance(2);
    EXPECT_FALSE(isOnPage());
    back();
    EXPECT_TRUE(shows("Tonight")) << outline();
}

TEST_F(GamesLandingTest, AFailureIsTakenBackByAGoodAnswer) {
    const std::string problem = "There are currently no games available. Please check back soon!";
    // So many failures that no automatic retry can get through before the player taps.
    world.backend.disturb("FeaturedGamesPageItems", {.status = 503, .times = 1000});
    open();
    EXPECT_TRUE(shows(problem)) << outline();
    // An empty disturbance lifts the earlier one, so the next request is answered normally.
    world.backend.disturb("FeaturedGamesPageItems", {});
    tap("Retry");
    advance(2);
    EXPECT_TRUE(shows("Derby")) << outline();
    EXPECT_FALSE(shows(problem));
}

TEST_F(GamesLandingTest, ACardIsRecordedOnceWhenItComesIntoSight) {
    advance(2);
    int cards = 0;
    CorvaneAnalytics::registerAnalyticsListener([&](const Analytic& analytic) {
        const auto* event = std::get_if<Analytic::TrackEvent>(&analytic.item);
        if (event && event->name == "ViewedTournamentCard") ++cards;
    });
    open();
    // Derby is the only tournament among the tiles, so any repeated recording would raise the
    // count above 2.
    EXPECT_EQ(cards, 2) << "the one that stands in while the page loads, and its own";
}

TEST_F(GamesLandingTest, ASecondTapPutsNoOtherReminderAway) {
    auto& other = world.backend.add(derby);
    other.id = standin::newId();
    other.title = "Finals";
    world.backend.featured[0].tiles.push_back({.tournamentId = other.id});
    open();
    // The position is fixed before the first tap, because the next reminder brings its own cross
    // to the same place.
    const Point cross = frame("Dismiss reminder").center();
    tap(cross);
    tap(cross);
    advance(0.5);
    EXPECT_FALSE(shows("You're all caught up!")) << outline();
    // The first reminder is on its way out and still counted, so the view stands at the second of
    // two.
    EXPECT_TRUE(shows("2/2")) << outline();
}

TEST_F(GamesLandingTest, AKindStaysChosenWhenTheGamesAreLoadedAgain) {
    open();
    tap("Search");
    advance(1);
    tap("Tournaments");
    advance(1);
    // Pulling the list down loads it again; the chosen category must outlast that.
    drag(frame("Derby").center(), {0, 250});
    advance(2);
    EXPECT_FALSE(shows("Darts"));
    tap("Tournaments");
    advance(1);
    EXPECT_TRUE(shows("Darts")) << "a second tap takes the choice back" << outline();
}

TEST_F(GamesLandingTest, AFingerOnOneTournamentNeverJoinsTheNext) {
    auto& cup = world.backend.add(standin::Tournament{.title = "Cup"});
    auto& sprint = world.backend.add(standin::Tournament{.title = "Sprint"});
    // The assignment yields the list itself, so rows refers to what the backend will serve and a
    // later change reaches the page.
    auto& rows = world.backend.featured = {{.type = "BIG", .tiles = {{.tournamentId = cup.id}}},
                                           {.tiles = {{.tournamentId = derby.id}}}};
    derby.expiresAt = Date::now() + 60;  // then the page looks for news
    ann.email = "ann@example.org";
    ann.privateProfile["zip"] = "10451";
    enterPlayingGround();
    world.backend.publish();
    open();
    tapDuring("Join Tournament", [&] {
        rows.front().tiles = {{.tournamentId = sprint.id}};
        // Passes the 60 after which Derby expires, so the page loads again while the finger is
        // still down. Sprint now stands where Cup was pressed.
        advance(70);
        ASSERT_TRUE(shows("Sprint") && shows("Join Tournament")) << outline();
    });
    // Joining is free and the account is complete, so nothing but the protection of the tap keeps
    // ann out of Sprint.
    EXPECT_FALSE(sprint.entryOf(ann.id)) << outline();
}

TEST_F(GamesLandingTest, TheTournamentThatIsLookedAtStaysWhenThePageIsLoadedAgain) {
    auto& cup = world.backend.add(standin::Tournament{.title = "Cup"});
    auto& sprint = world.backend.add(standin::Tournament{.title = "Sprint"});
    world.backend.featured = {
        {.type = "BIG", .tiles = {{.tournamentId = cup.id}, {.tournamentId = sprint.id}}}};
    open();
    drag(frame("Cup").center(), {-250, 0});
    advance(2);
    // The exact frame is compared later, so even a slight shift of the carousel would be noticed.
    const Rect looked = frame("Sprint");
    // Covering the page and uncovering it makes it load again, which could otherwise return the
    // carousel to Cup.
    stack->present(text("In front"));
    advance(1);
    stack->dismissPresented();
    advance(2);
    EXPECT_EQ(frame("Sprint"), looked) << outline();
}

TEST_F(GamesLandingTest, ATournamentThatEndedWhileItWasOpenCantBeJoinedFromThePage) {
    auto& cup = world.backend.add(standin::Tournament{.title = "Cup"});
    world.backend.featured = {{.type = "BIG", .tiles = {{.tournamentId = cup.id}}}};
    open();
    tap("Cup");
    advance(1);
    cup.status = "CLOSED";
    world.backend.publish();
    advance(2);
    // Loading the page again fails from now on, so the new label can't come from a fresh list; the
    // page has to take over what was learned while the tournament was open.
    world.backend.disturb("FeaturedGamesPageItems", {.status = 500, .times = 9});
    back();
    EXPECT_FALSE(shows("Join Tournament")) << outline();
    tap("Tournament Ended");
    advance(2);
    EXPECT_TRUE(shows("FINAL RESULTS")) << outline();
}

TEST_F(GamesLandingTest, WhoComesBackFromATournamentReadsTheSamePot) {
    auto& cup = world.backend.add(standin::Tournament{.title = "Cup",
                                                      .rewardType = "POOL_TOURNAMENT_CASH_PERCENTAGE_REWARD",
                                                      .entries = {{.playerId = bob.id, .paid = 200}},
                                                      .details = {{"description", "For all"}},
                                                      .shares = {70, 30}});
    world.backend.featured = {{.title = "Tonight", .type = "BIG", .tiles = {{.tournamentId = cup.id}}}};
    open();
    // The first round reads the card before any visit and the second after coming back, when the
    // details may have replaced its data. The pot is the 200 that bob paid, whole and not split by
    // the shares.
    for (int visit = 0; visit < 2; ++visit) {
        EXPECT_TRUE(shows("Pot: $200.00  •  Free entry")) << outline();
        tap("Cup");
        advance(2);
        back();
    }
}

TEST_F(GamesLandingTest, WhoSignsInOnTheOpenPageSeesTheirOwnReminders) {
    // Removes bob's entry, the last in the list, so that only ann has a round to replay.
    derby.entries.pop_back();
    open();
    EXPECT_TRUE(shows("1/1")) << outline();
    finished(auth()->signOut());
    signIn(bob);
    // The page isn't opened again: the change of player alone has to remove ann's reminder.
    advance(2);
    EXPECT_FALSE(shows("Replay your round")) << outline();
}

}  // namespace corvane
