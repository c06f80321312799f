/*
 * Draws the same row of glyphs at 400 growing scales and checks that each mask shows something and
 * comes out the same twice. So many shapes put pressure on whatever is kept between calls, and a
 * letter lost on the way would make the two masks differ.
 */
#include "Platform/UI/Drawing/Glyphs.hpp"

#include <gtest/gtest.h>

#include <algorithm>

using namespace platform;

namespace {

struct FontRelease {
    void operator()(cairo_scaled_font_t* font) const { cairo_scaled_font_destroy(font); }
};

// Copies the bytes, since the mask passed in is a temporary that is gone after the call.
std::vector<unsigned char> pixels(const GlyphMask& mask) {
    const unsigned char* data = cairo_image_surface_get_data(mask.alpha.get());
    return {data, data + cairo_image_surface_get_stride(mask.alpha.get()) *
                             cairo_image_surface_get_height(mask.alpha.get())};
}

// Each step of an animation needs shapes of its own, until there are too many to keep.
TEST(GlyphsTest, AGrowingTextStaysWhole) {
    cairo_matrix_t size, upright;
    cairo_matrix_init_scale(&size, 40, 40);
    cairo_matrix_init_identity(&upright);
    cairo_font_options_t* options = cairo_font_options_create();
    cairo_font_face_t* face =
        cairo_toy_font_face_create("Inter", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_NORMAL);
    std::unique_ptr<cairo_scaled_font_t, FontRelease> font(
        cairo_scaled_font_create(face, &size, &upright, options));
    // The scaled font holds its own reference to the face, so this one can be given back.
    cairo_font_face_destroy(face);
    cairo_font_options_destroy(options);

    std::vector<cairo_glyph_t> text;
    for (unsigned long glyph = 30; glyph < 60; ++glyph) text.push_back({glyph, 30.0 * double(glyph), 40});
    for (int step = 0; step < 400; ++step) {
        // Runs from 1 to 1.9975, so no two steps share a size.
        double scale = 1 + step / 400.0;
        auto grown = pixels(maskOf(font.get(), text, scale, {}));
        ASSERT_TRUE(std::ranges::any_of(grown, [](auto alpha) { return alpha > 0; }));
        ASSERT_EQ(grown, pixels(maskOf(font.get(), text, scale, {}))) << scale;
    }
}

}  // namespace
