#pragma once

#include <string>

#include "CorvaneSDK/Core/Models/CorvaneMatchup.hpp"

namespace corvane {

// What decides a matchup on two professional players, in one sentence: "You win if M. Reyes has more hits than T. Okafor."
// Empty for terms that no sentence can tell.
struct TheStatement {
    CorvaneUser perspective;
    Player player1;
    Metric player1Metric;
    Player player2;
    Metric player2Metric;
    Decimal spread = {};  // is added to what the first one reaches
    SportsInterval interval = {.interval = 1};
    bool forceThirdPerspective = false;  // "Ann wins", also to Ann
    bool includePronoun = true;          // else it only says "If"

    std::string create() const;

    // "You win if the Otters win by more than 3 points."
    static std::string teamStatement(const Team& team1, const Team& team2, const Decimal& spread,
                                     bool includePronoun, const std::string& winner = "You win");

 private:
    bool isAboutDarts() const;
    std::string opening() const;
    std::string ending() const;
    std::string more() const;
    std::string inTheSameEvent() const;
    std::string fewer() const;
    std::string atDarts() const;
};

// The same for a whole matchup, also one that friends play themselves.
std::string statement(const CorvaneMatchup& matchup, bool forceThirdPerspective = false,
                      bool includePronoun = true);

}  // namespace corvane
