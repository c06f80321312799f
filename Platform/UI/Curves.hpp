#pragma once

#include "Platform/UI/Animation.hpp"

namespace platform {

// Where a motion stands after so many seconds: 0 at its start, 1 at its end. A spring may swing over.
double progress(const Animation& animation, double seconds);
// When it has come to rest; never for a repeating one.
double length(const Animation& animation);

}  // namespace platform
