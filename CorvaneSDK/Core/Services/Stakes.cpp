/*
 * Describes what a player can stake something on: joining a tournament, creating a matchup or
 * accepting one. For these, terms() gives the location context and the costs, trace() says how the
 * result can be recognised later, and send() makes the request with the sender's place and
 * geoPacket, throwing when the backend gives no success. Joining and accepting also compare the
 * player's copy with the latest state in isStillNeeded(), which throws ChangedMeanwhile when the
 * conditions differ.
 */
#include "CorvaneSDK/Core/Services/Stakes.hpp"

#include <algorithm>
#include <tuple>

#include "CorvaneSDK/APICore/GraphQLAPI/SportsRequests.hpp"
#include "CorvaneSDK/APICore/GraphQLAPI/TournamentRequests.hpp"
#include "CorvaneSDK/Core/Models/ChangedMeanwhile.hpp"
#include "CorvaneSDK/Core/Models/Values/Collections.hpp"

namespace corvane {

// --- Tournaments ---

MoneyTerms JoinTournament::terms() const {
    // An unknown buy-in isn't taken for free: an empty optional doesn't equal 0, so the context is
    // gamesYouPlay although the costs come to 0.
    const bool isFree = buyIn == Decimal(0);
    return {.context = isFree ? LocationCheckContext::freeToPlay : LocationCheckContext::gamesYouPlay,
            .costs = buyIn.value_or(0)};
}

// Entering round 2 is recognised by the looks of round 2, so that the player's first entry in the
// same tournament isn't mistaken for it.
MoneyTrace JoinTournament::trace() const {
    return {.place = MoneyTrace::Place::matchup,
            .looks = looksOfRound(round),
            .matchupId = id,
            .wish = round == 1 ? "place in the tournament" : "next round in the tournament",
            .done = "been booked"};
}

Async<bool> JoinTournament::isStillNeeded(MoneySender sender) const {
    // Without an offer there is nothing to compare with, and the join goes ahead without asking
    // the backend first.
    if (!offer) co_return true;
    const std::string player = CorvaneUser::current().id;
    const auto latest = co_await fetchMatchup(sender.api, id, player);
    if (!latest || !latest->tournamentDetails) co_return true;
    // Comes before the terms are compared: who has entered two rounds and asks for round 2 gets
    // false, even if the price has changed since, because nothing is left to pay.
    if (roundsOf(player, *latest) >= round) co_return false;
    const auto now = latest->tournamentDetails->offer();
    // Any difference in the offer throws; the buy-in only chooses the words. From 5 to 10 it is
    // the price that has changed, while an equal buy-in with another difference speaks of the
    // terms.
    if (now != *offer) throw ChangedMeanwhile(now.buyIn == offer->buyIn ? "The terms have" : "The price has");
    co_return true;
}

Async<> JoinTournament::send(MoneySender sender) const {
    const auto joined = co_await sender.api->mutation(
        MatchupJoinPoolTournament{.matchupId = id, .geoPacket = sender.geoPacket, .place = sender.place});
    if (!joined) throw APIError("Could not join tournament. Please try again.");
}

// --- Creating ---

static MoneyTrace creation(const std::string& looks) {
    // The new matchup's id is known only from the answer, so after a lost one it has to be found
    // among the player's own matchups by its looks.
    return {.place = MoneyTrace::Place::ownMatchups,
            .looks = looks,
            .wish = "new matchup",
            .done = "been created",
            .kind = "creation"};
}

// Lets pass what a matchup can be found by.
static std::string created(std::string id) {
    if (id.empty()) throw APIError("Could not create matchup. Please try again.");
    return id;
}

MoneyTerms CreateGame::terms() const {
    return {.context = LocationCheckContext::gamesYouPlay, .costs = atStake.cashReward.value_or(0)};
}

MoneyTrace CreateGame::trace() const {
    using enum CorvaneMatchupSubtype;
    // Any play style but freeForAll is looked for as groupVsGroup.
    return creation(
        looksOfGame(gameId, playStyle == PlayStyle::freeForAll ? freeForAll : groupVsGroup, atStake));
}

Async<std::string> CreateGame::send(MoneySender sender) const {
    co_return created(co_await sender.api->mutation(CreateRecreationalGame{
        .gameId = gameId,
        .atStake = atStake,
        .playStyle = playStyle,
        .place = sender.place,
        .geoPacket = sender.geoPacket,
        .teamsCount = teamsCount,
    }));
}

MoneyTrace CreatePlayerVsPlayer::trace() const {
    // The spread is the owner's, and the opponent's side carries its opposite: 3.5 for the owner
    // is described as -3.5 on the other side.
    return creation(looksOfSports(looksOfSide(sides.ownerPlayer.id, sides.metric.id, spread),
                                  looksOfSide(sides.opponentPlayer.id, sides.metric.id, -spread),
                                  reward.rewardId));
}

Async<std::string> CreatePlayerVsPlayer::send(MoneySender sender) const {
    co_return created(co_await sender.api->mutation(SYWCreatePlayerVsPlayerMatchupMutation{
        .sides = sides,
        .ownerSpread = spread,
        .reward = reward,
        .place = sender.place,
        .geoPacket = sender.geoPacket,
    }));
}

MoneyTrace CreateTeamVsTeam::trace() const {
    return creation(looksOfSports(looksOfSide(sides.ownerTeam.id, metricId, spread),
                                  looksOfSide(sides.opponentTeam.id, metricId, -spread), reward.rewardId));
}

Async<std::string> CreateTeamVsTeam::send(MoneySender sender) const {
    co_return created(co_await sender.api->mutation(SYWCreateTeamVsTeamMatchupMutation{
        .sides = sides,
        .metricId = metricId,
        .ownerSpread = spread,
        .reward = reward,
        .place = sender.place,
        .geoPacket = sender.geoPacket,
    }));
}

// --- Matchups that others have created ---

MoneyTerms AcceptGame::terms() const {
    if (const auto& game = matchup.recreationGameExtension)
        return {.context = LocationCheckContext::gamesYouPlay, .costs = game->buyInAmount};
    // Whoever takes the other side puts up as much as the creator.
    const auto side = matchup.group(matchup.creatorId);
    const auto creator = side ? side->participant(matchup.creatorId) : Found<CorvaneMatchupParticipant>();
    // A creator who is found in no group, or who has no wager, makes the costs 0 instead of
    // failing.
    return {.context = LocationCheckContext::freeToPlay, .costs = creator ? creator->wager.value_or(0) : 0};
}

MoneyTrace AcceptGame::trace() const {
    return {.place = MoneyTrace::Place::matchup,
            .looks = looksOfRound(1),
            .matchupId = matchup.id,
            .wish = "place in the matchup",
            .done = "been booked"};
}

// What decides for a side: whom it backs, by which figure, what is added to that, and whether they play already.
static std::tuple<std::string, std::string, Decimal, bool> conditionsOf(const CorvaneMatchupGroup& side) {
    if (const auto& backed = side.professionalPlayerDetails) {
        // A player without a schedule counts as not playing yet.
        const auto& game = backed->player.schedule;
        return {backed->player.id, backed->metric.id, backed->spread, game && game->isInProgress()};
    }
    if (const auto& backed = side.professionalTeamDetails)
        return {backed->team.id, backed->metric.id, backed->spread, backed->schedule.isInProgress()};
    // Two sides that back neither a player nor a team both get these default values and so compare
    // as equal.
    return {};
}

static std::string prizeOf(const CorvaneMatchup& matchup) {
    const auto reward = matchup.creatorTenantReward();
    return reward ? reward->rewardId : "";
}

bool AcceptGame::isStillOffered(const CorvaneMatchup& now) const {
    const auto hasChanged = [&](const CorvaneMatchupGroup& side) {
        const auto* same =
            pointerToFirst(now.participantGroups, [&](const auto& other) { return other.id == side.id; });
        // Sides are matched by id. One that is missing from the latest state counts as unchanged,
        // and one that is new there isn't looked at.
        return same && conditionsOf(*same) != conditionsOf(side);
    };
    // The latest costs come from the same terms() on a temporary AcceptGame, so both sums follow
    // one rule; groupId can stay empty because terms() doesn't read it. A creator's wager that
    // went from 10 to 20 makes this false.
    return AcceptGame{.matchup = now, .groupId = {}}.terms().costs == terms().costs &&
           prizeOf(now) == prizeOf(matchup) && std::ranges::none_of(matchup.participantGroups, hasChanged);
}

Async<bool> AcceptGame::isStillNeeded(MoneySender sender) const {
    const auto latest = co_await fetchMatchup(sender.api, matchup.id, CorvaneUser::current().id);
    // The answer here is true or an exception, not false. A matchup that can't be found is no
    // reason to stop, and the request itself then decides.
    if (latest && !isStillOffered(*latest)) throw ChangedMeanwhile("The terms have");
    co_return true;
}

// All kinds are accepted alike, each by a request of its own.
template <class Request>
static Async<bool> acceptance(const MoneySender& sender, const CorvaneMatchup& matchup,
                              decltype(Request::groupId) groupId) {
    // Taken from the matchup the player accepted, not from the latest state; a matchup without a
    // reward sends none.
    const auto reward = matchup.creatorTenantReward();
    return sender.api->mutation(Request{.matchupId = matchup.id,
                                        .groupId = std::move(groupId),
                                        .place = sender.place,
                                        .geoPacket = sender.geoPacket,
                                        .tenantReward = reward ? std::optional(*reward) : std::nullopt});
}

Async<> AcceptGame::send(MoneySender sender) const {
    using enum CorvaneMatchupType;
    // The two sports requests get plain text, in which a missing group is empty.
    // AcceptRecreationMatchup gets the optional itself, and it also serves every type that isn't
    // one of the two sports types.
    const std::string side = groupId.value_or("");
    const bool isAccepted = matchup.type == professionalSportsPlayerStat
                                ? co_await acceptance<AcceptPVPMatchupMutation>(sender, matchup, side)
                            : matchup.type == professionalSportsTeamStat
                                ? co_await acceptance<AcceptTVTMatchupMutation>(sender, matchup, side)
                                : co_await acceptance<AcceptRecreationMatchup>(sender, matchup, groupId);
    if (!isAccepted) throw APIError("Could not accept matchup. Please try again.");
}

}  // namespace corvane
