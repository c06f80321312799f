/*
 * Plain values for how lines and shadows are drawn. They compare field by field, so that an
 * unchanged drawing can be told from a changed one.
 */
#pragma once

#include <vector>

#include "Platform/UI/Drawing/Color.hpp"
#include "Platform/UI/Drawing/Geometry.hpp"

namespace platform {

enum class LineCap : unsigned char { butt, round, square };
enum class LineJoin : unsigned char { miter, round };

struct Stroke {
    double width = 1;
    // Lengths of dash and gap in turn; empty for an unbroken line.
    std::vector<double> dashes = {};
    LineCap cap = LineCap::butt;
    LineJoin join = LineJoin::miter;

    bool operator==(const Stroke&) const = default;
};

struct Shadow {
    Color color{0x000000, 0.33};
    double radius = 0;
    Point offset = {};

    bool operator==(const Shadow&) const = default;
};

}  // namespace platform
