/*
 * Models a matchup between two professional teams, each side named by the ids of its schedule,
 * team and metric plus a spread, with a reward attached. The records only carry data and compare
 * by value. Each enum has a table of texts in enumerator order, found through an argument of the
 * enum's type.
 */
#pragma once

#include "CorvaneSDK/Core/Models/CorvaneReward.hpp"
#include "Platform/Values/Date.hpp"

namespace corvane {

// The side that backs one professional team.
struct SYWProfessionalTeam {
    std::string scheduleId;
    std::string teamId;
    std::string metricId;
    Decimal spread = {};

    bool operator==(const SYWProfessionalTeam&) const = default;
};

// Two professional teams against each other, for a reward of the host.
struct SYWTeamMatchup {
    enum class MatchupFormat : uint8_t { sywTeamVsTeam };
    friend constexpr auto rawValues(MatchupFormat) {
        // The text shares no wording with the enumerator, so it can't be derived from the name;
        // position 0 alone ties them together.
        return std::array<std::string_view, 1>{"PROFESSIONAL_SPORTS_TEAM_STAT"};
    }
    enum class MatchupSubtype : uint8_t { groupVsGroup };
    friend constexpr auto rawValues(MatchupSubtype) {
        return std::array<std::string_view, 1>{"GROUP_VS_GROUP"};
    }
    enum class Status : uint8_t {
        canceledByOwner,
        canceledGameCanceled,
        canceledNotAccepted,
        canceledPlayerInactive,
        closed,
        closedTie,
        confirmed,
        dispute,
        locked,
        open,
    };
    // Ten texts for ten states, matched by index: closedTie is 5, and index 5 holds "CLOSED_TIE".
    // Inserting a state in only one of the two lists shifts each later pair.
    friend constexpr auto rawValues(Status) {
        return std::array<std::string_view, 10>{
            "CANCELED_BY_OWNER",
            "CANCELED_GAME_CANCELED",
            "CANCELED_NOT_ACCEPTED",
            "CANCELED_PLAYER_INACTIVE",
            "CLOSED",
            "CLOSED_TIE",
            "CONFIRMED",
            "DISPUTE",
            "LOCKED",
            "OPEN",
        };
    }

    std::string id;
    MatchupFormat type = MatchupFormat::sywTeamVsTeam;
    MatchupSubtype subtype = MatchupSubtype::groupVsGroup;
    // It has no default, so whoever builds a matchup must set it. Left out of a braced
    // initializer, it would become zero, which is canceledByOwner.
    Status status;
    std::optional<std::string> winningGroupId = {};
    std::string creatorId;
    CorvaneRewardType rewardType = CorvaneRewardType::tenantReward;
    std::optional<Date> expiresAt = {};
    std::optional<Date> closedAt = {};
    Date createdAt;
    Date updatedAt;
    bool isPublic = false;
    SYWProfessionalTeam ownerSide;
    SYWProfessionalTeam opponentSide;
    CorvaneReward reward;

    // Timestamps count too: two copies of one matchup that differ only in updatedAt are unequal.
    // Compare ids to ask whether it is the same matchup.
    bool operator==(const SYWTeamMatchup&) const = default;
};

}  // namespace corvane
