#pragma once

#include <optional>
#include <string_view>

#include "Platform/UI/Drawing/Cairo.hpp"

namespace platform {

// A JPEG or PNG picture, with no more pixels than it needs. Only for the sources that paint.
struct Photo {
    CairoSurface pixels;
    Size size;  // in pixels, as it was taken
};

// Whoever made the file may mean harm, so what it can cost is limited by what the decoder is going to do, not by what
// the file says about itself. The photo just covers the room, which is in pixels, or keeps all that it has.
std::optional<Photo> readPhoto(std::string_view file, Size room);

}  // namespace platform
