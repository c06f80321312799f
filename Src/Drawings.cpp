/*
 * Paints SVG drawings into pixel surfaces and keeps them, so that later draws only copy. The first
 * draw, or one at a clearly different size, calls paint, which reads the text again with librsvg;
 * the others reuse its surface. Scenery reads a drawing from its folder when it is first asked for
 * and cuts it to the current view.
 */
#include "Src/Drawings.hpp"

#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <sstream>
#include <stdexcept>

#include "Platform/Storage/Files.hpp"
#include "Platform/UI/Drawing/Cairo.hpp"
#include "Src/SrcPSDL/Window.hpp"

using namespace platform;

namespace {

struct Release {
    void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
};

Rect viewBoxOf(const std::string& svg) {
    constexpr std::string_view name = "viewBox=\"";
    const std::size_t start = svg.find(name);
    Rect box;
    if (start != svg.npos)
        std::istringstream(svg.substr(start + name.size(), 60)) >> box.x >> box.y >> box.width >> box.height;
    // A missing attribute or numbers that can't be read end up here too, so a drawing has a width
    // to divide by.
    if (box.empty()) throw std::invalid_argument("a drawing has no view box");
    return box;
}

}  // namespace

Drawing::Drawing(std::string text, bool isMirrored)
    : svg(std::move(text)), isMirrored(isMirrored), room(viewBoxOf(svg)) {}

Drawing::Drawing(std::string text, const Rect& seen) : Drawing(std::move(text)) {
    // The first constructor has set the whole view box; here it shrinks to what can be seen, and
    // with it the surface.
    room = room.intersection(seen);
}

void Drawing::draw(cairo_t* context, const Rect& frame, const Color::Components*, Tinting) const {
    double x = frame.x, y = frame.y, width = frame.width, none = 0;
    cairo_user_to_device(context, &x, &y);
    cairo_user_to_device_distance(context, &width, &none);
    // Repaints only when the width differs by more than a pixel: painted 200 wide, it is copied at
    // 200.5 and painted anew at 202.
    if (!pixels || std::abs(width / room.width - scale) * room.width > 1) paint(width / room.width);
    cairo_save(context);
    // Position and size are in device pixels already; without this the copy would be scaled a
    // second time.
    cairo_identity_matrix(context);
    cairo_set_source_surface(context, pixels.get(), std::round(x), std::round(y));
    cairo_paint(context);
    cairo_restore(context);
}

void Drawing::paint(double newScale) const {
    scale = newScale;
    pixels.reset(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(std::ceil(room.width * scale)),
                                            int(std::ceil(room.height * scale))),
                 cairo_surface_destroy);
    const std::unique_ptr<RsvgHandle, Release> drawing(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), nullptr));
    if (!drawing) throw std::invalid_argument("a drawing can't be read");
    const CairoContext context(cairo_create(pixels.get()));
    cairo_scale(context.get(), scale, scale);
    // Moves the corner of the visible part to pixel 0, 0; what lies outside the surface is cut
    // off.
    cairo_translate(context.get(), -room.x, -room.y);
    const Rect box = viewBoxOf(svg);
    const RsvgRectangle whole{box.x, box.y, box.width, box.height};
    rsvg_handle_render_document(drawing.get(), context.get(), &whole, nullptr);
    cairo_surface_flush(pixels.get());
    if (!isMirrored) return;
    auto* row = reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(pixels.get()));
    const int width = cairo_image_surface_get_width(pixels.get());
    for (int y = 0; y < cairo_image_surface_get_height(pixels.get()); ++y, row += width)
        std::reverse(row, row + width);
    cairo_surface_mark_dirty(pixels.get());
}

const std::shared_ptr<const Drawing>& Scenery::operator[](const std::string& name) {
    // The kept drawings were cut to the old view. This also ends the references handed out before.
    if (!(seen == PG_View())) drawings.clear();
    seen = PG_View();
    auto [known, isNew] = drawings.try_emplace(name);
    if (isNew) {
        const auto file = folder / (name + ".svg");
        if (!std::filesystem::exists(file))
            throw std::invalid_argument("there is no scenery \"" + name + "\"");
        known->second = std::make_shared<Drawing>(readFile(file), seen);
    }
    return known->second;
}
