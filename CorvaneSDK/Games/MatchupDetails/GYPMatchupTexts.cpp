/*
 * Turns a matchup into the words, colours and permissions its details show, from the point of view
 * of the current user. The methods derive their answers from the matchup alone and change nothing.
 * Most result texts start from currentUserWinState, which knows no fourth state for onlookers, so
 * texts that must differ for them ask isCurrentUserParticipant as well. Missing groups, winners or
 * wagers generally lead to an empty string or an empty result.
 */
#include "CorvaneSDK/Games/MatchupDetails/GYPMatchupTexts.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

using Status = CorvaneMatchupStatus;
using UserState = MatchupUserActionState;

static bool isCurrentUser(const CorvaneUser& user) {
    return user == CorvaneUser::current();
}

// --- What can be done ---

bool GYPMatchupTexts::canEnterFreeForAllResults() const {
    return matchup.isFreeForAll() && matchup.userActionState() == UserState::creatorPendingOutcomes;
}

// Management ends as soon as the matchup awaits its outcome, not just when it closes. The view
// model relies on this to close its sheets and to decide whether a share overlay may still open.
bool GYPMatchupTexts::canManageMatchup() const {
    return matchup.isCurrentUserCreator() && !isCanceled() && !matchup.isClosed() &&
           matchup.status != Status::pendingOutcomes;
}

bool GYPMatchupTexts::canStart() const {
    return firstOfEachSide(matchup, 2).size() == 2;
}

bool GYPMatchupTexts::canInviteTeammate() const {
    return isAwaitingOwner() && matchup.status == Status::open && !matchup.isFreeForAll();
}

bool GYPMatchupTexts::canAskForRematch() const {
    return matchup.isClosed() && matchup.isCurrentUserParticipant() && matchup.recreationGameExtension;
}

// --- The sides ---

bool GYPMatchupTexts::isOwn(const Group& group) const {
    const auto own = matchup.currentUserGroup();
    return own && group && own->id == group->id;
}

bool GYPMatchupTexts::isTeam() const {
    const auto own = matchup.currentUserGroup();
    return own && own->participants.size() > 1;
}

std::string GYPMatchupTexts::teamName(const Group& group) const {
    return group ? group->nameOr(isOwn(group) ? "Team 1" : "Team 2") : "";
}

Found<CorvaneUser> GYPMatchupTexts::leadUser(const Group& group) const {
    // The check for participants comes first because the last fallback takes the front one. The
    // order of preference is the current user, then the matchup's creator, then whoever is listed
    // first.
    if (!group || group->participants.empty()) return {};
    if (const auto own = group->currentUser()) return own;
    const auto creator = group->participant(matchup.creatorId);
    return creator ? creator->user : group->participants.front().user;
}

Found<CorvaneUser> GYPMatchupTexts::teammate(const Group& group) const {
    const auto lead = leadUser(group);
    // An absent or empty group has no lead, so this check also covers the loop's use of the group.
    if (!lead) return {};
    for (const auto& participant : group->participants)
        if (participant.user != *lead) return participant.user;
    return {};
}

std::string GYPMatchupTexts::memberNamesText(const Group& group) const {
    constexpr int longestName = 9;
    if (!group || group->participants.empty()) return "";
    const auto& participants = group->participants;
    // From three members on, one name stands for the group and the rest are counted: with four,
    // the current user sees "You, " followed by the text for three others.
    if (participants.size() > 2) {
        const std::string first = group->containsCurrentUser() ? "You" : participants.front().user.username;
        return first + ", " + othersText(std::int64_t(participants.size() - 1));
    }
    std::string names;
    // The names bind by position, so they must follow the order of the participant's members, even
    // though two of them are not used.
    for (const auto& [reward, user, wager] : participants) {
        if (!names.empty()) names += ", ";
        // Just the one or two names listed here are shortened: "Christopher" becomes "Christoph".
        names += isCurrentUser(user) ? "You" : std::string(firstCharacters(user.username, longestName));
    }
    return names;
}

