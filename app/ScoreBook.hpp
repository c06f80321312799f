#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "app/BaseballGame.hpp"

namespace diamondel {

// What one game is worth to the tournaments that its player has joined.
struct Scorecard {
    std::string gameID;
    std::string userID;
    std::map<std::string, std::int64_t> counts = {};  // by the raw value of the statistic
    std::optional<double> closedAt = {};              // on the main queue's clock; none while the game is played

    std::int64_t count(const std::string& statKey) const;
};

// Keeps each game's card until every tournament knows it, through sign-outs, outages and the end of the program.
class ScoreBook {
 public:
    ScoreBook();

    void write(const BaseballGame& game, const std::string& userID);
    void close(const std::string& gameID);

    bool hasCardsOf(const std::string& userID) const;
    bool hasCardsClosedAfter(double time, const std::string& userID) const;
    // The player's best for a statistic; none when that is 0.
    std::optional<Scorecard> best(const std::string& userID, const std::string& statKey) const;
    // Forgets the player's cards that had been closed by then and that nobody needs any more.
    void settle(const std::string& userID, double closedBefore,
                const std::function<bool(const Scorecard&)>& isOwed);

 private:
    void save() const;

    std::vector<Scorecard> cards;
};

}  // namespace diamondel
