#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

namespace corvane {

Screen Screen::responsibleGaming() {
    return placeToCome("responsibleGaming", "Responsible gaming");
}

}  // namespace corvane
