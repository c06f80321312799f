#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "CorvaneSDK/Games/Confirm/ConfirmGameCover.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

struct GYPConfirmGameFlowTest : PlayingScreenTest {
    struct Host : ObservableObject {
        Published<std::optional<std::string>> gameId{this};
        std::string createdId;
    };

    GYPConfirmGameFlowTest() {
        ann.balance = 100;
        world.backend.games = {{.id = "DARTS", .name = "Darts"}};
        enterPlayingGround();
        signIn(ann);
        advance(1);
        container().resolve<DeeplinkService>()->deeplinkProvider =
            [this](std::string link) -> Async<std::string> {
            if (!isProviderWell) throw std::runtime_error("Out of links");
            co_return link;
        };
    }
    void open(const std::string& gameId = "DARTS", const std::optional<Decimal>& stake = {}) {
        close();
        host->gameId = gameId;
        show(text("The host's screen")
                 .apply(ConfirmGameCover{.gameId = host->gameId,
                                         .initialAtStake = stake,
                                         .created = [host = host](const std::string& id) {
                                             host->createdId = id;
                                             host->gameId = std::nullopt;
                                         }}));
        advance(1);
    }
    void openBuyIn(const std::optional<Decimal>& stake = {}) {
        open("DARTS", stake);
        tap("Next");
        advance(1);
    }
    const std::deque<standin::Matchup>& matchups() { return world.backend.matchups; }

    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    std::shared_ptr<Host> host = make<Host>();
    bool isProviderWell = true;
};

}  // namespace

TEST_F(GYPConfirmGameFlowTest, AStakeIsPutUpAndOthersAreInvited) {
    open("DARTS", Decimal(25));
    EXPECT_TRUE(shows("Darts")) << outline();
    tap("Free For All");
    EXPECT_TRUE(shows("Winner takes all"));
    tap("Next");
    advance(1);
    EXPECT_TRUE(shows("$25")) << outline();
    tap("Next");
    advance(5);

    ASSERT_EQ(matchups().size(), 1u) << outline();
    const standin::Matchup& created = matchups().front();
    EXPECT_EQ(created.stake, Decimal(25));
    EXPECT_EQ(created.subtype, "FREE_FOR_ALL");
    EXPECT_EQ(ann.balance, Decimal(75));
    const auto event = container().resolve<EventService>()->event.value();
    EXPECT_EQ(event, (Event{.kind = Event::Kind::gamesMatchupCreated, .id = created.id}));

    tap("Copy Link");
    EXPECT_TRUE(shows("Invite link copied to clipboard!"));
    const auto flow = container().resolve<DeeplinkService>()->navigation(URL::parse(pasteboard).value());
    EXPECT_EQ(flow, (CorvaneFlow{CorvaneFlow::gamesMatchupDetails, created.id})) << pasteboard;
    tap("Done");
    advance(1);
    EXPECT_EQ(host->createdId, created.id);
    EXPECT_FALSE(shows("INVITE PLAYERS"));
}

}  // namespace corvane
