#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "app/BaseballGame.hpp"

namespace diamondel {

using platform::Date;

// One game, as the tournaments see it: when its player has scored what, by the main queue's clock.
struct Scorecard {
    std::string gameID;
    std::string userID = {};                 // empty while nobody is signed in
    std::optional<std::string> restOf = {};  // the game that went on as this one without its player
    std::map<std::string, std::vector<double>> scores = {};  // by the raw value of the statistic
    std::optional<double> endedAt = {};
    double backendsLead;  // by how much the backend's clock was before it
};

// Keeps each game's card until every tournament knows it, through sign-outs, outages and the end of the program.
//
// A score counts once the tournament has begun and its player's round there, too, until it ends, by the backend's clock.
class ScoreBook {
 public:
    ScoreBook();

    // Without a player it is kept for the one who signs in while the game goes on.
    void write(const BaseballGame& game, const std::string& userID);
    void close(const std::string& gameID);
    // Its player has gone, and the rest is another game, unless they are the next to come.
    void leave(const std::string& gameID, const std::string& restID);
    // Somebody has come. True when it is they who had left: then the rest has become part of their game.
    bool comeBack(const std::string& userID);

    // Whether this player may have scored before they joined a tournament that a list has just shown.
    bool mustAskFor(const std::string& userID, const corvane::TournamentsMatchup& tournament) const;
    void joined(const std::string& userID, const std::string& tournamentID, Date moment);
    // These are all that the player was in when somebody asked, by the main queue's clock. A round that isn't known yet
    // begins there. A game that is over and known to all of them is forgotten.
    void listed(const std::string& userID, const std::vector<corvane::TournamentsMatchup>& tournaments,
                double askedAt);

    bool hasCardsOf(const std::string& userID) const;
    struct Score {
        std::string gameID;
        std::int64_t value = 0;
    };
    // The best that one of the player's games is worth there.
    Score best(const std::string& userID, const corvane::TournamentsMatchup& tournament) const;

 private:
    std::int64_t worth(const Scorecard& card, const corvane::TournamentsMatchup& tournament) const;
    void learnBackendsTime();
    void save();

    std::vector<Scorecard> cards;
    std::map<std::string, Date> rounds;  // when they began, by player and tournament
    double devicesError;                 // of its clock, as the backend told it last
    double backendsLead;                 // by the device's clock until an answer tells it
};

}  // namespace diamondel
