/*
 * Shows the player's notifications, opens the place a tapped one points to and clears them all at
 * once. The model loads the list and runs the clearing as two separate jobs, each with its own
 * failure; the view reads the list for its rows, the badge and the button at the bottom. A tap
 * goes through placeOf, which turns a deeplink into a screen or into nothing.
 */
#include "CorvaneSDK/Core/Screens/Notifications/NotificationsView.hpp"

#include "CorvaneSDK/Authentication/AuthenticationService.hpp"
#include "CorvaneSDK/Core/Components/Messages/NotificationCard.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/LeaveAction.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Navigation/TrackScreenView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Services/DeeplinkService.hpp"
#include "CorvaneSDK/Core/Surroundings/LoggedFailure.hpp"

namespace corvane {

void NotificationsViewModel::init() {
    const auto tell = LoggedFailure{.log = "NotificationsView error: ", .category = "NotificationView"};
    // Both handlers are in place before load, so that a failure of the very first load can be
    // logged too.
    notificationItems.onFailure(tell);
    clearing.onFailure(tell);
    notificationItems.load();
}

void NotificationsViewModel::clearAllNotifications() {
    clearing.start([this]() -> Async<> {
        // Another one may have come meanwhile, and the answer may be lost.
        const AnyCancellable look([this] { notificationItems.refresh(); });
        // Read when the task runs, not when the screen opened. Without a player the request still
        // goes out, with an empty id.
        const auto player = container().resolve<AuthenticationService>()->userId.value();
        // A plain false is turned into an error, so a refusal ends the same way as a failed
        // request.
        if (!co_await api->mutation(ClearNotifications{player.value_or("")}))
            throw APIError("Please try again later.");
    });
}

// Also to lists at which no flow begins for those who come from outside. The backend's own links are good on any site.
static std::optional<Screen> placeOf(const CorvaneNotification& notification) {
    const auto url = URL::parse(notification.deeplink.value_or(""));
    const auto link = url ? deeplink(*url) : std::nullopt;
    // Each step works only on what the one before it found, so an unreadable link, an unrecognised
    // one and one without a flow all end at the return below.
    const auto flow = link ? flowOf(*link) : std::nullopt;
    if (!flow) return std::nullopt;
    // Checked before the general answer at the end, which goes by the flow and not by the screen
    // named in the link. Rewards open the transaction history, just as transactions do.
    if (const auto* place = std::get_if<NavigateDeeplink>(&*link)) {
        if (place->screen == ScreenName::myContests) return Screen::myContests();
        if (place->screen == ScreenName::transactions || place->screen == ScreenName::rewards)
            return Screen::transactionHistory();
    }
    return Screen::firstOf(*flow);
}

View NotificationsView::body(Context& context) const {
    const auto model = viewModel ? viewModel : context.owned<NotificationsViewModel>();
    auto stack = context.environment<NavigationStack>();

    // Counts what is loaded. Three items show a 3 and the clear button; at zero both give way to
    // empty views.
    const std::size_t count = model->notificationItems().size();
    const View badge = text(std::to_string(count))
                           .font(CorvaneFont::h7)
                           .foregroundColor(CorvaneColor::onCorvaneSecondary)
                           .frame(24, 24)
                           .background(circle().fill(CorvaneColor::corvaneSecondary));
    const View clear = button("CLEAR ALL NOTIFICATIONS", [=] { model->clearAllNotifications(); })
                           .buttonStyle(CorvaneButtonStyle::primaryBold)
                           .padding(20)
                           .background(View(CorvaneColor::background).ignoresSafeArea(Edge::bottom));
    const auto row = [=](const CorvaneNotification& notification) {
        const View news = vstack({.spacing = 15},
                                 {
                                     NotificationCard{.notification = notification},
                                     CorvaneDivider{},
                                 })
                              .padding(Edge::top, 15)
                              .padding(Edge::horizontal, corvaneHorizontal);
        return button(news, [=] {
            // The place is worked out on the tap, and a notification without one stays a button
            // that does nothing.
            if (const auto place = placeOf(notification)) stack->present(*place);
        });
    };
    // The rows are made inside the closure, so they come from the list as it is when the content
    // is asked for.
    const View list = LoadedList{.of = model->notificationItems,
                                 .empty = text("No notifications"),
                                 .content = [=] { return forEach(model->notificationItems(), row); }};

    // The popup follows clearing alone and isn't tied to a failed load. The clear button goes into
    // the bottom inset, which keeps it from covering the last rows.
    return CorvaneNavigationView{.leading = NavBackButton{.action = LeaveAction(context)},
                                 .title = NavText{.text = "Notifications"},
                                 .trailing = count ? badge : View(),
                                 .content = list.safeAreaInset(Edge::bottom, count ? clear : View())}
        .apply(onScreenGround)
        .apply(FailurePopup{.style = OverlayPopupStyle::legacy,
                            .title = "Notifications Error",
                            .problem = model->clearing.errorMessage})
        .apply(trackScreenView, "NotificationsView");
}

static View preview(const std::vector<CorvaneNotification>& notifications, bool isLoading = false,
                    const std::optional<std::string>& problem = {}) {
    auto model = make<NotificationsViewModel>();
    // Puts the sample list in place of a loaded one; the flag and the message are then set by
    // hand, so the waiting and failed states can be shown as well.
    model->notificationItems.stop() = notifications;
    model->notificationItems.isLoading = isLoading;
    model->notificationItems.errorMessage = problem;
    return NotificationsView{.viewModel = model}.environment(make<NavigationStack>());
}
static const Preview unread("Notifications screen", [] {
    return preview({{.id = "1",
                     .createdAt = Date::now(),
                     .deeplink = {},
                     .title = "Matchup ended",
                     .description = "You have won $12.50"},
                    {.id = "2",
                     .createdAt = Date::now(),
                     .deeplink = {},
                     .title = "Your matchup against the player with the longest name of all has ended",
                     .description = "Both of you had the same score after nine innings."}});
});
static const Preview nothing("Notifications screen, empty", [] { return preview({}); });
static const Preview onTheirWay("Notifications screen, on their way", [] { return preview({}, true); });
static const Preview failed("Notifications screen, failed",
                            [] { return preview({}, false, "The notifications can't be loaded."); });

}  // namespace corvane
