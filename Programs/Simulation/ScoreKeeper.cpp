#include "Programs/Simulation/ScoreKeeper.hpp"

#include <algorithm>

#include "Platform/Async/MainQueue.hpp"

namespace simulation {

namespace {
constexpr double oneMoment = 0.3;  // what the engine needs to take a key
}  // namespace

void ScoreKeeper::open(Game game) {
    close();
    games.push_back(std::move(game));
    playing = true;
}

void ScoreKeeper::close() {
    if (std::exchange(playing, false)) games.back().endedAt = now();
}

// The app hears of each thing just before the board shows it. A single hit may bring four runs.
void ScoreKeeper::programEnded() {
    constexpr std::int64_t mostAtOnce = 4;
    if (playing)
        for (std::int64_t& count : games.back().possible) count += mostAtOnce;
    close();
}

void ScoreKeeper::happened(diamondel::Stat stat) {
    if (!playing) return;
    const auto which = std::size_t(stat);
    const std::size_t game = games.size();
    games.back().possible[which]++;
    unsettled[which]++;
    platform::mainQueue().after(oneMoment, [=, this] {
        unsettled[which]--;
        if (games.size() == game) games.back().sure[which]++;
    });
}

void ScoreKeeper::playerIs(const std::string& id) {
    if (id == player) return;
    player = id;
    const bool belongsToNobody = !games.empty() && games.back().player.empty();
    if (!playing) {
        // The key that ends a game may reach the engine after its new player.
        if (belongsToNobody && now() - games.back().endedAt < oneMoment)
            games.push_back({.player = player, .possible = games.back().possible, .endedAt = now()});
        return;
    }
    if (belongsToNobody)
        games.back().player = player;
    else
        open({.player = player, .possible = unsettled});
}

ScoreKeeper::Range ScoreKeeper::scoreOf(const std::string& player, diamondel::Stat stat,
                                        double countsFrom) const {
    Range range;
    for (const Game& game : games) {
        if (game.player != player) continue;
        range.most = std::max(range.most, game.possible[std::size_t(stat)]);
        if (countsFrom < game.endedAt) range.least = std::max(range.least, game.sure[std::size_t(stat)]);
    }
    return range;
}

}  // namespace simulation
