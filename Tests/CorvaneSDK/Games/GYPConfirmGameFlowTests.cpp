/*
 * Walks the cover in which a player confirms a game, chooses a stake or a reward, creates the
 * matchup and invites others. The fixture plays the host: it sets a game id to open the cover and
 * sees the id cleared when the cover closes. Many tests disturb the simulated backend with delays,
 * lost answers or changed settings between two taps. They then check three things that have to
 * agree: the text on the screen, the matchups that exist and the money that is left.
 */
#include <gmock/gmock.h>

#include <set>

#include "CorvaneSDK/Core/Screens/Funds/MoneyNews.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"
#include "CorvaneSDK/Core/Services/EventService.hpp"
#include "CorvaneSDK/Core/Services/RewardsService.hpp"
#include "CorvaneSDK/Core/Services/Stakes.hpp"
#include "CorvaneSDK/Games/Confirm/ConfirmGameCover.hpp"
#include "Tests/Support/GiftShop.hpp"
#include "Tests/Support/HostsEars.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

struct GYPConfirmGameFlowTest : PlayingScreenTest {
    // Kept apart from the fixture as a shared object, because the cover's callback holds on to it
    // as well.
    struct Host : ObservableObject {
        Published<std::optional<std::string>> gameId{this};
        std::string createdId;
    };

    GYPConfirmGameFlowTest() {
        ann.balance = 100;
        ann.privateProfile["zip"] = "10001";
        world.backend.games = {{.id = "DARTS", .name = "Darts"}};
        enterPlayingGround();
        signIn(ann);
        advance(1);
        container().resolve<DeeplinkService>()->deeplinkProvider =
            [this](std::string link) -> Async<std::string> {
            // The flag is read each time a link is requested, so a test can let the provider fail
            // and recover on the same screen.
            if (!isProviderWell) throw std::runtime_error("Out of links");
            // The link is taken by value and therefore lives in the coroutine itself, whatever
            // becomes of the caller's string.
            co_return link;
        };
    }
    void open(const std::string& gameId = "DARTS", const std::optional<Decimal>& stake = {}) {
        close();
        // Setting the id before showing the view makes the cover stand open from the first frame.
        host->gameId = gameId;
        show(text("The host's screen")
                 .apply(ConfirmGameCover{.gameId = host->gameId,
                                         .initialAtStake = stake,
                                         .created = [host = host](const std::string& id) {
                                             host->createdId = id;
                                             // Clearing the id is how the host closes the cover;
                                             // createdId keeps what was created after that.
                                             host->gameId = std::nullopt;
                                         }}));
        advance(1);
    }
    // The cover starts with the choice of format, and Next leads on to the stake.
    void openBuyIn(const std::optional<Decimal>& stake = {}) {
        open("DARTS", stake);
        tap("Next");
        advance(1);
    }
    // A deque keeps references to its elements valid while more are added at the end, so a test
    // may hold on to one matchup.
    const std::deque<standin::Matchup>& matchups() { return world.backend.matchups; }

    standin::Player& ann =
        world.backend.add({.username = "ann", .email = "ann@example.com", .phoneNumber = "+15551234567"});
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
    // The stake of 25 has left the 100 that ann started with.
    EXPECT_EQ(ann.balance, Decimal(75));
    const auto event = container().resolve<EventService>()->event.value();
    EXPECT_EQ(event, (Event{.kind = Event::Kind::gamesMatchupCreated, .id = created.id}));

    tap("Copy Link");
    EXPECT_TRUE(shows("Invite link copied to clipboard!"));
    // The copied text goes back through DeeplinkService, which proves that the link leads to this
    // very matchup and not just that something was copied.
    const auto flow = container().resolve<DeeplinkService>()->navigation(URL::parse(pasteboard).value());
    EXPECT_EQ(flow, (CorvaneFlow{CorvaneFlow::gamesMatchupDetails, created.id})) << pasteboard;
    tap("Done");
    advance(1);
    EXPECT_EQ(host->createdId, created.id);
    EXPECT_FALSE(shows("INVITE PLAYERS"));
}

