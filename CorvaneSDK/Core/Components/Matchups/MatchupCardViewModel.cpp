/*
 * Derives what a sports matchup card says and which colours it uses, and opens the details of a
 * matchup of any kind. Most answers combine the matchup's status with two questions: whether a
 * game is in progress on either side, and how the standing looks to the signed-in player.
 * ownStanding() is the gate for everything told in the second person, so onlookers get texts of
 * their own. Nothing is cached; each call reads the matchup again.
 */
#include "CorvaneSDK/Core/Components/Matchups/MatchupCardViewModel.hpp"

#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Services/FeatureFlagService.hpp"
#include "Platform/Services/Container.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

using Status = CorvaneMatchupStatus;

// The tests run from the special to the general. A tournament that lacks its details isn't lost:
// it goes on to the later tests and at the latest opens as a contest by its id.
void openDetails(const CorvaneMatchup& matchup, const std::shared_ptr<NavigationStack>& stack) {
    const auto own = matchup.currentUserGroup();
    if (matchup.type == CorvaneMatchupType::tournament && matchup.tournamentDetails)
        stack->present(Screen::tournamentDetail(*matchup.tournamentDetails));
    else if (own && own->recreationalGameDetails)
        stack->present(Screen::gypContestDetails(matchup.id));
    else
        stack->present(Screen::contestDetails(matchup.id));
}

// --- When it is decided ---

// The sides may play in different games. As soon as one has begun, somebody may be ahead.
static Found<Schedule> firstGame(const CorvaneMatchup& matchup) {
    auto own = matchup.schedule(MatchupSide::currentUser);
    if (own && own->isInProgress()) return own;
    auto other = matchup.schedule(MatchupSide::opponent);
    // The player's own game wins if both are in progress. If neither is, the own one is returned,
    // which may be missing even when the other side has a schedule.
    return other && other->isInProgress() ? other : own;
}

static bool hasBegun(const CorvaneMatchup& matchup) {
    const auto game = firstGame(matchup);
    // firstGame() returns a game in progress if either side has one, so looking at this single
    // game covers both.
    return game && game->isInProgress();
}

bool MatchupCardViewModel::isOpenOrConfirmedBeforeStart() const {
    return (matchup->status == Status::open || matchup->status == Status::confirmed) && !hasBegun(*matchup);
}

bool MatchupCardViewModel::isOpenAndLive() const {
    return matchup->status == Status::open && hasBegun(*matchup);
}

// It may have been taken during the game.
bool MatchupCardViewModel::isLive() const {
    // Three ways lead to live: open or confirmed with a game in progress, or locked, which counts
    // without a look at the schedule.
    const bool isAgreed = matchup->status == Status::confirmed && hasBegun(*matchup);
    return isOpenAndLive() || isAgreed || matchup->status == Status::locked;
}

bool MatchupCardViewModel::isNotClosedOrCancelled() const {
    return !matchup->isClosed() && matchup->userActionState() != MatchupUserActionState::canceled;
}

std::string MatchupCardViewModel::gameStatusText() const {
    const auto game = firstGame(*matchup);
    return game ? game->statusOrStartText() : "";
}

// --- The sides ---

std::string MatchupCardViewModel::label(const CorvaneMatchupGroup& side) {
    // The team is checked before the player and gives its bare name, while a player's name comes
    // with the spread. A side that backs neither has an empty label.
    if (const auto& backed = side.professionalTeamDetails) return backed->team.name;
    if (const auto& backed = side.professionalPlayerDetails)
        return backed->player.nameWithSpread(backed->spread);
    return "";
}

bool MatchupCardViewModel::showsSpread() const {
    // The spread shown here is that of a team. For a backed player it is already part of label().
    const auto own = matchup->currentUserGroup();
    return own && own->professionalTeamDetails &&
           (matchup->status == Status::open || matchup->status == Status::confirmed);
}

std::string MatchupCardViewModel::spreadText() const {
    const auto own = matchup->currentUserGroup();
    if (!own || !own->professionalTeamDetails) return "";
    // The tuple holds references into own, which therefore has to stay alive until the text is
    // made.
    const auto& [team, spread] =
        std::tie(own->professionalTeamDetails->team, own->professionalTeamDetails->spread);
    const std::string words = team.spreadText(spread).value_or("");
    // The even spread is recognised by its wording, so a change to what spreadText() of the team
    // returns would affect this test. The feature flag matters for even spreads alone; others are
    // shown regardless.
    const bool isEven = words.find("EVEN") != std::string::npos;
    const auto flags = container().resolve<FeatureFlagService>();
    return isEven && !flags->isEnabledNow(FeatureFlag::spreadsEnabled) ? "" : words;
}

std::string MatchupCardViewModel::prizeText() const {
    if (const auto reward = matchup->creatorTenantReward()) return reward->title;
    // The stake is the creator's, not that of whoever looks at the card. If the creator's side,
    // their entry or their wager is missing, it counts as zero and the text stays empty.
    const auto side = matchup->group(matchup->creatorId);
    const auto creator = side ? side->participant(matchup->creatorId) : Found<CorvaneMatchupParticipant>();
    const Decimal stake = creator ? creator->wager.value_or(0) : 0;
    return stake.isZero() ? "" : formattedMoney(stake) + " MATCHUP";
}

// --- How it stands ---

bool MatchupCardViewModel::canAccept() const {
    return matchup->status == Status::open && matchup->canCurrentUserJoin();
}

