#pragma once

#include <cairo.h>

#include <cstdint>
#include <memory>

#include "Platform/UI/Drawing/Gradient.hpp"
#include "Platform/UI/Drawing/Path.hpp"

// Only for the sources that paint.
namespace platform {

struct CairoRelease {
    void operator()(cairo_t* context) const { cairo_destroy(context); }
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_pattern_t* pattern) const { cairo_pattern_destroy(pattern); }
};
using CairoContext = std::unique_ptr<cairo_t, CairoRelease>;
using CairoSurface = std::unique_ptr<cairo_surface_t, CairoRelease>;
using CairoPattern = std::unique_ptr<cairo_pattern_t, CairoRelease>;

// Room is the frame that a gradient's unit points refer to.
void setSource(cairo_t* context, const Paint& paint, const Rect& room, ColorScheme scheme);
inline void setSource(cairo_t* context, const Color::Components& color) {
    cairo_set_source_rgba(context, color.red, color.green, color.blue, color.alpha);
}
// Whether it hides all that lies below.
bool isOpaque(const Paint& paint, ColorScheme scheme);
// 0xAARRGGBB the way it stands in a surface: colour multiplied by alpha.
std::uint32_t premultiplied(std::uint32_t color);
void tracePath(cairo_t* context, const Path& path);
// How far from its edges a shape isn't straight.
double roundness(const Path& shape);

// The shadow that a picture throws: its blurred outline, in the same size. The radius is in pixels.
CairoSurface shade(cairo_surface_t* content, double radius);
// The shadow of one shape (not of a free path), so much larger than the shape on each side. Kept for the next time.
struct ShapeShadow {
    cairo_surface_t* alpha;
    int beyond;
};
ShapeShadow shade(const Path& shape, double scale, double radius);

}  // namespace platform
