/*
 * Lists the types, subtypes, statuses and rewards of a matchup, with the backend's spelling of
 * each. A rawValues overload is chosen by the enum type of its argument, whose value is ignored.
 * The texts stand in the order of the enumerators and nothing else links the two, so both lists
 * have to be changed in step.
 */
#pragma once

#include <array>
#include <cstdint>
#include <string_view>

// How the backend sorts its matchups. CorvaneMatchup has these under its own, shorter names.
namespace corvane {

enum class WinState : uint8_t { win, loss, tie };

// Two teams, or everybody for themselves.
enum class PlayStyle : uint8_t { groupVsGroup, freeForAll };

// What decides the matchup.
enum class CorvaneMatchupType : uint8_t {
    professionalSportsPlayerStat,
    professionalSportsTeamStat,
    recreationalGame,
    tournament,
    unknown,
};
// The tournament is spelled POOL_TOURNAMENT, so these texts can't be derived from the enumerators'
// names.
constexpr auto rawValues(CorvaneMatchupType) {
    return std::array<std::string_view, 5>{
        "PROFESSIONAL_SPORTS_PLAYER_STAT",
        "PROFESSIONAL_SPORTS_TEAM_STAT",
        "RECREATIONAL_GAME",
        "POOL_TOURNAMENT",
        "unknown",
    };
}

// How those who take part stand against each other.
enum class CorvaneMatchupSubtype : uint8_t { groupVsGroup, poolNWinner, freeForAll, unknown };
constexpr auto rawValues(CorvaneMatchupSubtype) {
    return std::array<std::string_view, 4>{"GROUP_VS_GROUP", "POOL_N_WINNER", "FREE_FOR_ALL", "unknown"};
}

// The order matters: CorvaneMatchup::userActionState() takes everything up to canceledTimeout as
// cancelled. A new cancelled status belongs before that one, any other status after it.
enum class CorvaneMatchupStatus : uint8_t {
    canceledByOwner,
    canceledDispute,
    canceledGameCanceled,
    canceledNotAccepted,
    canceledPlayerInactive,
    canceledThroughApi,
    canceledTimeout,
    closed,
    closedTie,
    confirmed,
    dispute,
    locked,
    open,
    pendingOutcomes,
    unknown,
};
constexpr auto rawValues(CorvaneMatchupStatus) {
    // One text too many doesn't compile, but one too few does: the last entry is then an empty
    // text.
    return std::array<std::string_view, 15>{
        "CANCELED_BY_OWNER",
        "CANCELED_DISPUTE",
        "CANCELED_GAME_CANCELED",
        "CANCELED_NOT_ACCEPTED",
        "CANCELED_PLAYER_INACTIVE",
        "CANCELED_THROUGH_API",
        "CANCELED_TIMEOUT",
        "CLOSED",
        "CLOSED_TIE",
        "CONFIRMED",
        "DISPUTE",
        "LOCKED",
        "OPEN",
        "PENDING_OUTCOMES",
        "unknown",
    };
}

enum class CorvaneMatchupRewardType : uint8_t {
    poolTenantReward,
    tenantReward,
    poolTournamentNoReward,
    poolCashReward,
    cashReward,
    poolTournamentCashPercentageReward,
    poolTournamentCashFixedReward,
    unknown,
};
constexpr auto rawValues(CorvaneMatchupRewardType) {
    return std::array<std::string_view, 8>{
        "POOL_TENANT_REWARD",
        "TENANT_REWARD",
        "POOL_TOURNAMENT_NO_REWARD",
        "POOL_CASH_REWARD",
        "CASH_REWARD",
        "POOL_TOURNAMENT_CASH_PERCENTAGE_REWARD",
        "POOL_TOURNAMENT_CASH_FIXED_REWARD",
        "unknown",
    };
}

}  // namespace corvane
