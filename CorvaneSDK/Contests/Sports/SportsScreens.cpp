#include "CorvaneSDK/Contests/Sports/MatchupDetails.hpp"
#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

namespace corvane {

Screen Screen::contestDetails(const std::string& contestId) {
    return {"contestDetails" + contestId, MatchupDetails{.matchupId = contestId}};
}

Screen Screen::createContest(const std::shared_ptr<CACState>&) {
    return placeToCome("createContest", "Create sports matchup");
}

Screen Screen::createSportsMatchup() {
    return placeToCome("createSportsMatchup", "Create sports matchup");
}

}  // namespace corvane
