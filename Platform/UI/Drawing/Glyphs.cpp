/*
 * Puts a row of glyphs together into one 8-bit coverage mask, at quarter-pixel steps along the
 * line. maskOf splits each position into a whole pixel and a phase, takes the matching bitmap from
 * a cache and adds it to the mask; on a miss, rasterize draws the glyph's outline with cairo. The
 * cache, the measuring context and the font options are static and have no lock, so calls must not
 * overlap. Old bitmaps are dropped only at the start of maskOf, because it then keeps pointers to
 * them.
 */
#include "Platform/UI/Drawing/Glyphs.hpp"

#include <algorithm>
#include <cstdint>
#include <memory>
#include <unordered_map>

namespace platform {
namespace {

constexpr int phases = 4;

// One glyph of one font at one scale and phase.
struct Shape {
    int left = 0, top = 0, width = 0, height = 0;
    // Rows of exactly width bytes, without the padding of a cairo surface. Empty for a glyph
    // without ink, such as a space.
    std::vector<std::uint8_t> alpha;
};

Shape rasterize(cairo_scaled_font_t* font, unsigned long index, double scale, double phase) {
    // Extents of a path don't depend on the surface, so a single pixel is enough to measure on.
    static const CairoSurface nowhere(cairo_image_surface_create(CAIRO_FORMAT_A8, 1, 1));
    static const CairoContext measuring(cairo_create(nowhere.get()));
    cairo_glyph_t glyph{index, 0, 0};
    useFont(measuring.get(), font);
    // The context is used again for each glyph and cairo_glyph_path adds to the path, so earlier
    // outlines would count in the extents.
    cairo_new_path(measuring.get());
    cairo_glyph_path(measuring.get(), &glyph, 1);
    double left, top, right, bottom;
    cairo_path_extents(measuring.get(), &left, &top, &right, &bottom);
    Shape shape;
    if (!(right > left && bottom > top)) return shape;
    // Rounds outwards so that partly covered pixels at the rim are kept. With left 0.3, right 5.2,
    // scale 2 and phase 0.5 the ink runs from 1.1 to 10.9, so left is 1 and width 10.
    shape.left = int(std::floor(left * scale + phase)), shape.top = int(std::floor(top * scale));
    shape.width = int(std::ceil(right * scale + phase)) - shape.left;
    shape.height = int(std::ceil(bottom * scale)) - shape.top;

    CairoSurface surface(cairo_image_surface_create(CAIRO_FORMAT_A8, shape.width, shape.height));
    CairoContext context(cairo_create(surface.get()));
    // Comes before the scale and therefore counts in pixels: the ink's first pixel lands at 0 and
    // the phase is kept.
    cairo_translate(context.get(), phase - shape.left, -shape.top);
    cairo_scale(context.get(), scale, scale);
    useFont(context.get(), font);
    cairo_glyph_path(context.get(), &glyph, 1);
    cairo_fill(context.get());
    cairo_surface_flush(surface.get());
    const std::uint8_t* row = cairo_image_surface_get_data(surface.get());
    for (int y = 0; y < shape.height; ++y, row += cairo_image_surface_get_stride(surface.get()))
        shape.alpha.insert(shape.alpha.end(), row, row + shape.width);
    return shape;
}

class Shapes {
 public:
    // Forgets all when they take too much memory. Not while a text is put together from some of them.
    void makeRoom() {
        if (bytes < most) return;
        // Gives back the reference that get took for each key.
        for (auto& [key, shape] : shapes) cairo_scaled_font_destroy(key.font);
        shapes.clear();
        bytes = 0;
    }

    // Stays where it is until room is made.
    const Shape& get(cairo_scaled_font_t* font, unsigned long glyph, double scale, int phase) {
        // Packs glyph and phase into one number: glyph 7 at phase 2 is 30. The phase must stay
        // below phases, or it would run into the next glyph.
        Key key{font, glyph * phases + unsigned(phase), scale};
        auto found = shapes.find(key);
        if (found == shapes.end()) {
            // Keeps the font alive as long as its key, or a new font at the same address would be
            // given the old one's bitmaps.
            cairo_scaled_font_reference(font);
            found = shapes.emplace(key, rasterize(font, glyph, scale, double(phase) / phases)).first;
            bytes += sizeof(*found) + found->second.alpha.size();
        }
        return found->second;
    }

