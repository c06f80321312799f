#pragma once

#include "CorvaneSDK/Core/Components/Matchups/MatchupPlayers.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"

namespace corvane {

// What the details of a game among friends say, and offer, to the player who is signed in.
struct GYPMatchupTexts {
    using Group = std::optional<CorvaneMatchupGroup>;

    CorvaneMatchup matchup;

    bool isCanceled() const { return matchup.userActionState() == MatchupUserActionState::canceled; }
    bool isAwaitingOwner() const { return matchup.userActionState() == MatchupUserActionState::waiting; }
    bool canEnterFreeForAllResults() const;
    bool canManageMatchup() const;
    bool canStart() const;           // somebody stands on either side
    bool canInviteTeammate() const;  // who has created it invites everybody
    bool canAskForRematch() const;

    // --- The sides ---

    std::string teamName(const Group& group) const;
    Found<CorvaneUser> leadUser(const Group& group) const;
    Found<CorvaneUser> teammate(const Group& group) const;
    std::string memberNamesText(const Group& group) const;  // "You, ann" or "You, +3"

    // --- How it stands ---

    std::string stakeTitle() const;
    std::string statusHeadline() const;
    std::string statusMessage() const;  // stands before or after the creator's name
    std::string cancelledText() const;
    std::string refundText() const;  // empty for those who had nothing at stake
    std::string wonTitle() const { return isTeam() ? "We Won!" : "I Won!"; }
    std::string lostTitle() const { return isTeam() ? "We Lost" : "I Lost"; }

    // --- How it has ended ---

    WinState currentUserWinState() const;
    std::string winnerName() const;
    std::string resultLabel() const;  // the name of a picture, too
    std::string resultTitle() const;
    std::string amountResultText() const;  // empty for those who had nothing at stake
    Gradient resultGradient() const;
    std::string groupRematchText() const;
    std::string rewardText() const;

    // Where everybody plays for themselves.
    Found<CorvaneUser> winningUser() const;
    std::string winnerTitle() const;
    std::string winnerAmountText() const;
    std::string rematchText() const;

 private:
    bool isTeam() const;
    bool isOwn(const Group& group) const;
    std::string stake() const;
};

}  // namespace corvane
