#pragma once

#include <array>
#include <cstdint>
#include <limits>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Programs/Simulation/Story.hpp"
#include "StandIn/Backend/Backend.hpp"
#include "app/BaseballGame.hpp"

namespace simulation {

// Keeps its own count of all games, and says which scores a player may have in a tournament.
class ScoreKeeper {
 public:
    void gameStarted() { open({.player = player}); }
    void gameEnded() { close(); }
    void programEnded();
    void happened(diamondel::Stat stat);
    void playerIs(const std::string& id);  // empty while nobody is signed in

    struct Range {
        std::int64_t least = 0, most = 0;
    };
    // What counts in a tournament came after its start, and after its player was in. The program knows the backend's time
    // to the second.
    Range scoreOf(const std::string& player, diamondel::Stat stat, double countsFrom) const;

 private:
    using Moments = std::array<std::vector<double>, 3>;  // by statistic

    // A game counts for one player, and the rest of it too if they leave and are the next to come. What happens in the same
    // moment as a sign-in may belong to either side of it.
    struct Game {
        std::string player;  // empty until there is one
        Moments sure = {};
        Moments possible = {};
        double endedAt = std::numeric_limits<double>::infinity();
    };

    void open(Game game);
    void close();
    bool comeBack();

    std::string player;
    std::vector<Game> games;
    std::optional<std::size_t> left;  // the game whose player has gone; the rest of it stands behind it
    bool playing = false;
    Moments unsettled = {};
};

}  // namespace simulation
