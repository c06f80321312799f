/*
 * Keeps the image of a display list and repaints just the parts that changed. Surface::show() has
 * damage() compare the new list with the one shown, widens the parts to whole pixels and paints
 * each through a Painter clipped to it. The Painter reads the flat list with one cursor: an item
 * that opens a group paints what follows up to its Pop, so each of them needs its own Pop. Shadows
 * and translucent groups go through surfaces in between, limited to the group's bounds.
 */
#include "Platform/UI/Drawing/Surface.hpp"

#include <algorithm>
#include <stdexcept>

#include "Platform/Services/Log.hpp"
#include "Platform/UI/Drawing/Cairo.hpp"

namespace platform {

struct Surface::Target {
    CairoSurface surface;
    CairoContext context;
};

namespace {

using Item = DisplayList::Item;

bool same(const Item& a, const Item& b) {
    return a.scheme == b.scheme && a.transform == b.transform && a.drawing == b.drawing;
}

// Keeps the rectangles few and apart: painting a little too much is cheaper than painting often. Who has to join another
// one joins where it costs least.
void addDamage(std::vector<Rect>& all, Rect next) {
    constexpr std::size_t most = 12;
    const auto area = [](const Rect& rect) { return rect.width * rect.height; };
    // How much area the other one would gain by taking this one in.
    const auto growth = [&](const Rect& other) { return area(other.united(next)) - area(other); };
    if (next.empty()) return;
    while (!all.empty()) {
        const auto nearest = std::ranges::min_element(all, {}, growth);
        const Rect both = nearest->united(next);
        // Two squares of 10 by 10 side by side make 200, no more than 1.2 × 200, and are joined.
        // With a gap of 5 between them they would make 250 and stay apart, unless there are twelve
        // already.
        if (all.size() < most && area(both) > 1.2 * (area(*nearest) + area(next))) break;
        // The larger one goes round again, since it may now lie near another. Each round takes one
        // away, so this ends.
        next = both;
        all.erase(nearest);
    }
    all.push_back(next);
}

bool opensGroup(const Item& item) {
    return std::holds_alternative<DisplayList::Clip>(item.drawing) ||
           std::holds_alternative<Layer>(item.drawing) ||
           std::holds_alternative<DisplayList::Mask>(item.drawing);
}

class Painter {
 public:
    Painter(cairo_t* context, double scale) : context(context), scale(scale) {}

    void paint(const std::vector<Item>& items, const Rect& room) {
        this->room = room;
        next = items.data();
        end = next + items.size();
        while (next != end) paintNext();
    }

 private:
    void paintNext() {
        // The cursor moves on before the item is drawn, so a group finds its first inner item
        // there.
        const Item& item = *next++;
        // A group outside the room is skipped as a whole, so its bounds must hold all that its
        // items paint.
        if (!item.bounds.intersects(room)) {
            if (opensGroup(item)) skipGroup();
            return;
        }
        enter(item);
        std::visit([&](const auto& drawing) { draw(item, drawing); }, item.drawing);
    }

    void enter(const Item& item) {
        const Transform& t = item.transform;
        // Each item brings its whole transform, not one relative to the item before. That is why
        // nobody has to put the matrix back after drawing.
        cairo_matrix_t matrix{t.a * scale, t.b * scale, t.c * scale, t.d * scale, t.dx * scale, t.dy * scale};
        cairo_set_matrix(context, &matrix);
    }

    // Layouts come out at any fraction of a pixel. An edge between two pixels would be a grey line, so it goes to the
    // nearer one; that of a line does, too. In a picture smaller than life lines must stay thinner than a pixel.
    Rect sharp(const Item& item, const Rect& frame, double line = 0) const {
        const Transform& t = item.transform;
        // Turned, slanted or mirrored frames have no edges along the pixels that could be moved
        // like this.
        if (t.b != 0 || t.c != 0 || t.a <= 0 || t.d <= 0 || scale < 1) return frame;
        auto edges = [&](double start, double length, double factor, double offset) {
            double half = line / 2 * factor * scale;
            // It is the outer edge of the line that goes to a whole pixel; half its width is taken
            // off again afterwards. Without a line, at scale 2, a frame from 10.3 to 30.3 covers
            // pixels 20.6 to 60.6, is rounded to 21 and 61, and comes back as 10.5 to 30.5.
            double from = std::round((start * factor + offset) * scale - half);
            double to = std::round(((start + length) * factor + offset) * scale + half);
            // Something thin mustn't vanish: from 10 to 10.2 at scale 2 both edges round to 20, so
            // the far one goes to 21.
            if (length > 0) to = std::max(to, from + 1);
            auto back = [&](double pixel) { return (pixel / scale - offset) / factor; };
            return std::pair(back(from + half), back(to - half));
        };
        auto [left, right] = edges(frame.x, frame.width, t.a, t.dx);
        auto [top, bottom] = edges(frame.y, frame.height, t.d, t.dy);
        // A line thicker than its frame could leave less than nothing between the edges.
        return {left, top, std::max(0.0, right - left), std::max(0.0, bottom - top)};
    }
    Path sharp(const Item& item, const Path& path, double line = 0) const {
        return path.isShape() ? path.within(sharp(item, path.bounds(), line)) : path;
    }

