/*
 * Builds the screens that open a matchup: directly as a recreational game, or through a view that
 * first looks up its type.
 */
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "CorvaneSDK/Games/MatchupDetails/GYPMatchupDetails.hpp"
#include "CorvaneSDK/Games/MatchupDetails/MatchupDetailsNavigationView.hpp"

namespace corvane {

// The id is part of the first string, so matchups 7 and 8 give different ones.
Screen Screen::gypContestDetails(const std::string& contestId) {
    return {"gypContestDetails" + contestId, GYPMatchupDetails{.matchupId = contestId}};
}

// The details show whoever can join how to.
Screen Screen::gypAcceptMatchup(const GamesMatchup& matchup) {
    return gypContestDetails(matchup.id);
}

Screen Screen::matchupDetails(const std::string& matchupId) {
    return {"matchupDetails" + matchupId, MatchupDetailsNavigationView{.matchupId = matchupId}};
}

}  // namespace corvane
