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

    // The first entry of the user.
    const CorvaneMatchupParticipant* participant(const std::string& userId) const;

    bool containsCurrentUser() const;
    std::optional<CorvaneMatchupParticipant> currentUserParticipant() const;
    std::optional<CorvaneUser> currentUser() const;

    bool operator==(const CorvaneMatchupGroup&) const = default;
};

// A contest of any kind: on professional players or teams, on a game among friends, or a tournament. What it
// means to the player who is signed in stands in MatchupSides.hpp.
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

    bool operator==(const CorvaneMatchup&) const = default;
};

}  // namespace corvane