    void skipGroup() {
        // The opening item is read already, so the depth starts at 1. The cursor stops behind the
        // Pop that belongs to it.
        for (int depth = 1; depth; ++next) depth += opensGroup(*next) - ends<DisplayList::Pop>(*next);
    }
    template <class Marker>
    static bool ends(const Item& item) {
        return std::holds_alternative<Marker>(item.drawing);
    }
    // Inner groups read their own markers, so the first one seen here is that of this group. The
    // cursor ends behind it.
    template <class Marker>
    void paintUntil() {
        while (!ends<Marker>(*next)) paintNext();
        ++next;
    }

    void draw(const Item& item, const DisplayList::Fill& fill) {
        setSource(context, fill.paint, fill.path.bounds(), item.scheme);
        tracePath(context, sharp(item, fill.path));
        cairo_fill(context);
    }

    void draw(const Item& item, const DisplayList::Outline& outline) {
        const Stroke& stroke = outline.stroke;
        setSource(context, outline.paint, outline.path.bounds(), item.scheme);
        // The width goes along so that the outer edges of the line get sharp, not its middle.
        tracePath(context, sharp(item, outline.path, stroke.width));
        cairo_set_line_width(context, stroke.width);
        cairo_set_line_cap(context, stroke.cap == LineCap::butt    ? CAIRO_LINE_CAP_BUTT
                                    : stroke.cap == LineCap::round ? CAIRO_LINE_CAP_ROUND
                                                                   : CAIRO_LINE_CAP_SQUARE);
        cairo_set_line_join(context,
                            stroke.join == LineJoin::miter ? CAIRO_LINE_JOIN_MITER : CAIRO_LINE_JOIN_ROUND);
        cairo_set_dash(context, stroke.dashes.data(), int(stroke.dashes.size()), 0);
        cairo_stroke(context);
    }

    void draw(const Item& item, const DisplayList::Text& text) {
        // Needs no undoing, as the next item sets its own matrix.
        cairo_translate(context, text.origin.x, text.origin.y);
        text.paragraph->draw(context, text.paint, item.scheme);
    }

    void draw(const Item& item, const DisplayList::Image& image) {
        image.picture->draw(context, sharp(item, image.frame),
                            image.tint ? &image.tint->in(item.scheme) : nullptr, image.tinting);
    }

    void draw(const Item& item, const DisplayList::Clip& clip) {
        // Clips in cairo can only shrink, so the state before is kept and brought back after the
        // Pop.
        cairo_save(context);
        tracePath(context, sharp(item, clip.path));
        cairo_clip(context);
        paintUntil<DisplayList::Pop>();
        cairo_restore(context);
    }

    void draw(const Item& item, const Layer& layer) {
        // Lives until the method returns, so the clip also holds while the finished group is
        // painted back.
        Bounded bounded(*this, item);
        // With an opaque shape behind everything, its outline is enough for the shadow. Otherwise
        // the whole content has to be painted and blurred.
        const Item* shape = layer.shadow ? covering(item) : nullptr;
        if (layer.shadow && !shape) return drawWithShadow(item, layer);
        // The shadow belongs inside the group, so that it fades together with the content.
        if (layer.opacity < 1) cairo_push_group(context);
        if (shape) drawShadow(*shape, *layer.shadow);
        paintUntil<DisplayList::Pop>();
        if (layer.opacity >= 1) return;
        cairo_pop_group_to_source(context);
        cairo_paint_with_alpha(context, layer.opacity);
    }

