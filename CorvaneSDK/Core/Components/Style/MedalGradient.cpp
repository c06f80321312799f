/*
 * Picks three metal tones for places one to three when there is a score, and the two theme colours
 * otherwise, all running from corner to corner.
 */
#include "CorvaneSDK/Core/Components/Style/MedalGradient.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"

namespace corvane {

Gradient medalGradient(int64_t place, const std::optional<std::string>& score) {
    const auto gradient = [](std::initializer_list<Color> colors) {
        return linearGradient(colors, UnitPoint::topLeading, UnitPoint::bottomTrailing);
    };
    // Only the presence of a score counts: an empty string still earns the medal.
    if (score && place == 1) return gradient({Color(0xC18021), Color(0xF6C470), Color(0xCF7F00)});
    if (score && place == 2) return gradient({Color(0xF7F7F7), Color(0xA4A6AF), Color(0xB8BEC9)});
    if (score && place == 3) return gradient({Color(0xBF4F35), Color(0xE2755D), Color(0xBD4D34)});
    return gradient({CorvaneColor::corvanePrimary, CorvaneColor::corvaneSecondary});
}

}  // namespace corvane
