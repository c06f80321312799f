#pragma once

#include <string>
#include <vector>

#include "Platform/UI/Component.hpp"

namespace corvane {

using namespace platform;

// What a burst of confetti is made of: CorvaneConfettiCannonStyle::money, or emojis({"⚾"}) of one's own.
struct CorvaneConfettiCannonStyle {
    enum Load { poop, trophy, money, texts };

    CorvaneConfettiCannonStyle(Load load) : load(load) {}
    static CorvaneConfettiCannonStyle emojis(std::vector<std::string> emojis);

    Load load;
    std::vector<std::string> pieces = {};  // only of texts
};

// Fires once when it appears, and lets touches through.
struct ConfettiCannon : Component<ConfettiCannon> {
    CorvaneConfettiCannonStyle style;

    View body(Context& context) const;
};

}  // namespace corvane
