#pragma once

#include <array>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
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

    void programStarts();
    void gameStarted() { open({.player = player}); }
    void gameEnded() { close(); }
    void happened(Stat stat);
    void playerIs(const std::optional<std::string>& id);
    void programEnded(const std::vector<std::string>& storedFiles);

    // The player wants this once: "join" with a tournament's id, or "create" with the stake.
    void asked(const std::string& what) { wishes[player + " " + what]++; }
    // They leave it to the app which free tournament it is.
    void askedForAnyTournament() { openWishes++; }

    // --- What must hold ---

    void judge(const standin::Call& call, const standin::Answer& answer);
    void judgeLogLine(const std::string& message);
    void judgeProgram();  // once a second
    // When nothing has stood in the way for a while.
    void judgeScores(const standin::Player& player);
    void judgeMoney();

    std::size_t unrest() const;  // how much is at work in the program and between it and the backend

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
    void judgeScreens();
    void judgeBelongings();
    void judgeMoneyRequest(const std::string& userId, const std::string& what, const standin::Answer& answer);
    void judgeScore(const standin::Call& call);
    bool isLeaderboardOf(const standin::Tournament& tournament,
                         const corvane::TournamentsMatchup& shown) const;

    standin::World& world;
    Trace& trace;

    std::vector<Game> games;
    bool playing = false;
    Counts unsettled = {};

    std::string player;                    // empty while nobody is signed in
    std::map<std::string, double> leftAt;  // by player

    std::map<std::string, int> wishes, requests;  // by player and what they want
    int openWishes = 0;
    std::map<std::string, double> joinedAt;           // by player and tournament
    std::map<std::string, std::string> playerOfGame;  // by the id that the app gave the game
    std::map<std::string, std::int64_t> shown;        // the last score, by tournament and player

    // What the program has made for a player has to go with them.
    struct LeftBehind {
        std::string name;
        std::weak_ptr<platform::Object> thing;
        double since;
    };
    std::size_t tasksOfOthers = 0;                                      // of programs that were killed
    std::map<std::string, std::weak_ptr<platform::Object>> belongings;  // of the one who is signed in
    std::vector<LeftBehind> leftBehind;
};

}  // namespace simulation
