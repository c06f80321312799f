/*
 * Wraps views in opacity, masks, overlays and grounds, each function returning a new view around
 * the one it is given. faded and fadeOutBottom also put a Faded value into the environment, which
 * marks the paleness as intended. The lit ground is made in two steps: onFloodlitGround sets the
 * text colour, then floodlit lays the ground and the beam behind.
 */
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

namespace {
// A component, because the enabled flag can be read only from the context that the body receives.
struct PaleWhenDisabled : Component<PaleWhenDisabled> {
    View content;

    View body(Context& context) const { return content.opacity(context.enabled() ? 1 : 0.5); }
};
}  // namespace

View paleWhenDisabled(const View& view) {
    return PaleWhenDisabled{.content = view};
}

View faded(const View& view, double opacity) {
    View paler = view.opacity(opacity);
    // At full opacity nothing is pale, so the mark is left out.
    return opacity < 1 ? paler.environment(Faded()) : paler;
}

View hidden(const View& view, bool hidden) {
    // Opacity alone would leave an unseen view that still takes touches.
    return view.opacity(hidden ? 0 : 1).allowsHitTesting(!hidden);
}

View gradientForeground(const View& view, const Gradient& gradient) {
    // The view serves twice: below, it sets the size, and as the mask it cuts the gradient to its
    // own shape.
    return view.overlay(View(gradient).mask(view));
}

View placeholder(const View& view, bool shown, const View& placeholder, Alignment alignment) {
    return zstack(alignment, {placeholder.opacity(shown ? 1 : 0).allowsHitTesting(false), view});
}

View fadeOutBottom(const View& view, double fadeLength) {
    return view
        .mask(geometryReader([fadeLength](const Geometry& geometry) {
            // Stops are parts of the height: a fade of 60 in a height of 300 begins at 0.8. In a
            // height of 40 the sum is -0.5, which the limit lifts to 0.
            double fadeBegin = std::max(0.0, 1 - fadeLength / geometry.size.height);
            return linearGradient({{Color::black, fadeBegin}, {Color::clear, 1}});
        }))
        .environment(Faded());
}

View onScreenGround(const View& screen) {
    return screen.foregroundColor(CorvaneColor::onBackground)
        .background(View(CorvaneColor::background).ignoresSafeArea());
}

View floodlit(const View& screen, const Color& ground, const Color& light) {
    // The last stop is fully clear, so the beam ends without a rim.
    Gradient beam{{light.opacity(0.3), light.opacity(0.14), light.opacity(0.04), light.opacity(0)},
                  Gradient::Radial{UnitPoint::top, 0, 520}};
    return screen.background(zstack({View(ground), View(beam)}).ignoresSafeArea());
}

View onFloodlitGround(const View& screen) {
    return floodlit(screen.foregroundColor(CorvaneColor::onBackground), CorvaneColor::background,
                    CorvaneColor::corvanePrimary);
}

static const Preview effects("Effects", [] {
    Gradient sunset = linearGradient({Color::orange, Color::purple}, UnitPoint::leading, UnitPoint::trailing);
    auto rules = text(
        "Nine innings, three strikes, and the ball is yours. Hit it as far as you can, and when it "
        "leaves the park, run home before the crowd has found its voice again.");
    return previewScreen({
        hstack({text("Grand slam").font(CorvaneFont::largeTitle),
                image("stat_trophy").resizable().frame(50, 50)})
            .apply(gradientForeground, sunset),
        text(" ")
            .frame({.maxWidth = infinity})
            .apply(placeholder, true, text("Your name").opacity(0.6), Alignment::leading),
        rules.apply(fadeOutBottom, 60),
        text("Not to be seen").apply(hidden, true),
    });
});

}  // namespace corvane
