#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

namespace corvane {

Screen Screen::myContests() {
    return placeToCome("myContests", "My matchups");
}

Screen Screen::viewAllContests(ViewAllMatchupsOption) {
    return placeToCome("viewAllContests", "All matchups");
}

}  // namespace corvane
