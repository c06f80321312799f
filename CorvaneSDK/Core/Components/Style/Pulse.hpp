#pragma once

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

enum class GlowingIntensity { subtle, medium, intense };

// A glow around a view that swells and fades for as long as it is enabled:
//
//     Pulse{.content = text("Live"), .enabled = true, .color = CorvaneColor::liveGameGreen, .radius = 8, .duration = 1};
struct Pulse : Component<Pulse> {
    View content;
    bool enabled;
    Color color;
    double radius;
    double duration;  // of one swell, in seconds
    GlowingIntensity intensity = GlowingIntensity::medium;

    View body(Context& context) const;
};

}  // namespace corvane