bool MatchupCardViewModel::canCreateSimilar() const {
    // A confirmed matchup can be copied by anybody who sees it, an open one only by its
    // participants.
    return matchup->status == Status::confirmed ||
           (matchup->status == Status::open && matchup->isCurrentUserParticipant());
}

// Locked counts as played although it isn't closed, so standings are available both during the
// game and after it.
bool MatchupCardViewModel::isPlayed() const {
    return matchup->isClosed() || matchup->status == Status::locked;
}

std::optional<WinState> MatchupCardViewModel::ownStanding() const {
    // Empty for onlookers and before the matchup is locked or closed. Callers take that as no
    // standing, which is different from a tie.
    return isPlayed() && matchup->isCurrentUserParticipant() ? matchup->currentStanding() : std::nullopt;
}

std::optional<CorvaneColor> MatchupCardViewModel::figureColor(MatchupSide side) const {
    const auto standing = ownStanding();
    if (!standing || *standing == WinState::tie) return std::nullopt;
    // Two yes-or-no answers are compared. If the player is losing, the opponent's side gives false
    // == false and turns green, while the player's own gives false == true and gets the error
    // colour.
    const bool isBetter = (*standing == WinState::win) == (side == MatchupSide::currentUser);
    return isBetter ? CorvaneColor::liveGameGreen : CorvaneColor::error;
}

// The order matters. Onlookers have to be sorted out first, because resultText() and
// liveStandingText() rely on ownStanding() and would be empty for them. What is neither played,
// open nor confirmed ends in cancelledText().
std::string MatchupCardViewModel::statusText() const {
    if (isPlayed() && !matchup->isCurrentUserParticipant()) return othersStandingText();
    if (matchup->isClosed()) return resultText();
    if (matchup->status == Status::locked) return liveStandingText();
    if (matchup->status == Status::open || matchup->status == Status::confirmed)
        return localized("CREATE SIMILAR");
    return cancelledText();
}

std::string MatchupCardViewModel::resultText() const {
    const auto standing = ownStanding();
    if (!standing) return "";
    const std::string margin = matchup->standingMargin().toString();
    if (*standing == WinState::tie) return "YOU TIED";
    // With a margin of 7 this reads "YOU WON BY 7!" or "YOU LOST BY 7".
    return *standing == WinState::win ? "YOU WON BY " + margin + "!" : "YOU LOST BY " + margin;
}

std::string MatchupCardViewModel::liveStandingText() const {
    const auto standing = ownStanding();
    if (!standing) return "";
    const std::string margin = matchup->standingMargin().toString();
    if (*standing == WinState::tie) return "You are tied.";
    return *standing == WinState::win ? "You are winning by " + margin + "!"
                                      : "You are losing by " + margin + ".";
}

// Uses currentStanding() directly, since ownStanding() is empty for those who take no part. With
// ann ahead by 7 it reads "ann is winning by 7." while locked and "ANN WON BY 7" once closed.
std::string MatchupCardViewModel::othersStandingText() const {
    const auto standing = matchup->currentStanding();
    if (!standing) return "";
    const bool isOver = matchup->isClosed();
    if (*standing == WinState::tie) return isOver ? "IT'S A TIE" : "They are tied.";
    // A win belongs to the side of currentUser(), a loss to that of opponentUser(). Without a user
    // to name, the text is dropped.
    const auto leader = *standing == WinState::win ? matchup->currentUser() : matchup->opponentUser();
    if (!leader) return "";
    const std::string margin = matchup->standingMargin().toString();
    return isOver ? uppercased(leader->username) + " WON BY " + margin
                  : leader->username + " is winning by " + margin + ".";
}

// Covers disputes as well as cancellations. Two statuses share the words for not accepted, and one
// without a case, such as pendingOutcomes, gives an empty text.
std::string MatchupCardViewModel::cancelledText() const {
    switch (matchup->status) {
        case Status::canceledByOwner:
            return "CANCELLED BY OWNER";
        case Status::canceledDispute:
            return "CANCELLED - OUTCOME DISPUTE";
        case Status::canceledGameCanceled:
            return "GAME CANCELLED";
        case Status::canceledNotAccepted:
        case Status::canceledTimeout:
            return "CANCELLED - NOT ACCEPTED";
        case Status::canceledPlayerInactive:
            return "CANCELLED - PLAYER INACTIVE";
        case Status::canceledThroughApi:
            return "MATCHUP CANCELLED";
        case Status::dispute:
            return "OUTCOME DISPUTE";
        default:
            return "";
    }
}

std::optional<std::string> MatchupCardViewModel::standingIconName() const {
    const auto standing = ownStanding();
    // A tie has no direction, so it gets no arrow, just like a missing standing.
    if (!standing || *standing == WinState::tie) return std::nullopt;
    return *standing == WinState::win ? "icon_arrow_up" : "icon_arrow_down";
}

CorvaneColor MatchupCardViewModel::standingColor() const {
    // The status decides before the standing does: open, confirmed and pendingOutcomes have fixed
    // colours.
    if (matchup->status == Status::open || matchup->status == Status::confirmed)
        return CorvaneColor::corvanePrimary;
    if (matchup->status == Status::pendingOutcomes) return CorvaneColor::corvaneSecondary;
    const auto standing = ownStanding();
    // Unlike figureColor(), which returns nothing here, a tie or a missing standing still gets a
    // colour.
    if (!standing || *standing == WinState::tie) return CorvaneColor::corvaneTertiary;
    return *standing == WinState::win ? CorvaneColor::corvanePrimary : CorvaneColor::corvaneSecondary;
}

}  // namespace corvane
