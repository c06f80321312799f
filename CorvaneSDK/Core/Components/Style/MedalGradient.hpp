#pragma once

#include <optional>
#include <string>

#include "Platform/UI/Drawing/Gradient.hpp"

namespace corvane {

using namespace platform;

// Gold, silver and bronze for the first places of a tournament, once they have a score.
Gradient medalGradient(int64_t place, const std::optional<std::string>& score);

}  // namespace corvane
