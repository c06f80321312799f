#pragma once

#include "Platform/UI/View.hpp"

namespace platform {

// The escape key presses the button, or whatever else can be tapped there, while it stands in front:
//
//     button("Close", close).apply(wayBack)
View wayBack(const View& button);

// The enter key does, unless the tab key has stopped at another button. For the only answer that there is.
View wayOn(const View& button);

}  // namespace platform
