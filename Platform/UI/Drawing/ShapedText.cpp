/*
 * Draws shaped text with cairo, and gives the cache its hash and the shapers the font of a run.
 * draw() goes from stretch to stretch: it sets the colour, fills the underline, then paints the
 * glyphs through a mask if they are upright, of one colour and not huge, or else has cairo show
 * them. A stretch keeps its mask for the next time, so even a const text changes when it is drawn.
 */
#include "Platform/UI/Drawing/ShapedText.hpp"

#include <functional>

#include "Platform/UI/Drawing/Cairo.hpp"

namespace platform {
namespace {

void drawMask(cairo_t* context, const ShapedText::Stretch& stretch, const cairo_matrix_t& matrix) {
    // Places are rounded to quarters of a pixel across and halves down, so that few different
    // masks are needed. 10.3 becomes 10.25: whole pixel 10, phase 0.25.
    Point start{std::round(matrix.x0 * 4) / 4, std::round(matrix.y0 * 2) / 2};
    Point whole{std::floor(start.x), std::floor(start.y)}, phase = start - whole;
    // The scale starts at 0, which no upright matrix has, so the first drawing makes the mask.
    if (stretch.scale != matrix.xx || !(stretch.phase == phase)) {
        stretch.mask = maskOf(stretch.font, stretch.glyphs, matrix.xx, phase);
        stretch.scale = matrix.xx, stretch.phase = phase;
    }
    const GlyphMask& mask = stretch.mask;
    if (!mask.alpha) return;
    // The mask is in pixels already. The matrix must come back for the stretches that follow.
    cairo_identity_matrix(context);
    cairo_mask_surface(context, mask.alpha.get(), whole.x + mask.left, whole.y + mask.top);
    cairo_set_matrix(context, &matrix);
}

void drawGlyphs(cairo_t* context, const ShapedText::Stretch& stretch) {
    useFont(context, stretch.font);
    cairo_show_glyphs(context, stretch.glyphs.data(), int(stretch.glyphs.size()));
}

}  // namespace

std::size_t TextRequest::hash() const {
    // Most of the style is left out, as answers() compares everything anyway; texts that differ in
    // colour alone share a hash.
    std::size_t sum = std::hash<double>()(width) ^ std::hash<double>()(style.font.size) * 31 ^
                      std::size_t(style.font.weight) * 131 ^ std::size_t(style.lineLimit) * 1031;
    for (const TextRun& run : runs) sum = sum * 1000003 ^ std::hash<std::string>()(run.text);
    return sum;
}

Font ShapedText::fontOf(const TextRun& run) const {
    Font font = run.font.value_or(style.font);
    if (run.weight) font.weight = *run.weight;
    font.italic |= run.italic;
    return font;
}

void ShapedText::draw(cairo_t* context, const Paint& paint, ColorScheme scheme) const {
    cairo_matrix_t matrix;
    cairo_get_matrix(context, &matrix);
    // The masks of huge letters would be huge, too, and what no screen can hold breaks FreeType.
    constexpr double largestMask = 500, largest = 20'000;
    // Height of one line in pixels, also when turned: two lines of 40 points together are 60
    // pixels each at scale 3.
    double pixels = std::hypot(matrix.xx, matrix.yx) * size_.height / lines_;
    // Written this way round, it also stops at NaN.
    if (!(pixels < largest)) return;
    bool upright = matrix.xy == 0 && matrix.yx == 0 && matrix.xx == matrix.yy && matrix.xx > 0;
    for (const Stretch& stretch : stretches) {
        const std::optional<Color>& own = runs[stretch.run].color;
        setSource(context, own ? Paint(*own) : paint, {{}, size_}, scheme);
        if (!stretch.underline.empty()) {
            const Rect& line = stretch.underline;
            cairo_rectangle(context, line.x, line.y, line.width, line.height);
            cairo_fill(context);
        }
        if (upright && pixels < largestMask && !stretch.colored)
            drawMask(context, stretch, matrix);
        else
            drawGlyphs(context, stretch);
    }
}

}  // namespace platform
