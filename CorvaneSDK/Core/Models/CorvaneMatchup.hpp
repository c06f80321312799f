#pragma once

#include <optional>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/CorvaneReward.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "CorvaneSDK/Core/Models/GYPGame.hpp"
#include "CorvaneSDK/Core/Models/MatchupKinds.hpp"
#include "CorvaneSDK/Core/Models/Sports.hpp"
#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "CorvaneSDK/Core/Models/Values/BackendsClock.hpp"
#include "CorvaneSDK/Core/Models/Values/Collections.hpp"

namespace GraphSchema {
class MatchupFragment;
class MatchupParticipantGroupFragment;
class ParticipantsFragment;
}  // namespace GraphSchema

namespace corvane {

struct CorvaneMatchupParticipant {
    std::optional<CorvaneReward> tenantReward = {};
    CorvaneUser user;
    std::optional<Decimal> wager = {};

    static CorvaneMatchupParticipant from(const GraphSchema::ParticipantsFragment&);

    bool operator==(const CorvaneMatchupParticipant&) const = default;
};

// The team that a side backs, and how it does.
struct CorvaneMatchupProfessionalTeamDetails {
    struct SportsTeamStats {
        std::string id = {};
        std::string metricId = {};
        Decimal value = {};
        std::string teamId = {};
        std::string scheduleId = {};
        std::string sportId = {};

        bool operator==(const SportsTeamStats&) const = default;
    };

    Date createdAt;
    Metric metric = {};
    std::string metricId = {};
    Schedule schedule;
    Team team;
    Decimal spread = {};
    SportsTeamStats stats = {};

    bool operator==(const CorvaneMatchupProfessionalTeamDetails&) const = default;
};

// The player that a side backs, and how he does.
struct CorvaneMatchupProfessionalPlayerDetails {
    struct ProfessionalPlayerStats {
        std::string scheduleId = {};
        Decimal value = {};

        bool operator==(const ProfessionalPlayerStats&) const = default;
    };

    Date createdAt;
    Metric metric = {};
    std::string metricId = {};
    Player player;
    Decimal spread = {};
    ProfessionalPlayerStats stats = {};

    bool operator==(const CorvaneMatchupProfessionalPlayerDetails&) const = default;
};

struct CorvaneMatchupRecreationalGameDetails {
    std::optional<Decimal> handicap = {};
    std::string score = {};

    bool operator==(const CorvaneMatchupRecreationalGameDetails&) const = default;
};

struct CorvaneMatchupRecreationalGameExtension {
    std::string gameId;
    Decimal buyInAmount;
    GYPGame game;

    bool operator==(const CorvaneMatchupRecreationalGameExtension&) const = default;
};

// One side of a matchup.
struct CorvaneMatchupGroup {
    std::optional<std::string> name = {};
    std::optional<WinState> outcome = {};
    Date createdAt = {};
    std::string id;
    std::vector<CorvaneMatchupParticipant> participants = {};
    std::optional<CorvaneMatchupProfessionalTeamDetails> professionalTeamDetails = {};
    std::optional<CorvaneMatchupProfessionalPlayerDetails> professionalPlayerDetails = {};
    std::optional<CorvaneMatchupRecreationalGameDetails> recreationalGameDetails = {};

    static CorvaneMatchupGroup from(const GraphSchema::MatchupParticipantGroupFragment&);

    // Nothing when the user isn't in the group.
    Found<CorvaneMatchupParticipant> participant(const std::string& userId) const;
    Found<CorvaneMatchupParticipant> currentUserParticipant() const;
    Found<CorvaneUser> currentUser() const;
    bool contains(const std::string& userId) const;
    bool containsCurrentUser() const { return contains(CorvaneUser::current().id); }
    std::string participantNames(bool useYou) const;         // "You, Ann"
    std::string nameOr(const std::string& otherwise) const;  // an empty name is none

