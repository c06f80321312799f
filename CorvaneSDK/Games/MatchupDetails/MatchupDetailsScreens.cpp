#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"
#include "CorvaneSDK/Core/Models/GamesMatchup.hpp"
#include "CorvaneSDK/Games/MatchupDetails/GYPMatchupDetails.hpp"

namespace corvane {

Screen Screen::gypContestDetails(const std::string& contestId) {
    return {"gypContestDetails" + contestId, GYPMatchupDetails{.matchupId = contestId}};
}

// The details show whoever can join how to.
Screen Screen::gypAcceptMatchup(const GamesMatchup& matchup) {
    return gypContestDetails(matchup.id);
}

Screen Screen::matchupDetails(const std::string&) {
    return placeToCome("matchupDetails", "Matchup details");
}

}  // namespace corvane
