/*
 * Plain records of wins, ties and losses: overall, by game, by athlete, by opponent, by contest
 * and against one other player. They hold their parts by value, so copying one copies its lists
 * too. Totals and lists are filled in separately, and nothing here makes them agree. The one
 * method with logic chooses between the two teams of a contest.
 */
#pragma once

#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"

// How players have done, as the statistics screens show it.
namespace corvane {

// Sports that people watch, or games that they play themselves.
enum class StatsContestType : uint8_t { syw, gyp };

struct UserStatsGame {
    std::string name;
    // Nothing means that there is no icon; the contest record below has plain strings for this,
    // which are empty instead.
    std::optional<std::string> iconUrl = {};
    std::optional<std::string> newIconUrl = {};
    int64_t userLosses = 0;
    int64_t userTies = 0;
    int64_t userWins = 0;
    // A record counts as gyp unless its maker says otherwise, as in the other records that have a
    // type.
    StatsContestType type = StatsContestType::gyp;
};

struct UserStatsPlayer {
    std::string name;
    std::string headshotUrl;
    std::string id;
    int64_t userLosses = 0;
    int64_t userTies = 0;
    int64_t userWins = 0;
};

struct UserStatsOpponent {
    std::string avatarUrl;
    std::string opponentId;
    int64_t userLosses = 0;
    int64_t userTies = 0;
    int64_t userWins = 0;
    std::string username;
};

struct CorvaneUserTeam {
    bool winner = false;
    std::vector<CorvaneUser> users = {};

    // Compares the flag and then the users in order, so the same users in another order make an
    // unequal team.
    bool operator==(const CorvaneUserTeam&) const = default;
};

struct UserStatsContestV4 {
    std::string id;
    StatsContestType type = StatsContestType::gyp;
    std::string sport = {};
    std::string iconUrl = {};
    std::string newIconUrl = {};
    // Either team may be the signed-in player's; currentUserTeam() tells which.
    CorvaneUserTeam ownerTeam = {};
    CorvaneUserTeam opponentTeam = {};

    // Of the player who is signed in; the owner's when they took no part.
    CorvaneUserTeam currentUserTeam() const;
};

struct UserStatsV4 {
    // Stored as given, not added up from the lists below.
    int64_t wins = 0;
    int64_t ties = 0;
    int64_t losses = 0;
    std::vector<UserStatsOpponent> topOpponents = {};
    std::vector<UserStatsPlayer> topPlayers = {};
    std::vector<UserStatsGame> topSportsAndGames = {};
    std::vector<UserStatsContestV4> recentContests = {};
};

// Against one other player.
struct HeadToHeadStatsV3 {
    struct HeadToHeadRecentGame {
        std::string sport = {};
        int64_t userWins = 0;
        int64_t userLosses = 0;
        int64_t userTies = 0;
        Decimal earnings = {};
        StatsContestType type = StatsContestType::gyp;
        std::optional<std::string> iconUrl = {};
        std::optional<std::string> newIconUrl = {};

        // Compares all fields, the icons included, so a new icon address alone makes two games
        // unequal.
        bool operator==(const HeadToHeadRecentGame&) const = default;
    };

    std::string userId = {};
    int64_t userWins = 0;
    int64_t userLosses = 0;
    int64_t userTies = 0;
    Decimal earnings = {};
    // Stored beside the counts and not worked out from them, so whoever changes the counts must
    // set it too.
    double winPercentage = 0;
    std::vector<HeadToHeadRecentGame> recentGames = {};
};

}  // namespace corvane
