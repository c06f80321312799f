/*
 * Builds a matchup in memory for previews, with a group of one player for each of two users and
 * one string as both id and name of its game.
 */
#pragma once

#include "CorvaneSDK/Core/Models/MatchupType.hpp"

namespace corvane {

// A game for $10 between whoever looks at a preview and somebody else.
inline CorvaneMatchup previewMatchup(const std::string& game, const std::string& opponent,
                                     CorvaneMatchupStatus status) {
    // The opponent is the creator, so the current user looks at a matchup that somebody else has
    // made.
    CorvaneMatchup matchup{.id = game,
                           .creatorId = opponent,
                           .creator = {.id = opponent, .username = opponent},
                           .status = status,
                           .subtype = CorvaneMatchupSubtype::groupVsGroup,
                           .type = CorvaneMatchupType::recreationalGame};
    for (const CorvaneUser& user : {CorvaneUser::current(), matchup.creator})
        matchup.participantGroups.push_back(
            {.id = user.id,
             .participants = {{.user = user, .wager = 10}},
             .recreationalGameDetails = CorvaneMatchupRecreationalGameDetails()});
    // The buy-in repeats the wager of 10 set for each participant above; change both together.
    matchup.recreationGameExtension = {.gameId = game, .buyInAmount = 10, .game = {.id = game, .name = game}};
    return matchup;
}

}  // namespace corvane
