#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

namespace platform {

// How many pixels a PNG, JPEG, GIF or WebP picture says it has, without decoding it: a small file may unfold to
// gigabytes. Nothing for other data.
std::optional<std::uint64_t> pixelCount(std::string_view data);

}  // namespace platform
