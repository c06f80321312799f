#pragma once

#include "Platform/UI/View.hpp"

namespace platform {

// For what can be turned or pushed, but not tapped. The tab key stops there, and each arrow key then takes one step,
// to the right or down if it is positive.
View arrowKeys(const View& view, const Closure<void(int right, int down)>& step);

}  // namespace platform
