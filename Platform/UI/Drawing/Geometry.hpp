/*
 * Gives drawing and layout plain value types for places, sizes, margins and affine maps, computed
 * in doubles with no shared state. A Rect finds places inside itself through a UnitPoint, shrinks
 * by Insets and grows around others by union. Alignment turns the room a child leaves over into an
 * offset, and Transform maps points and rectangles and combines with other transforms. Nothing
 * checks its input: negative sides and singular transforms pass through, so callers ask empty() or
 * invertible() where that matters.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <limits>

namespace platform {

// Stands for "no limit", such as the width of a text that is never broken. It has to be compared
// before any conversion to an integer, which can't hold it.
inline constexpr double infinity = std::numeric_limits<double>::infinity();

// Everything is measured in points, x to the right and y downwards.
struct Point {
    double x = 0;
    double y = 0;

    // Compares exactly, here and in the types below, so two results that differ by a rounding
    // error are unequal.
    bool operator==(const Point&) const = default;
    constexpr Point operator+(Point other) const { return {x + other.x, y + other.y}; }
    constexpr Point operator-(Point other) const { return {x - other.x, y - other.y}; }
    constexpr Point operator*(double factor) const { return {x * factor, y * factor}; }
    constexpr Point& operator+=(Point other) { return *this = *this + other; }
    double distance(Point other) const { return std::hypot(x - other.x, y - other.y); }
};

struct Size {
    double width = 0;
    double height = 0;

    bool operator==(const Size&) const = default;
    constexpr Size operator*(double factor) const { return {width * factor, height * factor}; }
};

// A place in a rectangle of any size: {0, 0} is its top leading corner, {1, 1} the opposite one.
struct UnitPoint {
    double x = 0;
    double y = 0;

    bool operator==(const UnitPoint&) const = default;

    static const UnitPoint topLeading, top, topTrailing;
    static const UnitPoint leading, center, trailing;
    static const UnitPoint bottomLeading, bottom, bottomTrailing;
};
// A type is incomplete inside its own body, so constants of that type can only be declared there
// and are defined here. As inline variables they may stand in a header that many sources include.
inline constexpr UnitPoint UnitPoint::topLeading{0, 0}, UnitPoint::top{0.5, 0}, UnitPoint::topTrailing{1, 0};
inline constexpr UnitPoint UnitPoint::leading{0, 0.5}, UnitPoint::center{0.5, 0.5},
    UnitPoint::trailing{1, 0.5};
inline constexpr UnitPoint UnitPoint::bottomLeading{0, 1}, UnitPoint::bottom{0.5, 1},
    UnitPoint::bottomTrailing{1, 1};

// One bit an edge, so that a set of them fits one value: horizontal is 2 | 8 = 10, vertical 1 | 4
// = 5 and all 15.
enum class Edge : unsigned char {
    none = 0,
    top = 1,
    leading = 2,
    bottom = 4,
    trailing = 8,
    horizontal = leading | trailing,
    vertical = top | bottom,
    all = horizontal | vertical,
};
// A scoped enum has no bit operators of its own, hence the way through unsigned. The named edges
// give at most 15, which fits the underlying byte.
constexpr Edge operator|(Edge a, Edge b) {
    return Edge(static_cast<unsigned>(a) | static_cast<unsigned>(b));
}
constexpr Edge operator&(Edge a, Edge b) {
    return Edge(static_cast<unsigned>(a) & static_cast<unsigned>(b));
}
// Asks for all bits of the second argument, not just one: top doesn't contain vertical, since 1 &
// 5 is 1 and not 5. Every set contains none.
constexpr bool contains(Edge edges, Edge edge) {
    return (edges & edge) == edge;
}

struct Insets {
    double top = 0;
    double leading = 0;
    double bottom = 0;
    double trailing = 0;

    constexpr Insets() = default;
    constexpr Insets(double top, double leading, double bottom, double trailing)
        : top(top), leading(leading), bottom(bottom), trailing(trailing) {}
    // Edges that aren't in the set get 0: Insets(Edge::horizontal, 8) is 8 at leading and
    // trailing, 0 at top and bottom.
    constexpr Insets(Edge edges, double amount)
        : top(contains(edges, Edge::top) ? amount : 0),
          leading(contains(edges, Edge::leading) ? amount : 0),
          bottom(contains(edges, Edge::bottom) ? amount : 0),
          trailing(contains(edges, Edge::trailing) ? amount : 0) {}

    bool operator==(const Insets&) const = default;
    constexpr double horizontal() const { return leading + trailing; }
    constexpr double vertical() const { return top + bottom; }
};

struct Rect {
    double x = 0;
    double y = 0;
    double width = 0;
    double height = 0;

    constexpr Rect() = default;
    constexpr Rect(double x, double y, double width, double height)
        : x(x), y(y), width(width), height(height) {}
    constexpr Rect(Point origin, Size size) : Rect(origin.x, origin.y, size.width, size.height) {}

    bool operator==(const Rect&) const = default;
    constexpr Point origin() const { return {x, y}; }
    constexpr Size size() const { return {width, height}; }
    constexpr double right() const { return x + width; }
    constexpr double bottom() const { return y + height; }
    // {10, 20, 100, 50} at {0.5, 0.5} gives {60, 45}. Places below 0 or above 1 are not limited
    // and lie outside.
    constexpr Point at(UnitPoint place) const { return {x + width * place.x, y + height * place.y}; }
    constexpr Point center() const { return at(UnitPoint::center); }
    // Written as a negation so that a side that is negative or not a number counts as empty too.
    constexpr bool empty() const { return !(width > 0 && height > 0); }

    // The left and top sides belong to the rectangle, the right and bottom ones don't, so
    // neighbours that share a side never both claim a point on it.
    constexpr bool contains(Point point) const {
        return point.x >= x && point.x < right() && point.y >= y && point.y < bottom();
    }
    // Rectangles that only touch don't intersect: one that ends at x = 10 and one that begins
    // there fail at 10 < 10.
    constexpr bool intersects(const Rect& other) const {
        return x < other.right() && other.x < right() && y < other.bottom() && other.y < bottom();
    }
    // Sides are kept from going negative when the two lie apart: {0, 0, 10, 10} and {20, 0, 5, 5}
    // give {20, 0, 0, 5}, which is empty() though not all zero.
    constexpr Rect intersection(const Rect& other) const {
        double left = std::max(x, other.x), top = std::max(y, other.y);
        return {left, top, std::max(0.0, std::min(right(), other.right()) - left),
                std::max(0.0, std::min(bottom(), other.bottom()) - top)};
    }
    // The smallest rectangle around both; an empty one adds nothing.
    constexpr Rect united(const Rect& other) const {
        // Without these two tests a default rectangle would pull the union to {0, 0}. With them, a
        // sum of areas can start from Rect() and grow.
        if (empty()) return other;
        if (other.empty()) return *this;
        double left = std::min(x, other.x), top = std::min(y, other.y);
        return {left, top, std::max(right(), other.right()) - left, std::max(bottom(), other.bottom()) - top};
    }
    constexpr Rect offset(Point by) const { return {x + by.x, y + by.y, width, height}; }
    // Insets larger than the rectangle leave negative sides: {0, 0, 10, 10} inset by 6 is {6, 6,
    // -2, -2}, which empty() reports. Negative insets enlarge it.
    constexpr Rect inset(const Insets& by) const {
        return {x + by.leading, y + by.top, width - by.horizontal(), height - by.vertical()};
    }
    constexpr Rect inset(double by) const { return inset({by, by, by, by}); }
};

enum class HorizontalAlignment : unsigned char { leading, center, trailing };
enum class VerticalAlignment : unsigned char { top, center, bottom, firstBaseline };

struct Alignment {
    HorizontalAlignment horizontal = HorizontalAlignment::center;
    VerticalAlignment vertical = VerticalAlignment::center;

    bool operator==(const Alignment&) const = default;

    static const Alignment topLeading, top, topTrailing;
    static const Alignment leading, center, trailing;
    static const Alignment bottomLeading, bottom, bottomTrailing;

    // Where a child of one size stands in a room of another.
    constexpr Point place(Size child, Size room) const {
        // The share of the free room that goes before the child. In a room of 100 a child of 40
        // stands at 0, 30 or 60. A child that is too large gets a negative offset, so a centred
        // one sticks out equally on both sides.
        double x = horizontal == HorizontalAlignment::leading  ? 0
                   : horizontal == HorizontalAlignment::center ? 0.5
                                                               : 1;
        // firstBaseline ends up with top here, because two sizes don't tell where a baseline lies.
        double y = vertical == VerticalAlignment::center   ? 0.5
                   : vertical == VerticalAlignment::bottom ? 1
                                                           : 0;
        return {(room.width - child.width) * x, (room.height - child.height) * y};
    }
};
inline constexpr Alignment Alignment::topLeading{HorizontalAlignment::leading, VerticalAlignment::top};
inline constexpr Alignment Alignment::top{HorizontalAlignment::center, VerticalAlignment::top};
inline constexpr Alignment Alignment::topTrailing{HorizontalAlignment::trailing, VerticalAlignment::top};
inline constexpr Alignment Alignment::leading{HorizontalAlignment::leading, VerticalAlignment::center};
inline constexpr Alignment Alignment::center{HorizontalAlignment::center, VerticalAlignment::center};
inline constexpr Alignment Alignment::trailing{HorizontalAlignment::trailing, VerticalAlignment::center};
inline constexpr Alignment Alignment::bottomLeading{HorizontalAlignment::leading, VerticalAlignment::bottom};
inline constexpr Alignment Alignment::bottom{HorizontalAlignment::center, VerticalAlignment::bottom};
inline constexpr Alignment Alignment::bottomTrailing{HorizontalAlignment::trailing,
                                                     VerticalAlignment::bottom};

// x' = a x + c y + dx, y' = b x + d y + dy
struct Transform {
    // The defaults are the identity, which moves nothing.
    double a = 1, b = 0, c = 0, d = 1, dx = 0, dy = 0;

    bool operator==(const Transform&) const = default;

    static constexpr Transform translation(Point by) { return {1, 0, 0, 1, by.x, by.y}; }
    // The offset keeps the given point in place: scaling by 2 around x = 10 gives dx = -10, and 10
    // maps to 20 - 10 = 10.
    static constexpr Transform scale(double x, double y, Point around = {}) {
        return {x, 0, 0, y, around.x * (1 - x), around.y * (1 - y)};
    }
    // Positive angles turn clockwise on screen because y runs downwards: at 90 degrees {1, 0} goes
    // to {0, 1}, which is below.
    static Transform rotation(double degrees, Point around = {}) {
        double radians = degrees * 3.14159265358979323846 / 180;
        Transform turn{std::cos(radians), std::sin(radians), -std::sin(radians), std::cos(radians), 0, 0};
        // Turns about {0, 0} first and then moves back by as much as the centre has strayed. This
        // must be computed while dx and dy are still zero.
        Point moved = around - turn.apply(around);
        turn.dx = moved.x, turn.dy = moved.y;
        return turn;
    }

    constexpr Point apply(Point p) const { return {a * p.x + c * p.y + dx, b * p.x + d * p.y + dy}; }
    constexpr Rect apply(const Rect& r) const {
        // Pure scaling with positive factors keeps the corners in order, so two products do. A
        // negative factor would give a negative width here and takes the long way.
        if (b == 0 && c == 0 && a > 0 && d > 0) return {apply(r.origin()), {r.width * a, r.height * d}};
        // A turned rectangle isn't upright any more, so the result is the upright box around its
        // four corners. A unit square turned by 45 degrees gives a box about 1.41 wide, and the
        // inverse doesn't bring the square back.
        Point p = apply(r.origin()), q = apply({r.right(), r.y}), s = apply({r.x, r.bottom()}),
              t = apply({r.right(), r.bottom()});
        double left = std::min({p.x, q.x, s.x, t.x}), top = std::min({p.y, q.y, s.y, t.y});
        return {left, top, std::max({p.x, q.x, s.x, t.x}) - left, std::max({p.y, q.y, s.y, t.y}) - top};
    }
    // First the other, then this one: the way nested drawing adds up.
    constexpr Transform operator*(const Transform& o) const {
        // Order counts: translation({10, 0}) * scale(2, 2) takes x = 3 to 6 and then 16, while the
        // factors swapped take it to 13 and then 26.
        return {a * o.a + c * o.b, b * o.a + d * o.b,        a * o.c + c * o.d,
                b * o.c + d * o.d, a * o.dx + c * o.dy + dx, b * o.dx + d * o.dy + dy};
    }
    constexpr bool invertible() const { return a * d - b * c != 0; }
    // Needs invertible() to hold; otherwise it divides by zero. For a scale of 2 with dx = 10 the
    // area is 4, so a becomes 0.5 and dx becomes -5, and 16 goes back to 3.
    constexpr Transform inverted() const {
        double area = a * d - b * c;
        return {d / area, -b / area, -c / area, a / area, (c * dy - d * dx) / area, (b * dx - a * dy) / area};
    }
};

}  // namespace platform
