/*
 * Hands colours, gradients, paths and shadows to cairo. For linear and radial gradients
 * setSource() first sets cairo's own pattern and then, where the matrix allows it, replaces it
 * with an image filled from a table of colours. Shadows are alpha masks: one shade() blurs the
 * alpha of a surface at a reduced size, the other blurs a small version of a path, stretches it
 * and keeps the result. The colour tables and the kept shadows are static and shared by all calls,
 * so these functions must not run on two threads at once.
 */
#include "Platform/UI/Drawing/Cairo.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <utility>
#include <vector>

namespace platform {
namespace {

// A colour that vanishes keeps its neighbour's hue on the way, so white into clear never passes grey.
void addStops(cairo_pattern_t* pattern, const GradientStops& stops, ColorScheme scheme) {
    auto add = [&](double location, const Color::Components& hue, float alpha) {
        cairo_pattern_add_color_stop_rgba(pattern, location, hue.red, hue.green, hue.blue, alpha);
    };
    for (std::size_t i = 0; i < stops.size(); ++i) {
        const Color::Components& color = stops[i].color.in(scheme);
        if (color.alpha > 0) {
            add(stops[i].location, color, color.alpha);
            continue;
        }
        // A clear stop is added twice at the same location, once in the hue of each neighbour.
        // White, clear, black thus fades out as white and comes back as black.
        if (i > 0) add(stops[i].location, stops[i - 1].color.in(scheme), 0);
        if (i + 1 < stops.size()) add(stops[i].location, stops[i + 1].color.in(scheme), 0);
    }
}

// Stops are expected in rising order: the first one not yet passed closes the interval. With stops
// at 0.2 and 0.6, location 0.3 mixes in a quarter of the second. Before the first and after the
// last stop the end colours go on.
Color::Components colorAt(const GradientStops& stops, double location, ColorScheme scheme) {
    if (stops.empty()) return {};
    if (location <= stops.front().location) return stops.front().color.in(scheme);
    for (std::size_t i = 1; i < stops.size(); ++i) {
        const GradientStop &from = stops[i - 1], &to = stops[i];
        if (location > to.location) continue;
        double span = to.location - from.location;
        return from.color.mixed(to.color, span > 0 ? (location - from.location) / span : 1).in(scheme);
    }
    return stops.back().color.in(scheme);
}

bool isOpaque(const GradientStops& stops, ColorScheme scheme) {
    return std::ranges::all_of(stops,
                               [&](const GradientStop& stop) { return stop.color.in(scheme).alpha >= 1; });
}

// --- Gradients ---
//
// Cairo works out the colour of each pixel anew, and slowly. Here they come out of a table, for as many pixels as can be
// seen.

using Pixel = std::uint32_t;

// Entries in the colour table, from the start of a gradient to its end.
constexpr int colors = 1024;

// The result points into one static surface, so the next call overwrites it: use up one table
// before asking for another. The pixels are premultiplied, as cairo keeps them, and can be copied
// straight into an image.
const Pixel* tableOf(const GradientStops& stops, ColorScheme scheme) {
    static const CairoSurface table(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, colors, 1));
    CairoContext filling(cairo_create(table.get()));
    CairoPattern spread(cairo_pattern_create_linear(0, 0, colors, 0));
    addStops(spread.get(), stops, scheme);
    // Replaces what the last gradient left; with cairo's usual operator it would shine through
    // wherever the new one is not opaque.
    cairo_set_operator(filling.get(), CAIRO_OPERATOR_SOURCE);
    cairo_set_source(filling.get(), spread.get());
    cairo_paint(filling.get());
    // Cairo may still hold back drawing, so flush before the memory is read directly.
    cairo_surface_flush(table.get());
    return reinterpret_cast<const Pixel*>(cairo_image_surface_get_data(table.get()));
}

// The part of a shape that the context's clip lets through. It can be told when the context is neither turned nor mirrored.
struct Visible {
    // The clip comes in user units, is cut to the shape and then widened to whole device pixels.
    // At a scale of 2 without offset, 10.2 to 15.3 becomes 20.4 to 30.6, so x is 20 and width 11.
    // These numbers hold only when isUpright is true; the members other than user and isUpright
    // mean nothing otherwise.
    Visible(cairo_t* context, const Rect& shape) {
        constexpr double around = 32;  // lines and letters stick out
        cairo_get_matrix(context, &user);
        isUpright = user.xy == 0 && user.yx == 0 && user.xx > 0 && user.yy > 0;
        double right, bottom;
        cairo_clip_extents(context, &x, &y, &right, &bottom);
        x = std::max(x, shape.x - around), right = std::min(right, shape.right() + around);
        y = std::max(y, shape.y - around), bottom = std::min(bottom, shape.bottom() + around);
        x = std::floor(x * user.xx + user.x0), y = std::floor(y * user.yy + user.y0);
        width = int(std::ceil(right * user.xx + user.x0) - x);
        height = int(std::ceil(bottom * user.yy + user.y0) - y);
    }

