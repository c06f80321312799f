/*
 * Opens the share sheet for a signed-in player and presses its buttons by their labels. The
 * fixture puts a provider into the deeplink service that hands each link back unchanged or throws,
 * so the tests can follow a link from the pasteboard back to a flow or see the sheet fail. Whether
 * the sheet has closed is read from the published flag it was given, and one test also answers the
 * backend call behind publishing.
 */
#include <gtest/gtest.h>

#include "CorvaneSDK/Core/Components/Sharing/MatchupShareSheet.hpp"
#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"
#include "Tests/Support/PlayingScreenTest.hpp"

namespace corvane {

namespace {

struct MatchupShareSheetTest : PlayingScreenTest {
    struct Screen : ObservableObject {
        Published<bool> isSharing{this, true};
    };

    // The members declared below are initialised before this body runs, so the player and the
    // service already exist here.
    MatchupShareSheetTest() {
        signIn(ann);
        advance(1);
        // Reads isProviderWell at each call, so a test can break the provider and mend it while
        // the sheet is open.
        deeplinks->deeplinkProvider = [this](std::string link) -> Async<std::string> {
            if (!isProviderWell) throw std::runtime_error("Out of links");
            co_return link;
        };
    }
    // Can be called repeatedly in one test: it removes the former sheet and raises the flag that
    // sheet may have lowered. Half a second is enough for the link to be made, yet short enough
    // for DONE to still ask whether anything was shared.
    void open(const MatchupShareSheetOption& option) {
        close();
        screen->isSharing = true;
        show(MatchupShareSheet{.matchupOption = option, .isPresented = screen->isSharing});
        advance(0.5);
    }
    std::optional<CorvaneFlow> flowOf(const std::string& link) {
        return deeplinks->navigation(URL::parse(link).value());
    }

    // Declared first because the constructor signs this player in; the reference points at the
    // backend's own record.
    standin::Player& ann = world.backend.add({.username = "ann", .phoneNumber = "+15551234567"});
    std::shared_ptr<DeeplinkService> deeplinks = container().resolve<DeeplinkService>();
    std::shared_ptr<Screen> screen = make<Screen>();
    bool isProviderWell = true;
};

}  // namespace

TEST_F(MatchupShareSheetTest, WhatIsCopiedLeadsToTheSameMatchup) {
    using Option = MatchupShareSheetOption;
    // A gyp matchup opens the games details, the other two kinds share matchupDetails. The team id
    // is not part of the expected flow.
    const std::pair<Option, CorvaneFlow> cases[] = {
        {{.kind = Option::gyp, .matchupId = "7", .teamId = "2"}, {CorvaneFlow::gamesMatchupDetails, "7"}},
        {{.kind = Option::matchup, .matchupId = "8"}, {CorvaneFlow::matchupDetails, "8"}},
        {{.kind = Option::syw, .matchupId = "9"}, {CorvaneFlow::matchupDetails, "9"}},
    };
    for (const auto& [option, flow] : cases) {
        open(option);
        tap("SEND TEXT INVITES");
        advance(1);
        tap("Copy");
        advance(1);
        // The provider changes nothing, so the pasteboard holds the link itself and the service
        // can read it back.
        EXPECT_EQ(flowOf(pasteboard), flow) << pasteboard;
    }
}

TEST_F(MatchupShareSheetTest, WhoLeavesWithoutSharingIsAsked) {
    open({.kind = MatchupShareSheetOption::gyp, .matchupId = "7", .teamId = "2"});
    // Only half a second after opening, DONE brings up the question instead of closing.
    tap("DONE");
    advance(1);
    tap("YES, GO BACK TO SHARE");
    advance(1);
    EXPECT_TRUE(screen->isSharing());
    // With these five seconds the sheet has been open for 7.5 in all, and DONE closes it without a
    // question.
    advance(5);
    tap("DONE");
    EXPECT_FALSE(screen->isSharing()) << "the code was there to be scanned for a while";

    // A newly opened sheet starts its wait over, so the question comes back and its other answer
    // can be tried.
    open({.kind = MatchupShareSheetOption::gyp, .matchupId = "7", .teamId = "2"});
    tap("DONE");
    advance(1);
    tap("NO, I SHARED VIA QR CODE");
    EXPECT_FALSE(screen->isSharing());
}

TEST_F(MatchupShareSheetTest, TheSheetStaysUntilTheMatchupIsPublic) {
    // Captured by reference below, so changing it alters the backend's next answer.
    bool isAllowed = false;
    world.backend.on({"UpdatePvPMatchup"}, [&](const standin::Call& call) {
        EXPECT_EQ(call["params"]["matchup_id"], JSON("8"));
        return JSON::object(
            {{"update_matchup__professional_player_stat", JSON::object({{"success", isAllowed}})}});
    });
    open({.kind = MatchupShareSheetOption::matchup, .matchupId = "8"});
    // The backend answers with success false: the sheet stays, shows the message and leaves DONE
    // usable.
    tap("DONE");
    advance(1);
    EXPECT_TRUE(shows("This couldn't be shared to the public feed.")) << outline();
    EXPECT_TRUE(screen->isSharing());
    isAllowed = true;
    // Sends the update a second time, and now the sheet may close.
    tap("DONE");
    advance(1);
    EXPECT_FALSE(screen->isSharing());
}

TEST_F(MatchupShareSheetTest, ALinkThatFailsCanBeMadeAgain) {
    // Has to be set before open(), which is when the first link is requested.
    isProviderWell = false;
    open({.kind = MatchupShareSheetOption::gyp, .matchupId = "7", .teamId = "2"});
    EXPECT_TRUE(shows("Failed to create share link. Please Try again.")) << outline();
    EXPECT_FALSE(shows("SEND TEXT INVITES"));
    isProviderWell = true;
    // Asks the provider again, and the invite button takes the place of the message.
    tap("Retry");
    advance(1);
    EXPECT_TRUE(shows("SEND TEXT INVITES")) << outline();
}

}  // namespace corvane
