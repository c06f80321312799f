#pragma once

#include "Platform/UI/Component.hpp"
#include "Platform/UI/Views.hpp"
#include "Platform/Values/Decimal.hpp"

namespace corvane {

using namespace platform;

// The lower half of its room; at both sides its upper edge rises in a hollow curve.
Shape mirroredCornerRadius(double radius);
// The outline of a card without its lower edge, to be stroked.
Shape archedStrokePath(double radius);

// Points up at what is chosen.
struct UpArrowSelectionIndicator : Component<UpArrowSelectionIndicator> {
    View body(Context& context) const;
};

// One of the amounts that a player can choose.
struct CircularButton : Component<CircularButton> {
    Decimal amount;
    Binding<Decimal> selected;
    Closure<void(const Decimal&)> action;

    View body(Context& context) const;
};

// Something is on its way: a light that walks over three dots.
struct ThreeDotLoadingIndicator : Component<ThreeDotLoadingIndicator> {
    View body(Context& context) const;
};

}  // namespace corvane