    // Asks for the pixels row by row; where all are the same in one direction, a few of them stand for the rest. What
    // hides all below it is copied rather than mixed.
    template <class FillRow>
    void setSource(cairo_t* context, const GradientStops& stops, ColorScheme scheme, int columns, int rows,
                   FillRow fillRow) const {
        const cairo_format_t format = isOpaque(stops, scheme) ? CAIRO_FORMAT_RGB24 : CAIRO_FORMAT_ARGB32;
        CairoSurface pixels(cairo_image_surface_create(format, columns, rows));
        std::uint8_t* data = cairo_image_surface_get_data(pixels.get());
        // Cairo gives no memory for a size it refuses, such as a negative one when nothing is
        // visible. The pattern that the caller set before then stays in use.
        if (!data) return;
        const std::ptrdiff_t stride = cairo_image_surface_get_stride(pixels.get());
        // The stride counts bytes and may be more than the width of a row, so it is added before
        // the cast to Pixel.
        for (int row = 0; row < rows; ++row) fillRow(reinterpret_cast<Pixel*>(data + row * stride), row);
        // Tells cairo that the memory was written behind its back.
        cairo_surface_mark_dirty(pixels.get());

        // Cairo ties a source to the matrix in force when it is set. With the identity one image
        // pixel lands on one device pixel, starting at x, y; the user's matrix comes back right
        // after.
        cairo_identity_matrix(context);
        cairo_set_source_surface(context, pixels.get(), x, y);
        // Repeating lets an image of one row or a few columns cover the whole visible part.
        cairo_pattern_set_extend(cairo_get_source(context), CAIRO_EXTEND_REPEAT);
        cairo_pattern_set_filter(cairo_get_source(context), CAIRO_FILTER_NEAREST);
        cairo_set_matrix(context, &user);
    }