    bool operator==(const CorvaneMatchupGroup&) const = default;
};

// One of the two sides that a matchup has for the player who is signed in.
enum class MatchupSide : uint8_t { currentUser, opponent };

enum class MatchupUserActionState : uint8_t {
    canJoin,
    creatorOpen,
    creatorPendingOutcomes,
    waiting,
    noAction,
    canceled,
};

// A contest of any kind: on professional players or teams, on a game among friends, or a tournament.
struct CorvaneMatchup {
    using MatchupStatus = CorvaneMatchupStatus;
    using MatchupSubtype = CorvaneMatchupSubtype;
    using MatchupType = CorvaneMatchupType;
    using MatchupRewardType = CorvaneMatchupRewardType;

    std::string id;
    Date updatedAt = {};
    Date createdAt = {};
    std::string creatorId = {};
    CorvaneUser creator = {};
    std::vector<CorvaneMatchupGroup> participantGroups = {};
    std::optional<CorvaneMatchupGroup> winningGroup = {};
    std::optional<TournamentsMatchup> tournamentDetails = {};
    bool isPublic = false;
    MatchupStatus status = MatchupStatus::unknown;
    MatchupSubtype subtype = MatchupSubtype::unknown;
    MatchupType type = MatchupType::unknown;
    MatchupRewardType rewardType = MatchupRewardType::unknown;
    std::optional<CorvaneMatchupRecreationalGameExtension> recreationGameExtension = {};

    static CorvaneMatchup from(const GraphSchema::MatchupFragment&);

    // --- Its sides for the player who is signed in; nothing where there is none ---
    // Who takes no part sees the side to join as theirs, and the creator's as the other.
    Found<CorvaneMatchupGroup> group(MatchupSide side) const { return Found(sideOf(side)); }
    Found<CorvaneMatchupGroup> currentUserGroup() const { return group(MatchupSide::currentUser); }
    Found<CorvaneMatchupGroup> opponentGroup() const { return group(MatchupSide::opponent); }
    // The side of any user, or the one that they would join.
    Found<CorvaneMatchupGroup> group(const std::string& containingUserId) const {
        return Found(sideOf(containingUserId));
    }
    Found<CorvaneMatchupGroup> joinedGroup() const;

    bool isFreeForAll() const { return subtype == MatchupSubtype::freeForAll; }
    bool isParticipant(const std::string& userId) const;
    bool isCurrentUserParticipant() const;
    bool isCurrentUserCreator() const;
    bool canCurrentUserJoin() const { return !isCurrentUserParticipant(); }
    bool bothSidesHaveParticipants() const;

    Found<CorvaneUser> currentUser() const;
    Found<CorvaneUser> opponentUser() const;
    Found<CorvaneUser> creatorOpponentUser() const;
    std::string participantNames(MatchupSide side, bool useYou) const;

    std::optional<Decimal> currentUserWager() const;
    Found<CorvaneReward> tenantReward() const;  // the first that anybody put up
    Found<CorvaneReward> creatorTenantReward() const;

    // --- How a sports contest stands ---
    Found<Metric> metric(MatchupSide side) const;
    Found<Schedule> schedule(MatchupSide side) const;
    std::optional<std::string> statText(MatchupSide side) const;  // "27 PTS" of a player, "3.5" of a team
    std::optional<std::string> currentUserGameSummary() const;

    bool isClosed() const;
    MatchupUserActionState userActionState() const;

    // Seconds to the earlier game; 0 if it isn't known.
    double timeUntilStart(Date now = backendsTime()) const;
    std::string timeUntilStartText() const;
    std::string startsText() const;

    std::optional<WinState> currentStanding() const;
    Decimal standingMargin() const;
    std::optional<std::string> standingText() const;  // "You are winning by 3.5."

    bool operator==(const CorvaneMatchup&) const = default;

 private:
    const CorvaneMatchupGroup* sideOf(MatchupSide side) const;
    const CorvaneMatchupGroup* sideOf(const std::string& userId) const;
};

}  // namespace corvane
