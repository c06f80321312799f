#include "Programs/Simulation/ScoreKeeper.hpp"

#include <algorithm>
#include <iterator>
#include <utility>

#include "Platform/Async/MainQueue.hpp"

namespace simulation {

namespace {
constexpr double oneMoment = 0.3;  // what the engine needs to take a key

// What both have heard of counts once.
std::vector<double> unite(const std::vector<double>& some, const std::vector<double>& others) {
    std::vector<double> all;
    std::ranges::set_union(some, others, std::back_inserter(all));
    return all;
}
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
    if (!player.empty() && comeBack()) return;
    const bool belongsToNobody = !games.empty() && games.back().player.empty();
    if (!playing) {
        // The key that ends a game may reach the engine after its new player.
        if (belongsToNobody && now() - games.back().endedAt < oneMoment)
            games.push_back({.player = player, .possible = games.back().possible, .endedAt = now()});
        return;
    }
    if (belongsToNobody) {
        games.back().player = player;
    } else {
        if (player.empty()) left = games.size() - 1;
        open({.player = player, .possible = unsettled});
    }
}

// Whether the game that is played, if any, is the rest of theirs.
bool ScoreKeeper::comeBack() {
    const auto index = std::exchange(left, std::nullopt);
    if (!index || games[*index].player != player) return false;
    const Game& before = games[*index];
    Game& rest = games[*index + 1];
    rest.player = player;
    for (std::size_t stat = 0; stat < rest.sure.size(); ++stat) {
        rest.sure[stat] = unite(before.sure[stat], rest.sure[stat]);
        rest.possible[stat] = unite(before.possible[stat], rest.possible[stat]);
    }
    return &rest == &games.back();
}

ScoreKeeper::Range ScoreKeeper::scoreOf(const std::string& player, diamondel::Stat stat,
                                        double countsFrom) const {
    constexpr double aSecondOrTwo = 2;
    const auto countFrom = [=](const Moments& moments, double from) {
        return std::int64_t(
            std::ranges::count_if(moments[std::size_t(stat)], [=](double moment) { return moment >= from; }));
    };
    Range range;
    for (const Game& game : games) {
        if (game.player != player) continue;
        range.most = std::max(range.most, countFrom(game.possible, countsFrom - aSecondOrTwo));
        range.least = std::max(range.least, countFrom(game.sure, countsFrom + aSecondOrTwo));
    }
    return range;
}

}  // namespace simulation
