#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "Platform/UI/Drawing/DisplayList.hpp"

namespace platform {

// Where the two lists look different: few rectangles, in points.
std::vector<Rect> damage(const DisplayList& before, const DisplayList& after);

// The same colour, not multiplied by its alpha.
std::uint32_t unmultiplied(std::uint32_t pixel);

// A picture of a display list that paints only what changed since the last one.
class Surface {
 public:
    Surface(Size size, double scale);
    ~Surface();
    Surface(Surface&&) noexcept;
    Surface& operator=(Surface&&) noexcept;

    // Tells what was painted: whole pixels, given in pixels.
    std::vector<Rect> show(DisplayList next);

    Size size() const { return size_; }  // in points
    double scale() const { return scale_; }
    int width() const;  // in pixels
    int height() const;
    int stride() const;  // in bytes
    // 0xAARRGGBB in the machine's byte order, colours multiplied by alpha.
    const std::uint32_t* pixels() const;
    std::string png() const;

 private:
    struct Target;
    void paint(const Rect& pixels, bool clearFirst);

    Size size_;
    double scale_;
    std::unique_ptr<Target> target;
    DisplayList shown;
};

}  // namespace platform
