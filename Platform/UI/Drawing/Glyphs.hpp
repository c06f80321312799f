#pragma once

#include <cairo.h>

#include <vector>

#include "Platform/UI/Drawing/Cairo.hpp"

// Only for the sources that paint.
namespace platform {

// Takes over the font as it is, whatever the context's scale.
void useFont(cairo_t* context, cairo_scaled_font_t* font);

// Where glyphs leave colour, in whole pixels from their origin.
struct GlyphMask {
    CairoSurface alpha;
    int left = 0;
    int top = 0;
};

// Cairo moves each glyph to a whole pixel, which makes small texts uneven. Here they keep their place to a quarter of a
// pixel along the line. Scale is pixels a point; phase is how far the origin lies past a whole pixel.
GlyphMask maskOf(cairo_scaled_font_t* font, const std::vector<cairo_glyph_t>& glyphs, double scale,
                 Point phase);

}  // namespace platform
