/*
 * Turns the generated GraphQL types of a contest into the app's own models, and the player's word
 * on the outcome into a mutation. gamesMatchup() is the way in: it maps the shares and teams
 * through the helpers here and leaves what the backend didn't send empty.
 */
#include "CorvaneSDK/Contests/InPerson/ContestRequests.hpp"

#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

static std::optional<WinState> outcome(const std::optional<std::string>& received) {
    // Lowercased before the lookup, so "WIN" and "win" read the same. No text means no outcome
    // yet.
    return received ? fromRawValue<WinState>(lowercased(*received)) : std::nullopt;
}

static Share share(const GraphSchema::ShareFragment& share) {
    const auto connection = share.socialConnection();
    // An invitation without a social connection has no sentToUser; receivingUserId is filled in
    // either way.
    return {.id = share.id(),
            .sendingUser = CorvaneUser::from(share.sharingUser()),
            .sentToUser = connection ? model<CorvaneUser>(connection->friend_()) : std::nullopt,
            .teamId = share.gamesMatchupTeamId(),
            .receivingUserId = share.receivingUserId()};
}

GamesMatchup gamesMatchup(const GraphSchema::GamesMatchupFragment& matchup) {
    const auto member = [](const auto& entry) {
        return MatchupTeamUser{.user = CorvaneUser::from(entry.user()),
                               .wagerPercentage = entry.percentWagerCovered()};
    };
    const auto team = [&](const auto& team) {
        // The wager belongs to the matchup, so every team gets the same amount: with a wager of 5,
        // two teams carry 5 each.
        return GamesMatchupTeam{.id = team.id(),
                                .users = mapped(team.gamesMatchupTeamUsers(), member),
                                .outcome = outcome(team.outcome()),
                                .wagerAmount = matchup.wagerAmount()};
    };
    return {.id = matchup.id(),
            .createdByUserID = matchup.createdByUserId(),
            .createdAt = matchup.createdAt(),
            .updatedAt = matchup.updatedAt(),
            .game = GYPGame::from(matchup.game()),
            .status = known<GamesMatchup::Status>(matchup.status()),
            .isArchive = matchup.isArchive(),
            .shares = mapped(matchup.shares(), share),
            .teams = mapped(matchup.gamesMatchupTeams(), team)};
}

GraphSchema::GYPEnterOutcomeMutation EnterGamesMatchupOutcome::operation() const {
    using enum GraphSchema::IrlContestOutcomeTypesEnum;
    // Whatever is neither win nor loss goes out as a tie, so a further WinState would need its own
    // branch here.
    return {.params = {.gamesMatchupId = matchupId,
                       .outcome = outcome == WinState::win    ? win
                                  : outcome == WinState::loss ? loss
                                                              : tie}};
}

}  // namespace corvane
