#pragma once

#include "Platform/UI/View.hpp"

namespace platform {

// A softened picture of what lies behind, tinted, over all the room there is. It is small and made anew only when
// something behind it has changed.
View backdrop(const Color& tint);

}  // namespace platform
