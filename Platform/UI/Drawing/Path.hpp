#pragma once

#include <memory>
#include <vector>

#include "Platform/UI/Drawing/Geometry.hpp"

namespace platform {

enum class Corner : unsigned char {
    topLeading = 1,
    topTrailing = 2,
    bottomLeading = 4,
    bottomTrailing = 8,
    top = topLeading | topTrailing,
    bottom = bottomLeading | bottomTrailing,
    leading = topLeading | bottomLeading,
    trailing = topTrailing | bottomTrailing,
    all = top | bottom,
};
constexpr Corner operator|(Corner a, Corner b) {
    return Corner(static_cast<unsigned>(a) | static_cast<unsigned>(b));
}
constexpr bool contains(Corner corners, Corner corner) {
    return (static_cast<unsigned>(corners) & static_cast<unsigned>(corner)) == static_cast<unsigned>(corner);
}

// An outline. The usual shapes are a few numbers; anything else is drawn with the verbs below.
class Path {
 public:
    enum class Verb : unsigned char { move, line, curve, close };

    Path() = default;

    static Path rectangle(const Rect& frame) { return {Kind::rectangle, frame, 0, Corner::all}; }
    static Path ellipse(const Rect& frame) { return {Kind::ellipse, frame, 0, Corner::all}; }
    static Path roundedRectangle(const Rect& frame, double radius, Corner corners = Corner::all) {
        radius = std::clamp(radius, 0.0, std::max(0.0, std::min(frame.width, frame.height) / 2));
        return {radius > 0 ? Kind::roundedRectangle : Kind::rectangle, frame, radius, corners};
    }
    static Path capsule(const Rect& frame) { return roundedRectangle(frame, infinity); }
    // The largest circle that fits.
    static Path circle(const Rect& frame) {
        double side = std::min(frame.width, frame.height);
        return ellipse({frame.x + (frame.width - side) / 2, frame.y + (frame.height - side) / 2, side, side});
    }

    Path& move(Point to);
    Path& line(Point to);
    Path& curve(Point control1, Point control2, Point to);
    // Degrees, clockwise from three o'clock; a smaller end runs against the clock.
    Path& arc(Point center, double radius, double startAngle, double endAngle);
    // Runs towards the corner and turns there into the direction of `next` on an arc that touches both lines.
    Path& tangentArc(Point corner, Point next, double radius);
    Path& close();

    // Equal shapes are equal paths.
    bool operator==(const Path& other) const;
    bool empty() const { return kind == Kind::free && !drawn; }
    bool isShape() const { return kind != Kind::free; }
    Rect bounds() const { return frame; }
    bool contains(Point point) const;
    Path offset(Point by) const;
    // The same shape in another frame.
    Path within(const Rect& frame) const { return {kind, frame, radius, corners}; }

    // A verb comes with one point, a curve with three and an end with none.
    struct Outline {
        std::vector<Verb> verbs;
        std::vector<Point> points;
        bool operator==(const Outline&) const = default;
    };
    Outline outline() const;

 private:
    enum class Kind : unsigned char { free, rectangle, roundedRectangle, ellipse };

    Path(Kind kind, const Rect& frame, double radius, Corner corners)
        : frame(frame), radius(radius), kind(kind), corners(corners) {}
    void add(Verb verb, std::initializer_list<Point> points);

    Rect frame;
    double radius = 0;
    Kind kind = Kind::free;
    Corner corners = Corner::all;
    std::shared_ptr<Outline> drawn;
};

}  // namespace platform
