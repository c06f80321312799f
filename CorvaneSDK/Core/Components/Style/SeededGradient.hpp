#pragma once

#include <string_view>

#include "Platform/UI/Drawing/Gradient.hpp"

namespace corvane {

using namespace platform;

// Colours that a text has for itself, the same wherever and whenever it is seen. White can be read on them.
Gradient seededGradient(std::string_view seed, int colorCount = 2, UnitPoint start = UnitPoint::topLeading,
                        UnitPoint end = UnitPoint::bottomTrailing);

}  // namespace corvane