    cairo_matrix_t user;
    bool isUpright;
    double x, y;
    int width, height;
};

void setLinear(cairo_t* context, const GradientStops& stops, const Gradient::Linear& course, const Rect& room,
               ColorScheme scheme) {
    const Point from = room.at(course.start), to = room.at(course.end);
    CairoPattern plain(cairo_pattern_create_linear(from.x, from.y, to.x, to.y));
    addStops(plain.get(), stops, scheme);
    // Set first as the fallback: it stays when the context is turned or mirrored, when start and
    // end coincide, or when the image can't be made.
    cairo_set_source(context, plain.get());
    const Point way = to - from;
    const double length = way.x * way.x + way.y * way.y;
    const Visible seen(context, room);
    if (!seen.isUpright || length == 0) return;

    const auto& user = seen.user;
    const Pixel* color = tableOf(stops, scheme);
    // The middle of the first visible pixel, taken back to user units and measured from the start
    // of the gradient.
    const Point first = Point{(seen.x + 0.5 - user.x0) / user.xx, (seen.y + 0.5 - user.y0) / user.yy} - from;
    // Projected onto the way and divided by its squared length, a point gives its part of the
    // gradient, here counted in table entries. From (0, 0) to (200, 0) at scale 1 with x at 50:
    // 50.5 * 200 / 40000 * 1024 = 258.56, so entry 258.
    const double start = (first.x * way.x + first.y * way.y) / length * colors;
    // How many entries one device pixel moves on, to the right and downwards. In the same example
    // across is 5.12 and down is 0.
    const double across = way.x / length / user.xx * colors, down = way.y / length / user.yy * colors;
    constexpr int strip = 64;  // a narrower one is drawn pixel by pixel
    // A gradient that runs straight across needs one row, one that runs straight down at most 64
    // columns; the repeating source supplies the rest.
    const int columns = way.x == 0 ? std::min(seen.width, strip) : seen.width,
              rows = way.y == 0 ? 1 : seen.height;
    seen.setSource(context, stops, scheme, columns, rows, [&](Pixel* pixels, int row) {
        const auto colorOf = [&](int column) {
            // Clamped, so pixels before the start and past the end take the first and last colour.
            return color[int(std::clamp(start + row * down + column * across, 0.0, colors - 1.0))];
        };
        if (across == 0) return void(std::fill_n(pixels, columns, colorOf(0)));
        for (int column = 0; column < columns; ++column) pixels[column] = colorOf(column);
    });
}

void setRadial(cairo_t* context, const GradientStops& stops, const Gradient::Radial& course, const Rect& room,
               ColorScheme scheme) {
    const Point center = room.at(course.center);
    CairoPattern plain(cairo_pattern_create_radial(center.x, center.y, course.startRadius, center.x, center.y,
                                                   course.endRadius));
    addStops(plain.get(), stops, scheme);
    cairo_set_source(context, plain.get());
    const Visible seen(context, room);
    const auto& user = seen.user;
    // The table works with distances in device pixels, which make circles only when both scales
    // are equal. Other cases, and an end radius not beyond the start radius, keep cairo's pattern.
    if (!seen.isUpright || user.xx != user.yy || course.endRadius <= course.startRadius) return;

    // By the square of the distance, so that no pixel needs a root.
    static std::array<Pixel, 16 * colors> bySquare;
    // Kept as a float, because the index is limited before it is turned into a whole number.
    constexpr float last = bySquare.size() - 1;
    const Pixel* color = tableOf(stops, scheme);
    const double span = course.endRadius - course.startRadius;
    for (std::size_t i = 0; i < bySquare.size(); ++i) {
        // Entry i stands for a squared distance of (i + 0.5) / 16384 of the squared end radius.
        // Near the centre the steps are coarse: entry 0 alone reaches out to 1/128 of the radius,
        // which is why this table is 16 times longer than that of the colours.
        const double distance = course.endRadius * std::sqrt((double(i) + 0.5) / double(bySquare.size()));
        bySquare[i] = color[int(std::clamp((distance - course.startRadius) / span, 0.0, 1.0) * (colors - 1))];
    }
    // Everything beyond the end radius falls on this entry, so it must be exactly the last colour.
    bySquare.back() = color[colors - 1];
    const double end = course.endRadius * user.xx;
    // Turns a squared distance in device pixels into an index. For an end radius of 100 at scale 2
    // it is 16384 / 40000 = 0.4096; a pixel 100 away gets 10000 * 0.4096 = 4096, a quarter of the
    // table and thus half the radius.
    const auto perSquare = float(double(bySquare.size()) / (end * end));
    const auto left = float(seen.x + 0.5 - center.x * user.xx - user.x0),
               top = float(seen.y + 0.5 - center.y * user.yy - user.y0);
    seen.setSource(context, stops, scheme, seen.width, seen.height, [&](Pixel* pixels, int row) {
        // The vertical share is the same for a whole row, so it is worked out once.
        const float y = top + float(row), down = y * y;
        for (int column = 0; column < seen.width; ++column) {
            const float x = left + float(column);
            pixels[column] = bySquare[std::size_t(int(std::min((x * x + down) * perSquare, last)))];
        }
    });
}

// Cairo knows no angular gradient: a fan of narrow patches, each from one colour to the next.
CairoPattern angular(const GradientStops& stops, const Gradient::Angular& course, const Rect& room,
                     ColorScheme scheme) {
    constexpr int patches = 72;
    constexpr double degree = std::numbers::pi / 180;
    Point center = room.at(course.center);
    // The diagonal reaches every corner from a centre inside the room. The tenth on top makes up
    // for the straight outer edges of the patches, which cut inside the circle.
    double reach = std::hypot(room.width, room.height) * 1.1;
    CairoPattern fan(cairo_pattern_create_mesh());
    auto at = [&](double angle) {
        return Point{center.x + reach * std::cos(angle * degree),
                     center.y + reach * std::sin(angle * degree)};
    };
    // Angles beyond the end of the gradient keep its last colour.
    double turn = course.endAngle - course.startAngle;
    for (int i = 0; i < patches; ++i) {
        double from = 360.0 * i / patches, to = 360.0 * (i + 1) / patches;
        Point a = at(course.startAngle + from), b = at(course.startAngle + to);
        cairo_mesh_pattern_begin_patch(fan.get());
        cairo_mesh_pattern_move_to(fan.get(), center.x, center.y);
        cairo_mesh_pattern_line_to(fan.get(), a.x, a.y);
        cairo_mesh_pattern_line_to(fan.get(), b.x, b.y);
        auto corner = [&](unsigned index, double angle) {
            Color::Components c = colorAt(stops, turn != 0 ? angle / turn : 0, scheme);
            cairo_mesh_pattern_set_corner_color_rgba(fan.get(), index, c.red, c.green, c.blue, c.alpha);
        };
        // All patches meet in the centre, so that corner has no angle of its own and takes the
        // colour halfway between the other two.
        corner(0, (from + to) / 2);
        corner(1, from);
        corner(2, to);
        cairo_mesh_pattern_end_patch(fan.get());
    }
    return fan;
}

// Three box blurs one after the other come close to a bell curve.
void blur(cairo_surface_t* surface, int reach) {
    cairo_surface_flush(surface);
    int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
    int stride = cairo_image_surface_get_stride(surface), box = 2 * reach + 1;
    std::uint8_t* pixels = cairo_image_surface_get_data(surface);
    if (!pixels || reach < 1) return;
    // Whole rows at a time, so that neighbours in memory are worked on together.
    const std::size_t size = std::size_t(stride) * std::size_t(height);
    // The sliding sum needs the values from before this pass, which the writing would destroy, so
    // both passes read from a copy.
    std::vector<std::uint8_t> before(size);
    std::vector<std::uint32_t> sums(width, 0u);
    for (int round = 0; round < 3; ++round) {
        std::copy_n(pixels, before.size(), before.data());
        for (int y = 0; y < height; ++y) {
            const std::uint8_t* from = before.data() + y * stride;
            // The sum slides along: one pixel enters on the right, the mean is written, one leaves
            // on the left. With a reach of 1 the row 0, 90, 0 becomes 30, 30, 30.
            std::uint32_t sum = 0;
            for (int x = 0; x < std::min(reach, width); ++x) sum += from[x];
            for (int x = 0; x < width; ++x) {
                if (x + reach < width) sum += from[x + reach];
                pixels[y * stride + x] = std::uint8_t(sum / std::uint32_t(box));
                if (x >= reach) sum -= from[x - reach];
            }
        }
        std::copy_n(pixels, before.size(), before.data());
        // The same sliding sum downwards, one for each column. The last round left its remains in
        // them, so they start again from zero.
        std::ranges::fill(sums, 0);
        auto row = [&](int y) { return before.data() + y * stride; };
        for (int y = 0; y < std::min(reach, height); ++y)
            for (int x = 0; x < width; ++x) sums[std::size_t(x)] += row(y)[x];
        for (int y = 0; y < height; ++y) {
            if (y + reach < height)
                for (int x = 0; x < width; ++x) sums[std::size_t(x)] += row(y + reach)[x];
            for (int x = 0; x < width; ++x)
                pixels[y * stride + x] = std::uint8_t(sums[std::size_t(x)] / std::uint32_t(box));
            if (y >= reach)
                for (int x = 0; x < width; ++x) sums[std::size_t(x)] -= row(y - reach)[x];
        }
    }
    cairo_surface_mark_dirty(surface);
}

}  // namespace

