#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

namespace {
struct Shimmer : Component<Shimmer> {
    View content;

    View body(Context& context) const {
        auto passed = context.state(false);
        // A bright band from corner to corner, in dimness that is large enough to cover the view wherever the
        // band is.
        auto light = [passed](const Geometry& room) {
            constexpr double dimness = 4, halfBand = 0.15 / dimness;
            Color dim = Color::black.opacity(0.4);
            View band = linearGradient({{dim, 0.5 - halfBand}, {Color::black, 0.5}, {dim, 0.5 + halfBand}},
                                       UnitPoint::topLeading, UnitPoint::bottomTrailing);
            double middle = (passed() ? 1.15 : -0.15) - dimness / 2;
            return band.frame(room.size.width * dimness, room.size.height * dimness)
                .offset(room.size.width * middle, room.size.height * middle)
                .animation(Animation::linear(1.5).delayed(0.25).repeating(false), passed());
        };
        return content.mask(geometryReader(light)).environment(Faded()).onAppear([passed] { passed = true; });
    }
};
}  // namespace

View shimmer(const View& view, bool active) {
    return active ? shimmeringOverlay(view.redacted()) : view;
}

View shimmeringOverlay(const View& view) {
    return Shimmer{.content = view};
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
