/*
 * Registers previews of the contest cards in their open, upcoming and completed states. One helper
 * builds a two-sided ping-pong matchup, which the previews vary by status, participation and
 * outcome, and another puts the cards on a preview screen.
 */
#include "CorvaneSDK/Core/Components/Matchups/GYPCompletedContestCard.hpp"
#include "CorvaneSDK/Core/Components/Matchups/GYPOpenContestCards.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

// Side "a" is ann's; side "b" belongs to max, or to the current user when takesPart is set. The
// outcome goes to side "b", so WinState::win reads as the player's own win only together with
// takesPart.
static GamesMatchup sample(GamesMatchup::Status status, bool takesPart,
                           std::optional<WinState> outcome = {}) {
    const CorvaneUser own = CorvaneUser::current(), ann{.id = "1", .username = "ann"},
                      max{.id = "2", .username = "Maximilian the Magnificent"};
    GamesMatchup matchup{.id = "1", .game = {.id = "1", .name = "Ping-pong"}, .status = status};
    matchup.teams = {
        {.id = "a", .users = {{.user = ann, .wagerPercentage = 1}}, .wagerAmount = 12.5_decimal},
        {.id = "b", .users = {{.user = max, .wagerPercentage = 1}}, .wagerAmount = 12.5_decimal}};
    if (takesPart) matchup.teams[1].users = {{.user = own, .wagerPercentage = 1}};
    matchup.teams[1].outcome = outcome;
    return matchup;
}

static View preview(const Views& cards) {
    // The cards look up a NavigationStack in their environment, so the preview has to supply one.
    return previewScreen(cards).environment(make<NavigationStack>());
}

static const Preview open("Games cards, open", [] {
    using enum GamesMatchup::Status;
    GamesMatchup invited = sample(GamesMatchup::Status::open, false);
    invited.shares = {{.id = "1",
                       .sendingUser = CorvaneUser{.id = "1"},
                       .sentToUser = CorvaneUser::current(),
                       .teamId = "b"}};
    // The share above invites the current user to team "b". Emptying that team leaves the place
    // free and also shows how a side without players looks.
    invited.teams[1].users = {};
    // Copied after the share and the empty team are in place, so the two invitations differ in the
    // decline button alone.
    GamesMatchup declinable = invited;
    declinable.showDeclineButton = true;
    return preview({GYPPendingContestCard{.contest = invited}, GYPPendingContestCard{.contest = declinable},
                    GYPPendingContestCard{.contest = sample(GamesMatchup::Status::open, true)}});
});
static const Preview upcoming("Games cards, upcoming", [] {
    using enum GamesMatchup::Status;
    return preview({GYPUpcomingContestCard{.contest = sample(confirmed, true)},
                    GYPUpcomingContestCard{.contest = sample(pendingOutcomes, true, WinState::win)}});
});
static const Preview completed("Games cards, completed", [] {
    using enum GamesMatchup::Status;
    return preview({GYPCompletedContestCard{.contest = sample(closed, true, WinState::win)},
                    GYPCompletedContestCard{.contest = sample(closed, true, WinState::loss)},
                    GYPCompletedContestCard{.contest = sample(canceledByOwner, true)}});
});

}  // namespace corvane
