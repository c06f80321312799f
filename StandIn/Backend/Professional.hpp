#pragma once

#include "StandIn/Backend/Player.hpp"

namespace standin {

// A game of two professional teams, or an event in which everybody stands for themselves. They are as invented as the rest
// of this world.
struct ProfessionalGame {
    std::string id = newId();
    std::string sport = "BASEBALL";
    std::string homeTeam, awayTeam;  // empty in an event
    std::string event = "";          // "Final"
    Date startsAt = Date::now() + 3 * 60 * 60;
    std::string status = "PENDING";  // later "IN_PROGRESS" and "COMPLETE"
    bool isRegular = false;          // when it has ended, the next one follows
};

// Somebody in one of their games. The next one has a row of its own, so what is over stays as it was.
struct Professional {
    std::string id = newId();
    std::string person = id;  // the first of their rows
    std::string firstName, lastName;
    std::string team;
    std::string gameId;
    std::map<std::string, Decimal> figures = {};  // "HITS", "RUNS", "ERRORS"
    std::map<std::string, Decimal> expected = {{"HITS", 1}, {"RUNS", 1}, {"ERRORS", 0}};
    std::map<std::string, int64_t> reports = {};  // the number of the newest one for each figure

    std::string shortName() const { return firstName.substr(0, 1) + ". " + lastName; }  // as cards print it
};

// Two professionals whom the backend would set against each other.
struct Recommendation {
    std::string id = newId();
    std::string ownerId, opponentId;
    std::string metric = "HITS";
};

}  // namespace standin
