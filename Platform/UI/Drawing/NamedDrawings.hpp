#pragma once

#include <functional>
#include <string>

namespace platform {

// What becomes of a named drawing's text before it is shown, such as other colours. Counts for all that are asked for from
// then on.
using DrawingChange = std::function<std::string(const std::string& name, std::string svg)>;
void changeNamedDrawings(DrawingChange change);

}  // namespace platform
