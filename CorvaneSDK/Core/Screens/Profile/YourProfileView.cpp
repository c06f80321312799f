/*
 * Builds the profile: header, a switch between matchups and stats, and a bar with close,
 * notifications and menu. ProfileNavigationStackView gives it a navigation stack of its own and
 * hands it the action for the rewards, which needs the stack outside. YourProfileView takes its
 * data from one view model, shared with the header and the two halves, and keeps only the state of
 * menu, permissions and sign-out itself. When it disappears it tells the model, which then reports
 * a failed upload in another way.
 */
#include "CorvaneSDK/Core/Screens/Profile/YourProfileView.hpp"

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Contests/Home/CreateContestButton.hpp"
#include "CorvaneSDK/Contests/MyContests/MyContests.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Navigation/TrackScreenView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Screens/Profile/HamburgerMenu.hpp"
#include "CorvaneSDK/Core/Screens/Profile/UserProfileHeader.hpp"
#include "CorvaneSDK/Core/Screens/Settings/EnablePermissions/PermissionsView.hpp"
#include "CorvaneSDK/Core/Screens/Stats/StatsLandingView.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/FeatureFlagService.hpp"
#include "CorvaneSDK/Core/Services/RewardsService.hpp"

namespace corvane {

namespace {

// Nothing unread gives the outlined icon alone. Otherwise the filled icon carries the number,
// which may shrink to half its size to fit the 20 by 20 circle, as 12 or 150 may have to.
View bell(std::size_t unread) {
    if (unread == 0) return image("icon_bell").tinted();
    const View badge = text(std::to_string(unread))
                           .font(CorvaneFont::caption(Weight::semibold))
                           .minimumScale(0.5)
                           .foregroundColor(CorvaneColor::onCorvaneSecondary)
                           .frame(20, 20)
                           .background(circle().fill(CorvaneColor::corvaneSecondary));
    return image("icon_bell_fill").tinted().overlay(badge.offset(7, -7), Alignment::topTrailing);
}

// What the player has played, and how they did.
View halves(const std::shared_ptr<YourProfileViewModel>& model) {
    using enum CorvaneSegmentedControlItem;
    // At least as high as the screen, so that the rounded surface reaches the bottom even when the
    // chosen half has little in it.
    return vstack({.spacing = 0},
                  {
                      CorvaneSegmentedControl{
                          .segments = {std::vector{matchups, stats}, Binding(model->selectedTab)},
                          .style = CorvaneSegmentedControl::Style::small,
                          .colors = CorvaneSegmentedControl::Colors::backgroundInverse}
                          .padding(Edge::vertical, 30),
                      model->selectedTab() == matchups ? View(MyContests{}) : View(StatsLandingView{}),
                  })
        .frame({.maxWidth = infinity, .minHeight = screen().size().height, .alignment = Alignment::top})
        .foregroundColor(CorvaneColor::onSurface)
        .background(
            roundedRectangle(30, Corner::top).fill(CorvaneColor::surface).ignoresSafeArea(Edge::bottom));
}

}  // namespace

View ProfileNavigationStackView::body(Context& context) const {
    // Read before the NavigationStackView below is made, so this is the stack that presented the
    // profile and not the one inside it.
    auto surroundings = context.environment<NavigationStack>();
    const auto viewRewards = [=] {
        // The provider is called from the callback of the dismissal, so the profile is out of the
        // way before the rewards open. Without a provider the profile just closes.
        surroundings->dismissPresented([] {
            if (const auto provider = container().resolve<RewardsService>()->provider)
                provider->viewRewards();
        });
    };
    return NavigationStackView{.root = YourProfileView{.viewRewards = viewRewards}};
}

View YourProfileView::body(Context& context) const {
    // A model that was passed in wins, as in the previews; otherwise the context owns one for this
    // view.
    const auto model = viewModel ? viewModel : context.owned<YourProfileViewModel>();
    auto stack = context.environment<NavigationStack>();
    auto dismiss = context.environment<DismissAction>();
    auto analytics = container().resolve<AnalyticsService>();
    // Without the flag the corner overlay further down is an empty view.
    const bool createsMatchups =
        container().resolve<FeatureFlagService>()->isEnabledNow(FeatureFlag::showCacButton);
    auto showsMenu = context.state(false);
    auto showsPermissions = context.state(false);
    auto isSigningOut = context.state(false);

    // Nobody waits until the identity service has heard of it: by then somebody else may be here.
    const auto signOut = [=] {
        isSigningOut = true;
        // The task captures nothing of this view and resolves the service itself, so it can go on
        // after dismiss() has taken the view away.
        Task([]() -> Async<> { co_await container().resolve<AuthenticationService>()->signOut(); });
        dismiss();
    };
    // The count comes from the model, so the bell changes when the notifications do. The list is
    // pushed aside by nothing here: it is presented on this profile's own stack.
    const View news = button(bell(model->notifications().size()), [=] {
                          stack->present(Screen::notifications());
                          analytics->trackEvent("Profile_Notifications");
                      }).accessibilityLabel("Notifications");
    const View menu = button(image("hamburger_menu_button").tinted(), [=] {
                          withAnimation(Animation::standard(), [=] { showsMenu = true; });
                          analytics->trackEvent("Profile_Menu");
                      }).accessibilityLabel("Menu");
    const View content =
        vstack({.spacing = 25},
               {UserProfileHeader{.viewModel = model, .viewRewards = viewRewards}, halves(model)})
            .padding(Edge::top, 8);
    // The order of the overlays matters: the menu comes after the create button and so covers it,
    // and the loading overlay is applied after both, so it lies over them during the sign-out.
    return CorvaneNavigationView{
        .leading = NavCloseButton{.action = dismiss},
        .trailing = hstack({.spacing = 20}, {news, menu}),
        .content = scrollView({.indicators = false}, content).frame({.maxHeight = infinity})}
        .apply(onScreenGround)
        .overlay(createsMatchups ? CreateContestButton{}.padding(16) : View(), Alignment::bottomTrailing)
        .overlay(HamburgerMenu{
            .isShowing = showsMenu, .showPermissions = [=] { showsPermissions = true; }, .signOut = signOut})
        .apply(PermissionsViewModifier{.isPresented = showsPermissions})
        .apply(loadingOverlayWhile, isSigningOut(), "Logging out...")
        .apply(trackScreenView, "Profile")
        .onDisappear([=] { model->isClosed = true; });
}

// --- Previews ---

namespace {

// Takes the place of the model's own init(), which would subscribe to the user service and replace
// the values set by the preview.
struct Sample : YourProfileViewModel {
    void init() {}  // follows nobody
};

View preview(const std::string& username, std::size_t unread) {
    auto model = make<Sample>();
    model->currentUser = {.id = "1", .username = username};
    // Default notifications are enough, since the bell only counts them: 0 shows the plain icon,
    // 12 the badge.
    model->notifications = std::vector<CorvaneNotification>(unread);
    return YourProfileView{.viewRewards = [] {}, .viewModel = model}.environment(make<NavigationStack>());
}
const Preview profile("Profile", [] { return preview("ann", 0); });
// A name of wide letters and a two-digit badge show whether the layout holds when space is short.
const Preview rich("Profile, full", [] { return preview("WWWWWWWWWWWWWW", 12); });

}  // namespace

}  // namespace corvane
