#pragma once

#include <array>
#include <limits>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Programs/Simulation/Trace.hpp"
#include "StandIn/World.hpp"
#include "app/BaseballGame.hpp"

namespace simulation {

using diamondel::Stat;

// Keeps its own count of the evening and compares it with what the program tells the backend and shows its players.
class Umpire {
 public:
    Umpire(standin::World& world, Trace& trace) : world(world), trace(trace) {}

    // --- What happens at the phone ---

    void gameStarted() { open({.player = player}); }
    void gameEnded() { close(); }
    void happened(Stat stat);
    void playerIs(const std::optional<std::string>& id);

    // The player wants this once: "join" with a tournament's id, or "create" with the stake.
    void asked(const std::string& what) { wishes[player + " " + what]++; }

    // --- What must hold ---

    void judge(const standin::Call& call, const standin::Answer& answer);
    void judgeScreens();
    void judgeStoredFiles(const std::vector<std::string>& contents);
    // When nothing has stood in the way for a while.
    void judgeScores(const standin::Player& player);
    void judgeMoney();

 private:
    using Counts = std::array<std::int64_t, 3>;  // by statistic

    // A game counts for one player. What happens in the same moment as a sign-in may belong to either side of it.
    struct Game {
        std::string player;  // empty until there is one
        Counts sure = {};
        Counts possible = {};
        double endedAt = std::numeric_limits<double>::infinity();
    };

    void open(Game game);
    void close();
    void judgeMoneyRequest(const std::string& what, const standin::Answer& answer);
    void judgeScore(const standin::Call& call);

    standin::World& world;
    Trace& trace;

    std::vector<Game> games;
    bool playing = false;
    Counts unsettled = {};

    std::string player;                    // empty while nobody is signed in
    std::map<std::string, double> leftAt;  // by player

    std::map<std::string, int> wishes, requests;      // by player and what they want
    std::map<std::string, double> joinedAt;           // by tournament and player
    std::map<std::string, std::string> playerOfGame;  // by the id that the app gave the game
    std::map<std::string, std::int64_t> shown;        // the last score, by tournament and player
};

}  // namespace simulation
