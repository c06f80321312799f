#pragma once

#include <string>

namespace platform {

// Where a file or folder of `Resources/` lies: resource("Fonts/fonts.conf"). The folder is looked for beside
// the program and then upwards, so an installed program and one in its build folder both find it.
std::string resource(const std::string& name);

}  // namespace platform
