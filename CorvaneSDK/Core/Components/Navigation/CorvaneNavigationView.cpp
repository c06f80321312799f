/*
 * Lays out a screen below a navigation bar and supplies the buttons, texts and images that stand
 * on it. Settings travel down through the environment: a host can hide close buttons or colour the
 * bars of a whole flow, and the bar tells each of its ends which side it is on. The parts read
 * these values when they are drawn, so they needn't be told them one by one. One size constant
 * sets both the buttons' room and the least height of the bar.
 */
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"

#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/FingerRoom.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/SizeReaders.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Surroundings.hpp"
#include "Platform/UI/WayBack.hpp"

namespace corvane {

namespace {

// Keeps the wish to hide together with the dismiss action in force where it was made.
// hidesCloseButton needs both to tell the host's flow from something presented in front of it.
struct HidesCloseButton {
    bool hides = false;
    DismissAction closes = {};  // what the host closes by itself
    bool operator==(const HidesCloseButton&) const = default;
};
// The dismiss action can only be read from a context, which the free function below doesn't have,
// so a component of its own does it.
struct HostCloses : Component<HostCloses> {
    View flow;
    bool hides;

    View body(Context& context) const {
        return flow.environment(HidesCloseButton{hides, context.environment<DismissAction>()});
    }
};
struct BarBackground {
    Paint paint = Color::clear;
    bool operator==(const BarBackground&) const = default;
};
// Buttons lean against the end at which they stand.
struct BarEnd {
    Alignment alignment = Alignment::leading;
    bool operator==(const BarEnd&) const = default;
};

constexpr Size buttonSize{75, 35};

struct BarButton : Component<BarButton> {
    std::string picture;
    Size size = {16, 16};
    Action action;

