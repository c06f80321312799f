/*
 * Wraps a view so that a press of one second runs an action, while a pressed flag drives the
 * spring that enlarges it.
 */
#include "CorvaneSDK/Core/Components/Controls/LongPress.hpp"

#include "Platform/UI/Component.hpp"

namespace corvane {

namespace {
struct LongPressed : Component<LongPressed> {
    View content;
    Action onEnded;

    View body(Context& context) const {
        // The flag needs a component's state to live in, which is why corvaneLongPress returns a
        // LongPressed.
        auto pressed = context.state(false);
        return content.scale(pressed() ? 1.1 : 1)
            .animation(Animation::spring(0.4, 0.6).delayed(0.2), pressed())
            .onLongPress({.duration = 1, .pressing = [pressed](bool pressing) { pressed = pressing; }},
                         onEnded);
    }
};
}  // namespace

View corvaneLongPress(const View& view, const Action& onEnded) {
    return LongPressed{.content = view, .onEnded = onEnded};
}

}  // namespace corvane
