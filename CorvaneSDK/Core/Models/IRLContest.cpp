/*
 * Reduces a matchup of teams to a contest between two people, and lists a contest's main values
 * for analytics. The first player of each team stands for the whole team; further teammates are
 * dropped.
 */
#include "CorvaneSDK/Core/Models/IRLContest.hpp"

#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "Platform/Values/JSON.hpp"

namespace corvane {

JSON IRLContest::analyticsProperties() const {
    return JSON::object({
        {"ownerUser", owner.id},
        {"opponentUser", opponent ? opponent->id : ""},
        {"ownerWager", ownerWager.atStake},
        {"opponentWager", opponentWager.atStake},
        {"game", game.name},
        {"gameCategories", game.categoryIds},
    });
}

IRLContest GamesMatchup::irlContest() const {
    // Without a second team or a creator the result is a default contest, with an empty id and
    // unknown status.
    if (teams.size() < 2 || teams[0].users.empty()) return {};
    const GamesMatchupTeam &ownSide = teams[0], &otherSide = teams[1];
    IRLContest contest{
        .id = id,
        .createdAt = createdAt,
        .updatedAt = updatedAt,
        .game = game,
        .owner = ownSide.users[0].user,
        .ownerWager = {.atStake = ownSide.wagerAmount, .toWin = ownSide.wagerAmount},
        .opponentWager = {.atStake = otherSide.wagerAmount, .toWin = otherSide.wagerAmount},
        .status = fromRawValue<IRLContest::Status>(rawValue(status)).value_or(IRLContest::Status::unknown),
        .archive = isArchive,
        .shares = shares,
    };
    if (!otherSide.users.empty()) contest.opponent = otherSide.users[0].user;
    // Only a closed game has a winner. The owner's report is looked at first, so it decides if
    // both teams claim the win.
    if (status == Status::closed) {
        if (ownSide.outcome == WinState::win) {
            contest.winnerId = contest.owner.id;
        } else if (otherSide.outcome == WinState::win && contest.opponent) {
            contest.winnerId = contest.opponent->id;
        }
    }
    return contest;
}

}  // namespace corvane
