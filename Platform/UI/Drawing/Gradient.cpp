/*
 * Builds gradients from stops and a course, and lets paints share one unchangeable gradient when
 * they are copied.
 */
#include "Platform/UI/Drawing/Gradient.hpp"

namespace platform {

// Spreads n colours at i / (n - 1): three stand at 0, 0.5 and 1. A single one goes to 0, as the
// division would be 0 / 0.
GradientStops::GradientStops(const std::vector<Color>& colors) {
    for (std::size_t i = 0; i < colors.size(); ++i)
        push_back({colors[i], colors.size() < 2 ? 0 : double(i) / double(colors.size() - 1)});
}

bool Gradient::operator==(const Gradient&) const = default;

Gradient linearGradient(GradientStops stops, UnitPoint start, UnitPoint end) {
    return {std::move(stops), Gradient::Linear{start, end}};
}
Gradient radialGradient(GradientStops stops, UnitPoint center, double startRadius, double endRadius) {
    return {std::move(stops), Gradient::Radial{center, startRadius, endRadius}};
}
Gradient angularGradient(GradientStops stops, UnitPoint center, double startAngle, double endAngle) {
    return {std::move(stops), Gradient::Angular{center, startAngle, endAngle}};
}

// Where one colour has to do, the first stands for all.
Paint::Paint(Gradient gradient)
    : color_(gradient.stops.empty() ? Color() : gradient.stops.front().color),
      gradient_(std::make_shared<const Gradient>(std::move(gradient))) {}

bool Paint::operator==(const Paint& other) const {
    // A gradient never equals a plain colour, even one that matches its first stop.
    if (!gradient_ || !other.gradient_) return gradient_ == other.gradient_ && color_ == other.color_;
    // The same pointer spares comparing the stops.
    return gradient_ == other.gradient_ || *gradient_ == *other.gradient_;
}

}  // namespace platform
