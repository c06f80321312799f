/*
 * Defines the Screen factories that lead to a sports contest's details or to its creation.
 */
#include "CorvaneSDK/Contests/Sports/Create/SportsCACStack.hpp"
#include "CorvaneSDK/Contests/Sports/MatchupDetails.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"

namespace corvane {

Screen Screen::contestDetails(const std::string& contestId) {
    // The id is part of the name, so the screens of two contests have different names.
    return {"contestDetails" + contestId, MatchupDetails{.matchupId = contestId}};
}

Screen Screen::createContest(const std::shared_ptr<CACState>& state) {
    return {"createContest", SportsCACStack{.cacState = state}};
}

Screen Screen::createSportsMatchup() {
    return createContest(make<CACState>());
}

}  // namespace corvane
