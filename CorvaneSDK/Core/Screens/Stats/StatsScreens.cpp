#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

namespace corvane {

Screen Screen::headToHeadStats(const CorvaneUser&) {
    return placeToCome("headToHeadStats", "Head-to-head stats");
}

}  // namespace corvane