// --- How it stands ---

// What somebody wins is as much as they have put up only in a match of two.
std::string GYPMatchupTexts::stakeTitle() const {
    std::size_t players = 0, onOneSide = 0;
    for (const auto& group : matchup.participantGroups) {
        players += group.participants.size();
        onOneSide = std::max(onOneSide, group.participants.size());
    }
    // Two players on opposite sides give "Win". Two on the same side, with nobody opposite yet,
    // already give "Buy in", which is why the largest side is measured too.
    return players > 2 || onOneSide > 1 ? "Buy in" : "Win";
}

std::string GYPMatchupTexts::statusHeadline() const {
    if (matchup.status == Status::pendingOutcomes) return "Go Play!";
    return matchup.status == Status::open ? "You've joined!" : "";
}

std::string GYPMatchupTexts::statusMessage() const {
    // The spaces belong to the text: a name goes before this sentence and after the other one.
    if (matchup.status == Status::pendingOutcomes) return " will record results and settle the score.";
    return matchup.status == Status::open ? "To make any changes to the matchup, talk with " : "";
}

std::string GYPMatchupTexts::cancelledText() const {
    if (!isCanceled()) return "";
    if (matchup.status != Status::canceledByOwner) return "Matchup cancelled.";
    return "Matchup cancelled by " + matchup.creator.displayName("you") + ".";
}

std::string GYPMatchupTexts::refundText() const {
    const auto wager = matchup.currentUserWager();
    // A missing wager counts as zero, so the wager is read only where there is one.
    return isCanceled() && !wager.value_or(0).isZero() ? "You get your " + formattedMoney(*wager) + " back."
                                                       : "";
}

// --- How it has ended ---

WinState GYPMatchupTexts::currentUserWinState() const {
    // No winning group means a tie, even if the matchup has not ended. An onlooker gets a loss
    // whenever there is a winner, because no group is their own.
    if (!matchup.winningGroup) return WinState::tie;
    return isOwn(matchup.winningGroup) ? WinState::win : WinState::loss;
}

std::string GYPMatchupTexts::winnerName() const {
    const auto& winner = matchup.winningGroup;
    if (!winner) return "No one";
    // In a free-for-all the person is named, ahead of any name the group may have.
    if (matchup.isFreeForAll() && winningUser()) return winningUser()->displayName("You");
    if (winner->containsCurrentUser()) return winner->nameOr("You");
    // To onlookers both sides are "they".
    return winner->nameOr(matchup.isCurrentUserParticipant() ? "They" : namesOf(shownPlayers(winner, 3)));
}

std::string GYPMatchupTexts::resultLabel() const {
    if (currentUserWinState() == WinState::tie) return "tied";
    // An onlooker's loss is not theirs, so they are shown "winner".
    const bool hasLost = matchup.isCurrentUserParticipant() && currentUserWinState() == WinState::loss;
    return hasLost ? "loser" : "winner";
}

std::string GYPMatchupTexts::resultTitle() const {
    if (currentUserWinState() == WinState::tie) return "IT'S A TIE";
    // Has to come before the win state is read, or onlookers would be told "WHOMP WHOMP". The tie
    // is handled earlier still, as there is no winner to name.
    if (!matchup.isCurrentUserParticipant()) return uppercased(winnerName()) + " WON!";
    return currentUserWinState() == WinState::win ? "YOU WON!" : "WHOMP WHOMP";
}