TEST_F(GYPConfirmGameFlowTest, WhatIsMissingComesFirst) {
    const struct {
        const char *status, *button, *leadsTo;
        Decimal balance;
    } cases[] = {
        {"VERIFIED", "Add Funds", "ADD FUNDS", 24},
        {"UNVERIFIED", "Next", "VERIFICATION", 100},
    };
    for (const auto& [status, button, leadsTo, balance] : cases) {
        ann.balance = balance;
        ann.accountStatus = status;
        world.backend.publish();
        openBuyIn(25);
        tap(button);
        advance(2);
        EXPECT_TRUE(shows(leadsTo)) << outline();
    }
    EXPECT_TRUE(matchups().empty());

    ann.accountStatus = "VERIFIED";
    world.backend.publish();
    container().resolve<ConfigurationService>()->permissionPrimerEnabled = true;
    // Opened without a suggested stake, so the amount comes from the configuration, which is 10 at
    // this moment.
    openBuyIn();
    tap("Next");
    // The suggestion changes after the tap but before the matchup is created. The stake must
    // remain the 10 that was on the button's page.
    world.backend.configure("CREATE_CONTEST_DEFAULT_AMOUNT", "77");
    advance(2);
    EXPECT_TRUE(shows("Used to confirm you are in a legal state.") && matchups().empty()) << outline();
    tap("DONE");
    advance(5);
    ASSERT_EQ(matchups().size(), 1u) << outline();
    EXPECT_EQ(matchups().front().stake, Decimal(10)) << "that was touched";
}

TEST_F(GYPConfirmGameFlowTest, WhatAHostSuggestsIsShownToTheCentAndCanBePutUp) {
    const struct {
        Decimal suggestion;
        const char* shown;
        Decimal stake;
    } cases[] = {{12.5_decimal, "$12.50", 12.5_decimal}, {7.001_decimal, "$7", 7}, {-5, "$1", 1}};
    for (const auto& [suggestion, shown, stake] : cases) {
        openBuyIn(suggestion);
        EXPECT_TRUE(shows(shown)) << outline();
        tap("Next");
        advance(5);
        ASSERT_FALSE(matchups().empty());
        EXPECT_EQ(matchups().back().stake, stake);
    }
}

TEST_F(GYPConfirmGameFlowTest, TheStakeFollowsTheLimits) {
    // The minimum of 20 lies above the suggested 10, so the page opens with 20.
    world.backend.configure("DEFAULT_MIN_CONTEST_AMOUNT", "20");
    advance(2);
    openBuyIn();
    EXPECT_TRUE(shows("$20")) << "the suggestion is lower" << outline();
    tap("Next");
    advance(5);
    ASSERT_EQ(matchups().size(), 1u) << outline();
    EXPECT_EQ(matchups().front().stake, Decimal(20));

    openBuyIn(25);
    // The limit rises past the 25 that is already on the page.
    world.backend.configure("DEFAULT_MIN_CONTEST_AMOUNT", "30");
    advance(2);
    // This tap only brings the new amount into view; a second one is needed to agree to it, so the
    // count stays at 1.
    tap("Next");
    advance(5);
    EXPECT_EQ(matchups().size(), 1u) << "nobody agrees to what they haven't read";
    EXPECT_TRUE(shows("$30")) << outline();
    tap("Next");
    advance(5);
    ASSERT_EQ(matchups().size(), 2u) << outline();
    EXPECT_EQ(matchups().back().stake, Decimal(30));
}

TEST_F(GYPConfirmGameFlowTest, TheSliderFindsTheStakesThatPeopleAgreeOn) {
    // Starting at 1 leaves every stake in the list ahead of a finger that moves to the right.
    openBuyIn(1);
    Point finger = frame("corvane_slider_thumb").center();
    std::set<std::string> missing = {"$2", "$20", "$25", "$50", "$100"};
    scene->pointer({PointerEvent::Phase::down, finger});
    for (int step = 0; step < 400; ++step) {
        finger.x += 1;
        scene->pointer({PointerEvent::Phase::move, finger});
        // Settling after each step lets the view show the new amount before it is read; otherwise
        // a value could be passed over unseen.
        mainQueue().settle();
        // A stake is struck off once it has been shown, so whatever remains at the end can't be
        // reached in steps of one point.
        std::erase_if(missing, [this](const std::string& stake) { return shows(stake); });
    }
    EXPECT_THAT(missing, testing::IsEmpty());
}

