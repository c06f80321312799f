#pragma once

#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"

namespace corvane {

// A colour for words and signs. Where a host's own is too close to what it stands on, it gives way to the colour that
// belongs there, no further than needed.
Color readable(const Color& ink, const Color& ground = CorvaneColor::background);

}  // namespace corvane
