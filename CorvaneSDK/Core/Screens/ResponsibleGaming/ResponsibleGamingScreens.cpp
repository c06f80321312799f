/*
 * Gives the navigation a named screen that opens the self-exclusion flow in its own stack.
 */
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Screens/ResponsibleGaming/ResponsibleGamingView.hpp"

namespace corvane {

Screen Screen::responsibleGaming() {
    return {"responsibleGaming", ResponsibleGamingNavigationStackView{}};
}

}  // namespace corvane
