/*
 * Builds the picture of a single banner: a close button, an icon for its state, the message and,
 * if the banner has one, a button of its own. Nothing here changes which banner is on show. Both
 * buttons report through the onDismiss that the view was given, and the banner's button runs its
 * own action before that. The preview at the end lays out sample banners with an onDismiss that
 * does nothing.
 */
#include "app/BannerView.hpp"

#include "Platform/UI/Preview.hpp"
#include "Platform/UI/UI.hpp"
#include "app/SystemColors.hpp"

namespace diamondel {

using namespace platform;

namespace {

// Each state returns from its own case and nothing follows the switch, so a new BannerState needs
// a case here, or the function ends without a View.
View icon(BannerState state) {
    auto look = [](const char* name, const Color& color) {
        return symbol(name).font(Font::title2()).foregroundColor(color).fixedSize();
    };
    switch (state) {
        case BannerState::success:
            return look("checkmark.circle.fill", Color(0x34C759));
        case BannerState::error:
            return look("exclamationmark.triangle.fill", Color(0xFF3B30));
        case BannerState::info:
            return look("info.circle.fill", Color(0x007AFF));
    }
}

// Serves as the button style: while pressed, a label 100 wide is drawn 85 wide and at 0.7 opacity,
// and the change either way takes a tenth of a second.
View pressableLabel(const ButtonFace& face) {
    return face.label.scale(face.pressed ? 0.85 : 1)
        .opacity(face.pressed ? 0.7 : 1)
        .animation(Animation::easeInOut(0.1), face.pressed);
}

View actionButton(const Banner::Button& action, const Action& onDismiss) {
    // The closure takes copies of the action and of onDismiss, because the references may no
    // longer be valid when the player taps.
    return button(text(action.title)
                      .font(Font::body(), Weight::semibold)
                      .foregroundColor(Color::white)
                      .padding(Edge::horizontal, 12)
                      .padding(Edge::vertical, 6)
                      .background(roundedRectangle(6).fill(accentGround)),
                  [=] {
                      action.action();
                      onDismiss();
                  })
        .buttonStyle(pressableLabel)
        .fixedSize();
}

}  // namespace

View BannerView::body(Context&) const {
    // The icon and the buttons are fixed in size, so the message is the part that gives way in a
    // narrow window: it has two lines at most and may shrink to half size. Without a button, an
    // empty View fills the last place.
    return hstack(
               {.spacing = 8},
               {
                   button(symbol("xmark").font(Font::caption()).foregroundColor(Color(0x8E8E93)), onDismiss)
                       .fixedSize()
                       .accessibilityLabel("Close"),
                   icon(banner.state),
                   text(banner.message)
                       .font(Font::body(), Weight::medium)
                       .lineLimit(2)
                       .minimumScale(0.5)
                       .layoutPriority(1),
                   banner.button ? actionButton(*banner.button, onDismiss) : View(),
               })
        .padding(Edge::horizontal, 16)
        .padding(Edge::vertical, 12)
        .background(roundedRectangle(8).fill(Color::of(Color::white, Color(0x1C1C1E))))
        .shadow({.color = Color::black.opacity(0.1), .radius = 4, .offset = {0, 2}});
}

static const Preview banners("Game, banners", Size{1040, 330}, [] {
    auto show = [](const Banner& banner) { return BannerView{.banner = banner, .onDismiss = [] {}}; };
    return vstack({.spacing = 16},
                  {
                      show({BannerState::success, "You play in Home run derby."}),
                      show({BannerState::info, "You have joined every free tournament."}),
                      show({BannerState::error,
                            "Failed to fetch tournaments. Check your network connection and try again.",
                            {{"Retry", [] {}}}}),
                      show({BannerState::error,
                            "Please enable location services to submit scores: open Privacy in this "
                            "computer's settings, and install geoclue-2.0 if you don't see a Location "
                            "setting there."}),
                  })
        .padding(20);
});

}  // namespace diamondel