    // The shape behind everything else in a group, such as a card's paper. It throws the whole shadow by itself.
    const Item* covering(const Item& group) const {
        constexpr double line = 1;  // around the edge makes no difference
        int depth = 0;              // in groups that throw shadows themselves
        for (const Item* item = next; depth > 0 || !ends<DisplayList::Pop>(*item); ++item) {
            if (ends<DisplayList::Pop>(*item)) --depth;
            if (opensGroup(*item)) {
                auto* layer = std::get_if<Layer>(&item->drawing);
                // A clip or a mask may cut off parts of a shape, and a translucent layer lets the
                // shadow show through, so the search ends there.
                if (!layer || layer->opacity < 1) return nullptr;
                ++depth;
            }
            auto* fill = std::get_if<DisplayList::Fill>(&item->drawing);
            const Transform& t = item->transform;
            bool upright = t.b == 0 && t.c == 0 && t.a == t.d && t.a > 0;
            // The fill must reach over the group's bounds, but for one point at each side.
            if (fill && fill->path.isShape() && upright && isOpaque(fill->paint, item->scheme) &&
                group.bounds.inset(line).intersection(item->bounds) == group.bounds.inset(line))
                return item;
        }
        return nullptr;
    }
    void drawShadow(const Item& caster, const Shadow& shadow) {
        const Path& shape = std::get<DisplayList::Fill>(caster.drawing).path;
        Rect frame = sharp(caster, shape.bounds());
        // The shape grows with its own transform, while radius and offset of the shadow follow the
        // surface's scale alone.
        double scale = caster.transform.a * this->scale;
        auto [alpha, beyond] =
            shade(shape.within({{}, frame.size()}), scale, shadow.radius * this->scale / 2);
        Point at = caster.transform.apply(frame.origin()) * this->scale + shadow.offset * this->scale;
        cairo_identity_matrix(context);
        setSource(context, shadow.color.in(caster.scheme));
        cairo_save(context);
        // A round corner of radius r comes as near as r × (1 − 1/√2), about 0.29 r, to both sides.
        // A rectangle 0.3 r further in therefore stays within the shape: 3 points for a radius of
        // 10, where 2.93 would do.
        leaveOut(caster.transform.apply(frame.inset(0.3 * roundness(shape))));
        // The blurred mask begins that many pixels before the shape. It lands on whole pixels.
        cairo_mask_surface(context, alpha, std::round(at.x) - beyond, std::round(at.y) - beyond);
        cairo_restore(context);
    }
    // Nothing is drawn on the whole pixels in there, which something opaque will cover.
    void leaveOut(const Rect& covered) {
        // Rounded inwards, so that just pixels covered completely are left out: 10.2 to 20.7 at
        // scale 1 gives pixels 11 to 19. The edges still get their shadow from below.
        const double left = std::ceil(covered.x * scale), top = std::ceil(covered.y * scale);
        const double width = std::floor(covered.right() * scale) - left,
                     height = std::floor(covered.bottom() * scale) - top;
        if (width <= 0 || height <= 0) return;
        double x, y, right, bottom;
        // These are pixels because the caller has set the identity matrix.
        cairo_clip_extents(context, &x, &y, &right, &bottom);
        cairo_rectangle(context, x, y, right - x, bottom - y);
        cairo_rectangle(context, left + width, top, -width, height);  // the other way round is a hole
        cairo_clip(context);
    }

    // A shadow needs the whole of what throws it, also where only a part is painted again.
    void drawWithShadow(const Item& item, const Layer& layer) {
        // The blur needs room on every side; where it lands in the end, its offset decides.
        PixelBox box = pixelsOf(item.bounds.inset(-2 * layer.shadow->radius));
        CairoSurface content(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, box.width, box.height));
        // The surface's first pixel now stands for the box's corner, so the items can be painted
        // with their usual matrices.
        cairo_surface_set_device_offset(content.get(), -box.left, -box.top);
        {
            CairoContext own(cairo_create(content.get()));
            // The inner items read both members, so these point to the new surface and to the
            // whole item for a while, and are put back before anything is painted outside.
            cairo_t* outer = std::exchange(context, own.get());
            Rect outerRoom = std::exchange(room, item.bounds);
            paintUntil<DisplayList::Pop>();
            context = outer, room = outerRoom;
        }
        // From here on the content is placed by its own pixels, and the offset would move it
        // twice.
        cairo_surface_set_device_offset(content.get(), 0, 0);