// A field that was tapped is empty until something is typed.
TEST_F(GYPConfirmGameFlowTest, OnlyAnAmountThatIsShownAndAllowedIsPutUp) {
    openBuyIn(25);
    tap("buyIn");
    EXPECT_TRUE(shows("$0")) << outline();
    // An empty field counts as 0, which can't be staked. Next therefore returns to 25 and creates
    // nothing.
    tap("Next");
    advance(2);
    EXPECT_TRUE(shows("$25")) << outline();
    EXPECT_TRUE(matchups().empty());
    // Tapping empties the field again, so the typed 7 stands alone and doesn't follow the 25.
    tap("buyIn");
    type("7");
    tap("Next");
    advance(5);
    ASSERT_EQ(matchups().size(), 1u) << outline();
    EXPECT_EQ(matchups().front().stake, Decimal(7));
}

TEST_F(GYPConfirmGameFlowTest, NobodyStakesTwiceOrLeavesBeforeTheyKnow) {
    // The delay keeps the creation under way through the second tap and the tap beside the cover.
    world.backend.disturb("CreateRecreationalGame", {.delay = 10});
    openBuyIn(25);
    // The position is kept because the button may be gone or changed by the second tap, which has
    // to land on the same spot all the same.
    const Point next = frame("Next").center();
    tap(next);
    tap(next);
    advance(2);
    tap(Point{100, 60});  // beside it
    advance(2);
    EXPECT_TRUE(shows("Creating Matchup...")) << outline();
    // 4 of the 10 have passed so far; now the answer has arrived.
    advance(10);
    EXPECT_TRUE(shows("INVITE PLAYERS")) << outline();
    EXPECT_EQ(matchups().size(), 1u);
    EXPECT_EQ(ann.balance, Decimal(75));
    // The same tap that was ignored during the creation closes the cover now that the result is
    // known.
    tap(Point{100, 60});
    advance(1);
    EXPECT_TRUE(shows("The host's screen"));
    EXPECT_FALSE(shows("INVITE PLAYERS"));
}

TEST_F(GYPConfirmGameFlowTest, AnotherPaymentOnItsWayHoldsNobody) {
    const auto& derby = world.backend.add(standin::Tournament{.title = "Derby", .buyIn = 5});
    // With a delay of 20 the tournament payment is still running when the cover is closed after
    // about 3.
    world.backend.disturb("MatchupJoinPoolTournament", {.delay = 20});
    const auto money = container().resolve<MoneyService>();
    open();
    const Task<> joining(
        [&]() -> Async<> { co_await money->confirm(JoinTournament{.id = derby.id, .buyIn = 5}).send(); });
    advance(2);
    tap("Close");
    advance(1);
    // Confirms that the other payment really is unfinished, since without that the closed cover
    // would prove nothing.
    EXPECT_TRUE(money->isUnderWay());
    EXPECT_FALSE(shows("Darts")) << outline();
}

TEST_F(GYPConfirmGameFlowTest, TheNextPlayerNeedNotWaitForTheLastOnesMatchup) {
    const auto& bob = world.backend.add({.username = "bob", .phoneNumber = "+15557654321"});
    // The delay outlasts the whole test, so ann's creation is still open when bob signs in and
    // closes his own cover.
    world.backend.disturb("CreateRecreationalGame", {.delay = 50});
    openBuyIn();
    tap("Next");
    advance(2);
    finished(auth()->signOut());
    signIn(bob);
    open();
    tap("Close");
    advance(1);
    EXPECT_FALSE(shows("Darts")) << outline();
}

