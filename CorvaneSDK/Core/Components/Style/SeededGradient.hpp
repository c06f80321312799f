#pragma once

#include <string_view>

#include "Platform/UI/Drawing/Gradient.hpp"

namespace corvane {

using namespace platform;

// Colours that a text has for itself, the same wherever and whenever it is seen.
Gradient seededGradient(std::string_view seed, int colorCount = 2, UnitPoint start = UnitPoint::topLeading,
                        UnitPoint end = UnitPoint::bottomTrailing);
// Can be read on all of them.
inline constexpr Color seededGradientInk{0x140E29};

}  // namespace corvane
