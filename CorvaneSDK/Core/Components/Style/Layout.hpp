#pragma once

#include "Platform/UI/Screen.hpp"

namespace corvane {

// How far screens keep from the left and the right edge.
inline constexpr double corvaneHorizontal = 25;

// Too low for generous gaps.
inline bool isSmallDevice() {
    return platform::screen().size().height < 700;
}

}  // namespace corvane
