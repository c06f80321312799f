#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "Platform/Async/Object.hpp"
#include "Programs/Simulation/Ledger.hpp"
#include "Programs/Simulation/Secrets.hpp"
#include "Programs/Simulation/Sight.hpp"
#include "Programs/Simulation/Story.hpp"
#include "StandIn/World.hpp"

namespace simulation {

// Knows who is at the phone, and sees to what holds for every feature: nothing is sent in the name of somebody who isn't
// there, no secret gets out, no money moves by itself, and nothing of a player stays at work when they have left.
class Umpire {
 public:
    Umpire(standin::World& world, Story& story) : ledger(world.backend, story), world(world), story(story) {}

    Ledger ledger;
    Secrets secrets;

    // --- What happens at the phone ---

    void programStarts();
    void programEnds();
    void playerIs(const std::optional<std::string>& id);
    standin::Player* player() const { return world.backend.findPlayer(present); }

    // Nobody else may ever read it on the screen.
    void keepPrivate(const std::string& id, const std::string& words) { privateWords[words] = id; }
    // Of players, one leaves and the next one comes: they could see what the former has left behind.
    bool hasNewcomer() const;
    void judgeScreen(std::string_view shown);

    // --- What leaves the program ---

    void judge(const HTTPRequest& request, const standin::Answer& answer);
    void judge(const standin::Call& call, const standin::Answer& answer);
    // Whatever else it hands out: log lines, files, what it tells of its player's ways.
    void judge(const std::string& where, std::string_view text);
    void judgeFields(const std::string& where, const JSON& content);
    // Requests, calls, pages in the browser: what a touch may lead to besides another picture.
    int timesHeardOf = 0;

    // --- What a screen owes to whoever stands before it, when nothing goes wrong ---

    // What is chosen already can't be chosen again, and what was refused is refused once more. And something else may
    // happen in the moment of a touch. So it is at fault only if it hardly ever answers anybody.
    void judgeAnswer(const std::string& touched, bool isAnswered);
    static std::set<std::string> silent(const Story::Facts& remembered);
    // They have waited longer than any request may take.
    void judgeLoading(Scene* scene);
    static bool isLoading(Scene* scene);
    // They have tried all that looks like one.
    void judgeWayOut(Scene* scene);

    // --- What it keeps; once a second ---

    void judgeProgram();
    std::size_t unrest() const;  // how much is at work in the program and between it and the backend

 private:
    void learnSecretsOf(const JSON& credentials);
    void learnSecretsOfCompanies();
    void learnSealsSent(const JSON& variables);
    void learnSecretsOfPlayers();
    void judgeNames(const standin::Call& call);
    void judgeBelongings();
    bool isPresent(const std::string& id) const;

    standin::World& world;
    Story& story;
    std::string present;                   // the player's id, empty while nobody is signed in
    std::map<std::string, double> leftAt;  // by player
    double changedAt = -1000;
    std::map<std::string, std::string> privateWords;  // and whose they are

    // What the program has made for a player has to go with them.
    struct LeftBehind {
        std::string name;
        std::weak_ptr<Object> thing;
        double since;
    };
    std::size_t tasksOfOthers = 0;                            // of programs that were killed
    std::map<std::string, std::weak_ptr<Object>> belongings;  // of the one who is signed in
    std::vector<LeftBehind> leftBehind;
};

}  // namespace simulation