bool isOpaque(const Paint& paint, ColorScheme scheme) {
    return paint.gradient() ? isOpaque(paint.gradient()->stops, scheme) : paint.color().in(scheme).alpha >= 1;
}

void setSource(cairo_t* context, const Paint& paint, const Rect& room, ColorScheme scheme) {
    const Gradient* gradient = paint.gradient();
    if (!gradient) return setSource(context, paint.color().in(scheme));
    if (auto* linear = std::get_if<Gradient::Linear>(&gradient->course))
        return setLinear(context, gradient->stops, *linear, room, scheme);
    // The temporary pattern may go right after the call, since the context holds a reference of
    // its own.
    if (auto* around = std::get_if<Gradient::Angular>(&gradient->course))
        return cairo_set_source(context, angular(gradient->stops, *around, room, scheme).get());
    auto& radial = std::get<Gradient::Radial>(gradient->course);
    setRadial(context, gradient->stops, radial, room, scheme);
}

// Takes alpha in the top byte and scales the other three by it; adding 127 rounds to the nearest.
// 0x80FF0000 has alpha 128, so red becomes (255 * 128 + 127) / 255 = 128 and the result is
// 0x80800000.
std::uint32_t premultiplied(std::uint32_t color) {
    std::uint32_t alpha = color >> 24;
    auto channel = [&](int shift) { return (((color >> shift & 255) * alpha + 127) / 255) << shift; };
    return alpha == 255 ? color : alpha << 24 | channel(16) | channel(8) | channel(0);
}

