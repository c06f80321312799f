#pragma once

#include <optional>
#include <string_view>

#include "Platform/UI/Drawing/Color.hpp"

namespace corvane {

// "#FF8800", "FF8800", and with the opacity in front "80FF8800". Anything else is no colour.
std::optional<platform::Color> hexColor(std::string_view text);

}  // namespace corvane
