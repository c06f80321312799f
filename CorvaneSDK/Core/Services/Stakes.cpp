#include "CorvaneSDK/Core/Services/Stakes.hpp"

namespace corvane {

// --- Tournaments ---

MoneyTerms JoinTournament::terms() const {
    const bool isFree = buyIn == Decimal(0);
    return {.context = isFree ? LocationCheckContext::freeToPlay : LocationCheckContext::gamesYouPlay,
            .costs = buyIn.value_or(0)};
}

Async<> JoinTournament::send(MoneySender sender) const {
    const auto joined = co_await sender.api->mutation(
        MatchupJoinPoolTournament{.matchupId = id, .geoPacket = sender.geoPacket, .place = sender.place});
    if (!joined) throw APIError("Could not join tournament. Please try again.");
}

// --- Games among friends ---

MoneyTerms CreateGame::terms() const {
    return {.context = LocationCheckContext::gamesYouPlay, .costs = atStake.cashReward.value_or(0)};
}

Async<std::string> CreateGame::send(MoneySender sender) const {
    const std::string id = co_await sender.api->mutation(CreateRecreationalGame{
        .gameId = gameId,
        .atStake = atStake,
        .playStyle = playStyle,
        .place = sender.place,
        .geoPacket = sender.geoPacket,
        .teamsCount = teamsCount,
    });
    if (id.empty()) throw APIError("Could not create matchup. Please try again.");
    co_return id;
}

MoneyTerms AcceptGame::terms() const {
    const auto& game = matchup.recreationGameExtension;
    return {.context = LocationCheckContext::gamesYouPlay, .costs = game ? game->buyInAmount : 0};
}

Async<> AcceptGame::send(MoneySender sender) const {
    const auto reward = matchup.creatorTenantReward();
    const bool isAccepted = co_await sender.api->mutation(AcceptRecreationMatchup{
        .matchupId = matchup.id,
        .groupId = groupId,
        .place = sender.place,
        .geoPacket = sender.geoPacket,
        .tenantReward = reward ? std::optional(*reward) : std::nullopt,
    });
    if (!isAccepted) throw APIError("Could not accept matchup. Please try again.");
}

}  // namespace corvane
