/*
 * Draws a title with a switch at the end of its row and flips the bound value on a tap anywhere in
 * that row. The value belongs to the caller; knob position and track colour are read from it in
 * each body.
 */
#include "CorvaneSDK/Core/Components/Controls/Toggle.hpp"

#include "CorvaneSDK/Core/Components/Controls/Bindings.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

View Toggle::body(Context&) const {
    // The knob is 27 wide with 2 of padding around it, which makes 31 and fills the height of the
    // track. That leaves 51 - 31 = 20 for it to slide.
    constexpr Size track{51, 31};
    View knob = circle()
                    .fill(Color::white)
                    .frame(27, 27)
                    .shadow({.color = Color::black.opacity(0.2), .radius = 2, .offset = {0, 1}})
                    .padding(2);
    View control =
        knob.frame(track.width, track.height, isOn() ? Alignment::trailing : Alignment::leading)
            .background(capsule().fill(isOn() ? CorvaneColor::success.color() : Color::gray.opacity(0.4)));
    // Writing goes through the wrapped binding, so that onToggled hears of it. The old value is
    // read on the tap, and the write happens inside the animation so that the knob slides.
    auto flip = [told = didSet(isOn, onToggled)] {
        withAnimation(Animation::easeInOut(0.2), [&] { told = !told(); });
    };
    return hstack({text(localized(title)), spacer(), control})
        .contentShape()
        .onTap(flip)
        .apply(paleWhenDisabled);
}

namespace {
struct TogglePreview : Component<TogglePreview> {
    std::string title;
    bool on;

    View body(Context& context) const { return Toggle{.title = title, .isOn = context.state(on)}; }
};
}  // namespace

static const Preview toggles("Toggles", [] {
    return previewScreen(
        {TogglePreview{.title = "Messages", .on = true},
         TogglePreview{.title = "Tell me when one of my friends starts a tournament", .on = false},
         TogglePreview{.title = "Messages", .on = true}.disabled()});
});

}  // namespace corvane
