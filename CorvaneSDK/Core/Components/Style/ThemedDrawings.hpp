#pragma once

#include <string>

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"

namespace corvane {

// The kit's drawings are violet, as its own primary colour is. In a host with another one they take on its hue; logos stay
// as they are.
std::string themedDrawing(const std::string& name, std::string svg, const Color& primary);

}  // namespace corvane
