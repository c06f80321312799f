#pragma once

#include <memory>

#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"
#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"

namespace corvane {

// What lists of contests hold: a game among friends or any other matchup. Copies share it.
class MatchupType {
 public:
    MatchupType(GamesMatchup matchup) : game(std::make_shared<GamesMatchup>(std::move(matchup))) {}
    MatchupType(CorvaneMatchup matchup) : other(std::make_shared<CorvaneMatchup>(std::move(matchup))) {}
    explicit MatchupType(const GraphSchema::MatchupFragment& matchup)
        : MatchupType(CorvaneMatchup::from(matchup)) {}

    // Null when it is of the other kind.
    std::shared_ptr<const GamesMatchup> games() const { return game; }
    std::shared_ptr<const CorvaneMatchup> matchup() const { return other; }

    std::string id() const { return game ? game->id : other->id; }
    std::string identity() const { return id(); }
    bool isRecreationalGame() const;
    Decimal wagerAmount() const;  // of the creator's team

    static std::vector<CorvaneMatchup> corvaneMatchups(const std::vector<MatchupType>& matchups);
    static std::vector<GamesMatchup> gamesMatchups(const std::vector<MatchupType>& matchups);

    bool operator==(const MatchupType& another) const;

 private:
    std::shared_ptr<const GamesMatchup> game;
    std::shared_ptr<const CorvaneMatchup> other;
};

}  // namespace corvane
