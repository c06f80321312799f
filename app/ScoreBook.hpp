#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Models/TournamentsMatchup.hpp"
#include "app/BaseballGame.hpp"

namespace diamondel {

// What one game is worth to the tournaments that its player has joined.
struct Scorecard {
    std::string gameID;
    std::string userID;
    std::map<std::string, std::int64_t> counts = {};  // by the raw value of the statistic
    std::optional<double> closedAt = {};  // on the main queue's clock; none while the game is played
    // The tournaments that are still to hear of a game that is over. None until they have been looked up since.
    std::optional<std::vector<std::string>> owedTo = {};

    std::int64_t count(const std::string& statKey) const;
    bool countsFor(const corvane::TournamentsMatchup& tournament) const;
};

// Keeps each game's card until every tournament knows it, through sign-outs, outages and the end of the program. A game
// that is over counts for the tournaments that its player had joined by then, never for later ones.
class ScoreBook {
 public:
    ScoreBook();

    void write(const BaseballGame& game, const std::string& userID);
    void close(const std::string& gameID);

    bool hasCardsOf(const std::string& userID) const;
    bool hasCardsClosedAfter(double time, const std::string& userID) const;
    // The player's best that counts for the tournament; none when that is 0.
    std::optional<Scorecard> best(const std::string& userID,
                                  const corvane::TournamentsMatchup& tournament) const;
    // A tournament has answered. What it made of the game stays: before its start that was a warm-up.
    void heard(const std::string& gameID, const std::string& tournamentID);
    // Forgets the player's cards that had been closed by then and that none of their tournaments needs any more.
    void settle(const std::string& userID, double closedBefore,
                const std::vector<corvane::TournamentsMatchup>& tournaments);

 private:
    void forgetWhatNobodyNeeds();
    void save() const;

    std::vector<Scorecard> cards;
};

}  // namespace diamondel