TEST_F(GYPConfirmGameFlowTest, WhoDoesNotKnowWhetherTheirMatchupExistsCreatesNoSecondOne) {
    const auto news = container().resolve<MoneyNews>();
    std::string heard;
    const auto hearing = container().resolve<CorvaneSnackBarManager>()->configuration.publisher().sink(
        [&](const auto& message) { heard = message.message; });
    // A cut request is carried out, but its answer is lost: the matchup exists and the money is
    // gone while the client knows of neither.
    world.backend.disturb("CreateRecreationalGame", {.cut = true});
    openBuyIn(25);
    tap("Next");
    advance(2);
    EXPECT_TRUE(shows("Matchup Not Confirmed Yet")) << outline();
    tap("DONE");
    advance(1);
    // With the first attempt in doubt, Next explains the situation instead of sending another
    // request.
    tap("Next");
    advance(1);
    EXPECT_TRUE(shows("Not Confirmed Yet")) << outline();
    tap("OK");
    // The wait gives the client time to learn what became of the first attempt. It then moves on
    // to the invitations by itself, with one matchup and one stake taken.
    advance(10);
    EXPECT_EQ(heard, "Your new matchup has been created.");
    EXPECT_TRUE(shows("INVITE PLAYERS")) << outline();
    EXPECT_EQ(matchups().size(), 1u);
    EXPECT_EQ(ann.balance, Decimal(75));
}

TEST_F(GYPConfirmGameFlowTest, TheHostHearsOfAMatchupWhoseScreenWasClosedMeanwhile) {
    world.backend.disturb("CreateRecreationalGame", {.delay = 5});
    openBuyIn(25);
    const HostsEars host;
    tap("Next");
    advance(2);
    // The screen goes away after 2 of the 5, so the event has to come from something that outlives
    // the view.
    close();
    advance(10);
    EXPECT_EQ(host.heard, std::vector{Event::Kind::gamesMatchupCreated});
}

TEST_F(GYPConfirmGameFlowTest, AFingerStakesOnlyWhatItWasPutOn) {
    // One dollar too little, so the first case begins with Add Funds.
    ann.balance = 9;  // the backend suggests 10
    const struct {
        const char *button, *next;
        std::function<void()> news;
    } cases[] = {
        {"Add Funds", "$10", [this] { ann.balance = 100; }},
        {"Next", "$77", [this] { world.backend.configure("CREATE_CONTEST_DEFAULT_AMOUNT", "77"); }},
    };
    for (const auto& [button, next, news] : cases) {
        openBuyIn();
        // The news arrives in the middle of the tap, so the button that is released is no longer
        // the one that was pressed.
        tapDuring(button, [&] {
            news();
            world.backend.publish();
            advance(2);
        });
        EXPECT_TRUE(shows("Next") && shows(next)) << outline();
        EXPECT_TRUE(matchups().empty());
    }
}

TEST_F(GYPConfirmGameFlowTest, WhatWentWrongIsTold) {
    // Goes through one failed attempt: the explanation comes first, and closing it leads to the
    // page given as next.
    const auto tryIt = [this](const std::string& told, const std::string& next) {
        openBuyIn(25);
        tap("Next");
        advance(5);
        EXPECT_TRUE(shows(told)) << outline();
        tap("DONE");
        advance(1);
        EXPECT_TRUE(shows(next)) << outline();
    };
    world.backend.disturb("CreateRecreationalGame", {.cut = true});
    // The matchup was created in spite of the lost answer, so closing the message leads on to the
    // invitations.
    tryIt("Matchup Not Confirmed Yet", "INVITE PLAYERS");
    EXPECT_EQ(matchups().size(), 1u);
    world.backend.goodGeoPacket = "far from here";
    // A refused location creates nothing; the player returns to the stake and the count stays at
    // 1.
    tryIt("You can't play where you are", "$25");
    EXPECT_EQ(matchups().size(), 1u);
}

TEST_F(GYPConfirmGameFlowTest, ALinkThatFailedIsMadeAgain) {
    isProviderWell = false;
    openBuyIn(25);
    tap("Next");
    advance(5);
    EXPECT_FALSE(shows("Copy Link")) << outline();
    isProviderWell = true;
    // Only the link is requested again; the matchup behind it exists already.
    tap("Retry");
    advance(1);
    EXPECT_TRUE(shows("Copy Link")) << outline();
}

