#pragma once

#include <variant>

#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"
#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"

namespace corvane {

// What lists of contests hold: a game among friends or any other matchup.
class MatchupType {
 public:
    MatchupType(GamesMatchup matchup) : content(std::move(matchup)) {}
    MatchupType(CorvaneMatchup matchup) : content(std::move(matchup)) {}
    explicit MatchupType(const GraphSchema::MatchupFragment& matchup)
        : content(CorvaneMatchup::from(matchup)) {}

    // Null when it is of the other kind.
    const GamesMatchup* games() const { return std::get_if<GamesMatchup>(&content); }
    const CorvaneMatchup* matchup() const { return std::get_if<CorvaneMatchup>(&content); }

    const std::string& id() const { return games() ? games()->id : matchup()->id; }
    const std::string& identity() const { return id(); }
    bool isRecreationalGame() const;
    Decimal wagerAmount() const;  // of the creator's team

    static std::vector<CorvaneMatchup> corvaneMatchups(const std::vector<MatchupType>& matchups);
    static std::vector<GamesMatchup> gamesMatchups(const std::vector<MatchupType>& matchups);

    bool operator==(const MatchupType&) const = default;

 private:
    std::variant<GamesMatchup, CorvaneMatchup> content;
};

}  // namespace corvane
