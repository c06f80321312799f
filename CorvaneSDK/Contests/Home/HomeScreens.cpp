/*
 * Describes the home screen for navigation: a HomeView with its default pieces, named "home".
 */
#include "CorvaneSDK/Contests/Home/HomeView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"

namespace corvane {

Screen Screen::home() {
    return {"home", HomeView{}};
}

}  // namespace corvane
