/*
 * Builds the two screens for a player's contests, each from a name and a view.
 */
#include "CorvaneSDK/Contests/MyContests/MyContests.hpp"
#include "CorvaneSDK/Contests/MyContests/ViewAllContests.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"

namespace corvane {

Screen Screen::myContests() {
    return {"myContests", MyContestsNavigationStackView{}};
}

Screen Screen::viewAllContests(ViewAllMatchupsOption option) {
    // The option's number keeps the names of the four lists apart: upcoming gives
    // "viewAllContests1".
    return {"viewAllContests" + std::to_string(int(option)), ViewAllContests{.option = option}};
}

}  // namespace corvane
