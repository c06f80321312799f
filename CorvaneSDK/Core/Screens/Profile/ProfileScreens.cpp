/*
 * Pairs the name "profile" with a newly made ProfileNavigationStackView.
 */
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Screens/Profile/YourProfileView.hpp"

namespace corvane {

Screen Screen::profile() {
    return {"profile", ProfileNavigationStackView{}};
}

}  // namespace corvane
