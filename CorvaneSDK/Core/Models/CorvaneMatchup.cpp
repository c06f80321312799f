/*
 * Translates the backend's generated GraphQL fragments into the SDK's own matchup models.
 * CorvaneMatchup::from takes the whole fragment and has its groups converted, each group its
 * participants and its team, player or recreational details. Many fields that the backend may
 * leave out get a fallback: the current time for dates, empty text for ids and names, 0 for
 * numbers. So a createdAt of just now can also mean that none came.
 */
#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"

#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "GeneratedAPI/MatchupFragment.hpp"
#include "GeneratedAPI/MatchupParticipantGroupFragment.hpp"
#include "GeneratedAPI/ParticipantsFragment.hpp"

namespace corvane {

namespace {

using Group = GraphSchema::MatchupParticipantGroupFragment;

CorvaneMatchupProfessionalTeamDetails teamDetails(const Group::Professional_team_stat_details& details) {
    CorvaneMatchupProfessionalTeamDetails team{
        .createdAt = details.createdAt().value_or(Date::now()),
        .metric = model<Metric>(details.metric()).value_or(Metric()),
        .metricId = details.metricId(),
        .schedule = Schedule::from(details.schedule()),
        .team = Team::from(details.team()),
        .spread = details.spread().value_or(0),
    };
    // The stats are filled as a block or left untouched. If they come with some fields empty,
    // those fall back one by one.
    if (const auto stats = details.sportsTeamStats()) {
        team.stats = {
            .id = stats->id().value_or(""),
            .metricId = stats->metricId().value_or(""),
            .value = stats->value().value_or(0),
            .teamId = stats->teamId().value_or(""),
            .scheduleId = stats->scheduleId().value_or(""),
            .sportId = stats->sportId().value_or(""),
        };
    }
    return team;
}

CorvaneMatchupProfessionalPlayerDetails playerDetails(
    const Group::Professional_player_stat_details& details) {
    // Unlike a team, a player gets no schedule of their own here, just the scheduleId within the
    // stats.
    CorvaneMatchupProfessionalPlayerDetails player{
        .createdAt = details.createdAt().value_or(Date::now()),
        .metric = model<Metric>(details.metric()).value_or(Metric()),
        .metricId = details.metricId(),
        .player = Player::from(details.player()),
        .spread = details.spread().value_or(0),
    };
    if (const auto stats = details.sportsPlayerStats()) {
        player.stats = {
            .scheduleId = stats->scheduleId().value_or(""),
            .value = stats->value().value_or(0),
        };
    }
    return player;
}

}  // namespace

CorvaneMatchupParticipant CorvaneMatchupParticipant::from(const GraphSchema::ParticipantsFragment& entry) {
    const auto user = entry.user();
    // Not everyone has a cash wager. Without one the amount is left unset rather than 0, so the
    // two can be told apart.
    const auto wager = entry.cashWager();
    return {
        .tenantReward = model<CorvaneReward>(entry.tenantReward()),
        .user =
            {
                .id = user.id(),
                .username = user.username().value_or(""),
                .avatarURL = user.avatarUrl(),
            },
        .wager = wager ? wager->amountToReward() : std::nullopt,
    };
}

CorvaneMatchupGroup CorvaneMatchupGroup::from(const Group& fragment) {
    CorvaneMatchupGroup group{
        .name = fragment.name(),
        .createdAt = fragment.createdAt().value_or(Date::now()),
        .id = fragment.id(),
        .participants = models<CorvaneMatchupParticipant>(fragment.participants()),
    };
    using Outcome = GraphSchema::Matchup_outcome_status_enum;
    // A missing outcome, or one other than these three, leaves group.outcome as the model starts
    // out.
    if (const auto outcome = fragment.outcome()) {
        if (*outcome == Outcome::win) group.outcome = WinState::win;
        if (*outcome == Outcome::loss) group.outcome = WinState::loss;
        if (*outcome == Outcome::tie) group.outcome = WinState::tie;
    }
    // The three kinds of details are looked at separately: none excludes another here, and those
    // that are absent leave their field untouched.
    if (const auto details = fragment.professionalTeamStatDetails())
        group.professionalTeamDetails = teamDetails(*details);
    if (const auto details = fragment.professionalPlayerStatDetails())
        group.professionalPlayerDetails = playerDetails(*details);
    if (const auto details = fragment.recreationalGameDetails())
        group.recreationalGameDetails = {.handicap = details->handicap(), .score = details->score()};
    return group;
}

CorvaneMatchup CorvaneMatchup::from(const GraphSchema::MatchupFragment& fragment) {
    // winningGroup is converted on its own, not picked out of participantGroups, so a change to
    // one of them has to be made to the other as well. The tournament's details are read from this
    // same fragment.
    CorvaneMatchup matchup{
        .id = fragment.id(),
        .updatedAt = fragment.updatedAt().value_or(Date::now()),
        .createdAt = fragment.createdAt().value_or(Date::now()),
        .creatorId = fragment.creatorId().value_or(""),
        .creator = model<CorvaneUser>(fragment.creator()).value_or(CorvaneUser()),
        .participantGroups = models<CorvaneMatchupGroup>(fragment.participantGroups()),
        .winningGroup = model<CorvaneMatchupGroup>(fragment.winningGroup()),
        .tournamentDetails = TournamentsMatchup::from(fragment),
        .isPublic = fragment.isPublic().value_or(false),
        .status = known<MatchupStatus>(fragment.status()),
        .subtype = known<MatchupSubtype>(fragment.subtype()),
        .type = known<MatchupType>(fragment.type()),
        .rewardType = known<MatchupRewardType>(rawText(fragment.rewardType())),
    };
    // It costs the same when the backend doesn't know its game any more.
    if (const auto extension = fragment.recreationalGameExtension()) {
        // Stands in when the extension brings no game. It keeps the extension's gameId, so the id
        // in game and the gameId beside it agree, and it has a name to show.
        const GYPGame unknown{.id = extension->gameId(), .name = "the game"};
        matchup.recreationGameExtension = {
            .gameId = extension->gameId(),
            .buyInAmount = extension->buyInAmount(),
            .game = model<GYPGame>(extension->game()).value_or(unknown),
        };
    }
    return matchup;
}

}  // namespace corvane
