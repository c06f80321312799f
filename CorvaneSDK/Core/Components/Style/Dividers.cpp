/*
 * Draws one-point lines along either axis, and a label in a capsule between two such lines. The
 * labelled form is built from the plain one, so a change to the line shows in both.
 */
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

Paint CorvaneDivider::gradient() {
    constexpr Color navy(0x0B216A, 0.6), white(0xFFFFFF, 0.6);
    // The schemes swap navy and white: the middle is navy in light and white in dark. The first
    // colour holds for 50 points around the centre, and the second is reached at 250.
    return radialGradient({Color::of(navy, white), Color::of(white, navy)}, UnitPoint::center, 50, 250);
}

View CorvaneDivider::body(Context&) const {
    View line = rectangle().fill(color);
    // Only the thickness is fixed; the length is left to the parent.
    return direction == Direction::horizontal ? line.frame({.height = 1}) : line.frame({.width = 1});
}

View CorvaneTextBoxDivider::body(Context&) const {
    auto line = [] { return CorvaneDivider{.color = CorvaneColor::onBackground}; };
    // The priority lets the label claim its width before the two lines share the rest.
    return hstack({
        line(),
        platform::text(text)
            .font(CorvaneFont::h2)
            .textAlignment(TextAlignment::center)
            .padding(Edge::vertical, 8)
            .padding(Edge::horizontal, 12)
            .foregroundColor(CorvaneColor::background)
            .background(capsule().fill(CorvaneColor::onBackground))
            .layoutPriority(1),
        line(),
    });
}

static const Preview dividers("Dividers", [] {
    return previewScreen({
        CorvaneDivider{},
        CorvaneDivider{.color = CorvaneColor::corvanePrimary},
        hstack({text("Won"),
                CorvaneDivider{.direction = CorvaneDivider::Direction::vertical,
                               .color = CorvaneColor::onBackground},
                text("Lost")})
            .frame({.height = 40}),
        CorvaneTextBoxDivider{.text = "OR"},
        CorvaneTextBoxDivider{.text = "Players whom you have met before"},
    });
});

}  // namespace corvane
