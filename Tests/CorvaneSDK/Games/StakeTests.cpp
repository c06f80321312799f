/*
 * Checks what becomes of a stake between the confirming tap and the request that would pay it,
 * while the app still waits to learn where the player is. UnansweredDesktop holds that wait open
 * until a test changes its status and sends the change, so prices can move and screens can close
 * in between. It must be registered in the container before a screen is opened. Afterwards the
 * tests look at ann's balance, at the calls the backend has counted and at what the screen says.
 */
#include "CorvaneSDK/Core/Services/MoneyService.hpp"
#include "Tests/CorvaneSDK/Games/DartsTest.hpp"

namespace corvane {

namespace {

// The desktop asks whether the program may know the place, and that question stands unanswered.
struct UnansweredDesktop : LocationManager {
    // Both requests do nothing, so the app stays in its wait until a test sends a new status. A
    // place is given from the start, which leaves the permission as the one thing that is missing.
    LocationAuthorization authorizationStatus() const override { return status; }
    std::optional<Location> location() const override { return Location{{40.7, -74}}; }
    void requestWhenInUseAuthorization() override {}
    void startUpdatingLocation() override {}

    LocationAuthorization status = LocationAuthorization::notDetermined;
};

}  // namespace

struct StakeTest : DartsTest {};

TEST_F(StakeTest, NobodyPaysAPriceThatHasChangedWhileTheyWereAskedForTheirPlace) {
    const auto desktop = std::make_shared<UnansweredDesktop>();
    // The factory hands out the very object the test holds, so what the test sets on it reaches
    // the app.
    container().add<LocationManager>(Scope::application, [=] { return desktop; });
    auto& derby = world.backend.add(standin::Tournament{.title = "Derby", .buyIn = 5});
    auto& darts = world.backend.matchups.emplace_back(
        standin::Matchup{.creatorId = bob.id, .stake = 5, .groups = {{}, {.playerIds = {bob.id}}}});
    const struct {
        Screen screen;
        std::vector<const char*> buttons;
        // A reference to the buy-in or stake in the backend, so assigning to it in the loop
        // changes the real price even though the table is const.
        Decimal& price;
    } stakes[] = {
        {Screen::tournamentDetail(derby.id), {"Buy in", "Confirm"}, derby.buyIn},
        {Screen::gypContestDetails(darts.id), {"Team 1", "ACCEPT $5 MATCHUP"}, darts.stake},
    };
    for (const auto& [screen, buttons, price] : stakes) {
        // The case before has ended with permission granted, so the question has to be opened
        // again.
        desktop->status = LocationAuthorization::notDetermined;
        open(ann, screen);
        for (const char* button : buttons) tapAndWait(button);
        // 15 is more than the 5 that was agreed to, but less than the 20 ann has. If she keeps her
        // money, it is because of the change and not for want of funds.
        price = 15;
        world.backend.publish();
        advance(2);
        // The argument is evaluated first, so authorizationStatus() already gives the new status
        // when the listeners are called.
        desktop->didChangeAuthorizationStatus.send(desktop->status =
                                                       LocationAuthorization::authorizedWhenInUse);
        advance(5);
        EXPECT_EQ(ann.balance, Decimal(20));
        EXPECT_NE(outline().find("changed meanwhile"), std::string::npos) << outline();
    }
}

TEST_F(StakeTest, WhatWasRefusedIsInNoDoubtWhenTheConnectionBreaksAfterwards) {
    const auto& derby = world.backend.add(standin::Tournament{.title = "Derby", .buyIn = 5});
    open(ann, Screen::tournamentDetail(derby.id));
    tapAndWait("Buy in");
    // The backend now takes the packet that was good until here for an expired one, so it refuses
    // the join.
    world.backend.expiredGeoPacket = world.backend.goodGeoPacket;
    world.backend.disturb("MatchupJoinPoolTournament", {.delay = 2});
    tap("Confirm");
    advance(1);
    // The refusal is due 2 seconds after the tap, and this comes into force after 1. From then on
    // looking up the matchup fails, yet a clear refusal needs no looking up and must not turn into
    // doubt.
    world.backend.disturb("MatchupById", {.status = 503, .times = 99});
    advance(10);
    EXPECT_TRUE(shows("Could not join tournament.")) << outline();
}

TEST_F(StakeTest, WhoeverDoesNotLetTheirPlaceBeKnownCanLeaveAndPutsUpNothingLater) {
    const auto desktop = std::make_shared<UnansweredDesktop>();
    container().add<LocationManager>(Scope::application, [=] { return desktop; });
    const std::string derby = world.backend.add(standin::Tournament{.title = "Derby", .buyIn = 5}).id;
    // With an empty side the matchup is open for ann to accept; with her id on it, it can be ended
    // and offered as a rematch.
    const auto darts = [this](const std::vector<std::string>& sideOfAnn) {
        return standin::Matchup{
            .creatorId = bob.id, .stake = 5, .groups = {{.playerIds = sideOfAnn}, {.playerIds = {bob.id}}}};
    };
    const std::string offered = world.backend.matchups.emplace_back(darts({})).id;
    standin::Matchup& played = world.backend.matchups.emplace_back(darts({ann.id}));
    world.backend.end(played, played.groups[1].id);

    const struct {
        Screen screen;
        std::vector<const char*> buttons;
    } stakes[] = {
        {Screen::confirmGame("DARTS", {}), {"Next", "Next"}},
        {Screen::gypContestDetails(offered), {"Team 1", "ACCEPT $5 MATCHUP"}},
        {Screen::gypContestDetails(played.id), {"Rematch", "REMATCH FOR $5"}},
        {Screen::tournamentDetail(derby), {"Buy in", "Confirm"}},
    };
    const std::function<void()> ways[] = {[this] { tap("CANCEL"); }, [this] { close(); }};
    for (const auto& [screen, buttons] : stakes)
        for (const auto& leave : ways) {
            SCOPED_TRACE(buttons.back());
            open(ann, screen);
            for (const char* button : buttons) tapAndWait(button);
            // Shows that the payment has really started and is waiting; otherwise leaving would
            // prove nothing.
            EXPECT_TRUE(container().resolve<MoneyService>()->isUnderWay()) << outline();
            leave();
            advance(1);
            EXPECT_FALSE(container().resolve<MoneyService>()->isUnderWay())
                << "they may play for another stake";
            // Closing leaves no screen to search. Where one remains, it must not report a failure,
            // since ann left of her own accord.
            if (scene)
                for (const char* failure :
                     {"Error Creating Matchup", "Error Accepting Matchup", "Could not join tournament."})
                    EXPECT_FALSE(shows(failure));
        }
    // The permission arrives after eight abandoned attempts, four stakes times two ways of
    // leaving. If one of them were still waiting, it would now go on and pay, and the balance
    // would fall below 20.
    desktop->didChangeAuthorizationStatus.send(desktop->status = LocationAuthorization::authorizedWhenInUse);
    advance(60);
    EXPECT_EQ(ann.balance, Decimal(20));
}

TEST_F(StakeTest, WhoeverDoesNotLetTheirPlaceBeKnownCanLeaveAndMovesNobodyLater) {
    const auto desktop = std::make_shared<UnansweredDesktop>();
    container().add<LocationManager>(Scope::application, [=] { return desktop; });
    const std::string darts =
        world.backend.matchups
            .emplace_back(standin::Matchup{.creatorId = ann.id, .groups = {{.playerIds = {ann.id}}, {}}})
            .id;
    const std::function<void()> ways[] = {[this] { tap("CANCEL"); }, [this] { close(); }};
    // The same wait holds up a change of the teams, where no money is involved. Once ann has left,
    // the page must not go on saying that it is updating.
    for (const auto& leave : ways) {
        open(ann, Screen::gypContestDetails(darts));
        for (const char* button : {"Options", "Manage Players", "Update"}) tapAndWait(button);
        leave();
        advance(1);
        if (scene) EXPECT_FALSE(shows("Updating matchup...")) << outline();
    }
    // A late permission must not revive either of the two abandoned updates, so the backend may
    // not have seen a single call.
    desktop->didChangeAuthorizationStatus.send(desktop->status = LocationAuthorization::authorizedWhenInUse);
    advance(60);
    EXPECT_EQ(world.backend.callsOf("UpdateRecreationalMatchup").size(), 0u);
}

}  // namespace corvane
