/*
 * Passes a band of light over a view by masking it with a gradient that is dim except along its
 * middle. The band's place depends on one state flag, set when the view appears; the repeating
 * animation carries it from start to end from then on. Both public functions use the same
 * component and differ in the path, width and dimness of the light, and shimmer also redacts the
 * content.
 */
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

namespace {
// A bright band that passes from corner to corner, all in parts of the view's size.
struct Light {
    // 0 is the top leading corner and 1 the bottom trailing one. Values outside this range let the
    // band start and end out of sight.
    double from, to;  // where its middle begins and ends
    double halfBand;
    // How much of the content shows where the band is not.
    double opacityBeside;
    double delay = 0;
};

struct Shimmer : Component<Shimmer> {
    View content;
    Light light;

    View body(Context& context) const {
        auto passed = context.state(false);
        auto mask = [passed, light = light](const Geometry& room) {
            // A mask hides whatever it doesn't cover, so the gradient must reach past the view at
            // both ends of the way. Four times the size does so while the band's middle stays
            // between -1 and 2.
            constexpr double dimness = 4;  // covers the view wherever the band is
            // Gradient stops count in parts of the enlarged frame: a half band of 0.15 becomes
            // 0.0375, with stops at 0.4625 and 0.5375.
            const double halfBand = light.halfBand / dimness;
            Color dim = Color::black.opacity(light.opacityBeside);
            View band = linearGradient({{dim, 0.5 - halfBand}, {Color::black, 0.5}, {dim, 0.5 + halfBand}},
                                       UnitPoint::topLeading, UnitPoint::bottomTrailing);
            // The band sits at the middle of the frame, two view sizes from its corner, so that
            // much is taken off. To put it at -0.15, the frame moves by -2.15.
            double middle = (passed() ? light.to : light.from) - dimness / 2;
            return band.frame(room.size.width * dimness, room.size.height * dimness)
                .offset(room.size.width * middle, room.size.height * middle)
                .animation(Animation::linear(1.5).delayed(light.delay).repeating(false), passed());
        };
        // Setting the flag on appearance, not at creation, gives the animation a change to run on.
        return content.mask(geometryReader(mask)).environment(Faded()).onAppear([passed] { passed = true; });
    }
};
}  // namespace

View shimmer(const View& view, bool active) {
    // The band's middle starts 0.15 before the corner with a half width of 0.15, so it is just out
    // of sight at both ends.
    constexpr Light light{.from = -0.15, .to = 1.15, .halfBand = 0.15, .opacityBeside = 0.4, .delay = 0.25};
    return active ? Shimmer{.content = view.redacted(), .light = light} : view;
}

View shimmeringOverlay(const View& view) {
    // The way reaches further than the band needs, which leaves a moment without light between two
    // passes.
    return Shimmer{.content = view,
                   .light = {.from = -0.7, .to = 1.7, .halfBand = 0.3, .opacityBeside = 0.5}};
}

static const Preview shimmering("Shimmer", [] {
    auto card = [](const std::string& title) {
        return hstack({.spacing = 16},
                      {
                          image("coin").resizable().frame(44, 44),
                          text(title).font(CorvaneFont::h5),
                          spacer(),
                      })
            .padding()
            .background(roundedRectangle(16).fill(CorvaneColor::surface));
    };
    return previewScreen({
        card("Home run derby"),
        card("Home run derby").apply(shimmer, true),
        card("Home run derby with everybody who played last summer").apply(shimmer, true),
        card("Home run derby").apply(shimmeringOverlay),
    });
});

}  // namespace corvane
