/*
 * Turns the backend's statistics into the app's models, field by field. Almost everything in the
 * answers can be missing, so numbers mostly fall back to 0 and texts to an empty string. The
 * functions for games, players and opponents go through mappedIfAny, which keeps a missing list
 * apart from an empty one, while userStatsV4 always returns a full object. The small helpers at
 * the top hold the rules for contest types, money and teams that several of the readers share.
 */
#include "CorvaneSDK/APICore/GraphQLAPI/StatsRequests.hpp"

#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"

namespace corvane {

namespace {

StatsContestType contestType(const std::optional<std::string>& type) {
    // Only the exact text "SPORT" gives syw. A missing type compares unequal and so becomes gyp,
    // like any other text.
    return type == "SPORT" ? StatsContestType::syw : StatsContestType::gyp;
}

Decimal amount(const std::optional<double>& number) {
    // There are two fallbacks: one for a number that is missing and one for a double that can't be
    // made into a Decimal. Both end in 0, so neither can be told from real earnings of nothing.
    return Decimal::fromDouble(number.value_or(0)).value_or(0);
}

// The first of a contest's teams; the others never count.
template <class Teams>
CorvaneUserTeam firstTeam(const Teams& teams) {
    // The list may be missing or empty, and its first entry may be null. Each case gives a team
    // without users that hasn't won, and front() must not be called before the list is known to
    // have an entry. A null first entry isn't replaced by the second.
    if (!teams || teams->empty() || !teams->front()) return {};
    const auto& first = *teams->front();
    CorvaneUserTeam team{.winner = first.winner().value_or(false)};
    const auto users = first.users();
    if (!users) return team;
    for (const auto& user : *users) {
        // A null user becomes a blank one instead of being dropped, so the team keeps its size: a
        // user, a null and another user still make three.
        team.users.push_back(user ? CorvaneUser{.id = user->id().value_or(""),
                                                .username = user->username(),
                                                .avatarURL = user->avatarUrl()}
                                  : CorvaneUser());
    }
    return team;
}

template <class List, class Map>
auto mappedIfAny(const List& list, Map map) {
    // The list is tested before present() is applied, because afterwards a missing list could no
    // longer be reported as nullopt.
    return list ? std::optional(mapped(present(list), map)) : std::nullopt;
}

}  // namespace

UserStatsV4 userStatsV4(const GraphSchema::UserStatsV4Query::Data& data) {
    const auto stats = data.userStatsV4();
    // The totals and lists are filled in one go, and no list is checked for being missing, since
    // the result has no way to report that.
    return {
        .wins = stats.wins().value_or(0),
        .ties = stats.ties().value_or(0),
        .losses = stats.losses().value_or(0),
        .topOpponents = mapped(present(stats.topOpponents()),
                               [](const auto& opponent) {
                                   // Wins, losses and ties aren't set for these opponents;
                                   // userOpponentStats fills them.
                                   return UserStatsOpponent{
                                       .avatarUrl = opponent.avatarUrl(),
                                       .opponentId = opponent.opponentId(),
                                       .username = opponent.username(),
                                   };
                               }),
        .topPlayers = mapped(present(stats.topPlayers()),
                             [](const auto& player) {
                                 return UserStatsPlayer{
                                     .name = player.playerName(),
                                     .headshotUrl = player.headshotUrl(),
                                     .id = player.id(),
                                 };
                             }),
        .topSportsAndGames = mapped(present(stats.topSports()),
                                    [](const auto& sport) {
                                        // Neither the counts nor the type are set here, unlike in
                                        // userGamesStats, so a reader shouldn't rely on them for
                                        // this list.
                                        return UserStatsGame{
                                            .name = sport.sport(),
                                            .iconUrl = sport.iconUrl().value_or(""),
                                            .newIconUrl = sport.newIconUrl().value_or(""),
                                        };
                                    }),
        .recentContests = mapped(present(stats.tenContests()),
                                 [](const auto& contest) {
                                     // Each side may have several teams in the answer, but
                                     // firstTeam reduces it to one, with the user's side as the
                                     // owner.
                                     return UserStatsContestV4{
                                         .id = contest.id(),
                                         .type = contestType(contest.type()),
                                         .sport = contest.sport().value_or(""),
                                         .iconUrl = contest.iconUrl().value_or(""),
                                         .newIconUrl = contest.newIconUrl().value_or(""),
                                         .ownerTeam = firstTeam(contest.userTeams()),
                                         .opponentTeam = firstTeam(contest.opposingTeams()),
                                     };
                                 }),
    };
}

std::optional<std::vector<UserStatsGame>> userGamesStats(const GraphSchema::UserGamesStatsQuery::Data& data) {
    return mappedIfAny(data.userGamesStatsV4(), [](const auto& game) {
        // A game without a type is filed as gyp by contestType, even though its name may be known.
        return UserStatsGame{
            .name = game.sport().value_or(""),
            .iconUrl = game.iconUrl().value_or(""),
            .newIconUrl = game.newIconUrl().value_or(""),
            .userLosses = game.userLosses().value_or(0),
            .userTies = game.userTies().value_or(0),
            .userWins = game.userWins().value_or(0),
            .type = contestType(game.type()),
        };
    });
}

std::optional<std::vector<UserStatsPlayer>> userPlayerStats(
    const GraphSchema::UserPlayerStatsQuery::Data& data) {
    return mappedIfAny(data.userPlayerStats(), [](const auto& player) {
        // Here the name, picture and id may be missing and become empty strings, and the id is
        // read from userPlayerId. An empty id therefore means that the backend sent none.
        return UserStatsPlayer{
            .name = player.playerName().value_or(""),
            .headshotUrl = player.headshotUrl().value_or(""),
            .id = player.userPlayerId().value_or(""),
            .userLosses = player.userLosses().value_or(0),
            .userTies = player.userTies().value_or(0),
            .userWins = player.userWins().value_or(0),
        };
    });
}

std::optional<std::vector<UserStatsOpponent>> userOpponentStats(
    const GraphSchema::UserOpponentStatsQuery::Data& data) {
    return mappedIfAny(data.userOpponentStatsV4(), [](const auto& opponent) {
        // An opponent without an id or a name stays in the list with empty strings, so the length
        // matches the entries that present() has left.
        return UserStatsOpponent{
            .avatarUrl = opponent.avatarUrl().value_or(""),
            .opponentId = opponent.opponentId().value_or(""),
            .userLosses = opponent.userLosses().value_or(0),
            .userTies = opponent.userTies().value_or(0),
            .userWins = opponent.userWins().value_or(0),
            .username = opponent.username().value_or(""),
        };
    });
}

std::optional<HeadToHeadStatsV3> friendStatsV3(const GraphSchema::FriendStatsV3Query::Data& data) {
    const auto stats = data.friendStatsV3();
    // No statistics at all give nullopt. Beyond this point, single missing values become 0 or an
    // empty string, so a result with zeros doesn't prove that a game was ever played.
    if (!stats) return std::nullopt;
    return HeadToHeadStatsV3{
        .userId = stats->userId().value_or(""),
        .userWins = stats->userWins().value_or(0),
        .userLosses = stats->userLosses().value_or(0),
        .userTies = stats->userTies().value_or(0),
        .earnings = amount(stats->earnings()),
        .winPercentage = stats->winPercentage().value_or(0),
        .recentGames = mapped(present(stats->lastFiveSports()),
                              [](const auto& game) {
                                  // The icon addresses are passed on as they are, so a missing one
                                  // isn't turned into an empty string as it is in the other lists.
                                  return HeadToHeadStatsV3::HeadToHeadRecentGame{
                                      .sport = game.sport().value_or(""),
                                      .userWins = game.userWins().value_or(0),
                                      .userLosses = game.userLosses().value_or(0),
                                      .userTies = game.userTies().value_or(0),
                                      .earnings = amount(game.earnings()),
                                      .type = contestType(game.type()),
                                      .iconUrl = game.iconUrl(),
                                      .newIconUrl = game.newIconUrl(),
                                  };
                              }),
    };
}

}  // namespace corvane
