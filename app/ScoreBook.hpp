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

// One game, as the tournaments see it: when its player has scored what, and since when that counts.
struct Scorecard {
    std::string gameID;
    std::string userID = {};                 // empty while nobody is signed in
    std::optional<std::string> restOf = {};  // the game that went on as this one without its player
    std::map<std::string, std::vector<Date>> scores = {};  // by the raw value of the statistic
    std::map<std::string, Date> countsFrom = {};           // by tournament; all of it where nothing stands
    std::optional<Date> listedAt = {};  // when the player's tournaments were asked for last
    std::optional<Date> endedAt = {};
    // How far the backend's clock was before the book's, while the program of this game ran.
    std::optional<double> backendsLead = {};
};

// Keeps each game's card until every tournament knows it, through sign-outs, outages and the end of the program.
//
// A score counts in a tournament that has begun and that its player has joined by then. All moments are the book's own
// time, which nobody can set: it passes while a program runs, and the next one goes on from there.
class ScoreBook {
 public:
    ScoreBook();

    // Without a player it is kept for the one who signs in while the game goes on.
    void write(const BaseballGame& game, const std::string& userID, std::optional<Date> backendsTime);
    void close(const std::string& gameID);
    // Its player has gone, and the rest is another game, unless they are the next to come.
    void leave(const std::string& gameID, const std::string& restID);
    // Somebody has come. True when it is they who had left: then the rest has become part of their game.
    bool comeBack(const std::string& userID);

    Date now() const;
    // Nothing counts there that this player had scored by then.
    void countFrom(Date moment, const std::string& userID, const std::string& tournamentID);
    // These are all that the player had joined when somebody asked. What isn't among them was joined later, if at all, and
    // nothing that was scored by then counts there. A game that is over and known to all of them is forgotten.
    void listed(const std::string& userID, const std::vector<corvane::TournamentsMatchup>& tournaments,
                Date askedAt, Date backendsTime);

    bool hasCardsOf(const std::string& userID) const;
    struct Score {
        std::string gameID;
        std::int64_t value = 0;
    };
    // The best that one of the player's games is worth there.
    Score best(const std::string& userID, const corvane::TournamentsMatchup& tournament) const;

 private:
    std::int64_t worth(const Scorecard& card, const corvane::TournamentsMatchup& tournament) const;
    void learnBackendsTime(Date time);
    void read();
    void dropUnclaimed();
    void save() const;

    std::vector<Scorecard> cards;
    const Date begunAt;   // when the main queue's clock began
    const Date openedAt;  // by this program; the games of earlier ones were over by then
    double devicesError;  // of its clock, as the backend told it last
    double backendsLead;  // by the device's clock until an answer tells it
};

}  // namespace diamondel
