/*
 * Keeps an outline either as a shape of a few numbers or as a list of verbs with their points. A
 * shape stays numbers until add() has to append to it; then outline() spells it out and the path
 * is a free one from there on. Copies of a path share their points, so add() and offset() change a
 * copy of their own and not what others see. The frame grows along with the points, and contains()
 * uses it to turn down far points before it walks the outline.
 */
#include "Platform/UI/Drawing/Path.hpp"

#include <numbers>
#include <utility>

namespace platform {
namespace {

constexpr double degree = std::numbers::pi / 180;

Point onCircle(Point center, double radius, double angle) {
    return {center.x + radius * std::cos(angle * degree), center.y + radius * std::sin(angle * degree)};
}

// Positive when b lies clockwise from a, as y grows downwards; 0 when both lie on one line.
double cross(Point a, Point b) {
    return a.x * b.y - a.y * b.x;
}

}  // namespace

void Path::add(Verb verb, std::initializer_list<Point> points) {
    if (kind != Kind::free) {
        // outline() still reads the kind and the frame, so the kind may change only after it.
        drawn = std::make_shared<Outline>(outline());
        kind = Kind::free;
    } else if (!drawn) {
        drawn = std::make_shared<Outline>();
    } else if (drawn.use_count() > 1) {
        drawn = std::make_shared<Outline>(*drawn);
    }
    for (Point point : points) {
        // The first point replaces the empty frame, which would otherwise pull 0, 0 into the
        // bounds. Control points count too, so the bounds may be larger than the curve but not
        // smaller.
        if (drawn->points.empty()) frame = {point, {}};
        double right = std::max(frame.right(), point.x), bottom = std::max(frame.bottom(), point.y);
        frame.x = std::min(frame.x, point.x), frame.y = std::min(frame.y, point.y);
        frame.width = right - frame.x, frame.height = bottom - frame.y;
        drawn->points.push_back(point);
    }
    drawn->verbs.push_back(verb);
}

Path& Path::move(Point to) {
    return add(Verb::move, {to}), *this;
}
Path& Path::line(Point to) {
    // An outline has to begin with a move; arc() relies on this when it opens a path.
    return add(empty() ? Verb::move : Verb::line, {to}), *this;
}
Path& Path::curve(Point control1, Point control2, Point to) {
    return add(Verb::curve, {control1, control2, to}), *this;
}
Path& Path::close() {
    return add(Verb::close, {}), *this;
}

Path& Path::arc(Point center, double radius, double startAngle, double endAngle) {
    line(onCircle(center, radius, startAngle));
    // One curve spans a quarter turn at most: 0 to 270 gives three steps of 90 with handles of
    // 0.552 times the radius. Running backwards makes step and handle negative, which turns the
    // tangents around too.
    int parts = std::max(1, int(std::ceil(std::abs(endAngle - startAngle) / 90)));
    double step = (endAngle - startAngle) / parts, handle = 4.0 / 3 * std::tan(step * degree / 4) * radius;
    for (int i = 0; i < parts; ++i) {
        double from = startAngle + step * i, to = from + step;
        Point start = onCircle(center, radius, from), end = onCircle(center, radius, to);
        curve(start + onCircle({}, handle, from + 90), end - onCircle({}, handle, to + 90), end);
    }
    return *this;
}

Path& Path::tangentArc(Point corner, Point next, double radius) {
    if (empty()) move(corner);
    Point from = drawn->points.back(), in = from - corner, out = next - corner;
    double lengthIn = from.distance(corner), lengthOut = next.distance(corner);
    if (radius <= 0 || lengthIn == 0 || lengthOut == 0 || cross(in, out) == 0) return line(corner);
    in = in * (1 / lengthIn), out = out * (1 / lengthOut);
    // Half the angle between the two legs. At a right angle it is 45°, so the arc touches one
    // radius away from the corner and its control points lie 0.448 of a radius from it.
    double half = std::acos(std::clamp(in.x * out.x + in.y * out.y, -1.0, 1.0)) / 2;
    double toTouch = radius / std::tan(half);
    Point start = corner + in * toTouch, end = corner + out * toTouch;
    double handle = toTouch - 4.0 / 3 * std::tan((90 * degree - half) / 2) * radius;
    line(start);
    return curve(corner + in * handle, corner + out * handle, end);
}

Path::Outline Path::outline() const {
    if (drawn) return *drawn;
    Path path;
    switch (kind) {
        case Kind::free:
            break;
        case Kind::rectangle:
            path.move(frame.origin()).line({frame.right(), frame.y}).line({frame.right(), frame.bottom()});
            path.line({frame.x, frame.bottom()}).close();
            break;
        case Kind::roundedRectangle: {
            // A square corner gets radius 0, so its arc shrinks to the corner itself. The straight
            // sides come from the line with which arc() starts.
            auto round = [&](Corner corner) { return platform::contains(corners, corner) ? radius : 0; };
            double r = round(Corner::topLeading);
            path.arc({frame.x + r, frame.y + r}, r, 180, 270);
            r = round(Corner::topTrailing);
            path.arc({frame.right() - r, frame.y + r}, r, 270, 360);
            r = round(Corner::bottomTrailing);
            path.arc({frame.right() - r, frame.bottom() - r}, r, 0, 90);
            r = round(Corner::bottomLeading);
            path.arc({frame.x + r, frame.bottom() - r}, r, 90, 180).close();
            break;
        }
        case Kind::ellipse: {
            // k is the handle that arc() finds for a quarter turn, 4/3 · tan 22.5°, stretched here
            // by each half axis.
            double x = frame.width / 2, y = frame.height / 2, k = 0.5522847498;
            Point c = frame.center();
            path.move({c.x + x, c.y}).curve({c.x + x, c.y + y * k}, {c.x + x * k, c.y + y}, {c.x, c.y + y});
            path.curve({c.x - x * k, c.y + y}, {c.x - x, c.y + y * k}, {c.x - x, c.y});
            path.curve({c.x - x, c.y - y * k}, {c.x - x * k, c.y - y}, {c.x, c.y - y});
            path.curve({c.x + x * k, c.y - y}, {c.x + x, c.y - y * k}, {c.x + x, c.y}).close();
            break;
        }
    }
    return path.drawn ? std::move(*path.drawn) : Outline();
}

bool Path::operator==(const Path& other) const {
    if (kind != other.kind || frame != other.frame || radius != other.radius || corners != other.corners)
        return false;
    return drawn == other.drawn || (drawn && other.drawn && *drawn == *other.drawn);
}

Path Path::offset(Point by) const {
    Path moved = *this;
    moved.frame = frame.offset(by);
    if (drawn) {
        moved.drawn = std::make_shared<Outline>(*drawn);
        for (Point& point : moved.drawn->points) point += by;
    }
    return moved;
}

bool Path::contains(Point point) const {
    if (!frame.contains(point)) return false;
    if (kind == Kind::rectangle) return true;
    // Counts how often the outline winds around the point; curves are followed in short steps.
    int winding = 0;
    Point start, last;
    auto edge = [&](Point a, Point b) {
        // Counts edges to the right of the point, +1 downwards and -1 upwards. An end at exactly
        // the point's height belongs to one side, so a corner isn't counted twice and level edges
        // drop out.
        if ((a.y <= point.y) == (b.y <= point.y)) return;
        double side = cross(b - a, point - a);
        if (b.y > a.y ? side > 0 : side < 0) winding += b.y > a.y ? 1 : -1;
    };
    Outline told = outline();
    const Point* next = told.points.data();
    for (Verb verb : told.verbs) {
        switch (verb) {
            case Verb::move:
                // A part left open is closed by a straight edge before the next one begins; the
                // last part gets the same after the loop.
                edge(last, start);
                start = last = *next++;
                break;
            case Verb::line:
                edge(last, *next);
                last = *next++;
                break;
            case Verb::curve: {
                Point from = last;
                for (int i = 1; i <= 16; ++i) {
                    double t = i / 16.0, u = 1 - t;
                    Point to = from * (u * u * u) + next[0] * (3 * u * u * t) + next[1] * (3 * u * t * t) +
                               next[2] * (t * t * t);
                    edge(last, to);
                    last = to;
                }
                next += 3;
                break;
            }
            case Verb::close:
                edge(last, start);
                last = start;
                break;
        }
    }
    edge(last, start);
    return winding != 0;
}

}  // namespace platform
