/*
 * Builds the head-to-head screen against one player, whose id becomes part of the screen's name.
 */
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Screens/Stats/HeadToHeadStatsView.hpp"

namespace corvane {

Screen Screen::headToHeadStats(const CorvaneUser& vsUser) {
    return {"headToHeadStats " + vsUser.id, HeadToHeadStatsView{.vsUser = vsUser}};
}

}  // namespace corvane