// The winners share what everybody has put up, their own stake among it.
static Decimal wonBy(const CorvaneMatchupGroup& winners, const CorvaneMatchup& matchup,
                     const Decimal& stake) {
    Decimal pot = 0;
    // Whoever has no wager recorded is counted with the stake passed in.
    for (const auto& group : matchup.participantGroups)
        for (const auto& participant : group.participants) pot += participant.wager.value_or(stake);
    // At least one, so that a winning group without participants does not divide by zero.
    const auto count = std::max<int64_t>(1, std::ssize(winners.participants));
    // Five players with 10 each make a pot of 50; three winners get 16.66 each and so gain 6.66.
    // Rounding up to 16.67 would pay out 50.01, more than the pot holds.
    return (pot / count).rounded(2, Rounding::down) - stake;
}

std::string GYPMatchupTexts::amountResultText() const {
    const auto wager = matchup.currentUserWager();
    // Leaving on a tie also guarantees the winning group that is dereferenced below.
    if (currentUserWinState() == WinState::tie || !wager) return "";
    return currentUserWinState() == WinState::win
               ? "You won " + formattedMoney(wonBy(*matchup.winningGroup, matchup, *wager))
               : "You lost " + formattedMoney(*wager);
}

Gradient GYPMatchupTexts::resultGradient() const {
    using Role = CorvaneColor;
    const auto fading = [](const Role& top, const Role& bottom) {
        return linearGradient({top, bottom}, UnitPoint::topLeading, UnitPoint::bottomTrailing);
    };
    // Whoever only watches has neither won nor lost.
    if (isCanceled() || !matchup.isCurrentUserParticipant()) return fading(Role::surface, Role::surface);
    // Nothing is returned after the switch, so a new win state needs a case of its own here.
    switch (currentUserWinState()) {
        case WinState::win:
            return fading(Role::winnerGradientTop, Role::winnerGradientBottom);
        case WinState::loss:
            return fading(Role::loserGradientTop, Role::loserGradientBottom);
        case WinState::tie:
            return fading(Role::tiedGradientTop, Role::tiedGradientBottom);
    }
}

std::string GYPMatchupTexts::stake() const {
    // No wager and a wager of zero are treated alike: what was played for is then called a reward.
    return matchup.currentUserWager().value_or(0).isZero() ? "reward" : "cash";
}

std::string GYPMatchupTexts::groupRematchText() const {
    const bool takesPart = matchup.isCurrentUserParticipant();
    switch (currentUserWinState()) {
        case WinState::tie:
            return "The stage is set for a rematch!";
        case WinState::loss:
            return winnerName() + " took this one – now’s " + (takesPart ? "your" : "their") +
                   " chance for a comeback.";
        case WinState::win:
            return std::string(takesPart ? "You've" : "They've") + " earned the title—and the " + stake() +
                   "! Now’s a great time to talk some trash.";
    }
}

std::string GYPMatchupTexts::rewardText() const {
    const auto reward = matchup.tenantReward();
    return reward ? "Reward: " + reward->title : "";
}

Found<CorvaneUser> GYPMatchupTexts::winningUser() const {
    const auto& winner = matchup.winningGroup;
    if (!winner || winner->participants.empty()) return {};
    // The first participant stands for the whole winning group in the texts below.
    return winner->participants.front().user;
}

std::string GYPMatchupTexts::winnerTitle() const {
    const auto winner = winningUser();
    return winner ? uppercased(winner->displayName("You")) + " WON!" : "";
}

std::string GYPMatchupTexts::winnerAmountText() const {
    const auto winner = winningUser();
    const auto wager = matchup.currentUserWager();
    // A winning user implies a winning group, so it can be dereferenced. The current user's wager
    // serves as the stake: with five players at 10 and a single winner, the amount is 50 less 10,
    // or 40.
    return winner && wager ? winner->displayName("You") + " won " +
                                 formattedMoney(wonBy(*matchup.winningGroup, matchup, *wager))
                           : "";
}

std::string GYPMatchupTexts::rematchText() const {
    const auto winner = winningUser();
    if (!winner) return "";
    return std::string(isCurrentUser(*winner) ? "You've" : "They've") + " earned the title—and the " +
           stake() + "! Let’s do a rematch!";
}

}  // namespace corvane
