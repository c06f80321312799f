/*
 * Stacks shadows around the content and lets a timed task flip one state flag, which the animation
 * turns into a glow that grows and shrinks. One flip takes one duration, so a full pulse takes
 * two.
 */
#include "CorvaneSDK/Core/Components/Style/Pulse.hpp"

#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View Pulse::body(Context& context) const {
    auto swollen = context.state(false);
    View glowing = content;
    // The count includes the intensity itself: subtle gets one shadow, medium two, intense three.
    // When disabled the shadows stay but are clear.
    for (int layers = 0; layers <= int(intensity); ++layers)
        glowing = glowing.shadow({.color = color.opacity(enabled ? 1 : 0), .radius = swollen() ? radius : 0});
    return glowing.animation(Animation::easeInOut(duration), swollen()).task(enabled, [=, this]() -> Async<> {
        // A run may have stopped while swollen, so each new one starts from no glow.
        swollen = false;
        while (enabled && co_await sleepFor(duration)) swollen = !swollen();
    });
}

static const Preview pulses("Pulses", [] {
    auto pill = [](const char* title, bool enabled, GlowingIntensity intensity) {
        return Pulse{.content = text(title).padding(14).background(capsule().fill(CorvaneColor::surface)),
                     .enabled = enabled,
                     .color = CorvaneColor::liveGameGreen,
                     .radius = 10,
                     .duration = 1,
                     .intensity = intensity};
    };
    return previewScreen(
        {pill("Subtle", true, GlowingIntensity::subtle), pill("Medium", true, GlowingIntensity::medium),
         pill("Intense", true, GlowingIntensity::intense), pill("Off", false, GlowingIntensity::intense)},
        50);
});

}  // namespace corvane
