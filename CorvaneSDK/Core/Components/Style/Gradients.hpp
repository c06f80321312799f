#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Platform/UI/Drawing/Gradient.hpp"

namespace corvane {

using namespace platform;

// Lively colours that a text always gets again: the ground of initials where there is no picture.
Gradient seededGradient(std::string_view seed, int colorCount, UnitPoint start = UnitPoint::topLeading,
                        UnitPoint end = UnitPoint::bottomTrailing);

// Gold, silver and bronze for the first places of a tournament, once they have a score.
Gradient medalGradient(int64_t place, const std::optional<std::string>& score);

}  // namespace corvane
