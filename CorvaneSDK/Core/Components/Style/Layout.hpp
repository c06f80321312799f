#pragma once

namespace corvane {

// How far screens keep from the left and the right edge.
inline constexpr double corvaneHorizontal = 25;

}  // namespace corvane