// The verbs say how many points to take: one for a move or a line, three for a curve, none for
// closing. The outline is held in a local because next points into it.
void tracePath(cairo_t* context, const Path& path) {
    cairo_new_path(context);
    Path::Outline outline = path.outline();
    const Point* next = outline.points.data();
    for (Path::Verb verb : outline.verbs) {
        switch (verb) {
            case Path::Verb::move:
                cairo_move_to(context, next->x, next->y), ++next;
                break;
            case Path::Verb::line:
                cairo_line_to(context, next->x, next->y), ++next;
                break;
            case Path::Verb::curve:
                cairo_curve_to(context, next[0].x, next[0].y, next[1].x, next[1].y, next[2].x, next[2].y);
                next += 3;
                break;
            case Path::Verb::close:
                cairo_close_path(context);
                break;
        }
    }
}

CairoSurface shade(cairo_surface_t* content, double radius) {
    // Nobody sees the pixels of a wide blur, so it is made from fewer: each stands for a square of real ones.
    const int coarse = std::clamp(int(radius / 3), 1, 4);
    const int width = cairo_image_surface_get_width(content),
              height = cairo_image_surface_get_height(content);
    // Rounded up so that a last, incomplete block has its place: 10 pixels in blocks of 4 make 3
    // columns.
    const int columns = (width + coarse - 1) / coarse, rows = (height + coarse - 1) / coarse;
    CairoSurface small(cairo_image_surface_create(CAIRO_FORMAT_A8, columns, rows));
    CairoSurface shadow(cairo_image_surface_create(CAIRO_FORMAT_A8, width, height));
    cairo_surface_flush(content);
    auto row = [](cairo_surface_t* surface, int y) {
        return cairo_image_surface_get_data(surface) +
               std::ptrdiff_t(y) * cairo_image_surface_get_stride(surface);
    };
    if (!cairo_image_surface_get_data(small.get()) || !cairo_image_surface_get_data(shadow.get()))
        return shadow;

    std::vector<std::uint32_t> sums(columns, 0u);
    for (int y = 0; y < height; ++y) {
        auto* pixels = reinterpret_cast<const std::uint32_t*>(row(content, y));
        // The content must have 32 bits per pixel with alpha on top; its colours don't matter.
        for (int x = 0; x < width; ++x) sums[std::size_t(x / coarse)] += pixels[x] >> 24;
        // A row of blocks is written when its last line has been added, or at the bottom of the
        // picture.
        if ((y + 1) % coarse && y + 1 < height) continue;
        std::uint8_t* to = row(small.get(), y / coarse);
        // The divisor is the full square even for blocks cut off by the border, as if the missing
        // pixels were clear. The exchange empties the sum for the next row of blocks.
        for (std::uint32_t& sum : sums)
            *to++ = std::uint8_t(std::exchange(sum, 0) / std::uint32_t(coarse * coarse));
    }
    blur(small.get(), int(std::lround(radius / coarse)));

    // Back to real pixels, each between its four nearest.
    struct Between {
        int before, after, part;  // of 256
    };
    auto between = [&](int pixel, int count) {
        // Finds the middle of a real pixel among the middles of the small ones, in 256ths. With
        // blocks of 4, pixel 5 gives 11 * 128 / 4 - 128 = 224: between 0 and 1, 224 parts towards
        // 1. At the borders the outermost small pixel is used alone.
        int place = std::clamp((2 * pixel + 1) * 128 / coarse - 128, 0, (count - 1) * 256);
        return Between{place / 256, std::min(place / 256 + 1, count - 1), place % 256};
    };
    std::vector<Between> across;
    for (int x = 0; x < width; ++x) across.push_back(between(x, columns));
    // Each row is mixed downwards first and then across. Both weights add up to 256, so the
    // product is 65536 times too large and is shifted by 16.
    std::vector<int> mixed(columns, 0);
    for (int y = 0; y < height; ++y) {
        Between down = between(y, rows);
        const std::uint8_t *above = row(small.get(), down.before), *below = row(small.get(), down.after);
        for (int x = 0; x < columns; ++x)
            mixed[std::size_t(x)] = above[x] * (256 - down.part) + below[x] * down.part;
        std::uint8_t* to = row(shadow.get(), y);
        for (const Between& x : across)
            *to++ = std::uint8_t(
                (mixed[std::size_t(x.before)] * (256 - x.part) + mixed[std::size_t(x.after)] * x.part) >> 16);
    }
    cairo_surface_mark_dirty(shadow.get());
    return shadow;
}

