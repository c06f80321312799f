#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

namespace corvane {

Screen Screen::gypContestDetails(const std::string& contestId) {
    return placeToCome("gypContestDetails" + contestId, "Matchup details");
}

Screen Screen::gypAcceptMatchup(const GamesMatchup&) {
    return placeToCome("gypAcceptMatchup", "Accept matchup");
}

Screen Screen::matchupDetails(const std::string&) {
    return placeToCome("matchupDetails", "Matchup details");
}

}  // namespace corvane
