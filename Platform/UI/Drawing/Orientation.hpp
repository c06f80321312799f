#pragma once

#include <string_view>

namespace platform {

// How a camera was held when it took a JPEG picture: first mirrored from left to right, then turned clockwise.
struct Orientation {
    bool mirrored = false;
    int quarterTurns = 0;

    bool upright() const { return !mirrored && quarterTurns == 0; }
};
Orientation orientation(std::string_view data);

}  // namespace platform
