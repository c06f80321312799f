/*
 * Exercises the page on which a player picks a game for a matchup, from the featured game through
 * search to the confirmation and the invitation. The tests share a GYPState with the views, so a
 * tap on the screen can be checked as a change of the selected game. Matchups are put straight
 * into the simulated backend to give the player a history. Time moves only when a test advances
 * it, which is why taps are followed by a wait before the screen is read.
 */
#include <gmock/gmock.h>

#include "CorvaneSDK/Core/Components/Matchups/GYPState.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Services/TooltipService.hpp"
#include "CorvaneSDK/Games/Choosing/GYPLandingView.hpp"
#include "CorvaneSDK/Games/Choosing/GYPSearchViewModel.hpp"
#include "CorvaneSDK/PublicClient/CorvaneAnalytics.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

using testing::ElementsAre;

namespace {

struct ChoosingTest : PlayingScreenTest {
    // The default initializer of ann has run before this body, so she can be signed in here
    // although she is declared further down.
    ChoosingTest() {
        world.backend.games = {{.id = "DARTS", .name = "Darts", .categories = {"bar games"}},
                               {.id = "HOOPS", .name = "Hoops", .categories = {"backyard", "bar games"}},
                               {.id = "CHESS", .name = "Chess", .categories = {"tables"}}};
        signIn(ann);
        container().resolve<TooltipService>()->depositPromoTooltipMessage = "Popcorn for $20";
    }
    // Every call starts with a new GYPState, so no selection or search survives from the page
    // before. What does survive has to be kept elsewhere.
    void open() {
        close();
        state = make<GYPState>();
        state->featuredGamesList.refresh();
        show(NavigationStackView{.root = GYPLandingView{.gypState = state}});
        advance(2);
    }
    // The age is subtracted from the present, so a larger number means an older matchup.
    // Publishing comes last, once the matchup is in place.
    void play(const std::string& gameId, const std::string& status, double age) {
        world.backend.matchups.push_back({.creatorId = ann.id,
                                          .gameId = gameId,
                                          .status = status,
                                          .groups = {{.playerIds = {ann.id}}},
                                          .createdAt = Date::now() - age});
        world.backend.publish();
    }

    standin::Player& ann =
        world.backend.add({.username = "ann", .phoneNumber = "+15551234567", .balance = 20});
    std::shared_ptr<GYPState> state;
};

}  // namespace

TEST_F(ChoosingTest, AGameIsFoundAmongThoseThatArePutForwardAndAmongAll) {
    // Hoops is played at ages 300 and 100 and Darts at 200. The latest matchup of each game
    // counts, so Hoops comes before Darts, and the older Hoops matchup must not push it back.
    play("HOOPS", "CLOSED", 300);
    play("DARTS", "OPEN", 200);
    play("HOOPS", "OPEN", 100);
    open();
    EXPECT_TRUE(shows("Game of the week")) << outline();
    tap("Create Matchup");
    EXPECT_EQ(state->selectedGameId(), "DARTS");

    tap("Search");
    advance(2);
    ASSERT_TRUE(shows("Played lately")) << outline();
    EXPECT_LT(frame("Hoops").x, frame("Darts").x) << "it was played last";
    EXPECT_LT(frame("Hoops").y, frame("Chess").y);
    // The letters are found in the middle of a name and in either case, as in Darts.
    enter("Search games by name", "ART");
    EXPECT_TRUE(shows("Darts"));
    EXPECT_FALSE(shows("Hoops") || shows("Played lately")) << outline();
    // Words and category apply together here: Chess is in Tables but doesn't contain the typed
    // letters, so nothing is left.
    tap("Tables");
    advance(1);
    EXPECT_TRUE(shows("Nothing here is called that.")) << outline();
    // This empties the search words while Tables stays chosen, which brings Chess back.
    tap("search_bar_icon");
    tap("Chess");
    EXPECT_EQ(state->selectedGameId(), "CHESS");
}

TEST_F(ChoosingTest, TheHostsWordOnDepositsStandsAtTheBalanceUntilItIsPutAway) {
    std::vector<std::string> events;
    CorvaneAnalytics::registerAnalyticsListener([&](const Analytic& analytic) {
        // The listener hears other kinds of analytics too; get_if gives null for those, and they
        // are skipped.
        const auto* event = std::get_if<Analytic::TrackEvent>(&analytic.item);
        if (event && event->name.starts_with("GYP_ChooseGame")) events.push_back(event->name);
    });
    open();
    tap("Popcorn for $20");
    advance(1);
    EXPECT_TRUE(shows("ADD FUNDS")) << outline();
    tap("Close");
    advance(1);
    tap("Dismiss");
    advance(1);
    EXPECT_FALSE(shows("Popcorn for $20")) << outline();
    tap("Search");
    advance(1);
    EXPECT_FALSE(shows("Popcorn for $20")) << outline();
    // A new page with a new state must still know that the message was dismissed. The exact list
    // of events below also shows that this second opening records no further load event.
    open();
    EXPECT_FALSE(shows("Popcorn for $20")) << outline();
    EXPECT_THAT(events, ElementsAre("GYP_ChooseGameLoadUp", "GYP_ChooseGameSearch"));
}

TEST_F(ChoosingTest, WhoeverWasInMindFromTheBeginningIsAskedWithOneTap) {
    const auto& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    enterPlayingGround();
    state = make<GYPState>();
    state->selectedGameId = "DARTS";
    state->ownerAtStake = 5;
    state->shareTo = {{ShareItem::User{CorvaneUser{.id = bob.id, .username = "bob"}}}};
    show(Screen::gypCreateContest(state).view);
    advance(2);
    tapAndWait("Next");
    tapAndWait("Next");
    // The failure hits the first request only, so the first tap must not claim that bob was asked
    // and the second one goes through.
    world.backend.disturb("ShareContest", {.status = 500});
    tapAndWait("Ask bob to join");
    EXPECT_FALSE(shows("Asked to join: bob")) << outline();
    tapAndWait("Ask bob to join");
    EXPECT_TRUE(shows("Asked to join: bob")) << outline();
    EXPECT_EQ(world.backend.matchups.back().stake, 5);
}

TEST_F(ChoosingTest, EveryKindOfMatchupTellsWhatWasPlayed) {
    const GYPGame darts{.id = "DARTS", .name = "Darts"}, hoops{.id = "HOOPS", .name = "Hoops"};
    CorvaneMatchup newest, onProfessionals;
    // Given no game at all, onProfessionals shares the latest date with newest and must simply
    // drop out of the result.
    newest.createdAt = onProfessionals.createdAt = Date(3);
    newest.recreationGameExtension = {.gameId = "HOOPS", .buyInAmount = 1, .game = hoops};
    // The matchups arrive oldest first and the games come out newest first, each once: Hoops from
    // date 3, Darts from date 2, and the Hoops of date 1 is a repeat.
    EXPECT_THAT(
        gamesOf({GamesMatchup{.id = "1", .createdAt = Date(1), .game = hoops},
                 GamesMatchup{.id = "2", .createdAt = Date(2), .game = darts}, onProfessionals, newest}),
        ElementsAre(hoops, darts));
}

}  // namespace corvane
