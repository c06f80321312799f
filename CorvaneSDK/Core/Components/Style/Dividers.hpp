#pragma once

#include <string>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// A thin line over the room that there is: CorvaneDivider{.color = CorvaneColor::onSurface}
struct CorvaneDivider : Component<CorvaneDivider> {
    enum class Direction { horizontal, vertical };

    Direction direction = Direction::horizontal;
    Paint color = gradient();

    // Clear in the middle, and lost towards the ends.
    static Paint gradient();

    View body(Context& context) const;
};

// A line with a word in the middle.
struct CorvaneTextBoxDivider : Component<CorvaneTextBoxDivider> {
    std::string text;

    View body(Context& context) const;
};

}  // namespace corvane
