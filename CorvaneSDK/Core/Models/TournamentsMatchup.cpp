/*
 * Converts two kinds of backend fragment into the one TournamentsMatchup that the app works with.
 * Both forms of from go through the template tournament, which has helpers build the participants,
 * reward tiers and terms, and then adds what depends on optional parts of the answer. featured
 * takes that same result and overwrites some of it from the details and the leaderboard, so its
 * changes have to come after from. Parts that are missing leave empty optionals, empty texts or
 * zeros behind and don't stop the conversion.
 */
#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"

#include "CorvaneSDK/Core/Models/Values/FromBackend.hpp"
#include "GeneratedAPI/MatchupFragment.hpp"
#include "GeneratedAPI/PoolTournamentLeaderboardFragment.hpp"
#include "GeneratedAPI/PoolTournamentRewardsFragment.hpp"
#include "GeneratedAPI/TournamentMatchupFragment.hpp"
#include "Platform/Services/Log.hpp"
#include "Platform/Values/Coding.hpp"

namespace corvane {

namespace {

using Tournament = TournamentsMatchup;
using LeaderboardRow = GraphSchema::PoolTournamentLeaderboardFragment;
using Reward = GraphSchema::PoolTournamentRewardsFragment;

std::optional<Decimal> inCents(std::optional<Decimal> amount) {
    if (amount) amount = amount->rounded(2);
    return amount;
}

// The row must have a participant group, since it is read below without a check; participants()
// skips the rows that have none. Place, reward and score belong to the row, so the members of one
// group share them, while id, name and avatar are the user's own.
Tournament::Participant participant(const LeaderboardRow& row,
                                    const LeaderboardRow::Participant_group::Participant::User& user) {
    Tournament::Participant participant{
        .id = user.id(),
        .username = user.username().value_or(""),
        .place = wholeNumber(row.place()),
        .rewardValue = inCents(row.rewardValue()),
        .avatarUrl = user.avatarUrl(),
        .score = row.userScore(),
        .isUserTied = row.isTieResult().value_or(false),
    };
    // Without a group score the attempt, the finishing time and both ids stay empty.
    if (const auto score = row.participantGroup()->groupScore()) {
        participant.attempt = score->attempt().toInteger();
        participant.userFinishedAt = score->userFinishedAt();
        participant.groupId = score->group().id();
        participant.matchupId = score->group().matchupId();
    }
    return participant;
}

// The player who is signed in has a row of their own, which counts only when the leaderboard stops before it.
std::vector<Tournament::Participant> participants(std::vector<LeaderboardRow> leaderboard,
                                                  const std::vector<LeaderboardRow>& currentUserPlace) {
    // The player's own row goes last because the first row with a user's id wins below. With u1
    // and u2 on the leaderboard, an own row for u2 adds nobody, while one for u7 becomes the third
    // participant. The leaderboard was passed by value, so the caller's list doesn't grow.
    leaderboard.insert(leaderboard.end(), currentUserPlace.begin(), currentUserPlace.end());
    std::vector<Tournament::Participant> participants;
    for (const LeaderboardRow& row : leaderboard) {
        const auto group = row.participantGroup();
        // Keeps the promise that participant() relies on.
        if (!group) continue;
        for (const auto& member : group->participants()) {
            const auto user = member.user();
            // Each user appears once, even if several rows or groups name them, so lookups by id
            // have one answer.
            if (std::ranges::find(participants, user.id(), &Tournament::Participant::id) ==
                participants.end())
                participants.push_back(participant(row, user));
        }
    }
    return participants;
}

bool isFirstPlaceOverOneHundred(const Reward& reward) {
    const auto totals = reward.tournamentTotals();
    if (!totals) return false;
    // The override goes before the plain place. If both are missing the place is 0, which is never
    // first. A net amount of exactly 100 isn't over.
    const Decimal place = totals->placeOverride().value_or(totals->place().value_or(0));
    return place == 1 && totals->rewardTierNetAmount() > Decimal(100);
}

std::vector<Tournament::RewardStructure> rewardStructure(const std::vector<Reward>& rewards) {
    // Found out over all rewards before the tiers are made, because one first place over 100
    // switches the whole list to amounts. If first place nets 150 and second 60, both tiers carry
    // the flag, and valueText shows money for the second as well.
    const bool overOneHundred = std::ranges::any_of(rewards, isFirstPlaceOverOneHundred);
    return mapped(rewards, [&](const Reward& reward) {
        Tournament::RewardStructure tier{
            .position = reward.place(),
            .value = reward.value(),
            .userId = reward.participantGroupId(),
            .isFirstPlaceOverOneHundred = overOneHundred,
        };
        if (const auto totals = reward.tournamentTotals()) {
            tier.tierNetAmount = totals->rewardTierNetAmount();
            tier.tierFeeAmount = totals->rewardTierFeeAmount();
            tier.tierTotalAmount = totals->rewardTierTotalAmount();
        }
        return tier;
    });
}

std::optional<std::vector<Tournament::Terms>> terms(const JSON& rows) {
    // Anything but an array means that there are no terms, and isn't logged as an error.
    if (rows.kind() != JSON::Kind::array) return std::nullopt;
    try {
        return decoded<std::vector<Tournament::Terms>>(rows);
    } catch (const DecodingError& error) {
        // One row that can't be decoded drops the whole list, but the tournament itself still
        // loads, without terms.
        logError(std::string("Failed to decode tournament terms: ") + error.what());
        return std::nullopt;
    }
}

// Both fragments select what is read here.
template <class Fragment>
Tournament tournament(const Fragment& matchup) {
    // Kept in a variable because it is needed twice: for the tiers and for the check before the
    // pot is read.
    const auto rewards = matchup.poolTournamentRewards();
    Tournament tournament{
        .id = matchup.id(),
        .title = "",
        .type = rawText(matchup.rewardType()),
        .description = "",
        .participants = participants(matchup.leaderboard(), matchup.currentUserPlace()),
        .rewardStructure = rewardStructure(rewards),
        .status = matchup.status().rawValue(),
        .expiresAt = matchup.expiresAt(),
        .startsAt = matchup.startsAt(),
        .createdAt = matchup.createdAt(),
        .updatedAt = matchup.updatedAt(),
        .maxParticipants = wholeNumber(matchup.maxParticipants()),
        .matchupStatus = known<CorvaneMatchupStatus>(matchup.status()),
        .rewardType = known<Tournament::RewardType>(rawText(matchup.rewardType())),
        .isPublic = matchup.isPublic(),
    };
    if (const auto groups = matchup.participantGroupsAggregate().aggregate())
        tournament.groupCount = groups->count();
    // There is one tier for each reward, so this check is what makes reading tier 0 valid. Without
    // rewards both pot amounts stay zero.
    if (!rewards.empty()) {
        tournament.potTotal = tournament.rewardStructure[0].tierTotalAmount.value_or(0);
        tournament.potNetAmount = tournament.rewardStructure[0].tierNetAmount.value_or(0);
    }
    // Title, fee, buy-in, game and terms come only from the details. Without them the title is
    // empty and the buy-in zero, which stateText words as free entry.
    if (const auto details = matchup.poolTournamentDetails()) {
        tournament.title = details->title();
        tournament.fee = details->fee();
        tournament.buyInAmount = details->buyInAmount();
        tournament.description = details->description().value_or("");
        if (const auto metadata = details->metadata()) tournament.metadata = metadata->toString();
        tournament.iconUrl = details->iconUrl();
        if (const auto game = details->game()) tournament.game = GYPGame::ofTournament(*game);
        if (const auto rules = details->terms()) tournament.terms = terms(rules->termsRows());
        tournament.maxAttempts = details->maxAttempts();
    }
    return tournament;
}

}  // namespace

TournamentsMatchup TournamentsMatchup::from(const GraphSchema::MatchupFragment& matchup) {
    return tournament(matchup);
}

TournamentsMatchup TournamentsMatchup::from(const GraphSchema::TournamentMatchupFragment& matchup) {
    return tournament(matchup);
}

TournamentsMatchup TournamentsMatchup::featured(
    const std::optional<GraphSchema::TournamentMatchupFragment>& matchup, std::optional<GYPGame> game) {
    // The blank tournament still carries the game, so the tile can show it.
    if (!matchup)
        return {
            .id = "", .title = "", .game = std::move(game), .matchupStatus = CorvaneMatchupStatus::unknown};

    TournamentsMatchup featured = from(*matchup);
    // Replaces the game that from() read out of the details, even when the one passed in is empty.
    featured.game = std::move(game);
    const auto details = matchup->poolTournamentDetails();
    // The id and type that from() set are overwritten in either case: without details they become
    // empty, and don't fall back to the fragment's own.
    featured.id = details ? details->matchupId() : "";
    featured.type = details ? details->type() : "";
    featured.description = details ? details->description() : std::nullopt;
    const auto leaderboard = matchup->leaderboard();
    // Here the pot comes from the first leaderboard row and not from the first tier. With an empty
    // leaderboard it is zero, whatever the tiers say.
    featured.potTotal = leaderboard.empty() ? 0 : leaderboard[0].poolTotalAmount().value_or(0);
    featured.potNetAmount = leaderboard.empty() ? 0 : leaderboard[0].poolNetAmount().value_or(0);
    // Only featured rounds its tiers to two decimals; from() keeps them as they came, so 33.3333
    // there is 33.33 here. offer() rounds the shares in the same way, which lets offers from both
    // be compared.
    for (RewardStructure& tier : featured.rewardStructure) {
        tier.value = inCents(tier.value);
        tier.tierNetAmount = inCents(tier.tierNetAmount);
        tier.tierFeeAmount = inCents(tier.tierFeeAmount);
        tier.tierTotalAmount = inCents(tier.tierTotalAmount);
    }
    return featured;
}

}  // namespace corvane
