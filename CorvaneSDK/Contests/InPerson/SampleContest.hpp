/*
 * Builds matchups in memory for three viewpoints: a player in the game, someone invited to it, and
 * an onlooker. The second and third start from the first and change its teams, creator or shares,
 * so a change to sampleContest reaches them too.
 */
#pragma once

#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"

// For previews: a game for $12.50 between whoever looks at it and somebody with a long name.
namespace corvane {

// Status and outcomes are taken as given and not checked against each other, so a preview can show
// any mixture.
inline GamesMatchup sampleContest(GamesMatchup::Status status, std::optional<WinState> own = {},
                                  std::optional<WinState> other = {}) {
    const CorvaneUser player = CorvaneUser::current();
    const CorvaneUser friend_{.id = "2", .username = "Maximilian the Magnificent"};
    return {.id = "1",
            .createdByUserID = player.id,
            .game = {.id = "1", .name = "Ping-pong", .categoryIds = {"table"}},
            .status = status,
            .teams = {{.id = "a",
                       .users = {{.user = player, .wagerPercentage = 1}},
                       .outcome = own,
                       .wagerAmount = 12.5_decimal},
                      {.id = "b",
                       .users = {{.user = friend_, .wagerPercentage = 1}},
                       .outcome = other,
                       .wagerAmount = 12.5_decimal}}};
}

inline GamesMatchup sampleInvitation() {
    GamesMatchup contest = sampleContest(GamesMatchup::Status::open);
    // Copied out before the teams are rearranged, since the list it comes from is emptied below.
    const CorvaneUser host = contest.teams[1].users[0].user;
    contest.createdByUserID = host.id;
    contest.teams[0].users = contest.teams[1].users;
    // Emptied only after the host has moved to the first team; the share then offers this free
    // side, "b", to the current user.
    contest.teams[1].users = {};
    contest.shares = {{.id = "1", .sendingUser = host, .sentToUser = CorvaneUser::current(), .teamId = "b"}};
    return contest;
}

// Two others.
inline GamesMatchup sampleOfOthers(GamesMatchup::Status status, std::optional<WinState> first) {
    // The creator's id must match the user put into the first team below.
    GamesMatchup contest = sampleContest(status, first);
    contest.createdByUserID = "3";
    contest.teams[0].users = {{.user = {.id = "3", .username = "ann"}, .wagerPercentage = 1}};
    return contest;
}

}  // namespace corvane
