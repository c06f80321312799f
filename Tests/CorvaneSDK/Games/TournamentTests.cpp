#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

struct TournamentScreenTest : PlayingScreenTest {
    TournamentScreenTest() {
        enterPlayingGround();
        signIn(ann);
        advance(2);
    }
    void open(const standin::Tournament& tournament, bool launchedFromButton = false) {
        close();
        stack = make<NavigationStack>();
        show(NavigationStackView{.stack = stack,
                                 .root = Screen::tournamentDetail(tournament.id, launchedFromButton).view});
        advance(2);
    }
    standin::Tournament& add(standin::Tournament tournament) {
        return world.backend.add(std::move(tournament));
    }
    std::size_t joins() { return world.backend.callsOf("MatchupJoinPoolTournament").size(); }

    standin::Player& ann = world.backend.add({.username = "ann",
                                              .email = "ann@example.org",
                                              .phoneNumber = "+15551234567",
                                              .balance = 20,
                                              .privateProfile = {{"zip", "10451"}}});
    standin::Player& bob = world.backend.add({.username = "bob"});
    standin::Tournament& derby =
        add({.title = "Derby", .buyIn = 5, .maxAttempts = 2, .entries = {{bob.id, 3}}});
    std::shared_ptr<NavigationStack> stack;
};

}  // namespace

TEST_F(TournamentScreenTest, WhoPaysIsInAndClimbsWhileTheScreenIsOpen) {
    open(derby);
    EXPECT_TRUE(shows("Waiting for players...")) << outline();
    tap("Buy in");
    advance(1);
    EXPECT_TRUE(shows("TERMS")) << outline();
    const Point confirm = frame("Confirm").center();
    tap(confirm);
    tap(confirm);
    advance(1);
    EXPECT_EQ(ann.balance, Decimal(15));
    EXPECT_EQ(joins(), 1u);
    const auto event = container().resolve<EventService>()->event.value();
    ASSERT_TRUE(event);
    EXPECT_EQ(event->kind, Event::Kind::tournamentJoined);
    EXPECT_EQ(event->id, derby.id);

    advance(2);
    EXPECT_FALSE(shows("Buy in")) << outline();
    ASSERT_TRUE(shows("ann")) << outline();
    EXPECT_GT(frame("ann").y, frame("bob").y);
    derby.entryOf(ann.id)->score = 7;
    world.backend.publish();
    advance(2);
    EXPECT_LT(frame("ann").y, frame("bob").y) << outline();
}

}  // namespace corvane
