#include "StandIn/Backend/League.hpp"

#include <algorithm>

#include "Platform/Async/Random.hpp"

namespace standin {

namespace {

const Professional& backedBy(const Matchup::Group& side, const Backend& backend) {
    return *std::ranges::find(backend.professionals, side.professionalId, &Professional::id);
}
const std::string& gameStatus(const Professional& player, const Backend& backend) {
    return std::ranges::find(backend.professionalGames, player.gameId, &ProfessionalGame::id)->status;
}

void decide(Matchup& matchup, Backend& backend) {
    const auto &first = matchup.groups[0], &second = matchup.groups[1];
    const Professional &own = backedBy(first, backend), &other = backedBy(second, backend);
    const std::string &ownGame = gameStatus(own, backend), &otherGame = gameStatus(other, backend);
    const bool hasBegun = ownGame != "PENDING" || otherGame != "PENDING";
    const bool isOver = ownGame == "COMPLETE" && otherGame == "COMPLETE";

    if (matchup.status == "CONFIRMED" && hasBegun) matchup.status = "LOCKED";
    if (!isOver) return;
    if (matchup.status == "OPEN") backend.cancel(matchup, "CANCELED_NOT_ACCEPTED");
    if (matchup.status == "LOCKED")
        backend.end(matchup, own.hits == other.hits ? "" : own.hits > other.hits ? first.id : second.id);
}

}  // namespace

void playProfessionalGames(Backend& backend) {
    constexpr int movesInGame = 200;
    for (auto& game : backend.professionalGames) {
        if (game.status == "PENDING" && backend.now() >= game.startsAt) game.status = "IN_PROGRESS";
        if (game.status != "IN_PROGRESS") continue;
        if (backend.now() >= game.startsAt + lengthOfProfessionalGame) {
            game.status = "COMPLETE";
            continue;
        }
        for (auto& player : backend.professionals)
            if (player.gameId == game.id &&
                int64_t(randomSource().below(movesInGame)) < player.expected.toInteger())
                player.hits += 1;
    }
    for (auto& matchup : backend.matchups)
        if (matchup.isOnProfessionals()) decide(matchup, backend);
}

}  // namespace standin