// How far from a corner the outline first touches the sides of its frame. In a rounded rectangle
// of 100 by 60 with radius 10, the point (10, 0) lies on the top edge, 10 from the corner, so the
// result is 10; a plain rectangle gives 0.
double roundness(const Path& shape) {
    Rect frame = shape.bounds();
    double farthest = 0;
    for (Point point : shape.outline().points) {
        double x = std::min(point.x - frame.x, frame.right() - point.x);
        double y = std::min(point.y - frame.y, frame.bottom() - point.y);
        if (std::min(x, y) < 0.001) farthest = std::max({farthest, x, y});
    }
    return farthest;
}

ShapeShadow shade(const Path& shape, double scale, double radius) {
    struct Known {
        Path shape;
        double scale, radius;
        CairoSurface alpha;
    };
    // The cache owns the surfaces and callers get a bare pointer. It is good until 32 newer
    // shadows have come, when its entry is written over.
    static std::array<Known, 32> known;
    static std::size_t oldest = 0;
    // Rounded before the search, so radii that hardly differ share an entry.
    radius = std::round(radius);
    // Room on each side for three box blurs of this reach and one pixel more: 31 for a radius of
    // 10.
    const int beyond = 3 * int(std::lround(radius)) + 1;
    for (const Known& one : known)
        if (one.alpha && one.shape == shape && one.scale == scale && one.radius == radius)
            return {one.alpha.get(), beyond};

    // Along a straight side the shadow is the same everywhere. So a small shape is blurred, and its middle drawn out.
    Rect frame = shape.bounds();
    int width = int(std::lround(frame.width * scale)), height = int(std::lround(frame.height * scale));
    // So far from the side do corner and blur still have a say; further in, a straight side looks
    // the same everywhere.
    int end = int(std::ceil(roundness(shape) * scale)) + beyond + 1;
    // Two ends and one pixel between them to be drawn out. With roundness 10, scale 2 and radius
    // 10, end is 20 + 31 + 1 = 52, so a shape 600 pixels wide is blurred at 105.
    int columns = std::min(width, 2 * end + 1), rows = std::min(height, 2 * end + 1);
    CairoSurface small(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, columns + 2 * beyond, rows + 2 * beyond));
    CairoContext context(cairo_create(small.get()));
    cairo_scale(context.get(), scale, scale);
    // The context is scaled already, so these device pixels are divided by the scale.
    tracePath(context.get(), shape.within({beyond / scale, beyond / scale, columns / scale, rows / scale}));
    cairo_fill(context.get());
    CairoSurface corners = shade(small.get(), radius);
    cairo_surface_flush(corners.get());

    CairoSurface alpha(cairo_image_surface_create(CAIRO_FORMAT_A8, width + 2 * beyond, height + 2 * beyond));
    const std::uint8_t* from = cairo_image_surface_get_data(corners.get());
    std::uint8_t* to = cairo_image_surface_get_data(alpha.get());
    if (from && to) {
        // The middle column and row of the small shadow, the ones that get repeated.
        int side = beyond + columns / 2, top = beyond + rows / 2;
        for (int y = 0; y < height + 2 * beyond; ++y) {
            // Rows above the middle are taken as they are, then the middle one repeats, then the
            // lower ones follow. With 105 rows for a height of 205 and top at 83, y = 150 still
            // reads row 83 and y = 184 reads row 84.
            int source = y < top ? y : std::max(top, y - (height - rows));
            const std::uint8_t* row =
                from + std::ptrdiff_t(source) * cairo_image_surface_get_stride(corners.get());
            std::uint8_t* next = to + std::ptrdiff_t(y) * cairo_image_surface_get_stride(alpha.get());
            next = std::copy_n(row, side, next);
            // The left end, width - columns copies of the middle pixel, and the right end together
            // fill exactly width + 2 * beyond bytes. A shape that was small enough from the start
            // gets no copies.
            next = std::fill_n(next, width - columns, row[side]);
            std::copy_n(row + side, columns + 2 * beyond - side, next);
        }
        cairo_surface_mark_dirty(alpha.get());
    }
    // The entries are used in turn, so the one written longest ago makes way, even if it was found
    // again since.
    Known& entry = known[oldest++ % known.size()];
    entry = {shape, scale, radius, std::move(alpha)};
    return {entry.alpha.get(), beyond};
}

}  // namespace platform
