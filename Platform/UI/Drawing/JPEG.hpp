#pragma once

#include <string>

#include "Platform/UI/Drawing/Picture.hpp"

namespace platform {

// The picture as a JPEG file, scaled until it just fits into so many pixels. Empty when that can't be done.
std::string jpegData(const Picture& picture, Size pixels, int quality);

}  // namespace platform
