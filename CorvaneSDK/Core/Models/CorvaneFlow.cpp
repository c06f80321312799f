/*
 * Offers a list of ready-made flows and a readable name for each kind.
 */
#include "CorvaneSDK/Core/Models/CorvaneFlow.hpp"

namespace corvane {

// A new kind doesn't appear here by itself. The list holds ten of the thirteen:
// sportsContestDetails, gamesMatchupDetails and matchupDetails are left out.
std::vector<CorvaneFlow> CorvaneFlow::allCases() {
    return {
        {onboarding},          {addFunds},
        {withdrawFunds},       {.kind = createGamesMatchup, .gameId = "", .location = ""},
        {createSportsMatchup}, {profile},
        {publicFeed},          {myMatchups},
        {verifyIdentity},      {tournamentDetails},
    };
}

std::string CorvaneFlow::displayName() const {
    switch (kind) {
        case onboarding:
            return "Onboarding";
        case verifyIdentity:
            return "Verify Identity";
        case addFunds:
            return "Add Funds";
        case withdrawFunds:
            return "Withdraw Funds";
        case createGamesMatchup:
            return "Create Games Matchup";
        case createSportsMatchup:
            return "Create Sports Matchup";
        case profile:
            return "Profile";
        case publicFeed:
            return "Public Feed";
        case sportsContestDetails:
            return "SYW Matchup Details";
        case gamesMatchupDetails:
            return "GYP Matchup Details";
        case myMatchups:
            return "My Matchups";
        case matchupDetails:
            return "Matchup Details";
        case tournamentDetails:
            return "Tournament Details";
    }
    // Each enumerator has returned by now. This serves a kind cast from a number outside the enum,
    // for which the function must still return something.
    return "";
}

}  // namespace corvane
