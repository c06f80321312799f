#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace platform {

// How many pixels a PNG, JPEG, GIF or WebP picture says it has, without decoding it: a small file may unfold to
// gigabytes. Nothing for other data.
std::optional<std::uint64_t> pixelCount(std::string_view data);

// How a camera was held when it took a JPEG picture: first mirrored from left to right, then turned clockwise.
struct Orientation {
    bool mirrored = false;
    int quarterTurns = 0;
};
Orientation orientation(std::string_view data);

}  // namespace platform
