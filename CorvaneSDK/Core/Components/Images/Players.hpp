#pragma once

#include <optional>
#include <string>
#include <vector>

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Models/CorvaneUser.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

// A player's name, "You" for the one who is signed in, and how many others are in the team. A name that can be
// tapped is underlined.
struct CorvaneInteractiveUsername : Component<CorvaneInteractiveUsername> {
    CorvaneUser user;
    bool isFirstUserPerspective = false;  // "You" in place of "TBD" while there is nobody
    std::optional<double> overrideOpacity = {};
    CorvaneFont font;
    int numberOfUsersInTeam = 1;
    Action onTapAction = {};

    View body(Context& context) const;
};

// All members of a team in a row, the first in front. They overlap when the spacing is negative.
struct TeamAvatars : Component<TeamAvatars> {
    std::vector<CorvaneUser> users;
    double size;
    double elementsSpacing;

    View body(Context& context) const;
};

}  // namespace corvane
