#pragma once

#include <optional>
#include <string>

#include "CorvaneSDK/Core/Models/GYPGame.hpp"
#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// Beside the title of a section.
struct DashboardSectionIcon : Component<DashboardSectionIcon> {
    std::string imageName;

    View body(Context& context) const;
};

// A game's own icon in the given colour, else its picture, else the sign of the service.
struct IRLGameIcon : Component<IRLGameIcon> {
    std::optional<GYPGame> game;
    Color foregroundColor;

    View body(Context& context) const;
};

}  // namespace corvane