 private:
    // 8 MiB. One text may go beyond it, since the sum is only compared before a text begins.
    static constexpr std::size_t most = 8 << 20;
    struct Key {
        cairo_scaled_font_t* font;
        unsigned long glyph;
        double scale;
        bool operator==(const Key&) const = default;
    };
    struct Hash {
        std::size_t operator()(const Key& key) const {
            return std::hash<void*>()(key.font) ^ key.glyph * 0x9E3779B97F4A7C15 ^
                   std::hash<double>()(key.scale);
        }
    };
    // Growing this kind of map doesn't move its elements, which is what lets references from get
    // outlast later insertions.
    std::unordered_map<Key, Shape, Hash> shapes;
    std::size_t bytes = 0;
};

}  // namespace

// Sets face, size and options one by one rather than the scaled font itself, which is tied to the
// scale it was made for.
void useFont(cairo_t* context, cairo_scaled_font_t* font) {
    static cairo_font_options_t* options = cairo_font_options_create();
    cairo_matrix_t matrix;
    cairo_scaled_font_get_font_matrix(font, &matrix);
    cairo_scaled_font_get_font_options(font, options);
    cairo_set_font_face(context, cairo_scaled_font_get_font_face(font));
    cairo_set_font_matrix(context, &matrix);
    cairo_set_font_options(context, options);
}

GlyphMask maskOf(cairo_scaled_font_t* font, const std::vector<cairo_glyph_t>& glyphs, double scale,
                 Point phase) {
    static Shapes shapes;
    shapes.makeRoom();
    struct Placed {
        const Shape* shape;
        int x, y;
    };
    std::vector<Placed> placed;
    int left = INT32_MAX, top = INT32_MAX, right = INT32_MIN, bottom = INT32_MIN;
    for (const cairo_glyph_t& glyph : glyphs) {
        int quarters = int(std::lround((glyph.x * scale + phase.x) * phases));
        // Rounds down for negative numbers as well: -1 quarter is pixel -1 and phase 3, where
        // plain division would give pixel 0 and phase -1. Likewise 27 quarters are pixel 6 and
        // phase 3.
        int pixel = quarters >= 0 ? quarters / phases : -((-quarters + phases - 1) / phases);
        const Shape& shape = shapes.get(font, glyph.index, scale, quarters - pixel * phases);
        if (shape.alpha.empty()) continue;
        int x = pixel + shape.left, y = int(std::lround(glyph.y * scale + phase.y)) + shape.top;
        placed.push_back({&shape, x, y});
        left = std::min(left, x), top = std::min(top, y);
        right = std::max(right, x + shape.width), bottom = std::max(bottom, y + shape.height);
    }
    if (placed.empty()) return {};
    GlyphMask mask{CairoSurface(cairo_image_surface_create(CAIRO_FORMAT_A8, right - left, bottom - top)),
                   left, top};
    std::uint8_t* pixels = cairo_image_surface_get_data(mask.alpha.get());
    int stride = cairo_image_surface_get_stride(mask.alpha.get());
    // Cairo returns no pixels when the surface couldn't be made.
    if (!pixels) return {};
    for (const Placed& one : placed) {
        const std::uint8_t* from = one.shape->alpha.data();
        for (int y = 0; y < one.shape->height; ++y) {
            std::uint8_t* to = pixels + (one.y - top + y) * stride + one.x - left;
            // Neighbours may overlap. 200 + 100 stays at 255 instead of wrapping to 44, which
            // would leave a hole.
            for (int x = 0; x < one.shape->width; ++x, ++to) *to = std::uint8_t(std::min(255, *to + *from++));
        }
    }
    cairo_surface_mark_dirty(mask.alpha.get());
    return mask;
}

}  // namespace platform
