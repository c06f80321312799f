#pragma once

#include <concepts>
#include <memory>
#include <utility>
#include <variant>
#include <vector>

#include "Platform/UI/Drawing/Color.hpp"
#include "Platform/UI/Drawing/Geometry.hpp"

namespace platform {

struct GradientStop {
    Color color;
    double location = 0;

    bool operator==(const GradientStop&) const = default;
};

// Colours without locations are spread evenly: {Color::black, Color::clear} or {{Color::black, 0.2},
// {Color::clear, 1}}.
class GradientStops : public std::vector<GradientStop> {
 public:
    GradientStops(std::initializer_list<GradientStop> stops) : vector(stops) {}
    GradientStops(std::initializer_list<Color> colors) : GradientStops(std::vector<Color>(colors)) {}
    GradientStops(std::vector<GradientStop> stops) : vector(std::move(stops)) {}
    GradientStops(const std::vector<Color>& colors);
};

// Colours that flow into each other. Unit points refer to the shape that is filled.
struct Gradient {
    struct Linear {
        UnitPoint start, end;
        bool operator==(const Linear&) const = default;
    };
    struct Radial {  // radii in points
        UnitPoint center;
        double startRadius, endRadius;
        bool operator==(const Radial&) const = default;
    };
    struct Angular {  // degrees, clockwise from three o'clock
        UnitPoint center;
        double startAngle, endAngle;
        bool operator==(const Angular&) const = default;
    };

    GradientStops stops;
    std::variant<Linear, Radial, Angular> course;

    bool operator==(const Gradient&) const;
};

Gradient linearGradient(GradientStops stops, UnitPoint start = UnitPoint::top,
                        UnitPoint end = UnitPoint::bottom);
Gradient radialGradient(GradientStops stops, UnitPoint center, double startRadius, double endRadius);
Gradient angularGradient(GradientStops stops, UnitPoint center = UnitPoint::center, double startAngle = 0,
                         double endAngle = 360);

// What a shape, a stroke or a text is painted with.
class Paint {
 public:
    // Also from what stands for a colour, such as a role in a theme.
    Paint(const std::convertible_to<Color> auto& color) : color_(color) {}
    Paint(Gradient gradient);

    bool operator==(const Paint& other) const;

    const Color& color() const { return color_; }
    const Gradient* gradient() const { return gradient_.get(); }
    bool visible() const { return gradient_ || color_.visible(); }

 private:
    Color color_;
    std::shared_ptr<const Gradient> gradient_;
};

}  // namespace platform
