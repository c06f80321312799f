#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

namespace corvane {

Screen Screen::home() {
    return placeToCome("home", "Home");
}

}  // namespace corvane
