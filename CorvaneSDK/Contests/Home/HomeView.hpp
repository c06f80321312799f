#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// What is going on: recommended matchups, and the public ones of all players.
struct HomeView : Component<HomeView> {
    View body(Context& context) const;
};

}  // namespace corvane