        // Shadow and content fade as one. Faded singly, the shadow would shine through the
        // content.
        if (layer.opacity < 1) cairo_push_group(context);
        cairo_identity_matrix(context);
        setSource(context, layer.shadow->color.in(item.scheme));
        // Must come after the content is complete, as the shadow is made from its pixels.
        CairoSurface shadow = shade(content.get(), layer.shadow->radius * scale / 2);
        Point offset = layer.shadow->offset * scale;
        cairo_mask_surface(context, shadow.get(), box.left + std::round(offset.x),
                           box.top + std::round(offset.y));
        cairo_set_source_surface(context, content.get(), box.left, box.top);
        cairo_paint(context);
        if (layer.opacity == 1) return;
        cairo_pop_group_to_source(context);
        cairo_paint_with_alpha(context, layer.opacity);
    }

    // The items up to Masked make the mask, those from there to the Pop are what is seen through
    // it. Both parts are read in this order from the one cursor.
    void draw(const Item& item, const DisplayList::Mask&) {
        Bounded bounded(*this, item);
        // Of the mask just the opacity matters, so its colours aren't kept.
        cairo_push_group_with_content(context, CAIRO_CONTENT_ALPHA);
        paintUntil<DisplayList::Masked>();
        // The popped pattern belongs to the caller; the wrapper lets go of it at the end.
        CairoPattern mask(cairo_pop_group(context));
        cairo_push_group(context);
        paintUntil<DisplayList::Pop>();
        cairo_pop_group_to_source(context);
        cairo_mask(context, mask.get());
    }

    struct PixelBox {
        int left, top, width, height;
    };
    PixelBox pixelsOf(const Rect& points) const {
        // Rounded outwards, so that no touched pixel is missed: 10.2 to 20.7 at scale 1 is left
        // 10, width 11.
        int left = int(std::floor(points.x * scale)), top = int(std::floor(points.y * scale));
        return {left, top, int(std::ceil(points.right() * scale)) - left,
                int(std::ceil(points.bottom() * scale)) - top};
    }

    // A group is painted on a surface of its own, which is no larger than it must be.
    struct Bounded {
        // The box is in pixels, hence the identity matrix. Saving keeps the item's matrix as well
        // as the old clip.
        Bounded(const Painter& painter, const Item& item) : context(painter.context) {
            PixelBox box = painter.pixelsOf(item.bounds);
            cairo_save(context);
            cairo_identity_matrix(context);
            cairo_rectangle(context, box.left, box.top, box.width, box.height);
            cairo_clip(context);
        }
        // Groups pushed meanwhile must be popped by now, as cairo wants saves and groups closed in
        // the reverse order.
        ~Bounded() { cairo_restore(context); }
        cairo_t* context;
    };

    // Groups read their own ends.
    void draw(const Item&, const DisplayList::Masked&) {}
    void draw(const Item&, const DisplayList::Pop&) {}

    cairo_t* context;
    double scale;
    Rect room;
    const Item* next = nullptr;
    const Item* end = nullptr;
};

}  // namespace

// Lists of equal length are compared place by place. Otherwise the common beginning and end are
// taken off and all between counts as changed: from A B C to A X B C that is X alone, though every
// place after A differs.
std::vector<Rect> damage(const DisplayList& before, const DisplayList& after) {
    std::vector<Rect> all;
    const std::vector<Item>&old = before.items, &now = after.items;
    std::size_t head = 0, oldEnd = old.size(), nowEnd = now.size();
    if (oldEnd != nowEnd) {
        std::size_t shorter = std::min(oldEnd, nowEnd);
        while (head < shorter && same(old[head], now[head])) ++head;
        while (oldEnd > head && nowEnd > head && same(old[oldEnd - 1], now[nowEnd - 1])) --oldEnd, --nowEnd;
        // Where something was needs painting as much as where something is now, or the old picture
        // would stay.
        for (std::size_t i = head; i < oldEnd; ++i) addDamage(all, old[i].bounds);
        for (std::size_t i = head; i < nowEnd; ++i) addDamage(all, now[i].bounds);
        return all;
    }
    for (std::size_t i = 0; i < oldEnd; ++i) {
        if (same(old[i], now[i])) continue;
        addDamage(all, old[i].bounds);
        addDamage(all, now[i].bounds);
    }
    return all;
}

// Undoes cairo's multiplication by alpha. A channel mustn't be larger than alpha, or it would run
// into its neighbour.
std::uint32_t unmultiplied(std::uint32_t pixel) {
    std::uint32_t alpha = pixel >> 24;
    // Nothing to undo for the one, and a division by zero for the other.
    if (alpha == 255 || alpha == 0) return pixel;
    // Half of alpha is added to round to the nearest: 64 at alpha 128 is (16320 + 64) / 128 = 128.
    auto channel = [&](int shift) { return ((pixel >> shift & 255) * 255 + alpha / 2) / alpha << shift; };
    return alpha << 24 | channel(16) | channel(8) | channel(0);
}