TEST_F(GYPConfirmGameFlowTest, AGameThatHasGoneCanOnlyBeClosed) {
    open("CHESS");
    EXPECT_TRUE(shows("This game isn't available at the moment.")) << outline();
    tap("Close");
    advance(1);
    // The created callback isn't called here, so the id was cleared by the cover itself through
    // its binding to the host.
    EXPECT_EQ(host->gameId(), std::nullopt);
}

// What the player had chosen for the other way to pay doesn't count.
TEST_F(GYPConfirmGameFlowTest, PlayersWhoPlayForARewardPutUpNoMoney) {
    const auto shop = std::make_shared<GiftShop>();
    container().resolve<RewardsService>()->provider = shop;
    userDefaults().set("featureGates", JSON::object({{"gyp_ftp_enabled", true}}));
    const struct {
        const char *format, *button;
        Decimal stake;
        bool hasReward;
    } cases[] = {{"Rewards", "Select", 0, true}, {"Cash", "Next", 25, false}};
    for (const auto& [format, button, stake, hasReward] : cases) {
        openBuyIn(25);
        EXPECT_TRUE(shows("A Cap")) << outline();
        // With rewards on offer the stake page opens on them, so the test goes back to choose the
        // format itself.
        tap("Back");
        advance(1);
        tap(format);
        tap("Next");
        advance(1);
        tap(button);
        advance(5);
        ASSERT_FALSE(matchups().empty()) << outline();
        EXPECT_EQ(matchups().back().stake, stake);
        // The two cases exclude each other: a reward goes with a stake of 0, and a stake of 25
        // goes without a reward.
        EXPECT_EQ(!matchups().back().tenantReward.isNull(), hasReward);
    }
    // With no reward left to offer, the page falls back to cash and the suggested 25.
    shop->rewards.clear();
    openBuyIn(25);
    EXPECT_TRUE(shows("$25")) << outline();
}

TEST_F(GYPConfirmGameFlowTest, TheRewardThatWasChosenStaysForAnotherTry) {
    container().resolve<RewardsService>()->provider = std::make_shared<GiftShop>();
    userDefaults().set("featureGates", JSON::object({{"gyp_ftp_enabled", true}}));
    openBuyIn();
    // Swiping to the left moves from the cap to the next reward, the signed ball.
    drag(frame("A Cap").center(), {-300, 0});
    advance(2);
    // The first attempt fails because of the location, and the one after it is accepted. The
    // reward must still be the ball, not the first in the list.
    world.backend.goodGeoPacket = "far from here";
    tapAndWait("Select");
    tapAndWait("DONE");
    world.backend.goodGeoPacket = "stand-in location";
    tapAndWait("Select");
    ASSERT_EQ(matchups().size(), 1u) << outline();
    EXPECT_EQ(matchups().front().tenantReward["title"].text(), "A signed ball");
}

TEST_F(GYPConfirmGameFlowTest, WhoeverInsistsOnASecondGamePutsUpAnotherReward) {
    container().resolve<RewardsService>()->provider = std::make_shared<GiftShop>();
    userDefaults().set("featureGates", JSON::object({{"gyp_ftp_enabled", true}}));
    openBuyIn();
    createInDoubt("CreateRecreationalGame", "Select");
    tapAndWait("Select");
    world.backend.disturb("SentCorvaneMatchupInvites", {});
    tapAndWait("DO IT AGAIN ANYWAY");
    ASSERT_EQ(matchups().size(), 2u) << outline();
    // Each matchup needs a reward intent of its own; sharing the first one would let two games
    // claim the same reward.
    EXPECT_NE(matchups().back().tenantReward["intent_id"], matchups().front().tenantReward["intent_id"]);
}

TEST_F(GYPConfirmGameFlowTest, WhoIsNotSignedInDoesThatFirst) {
    finished(auth()->signOut());
    open();
    EXPECT_FALSE(shows("Darts")) << outline();
    // Signing in while the cover stands open is enough for the game to appear; the host doesn't
    // open it again.
    signIn(ann);
    advance(2);
    EXPECT_TRUE(shows("Darts")) << outline();
    openBuyIn(25);
    tap("Next");
    advance(5);
    EXPECT_EQ(matchups().size(), 1u);
}

}  // namespace corvane
