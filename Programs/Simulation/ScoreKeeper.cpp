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
    constexpr int mostAtOnce = 4;
    if (playing)
        for (auto& moments : games.back().possible) moments.insert(moments.end(), mostAtOnce, now());
    close();
}

void ScoreKeeper::happened(diamondel::Stat stat) {
    if (!playing) return;
    const auto which = std::size_t(stat);
    const std::size_t game = games.size();
    const double moment = now();
    games.back().possible[which].push_back(moment);
    unsettled[which].push_back(moment);
    platform::mainQueue().after(oneMoment, [=, this] {
        std::erase(unsettled[which], moment);
        if (games.size() == game) games.back().sure[which].push_back(moment);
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

ScoreKeeper::Range ScoreKeeper::scoreOf(const std::string& player, diamondel::Stat stat, double surelyFrom,
                                        double possiblyFrom) const {
    const auto countFrom = [=](const Moments& moments, double from) {
        return std::int64_t(
            std::ranges::count_if(moments[std::size_t(stat)], [=](double moment) { return moment >= from; }));
    };
    Range range;
    for (const Game& game : games) {
        if (game.player != player) continue;
        range.most = std::max(range.most, countFrom(game.possible, possiblyFrom - oneMoment));
        range.least = std::max(range.least, countFrom(game.sure, surelyFrom + oneMoment));
    }
    return range;
}

}  // namespace simulation