Surface::Surface(Size size, double scale) : size_(size), scale_(scale), target(std::make_unique<Target>()) {
    // Part of a pixel gets a whole one: 100.2 becomes 101. The small deduction keeps 300.0000001,
    // a mere error of calculation, at 300.
    auto pixels = [scale](double points) { return int(std::ceil(points * scale - 0.001)); };
    target->surface.reset(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, pixels(size.width), pixels(size.height)));
    target->context.reset(cairo_create(target->surface.get()));
}
// Here, where Target is complete, as its unique_ptr needs that for deleting it.
Surface::~Surface() = default;
Surface::Surface(Surface&&) noexcept = default;
Surface& Surface::operator=(Surface&&) noexcept = default;

// Answers the rectangles painted, in pixels; none when nothing has changed.
std::vector<Rect> Surface::show(DisplayList next) {
    std::vector<Rect> painted;
    Rect whole{0, 0, double(width()), double(height())};
    for (const Rect& part : damage(shown, next)) {
        // A pixel more on each side: edges are smooth, and glyphs are moved to whole pixels.
        double left = std::floor(part.x * scale_) - 1, top = std::floor(part.y * scale_) - 1;
        Rect pixels = Rect{left, top, std::ceil(part.right() * scale_) + 1 - left,
                           std::ceil(part.bottom() * scale_) + 1 - top}
                          .intersection(whole);
        if (!pixels.empty()) painted.push_back(pixels);
    }
    // Parts may overlap. That does no harm where each is cleared first; the very first time all is painted in one go.
    bool isClear = shown.items.empty();
    // A surface that shows nothing is transparent and needs no clearing, but then no part may be
    // painted twice, or translucent things would get darker where parts overlap.
    if (isClear && painted.size() > 1) {
        Rect all;
        for (const Rect& part : painted) all = all.united(part);
        painted = {all};
    }
    // After the comparison, which needs the old list, and before painting, which reads the new one
    // from here.
    shown = std::move(next);
    for (const Rect& pixels : painted) paint(pixels, !isClear);
    // Completes what cairo may still hold back, before somebody reads the pixels directly.
    cairo_surface_flush(target->surface.get());
    return painted;
}

void Surface::paint(const Rect& pixels, bool clearFirst) {
    cairo_t* context = target->context.get();
    cairo_save(context);
    cairo_identity_matrix(context);
    cairo_rectangle(context, pixels.x, pixels.y, pixels.width, pixels.height);
    cairo_clip(context);
    // Translucent items and smooth edges would otherwise add to what is there from the last time.
    if (clearFirst) {
        cairo_set_operator(context, CAIRO_OPERATOR_CLEAR);
        cairo_paint(context);
        cairo_set_operator(context, CAIRO_OPERATOR_OVER);
    }
    // The items' bounds are in points, so the room must be, too.
    Painter(context, scale_)
        .paint(shown.items,
               {pixels.x / scale_, pixels.y / scale_, pixels.width / scale_, pixels.height / scale_});
    cairo_restore(context);
    // Cairo paints no more after its first failure, such as a shape that needs too much memory.
    if (cairo_status_t status = cairo_status(context); status != CAIRO_STATUS_SUCCESS) {
        logError(std::string("A part of the screen can't be painted: ") + cairo_status_to_string(status),
                 "UI");
        // A failed context keeps its error for good. The new one has the same surface, so what is
        // painted already remains.
        target->context.reset(cairo_create(target->surface.get()));
    }
}

int Surface::width() const {
    return cairo_image_surface_get_width(target->surface.get());
}
int Surface::height() const {
    return cairo_image_surface_get_height(target->surface.get());
}
// In bytes from row to row, which may be more than four times the width.
int Surface::stride() const {
    return cairo_image_surface_get_stride(target->surface.get());
}
// Colours here are multiplied by alpha; unmultiplied() gives the plain ones.
const std::uint32_t* Surface::pixels() const {
    return reinterpret_cast<const std::uint32_t*>(cairo_image_surface_get_data(target->surface.get()));
}

std::string Surface::png() const {
    std::string file;
    // Cairo hands over the file in pieces, so each is added behind the last.
    auto append = [](void* file, const unsigned char* data, unsigned size) {
        static_cast<std::string*>(file)->append(reinterpret_cast<const char*>(data), size);
        return CAIRO_STATUS_SUCCESS;
    };
    cairo_surface_write_to_png_stream(target->surface.get(), append, &file);
    return file;
}

}  // namespace platform
