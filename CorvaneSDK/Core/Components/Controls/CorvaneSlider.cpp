/*
 * Draws a track with a thumb for a Decimal amount and changes that amount by dragging or with the
 * arrow keys. The body measures the width for track, which turns the value into a place on it. A
 * drag goes the other way, from a place to a fraction of the width and from there to an amount.
 */
#include "CorvaneSDK/Core/Components/Controls/CorvaneSlider.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/UI/ArrowKeys.hpp"

namespace corvane {

View CorvaneSlider::body(Context&) const {
    return geometryReader([this](const Geometry& room) { return track(room.size.width); })
        .frame({.height = thumbSize})
        .apply(arrowKeys,
               [this](int right, int down) {
                   if (range.clamp(value()) != value()) return;  // typed, and beyond its reach
                   // The keys add steps to the value as it is and don't snap it: with step 5, 37
                   // goes to 42, and 98 in a range up to 100 stops at 100.
                   value = range.clamp(value() + Decimal(right - down) * step);
               })
        .apply(paleWhenDisabled)
        .accessibilityIdentifier("corvane_slider");
}

View CorvaneSlider::track(double width) const {
    Decimal length = range.upper - range.lower;
    // A value outside the range is drawn at the nearer end but not changed. A range without length
    // puts the thumb at the start instead of dividing by zero.
    double part = length > Decimal(0) ? ((range.clamp(value()) - range.lower) / length).toDouble() : 0,
           filled = width * part;
    Drag thumbDrag{.axis = Axis::horizontal, .changed = [=, this](const DragValue& drag) {
                       if (width > 0) this->drag(std::clamp(drag.location.x / width, 0.0, 1.0));
                   }};
    return zstack(Alignment::leading,
                  {
                      capsule().fill(Color::gray.opacity(0.3)).frame({.height = trackHeight}),
                      capsule().fill(CorvaneColor::corvanePrimary).frame(filled, trackHeight),
                      image("slider_cursor")
                          .resizable()
                          .frame(thumbSize, thumbSize)
                          .contentShape()
                          .accessibilityIdentifier("corvane_slider_thumb")
                          .offset(filled - thumbSize / 2, 0)
                          .onDrag(thumbDrag),
                  });
}

void CorvaneSlider::drag(double part) const {
    // Both cases leave the value alone; a step of zero would be a divisor below.
    if (step.isZero() || range.upper <= range.lower) return;
    Decimal raw = range.lower + *Decimal::fromDouble(part) * (range.upper - range.lower);
    // In a range from 0 to 48 with step 5, 37 is 7.4 steps and becomes 35, while 48 is 9.6 steps,
    // becomes 50 and is cut back to 48.
    value = range.clamp((raw / step).rounded(0) * step);
}

namespace {
struct SliderPreview : Component<SliderPreview> {
    Decimal amount;

    View body(Context& context) const {
        auto value = context.state(amount);
        return vstack(
            {text("$" + value().toString()),
             CorvaneSlider{.value = value, .range = {0, 100}, .step = 5, .trackHeight = 8, .thumbSize = 30}});
    }
};
}  // namespace

static const Preview sliders("Sliders", [] {
    return previewScreen({SliderPreview{.amount = 0}, SliderPreview{.amount = 35},
                          SliderPreview{.amount = 100}, SliderPreview{.amount = 35}.disabled()});
});

}  // namespace corvane
