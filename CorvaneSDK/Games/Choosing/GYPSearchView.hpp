#pragma once

#include "CorvaneSDK/Core/Models/GYPGame.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

class GYPSearchViewModel;

// What the player has played lately, then every game that fits what they look for.
struct GYPSearchView : Component<GYPSearchView> {
    std::shared_ptr<GYPSearchViewModel> model;
    View banner = {};  // scrolls with the games below it
    Closure<void(const GYPGame&)> onGameSelected;

    View body(Context& context) const;
};

}  // namespace corvane
