#include "CorvaneSDK/Core/Components/Navigation/PlaceToCome.hpp"

namespace corvane {

Screen Screen::notifications() {
    return placeToCome("notifications", "Notifications");
}

}  // namespace corvane
