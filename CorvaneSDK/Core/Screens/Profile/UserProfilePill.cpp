#include "CorvaneSDK/Core/Screens/Profile/UserProfilePill.hpp"

#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/Pulse.hpp"
#include "CorvaneSDK/Core/Screens/Profile/UserProfilePillViewModel.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/AuthenticateOnTap.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

namespace {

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
    View avatar =
        look.avatar
            ? image(look.avatar).resizable().scaledToFill()
            : image("poweredByCorvaneBoltFilled").resizable().foregroundColor(CorvaneColor::corvanePrimary);
    View content = hstack({.spacing = 0},
                          {
                              avatar.frame(34, 34).clipShape(circle()),
                              text(look.words)
                                  .font(CorvaneFont::h12)
                                  .lineLimit(1)
                                  .minimumScale(0.5)
                                  .padding(Edge::horizontal, 10)
                                  .frame({.maxWidth = infinity}),
                              image("drop_down_arrow").rotation(-90).padding(Edge::trailing, 10),
                          })
                       .padding(4)
                       .foregroundColor(CorvaneColor::onBackground)
                       .background(capsule().fill(CorvaneColor::surface));
    return Pulse{.content = button(content, open),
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
    auto openProfile = [stack = context.environment<NavigationStack>()] {
        stack->present(Screen::profile());
    };
    const auto pressed = [=] {
        container().resolve<AnalyticsService>()->trackEvent("MoneyPillPressed",
                                                            JSON::object({{"isLoggedIn", true}}));
        openProfile();
    };
    return pill({.words = config->gypEnabled() ? model->balance() : localized("Profile"),
                 .avatar = model->avatarImage(),
                 .hasNotifications = model->hasNotifications(),
                 .glows = model->shouldGlow()},
                pressed)
        .apply(AuthenticateOnTap{.analyticName = "MoneyPillPressed", .completion = openProfile});
}

static const Preview pills("Profile pills", [] {
    auto sample = [](const Look& look) { return pill(look, [] {}).frame({.width = 160}); };
    return previewScreen({
        NavigationStackView{.root = UserProfilePill{}}.frame(160, 44),
        sample({.words = "$12.50", .avatar = Picture::named("userAvatar"), .hasNotifications = true}),
        sample({.words = "$1,234,567,890.50", .glows = true}),
        sample({.words = "Profile"}).disabled(),
    });
});

}  // namespace corvane
