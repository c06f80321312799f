#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

namespace corvane {

Screen Screen::profile() {
    return placeToCome("profile", "Profile");
}

}  // namespace corvane
