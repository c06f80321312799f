#pragma once

#include "CorvaneSDK/Core/Models/GYPGame.hpp"
#include "CorvaneSDK/Core/Models/MatchupKinds.hpp"
#include "CorvaneSDK/Core/Models/Share.hpp"
#include "CorvaneSDK/Core/Models/Values/Collections.hpp"

namespace corvane {

struct IRLContest;

struct MatchupTeamUser {
    UUID id = UUID::random();
    CorvaneUser user;
    Decimal wagerPercentage;  // of the team's stake: 1 is all of it

    const CorvaneUser& identity() const { return user; }
    friend bool operator==(const MatchupTeamUser& a, const MatchupTeamUser& b) {
        return equalBy(&MatchupTeamUser::user, a, b);
    }
};

struct GamesMatchupTeam {
    std::string id;
    std::vector<MatchupTeamUser> users = {};
    std::optional<WinState> outcome = {};  // as the team reports it
    Decimal wagerAmount = {};

    Found<MatchupTeamUser> find(const CorvaneUser& user) const;
    bool contains(const CorvaneUser& user) const;
    // What the player who is signed in covers of the stake, or would cover.
    Decimal currentUserWagerPercentage() const;

    bool operator==(const GamesMatchupTeam&) const = default;
};

enum class GamesMatchupUserState : uint8_t {
    canJoin,
    awaitingAcceptance,
    inProgress,
    awaitingOpponentResults,
    inactive,
    canceled,
    noTeams,
};

// A game among friends for a stake. The first team is the creator's.
struct GamesMatchup {
    enum class Status : uint8_t {
        open,
        confirmed,
        closed,
        closedTie,
        canceledTimeout,
        canceledByOwner,
        canceledDispute,
        pendingOutcomes,
        canceledThroughApi,
        unknown,
    };
    friend constexpr auto receivedValues(Status) {
        return std::array<std::string_view, 9>{
            "OPEN",
            "CONFIRMED",
            "CLOSED",
            "CLOSED_TIE",
            "CANCELED_TIMEOUT",
            "CANCELED_BY_OWNER",
            "CANCELED_DISPUTE",
            "PENDING_OUTCOMES",
            "CANCELED_THROUGH_API",
        };
    }

    std::string id;
    std::optional<std::string> createdByUserID = {};
    Date createdAt = {};
    Date updatedAt = {};
    GYPGame game;
    Status status = Status::unknown;
    bool isArchive = false;
    std::vector<Share> shares = {};
    std::vector<GamesMatchupTeam> teams = {};
    std::optional<bool> showDeclineButton = {};
    std::optional<std::string> textShareTeamId = {};  // of the invitation that led here

    // --- For the player who is signed in; nothing where there is no such team ---
    bool isCurrentUserInMatchup() const;
    bool isCreatedByCurrentUser() const;
    std::optional<std::string> invitedTeamId() const;
    bool canJoinInvitedTeam() const;
    Found<GamesMatchupTeam> currentUserTeam() const { return Found(ownTeam()); }
    Found<GamesMatchupTeam> opponentTeam() const { return Found(otherTeam()); }
    Found<MatchupTeamUser> currentUserTeamUser() const;
    Found<GamesMatchupTeam> teamWithCurrentUser() const;
    Found<MatchupTeamUser> currentUserTeammate() const;
    Found<std::vector<MatchupTeamUser>> opponentUsers() const;
    std::optional<Decimal> currentUserWagerAmount() const;
    GamesMatchupUserState currentUserState() const;

    // The teams as they are drawn: an invited player already stands in theirs.
    GamesMatchupTeam currentUserSideTeam() const;
    GamesMatchupTeam opponentSideTeam() const;

    bool isTeamMatchup() const;
    bool isCanceled() const;

    IRLContest irlContest() const;

    bool operator==(const GamesMatchup&) const = default;

 private:
    const GamesMatchupTeam* team(size_t index) const {
        return index < teams.size() ? &teams[index] : nullptr;
    }
    const GamesMatchupTeam* ownTeam() const;
    const GamesMatchupTeam* otherTeam() const;
    const GamesMatchupTeam* invitedTeam() const;
    bool isCurrentUserInSecondTeam() const;
};

}  // namespace corvane
