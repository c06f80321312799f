#pragma once

#include "Platform/UI/Views.hpp"

namespace corvane {

using namespace platform;

// The lower half of its room; at both sides its upper edge rises in a hollow curve.
Shape mirroredCornerRadius(double radius);
// The outline of a card without its lower edge, to be stroked.
Shape archedStrokePath(double radius);

}  // namespace corvane