    View body(Context& context) const {
        const Alignment end = context.environment<BarEnd>().alignment;
        // A picture of 16 by 16 leaves 75 - 16 = 59 beside it and (35 - 16) / 2 = 9.5 above and
        // below. The back arrow, 10 by 15, leaves 65 and 10.
        const double beside = buttonSize.width - size.width, around = (buttonSize.height - size.height) / 2;
        // All spare width goes to the side that faces the middle of the bar. The picture thus
        // stays flush with the screen's margin, while the room for a finger reaches inwards.
        const Insets room =
            end == Alignment::leading ? Insets(around, 0, around, beside) : Insets(around, beside, around, 0);
        const View icon = image(picture).resizable().frame(size.width, size.height);
        return button(icon.apply(fingerRoom, room), action).frame(buttonSize.width, buttonSize.height, end);
    }
};

}  // namespace

// --- The bar ---

View CorvaneNavigationView::body(Context&) const {
    // The outer frame fills the height and aligns to the top, so a short content doesn't pull the
    // bar down to the middle.
    const View bar = CorvaneNavigationBarView{.leading = leading, .title = title, .trailing = trailing};
    // What scrolls ends at the bar: most bars are clear, and two texts on one another can't be read. What glows on the
    // bar shines on the content.
    return vstack({.spacing = 0}, {bar.zIndex(1), content.frame({.maxWidth = infinity})})
        .frame({.maxHeight = infinity, .alignment = Alignment::top});
}

// The title lies in a layer of its own and is centred on the whole bar, even if only one end has a
// button; in a row with them it would shift. The minimum height keeps a bar without buttons as
// high as one with them: 35 plus twice 10 makes 55. The background reaches past the safe area, so
// its colour also fills the strip above the bar.
View CorvaneNavigationBarView::body(Context& context) const {
    return zstack({
                      hstack({
                          leading.environment(BarEnd{Alignment::leading}),
                          spacer(),
                          trailing.environment(BarEnd{Alignment::trailing}),
                      }),
                      title,
                  })
        .frame({.minHeight = buttonSize.height})
        .padding(Edge::vertical, 10)
        .padding(Edge::horizontal, corvaneHorizontal)
        .background(rectangle().fill(context.environment<BarBackground>().paint).ignoresSafeArea(Edge::top));
}

View corvaneNavigationBarHideCloseButton(const View& view, bool hide) {
    return HostCloses{.flow = view, .hides = hide};
}
bool hidesCloseButton(Context& context) {
    // Something presented from within the flow inherits the wish but has another dismiss action,
    // so the comparison fails and its close button stays. Without a host, hides is false and the
    // button shows.
    const auto host = context.environment<HidesCloseButton>();
    return host.hides && host.closes == context.environment<DismissAction>();
}
View corvaneNavigationBarBackground(const View& view, const Paint& background) {
    return view.environment(BarBackground{background});
}

// --- What stands at the ends ---

View NavBackButton::body(Context&) const {
    return BarButton{.picture = "back", .size = {10, 15}, .action = action}
        .apply(wayBack)
        .accessibilityLabel("Back")
        .accessibilityIdentifier("nav-back");
}

View NavCloseButton::body(Context& context) const {
    // The empty view takes no room, yet the title doesn't move, as it isn't laid out beside the
    // buttons.
    if (hidesCloseButton(context)) return {};
    return BarButton{.picture = "icon_close", .action = action}.apply(wayBack).accessibilityLabel("Close");
}

View NavShareButton::body(Context&) const {
    return BarButton{.picture = "share_icon", .action = action}.accessibilityLabel("Share");
}

View LeadingTrailingNavImage::body(Context& context) const {
    // The picture keeps to 16 by 16, and the second frame widens the place for taps to 32 by 32.
    // The content shape comes after both frames so that the clear margin counts as well.
    return image(name)
        .resizable()
        .scaledToFit()
        .frame(16, 16)
        .frame(32, 32, context.environment<BarEnd>().alignment)
        .contentShape()
        .onTap(action);
}

// --- What stands in the middle ---

View NavText::body(Context&) const {
    // A long title shrinks to 60 percent before it is cut off. It may still lie over the clear
    // part of a 75 wide button, so it lets touches through to what is below.
    constexpr double icon = 30;  // the buttons' pictures stay clear
    return platform::text(localized(text))
        .font(CorvaneFont::pageTitle)
        .lineLimit(1)
        .minimumScale(0.6)
        .foregroundColor(CorvaneColor::onBackground)
        .padding(Edge::horizontal, icon)
        .allowsHitTesting(false);
}

View NavLogo::body(Context&) const {
    return image("Corvane").resizable().scaledToFit().frame(135, 35);
}

View NavImage::body(Context&) const {
    auto outline = roundedRectangle(20);
    // Clip and outline come before the wide frame, so they follow the picture's own edges; after
    // it they would surround the full width of the bar. At its full height of 42 the image makes
    // the bar higher than the buttons do.
    View picture = image(name)
                       .resizable()
                       .scaledToFit()
                       .clipShape(outline)
                       .overlay(outline.stroke(CorvaneColor::corvanePrimary))
                       .frame({.maxWidth = infinity, .maxHeight = 42})
                       .onTap(action);
    // The position is only measured for callers that gave a binding for it.
    return toolTipRect ? picture.apply(geometryGetter, *toolTipRect) : picture;
}

// --- Previews ---

static const Preview navigationBars("Navigation bars", [] {
    // The negative padding widens each bar beyond its place by the same margin that the bar adds
    // inside.
    auto bar = [](const View& leading, const View& title, const View& trailing) {
        return CorvaneNavigationBarView{.leading = leading, .title = title, .trailing = trailing}
            .background(CorvaneColor::surface)
            .padding(Edge::horizontal, -corvaneHorizontal);
    };
    View back = NavBackButton{.action = [] {}}, close = NavCloseButton{.action = [] {}},
         share = NavShareButton{.action = [] {}};
    return previewScreen({
        bar(back, NavText{.text = "Wallet"}, close),
        bar(close, NavLogo{}, share),
        bar(back, NavText{.text = "Your opponents in all tournaments"}, share),
        bar({}, NavText{.text = "Your opponents in all tournaments"}, {}),
        bar(LeadingTrailingNavImage{.name = "hamburger_menu_button"}, NavText{.text = "Profile"},
            LeadingTrailingNavImage{.name = "bell"}),
        bar(back, NavImage{.name = "matchup_marquee"}, {}),
        bar(back, NavText{.text = "No close button"}, close).apply(corvaneNavigationBarHideCloseButton, true),
        bar(back, NavText{.text = "Coloured"}, close)
            .apply(corvaneNavigationBarBackground, CorvaneColor::winnerGradientTop),
    });
});
// Sixty rows give the content enough to scroll, which shows how it ends at the bar.
static const Preview navigationView("Navigation view", [] {
    return CorvaneNavigationView{
        .leading = NavBackButton{.action = [] {}},
        .title = NavText{.text = "Rules"},
        .content = scrollView(
            vstack({forEach(
                       60, [](int number) { return text("Rule " + std::to_string(number + 1)).padding(4); })})
                .frame({.maxWidth = infinity}))}
        .apply(onScreenGround);
});

}  // namespace corvane
