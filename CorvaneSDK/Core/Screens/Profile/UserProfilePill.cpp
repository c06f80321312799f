/*
 * Draws the capsule button that leads to the profile: avatar, a line of words, an arrow and, when
 * needed, a bell or a glow. The component's body gathers what its view model and the configuration
 * say into a plain Look, and pill() turns that into the view, so the previews can also draw fixed
 * looks without a view model. A tap ends in openProfile, which presents the profile on the
 * navigation stack around the pill.
 */
#include "CorvaneSDK/Core/Screens/Profile/UserProfilePill.hpp"

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/Pulse.hpp"
#include "CorvaneSDK/Core/Screens/Profile/UserProfilePillViewModel.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/AuthenticateOnTap.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

namespace {

// All that pill() needs to draw itself; it reads no service, and a field left out means no
// picture, no bell and no glow.
struct Look {
    std::string words;
    Picture::Ref avatar = {};
    bool hasNotifications = false;
    bool glows = false;
};

View bell() {
    return zstack({
        circle().fill(CorvaneColor::corvanePrimary).frame(16, 16),
        image("icon_bell_fill").resizable().frame(7.87, 9).foregroundColor(CorvaneColor::onCorvanePrimary),
    });
}

View pill(const Look& look, const Action& open) {
    // Without a picture the bolt icon stands in, and the same circle clips either of them.
    View avatar =
        look.avatar
            ? image(look.avatar).resizable().scaledToFill()
            : image("poweredByCorvaneBoltFilled").resizable().foregroundColor(CorvaneColor::corvanePrimary);
    const View content = hstack(
        {.spacing = 0}, {
                            avatar.frame(34, 34).clipShape(circle()),
                            text(look.words).padding(Edge::horizontal, 10).frame({.maxWidth = infinity}),
                            image("drop_down_arrow").rotation(-90),
                        });
    const View chip = button(content, open)
                          .buttonStyle(CorvaneButtonStyle::money)
                          .overlay(capsule().strokeBorder(CorvaneColor::surface, 1));
    // Pulse wraps the chip even when nothing glows, and the bell is laid over the pulse, so it
    // stays in the top right corner in both cases.
    return Pulse{.content = chip,
                 .enabled = look.glows,
                 .color = CorvaneColor::corvanePrimary,
                 .radius = 15,
                 .duration = 3,
                 .intensity = GlowingIntensity::subtle}
        .overlay(look.hasNotifications ? bell().offset(3, -3) : View(), Alignment::topTrailing);
}

}  // namespace

View UserProfilePill::body(Context& context) const {
    auto model = context.owned<UserProfilePillViewModel>();
    auto config = container().resolve<ConfigurationService>();
    // The stack is taken from the context while the body is built, because the tap comes later.
    auto openProfile = [stack = context.environment<NavigationStack>()] {
        stack->present(Screen::profile());
    };
    const auto pressed = [=] {
        container().resolve<AnalyticsService>()->trackEvent("MoneyPillPressed",
                                                            JSON::object({{"isLoggedIn", true}}));
        openProfile();
    };
    // With gypEnabled() the words are the balance, otherwise the plain word "Profile".
    // AuthenticateOnTap gets openProfile itself, not pressed, and tracks under the same event
    // name.
    return pill({.words = config->gypEnabled() ? model->balance() : localized("Profile"),
                 .avatar = model->avatarImage(),
                 .hasNotifications = model->hasNotifications(),
                 .glows = model->shouldGlow()},
                pressed)
        .apply(AuthenticateOnTap{.analyticName = "MoneyPillPressed", .completion = openProfile});
}

static const Preview pills("Profile pills", [] {
    auto sample = [](const Look& look) { return pill(look, [] {}); };
    return previewScreen({
        NavigationStackView{.root = UserProfilePill{}}.frame({.height = 44}),
        sample({.words = "$12.50", .avatar = Picture::named("userAvatar"), .hasNotifications = true}),
        sample({.words = "$1,234,567,890.50", .glows = true}),
        sample({.words = "Profile"}).disabled(),
    });
});

}  // namespace corvane
