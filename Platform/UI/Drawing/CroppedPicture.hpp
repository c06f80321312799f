#pragma once

#include "Platform/UI/Drawing/Picture.hpp"

namespace platform {

// What lies within the rectangle, in the picture's own points. Beyond the picture's edge there is nothing.
Picture::Ref cropped(const Picture::Ref& picture, const Rect& part);

}  // namespace platform
