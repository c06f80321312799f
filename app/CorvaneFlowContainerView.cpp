/*
 * Shows the competition flow in the upright window, or a full-screen notice that says why it can't
 * be shown yet. The container checks network and app version, and lays its notice over the host,
 * which stays in place underneath. The host waits until the device has been upright for a moment,
 * then covers itself with the client's flow. Closing the flow dismisses the whole window, and when
 * the host disappears the statistics are asked to show new tournaments.
 */
#include "app/CorvaneFlowContainerView.hpp"

#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "CorvaneSDK/PublicClient/CorvaneUI.hpp"
#include "Platform/Network/NetworkService.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/Preview.hpp"
#include "Platform/UI/UI.hpp"
#include "Platform/UI/WayBack.hpp"
#include "app/DeviceOrientation.hpp"
#include "app/GameStatsViewModel.hpp"
#include "app/PortraitWindowPresenter.hpp"
#include "app/SystemColors.hpp"

namespace diamondel {

using namespace platform;

namespace {

// In seconds. A turn of the device passes through other orientations, and this wait keeps the host
// from acting on one of them.
constexpr double untilOrientationSettles = 0.5;

void dismissPortraitWindow() {
    PortraitWindowPresenter::shared()->dismiss(PortraitWindowPresenter::flowWindowTag);
}

// An unknown orientation counts as upright, or a device that reports none would be asked to rotate
// forever.
bool isHeldUpright() {
    using enum DeviceOrientation;
    const auto orientation = HeldDevice::shared()->orientation();
    return orientation == unknown || orientation == portrait || orientation == portraitUpsideDown;
}

// The window stands upright, but whoever comes from the game may hold the device sideways.
double turnToReader() {
    // In degrees: 0 when upright, -90 for landscapeRight, and 90 for whatever else isn't upright.
    if (isHeldUpright()) return 0;
    return HeldDevice::shared()->orientation() == DeviceOrientation::landscapeRight ? -90 : 90;
}

// The common layout of the notices. Only the words are turned towards the reader; the dark ground
// keeps filling the window. A notice without an action leaves that place empty.
struct GateScreen : Component<GateScreen> {
    std::string symbolName;
    Color symbolColor = Color::white;
    std::string title;
    std::string message;
    View action = {};

    View body(Context&) const {
        auto words = vstack({.spacing = 30},
                            {
                                symbol(symbolName).font({.size = 80}).foregroundColor(symbolColor),
                                text(localized(title))
                                    .font({.size = 24, .weight = Weight::semibold})
                                    .padding(Edge::horizontal, 50),
                                text(localized(message))
                                    .font({.size = 16})
                                    .foregroundColor(Color::white.opacity(0.7))
                                    .padding(Edge::horizontal, 35),
                                action,
                            })
                         .textAlignment(TextAlignment::center)
                         .foregroundColor(Color::white)
                         .rotation(turnToReader())
                         .frame({.maxWidth = infinity, .maxHeight = infinity});
        // The ground lies beneath the words and carries both the tap that closes the window and
        // the way back, so even a notice without a button can be left.
        return zstack({
            rectangle()
                .fill(Color::black.opacity(0.9))
                .ignoresSafeArea()
                .onTap(dismissPortraitWindow)
                .apply(wayBack),
            words,
        });
    }
};

View noInterwebsView() {
    return GateScreen{
        .symbolName = "wifi.slash",
        .title = "No Internet Connection",
        .message = "Win Prizes Mode Requires Internet",
        .action = button(text("Close")
                             .padding(Edge::horizontal, 30)
                             .padding(Edge::vertical, 10)
                             .background(capsule().fill(accentGround)),
                         dismissPortraitWindow),
    };
}

View forceUpgradeView(const std::shared_ptr<ForceUpgradeManager>& manager) {
    auto face = roundedRectangle(15)
                    .fill(accentGround)
                    .overlay(roundedRectangle(15).stroke(Color::white.opacity(0.3)));
    // The button's closure holds its own share of the manager, which therefore lives at least as
    // long as the button.
    return GateScreen{
        .symbolName = "exclamationmark.octagon.fill",
        .symbolColor = Color(0xFF3B30),
        .title = "Update Required",
        .message = "Win Prizes Mode Requires Updating To A Newer App Version",
        .action = button(
            text("Update Now").font(Font::headline()).padding().frame({.maxWidth = 250}).background(face),
            [=] { manager->openAppStore(); }),
    };
}

// Has no button, because turning the device is enough: the host's task then runs again and
// replaces this notice.
View rotateToPortraitView() {
    return GateScreen{
        .symbolName = "iphone",
        .title = "Please Rotate Your Device To Portrait",
        .message = "Win Prizes Mode Requires Portrait Orientation",
    };
}

// Opens the flow as soon as the device is upright and nothing else bars the way. From then on it stays, however the
// device is turned.
struct FlowHost : Component<FlowHost> {
    std::shared_ptr<::corvane::CorvaneClient> client;
    ::corvane::CorvaneFlow flow;
    // True while the container shows a notice of its own. The flow isn't opened in the meantime,
    // but one that is already open stays open.
    bool isBarred;

    View body(Context& context) const {
        auto showingFlow = context.state(false);
        // Starts as true, so that the trophy is seen during the first wait and the request to
        // rotate comes only after a check has failed.
        auto isPortrait = context.state(true);
        // Until the flow comes, one sees the trophy that one has tapped.
        const View curtain = image("trophy_icon")
                                 .resizable()
                                 .scaledToFit()
                                 .frame({.height = 90})
                                 .frame({.maxWidth = infinity, .maxHeight = infinity});
        // The task starts anew whenever its identifier changes. While barred it is -1 for every
        // orientation; once the bar is lifted it becomes the orientation's number, and that change
        // sets off a new check.
        return (isPortrait() ? curtain : rotateToPortraitView())
            .task(Identifier(isBarred ? -1 : int(HeldDevice::shared()->orientation())),
                  [=, this]() -> Async<> {
                      // An open flow ends the task before isPortrait is touched, so later turns
                      // have no effect. If sleepFor gives false, the wait wasn't completed and the
                      // orientation isn't judged.
                      if (showingFlow() || isBarred || !co_await sleepFor(untilOrientationSettles)) co_return;
                      // Read again after the wait, since the device may have moved. Held sideways,
                      // this gives false and the host shows the request to rotate; upright, the
                      // next line opens the flow.
                      isPortrait = isHeldUpright();
                      if (isPortrait()) showingFlow = true;
                  })
            .fullScreenCover(showingFlow, [*this] { return client->ui().flow(flow); },
                             {.onDismiss = dismissPortraitWindow})
            .onDisappear([]() -> Async<> { co_await GameStatsViewModel::shared()->showNewTournaments(); });
    }
};

}  // namespace

View CorvaneFlowContainerView::body(Context& context) const {
    auto network = context.owned<NetworkService>();
    // The network comes first: someone offline with an old version sees the connection notice, and
    // the update notice once the connection is back. An empty View means that nothing bars the
    // way.
    auto gate = [=, this]() -> View {
        if (network->status() == NetworkService::Status::disconnected) return noInterwebsView();
        return forceUpgrade->needsUpdate() ? forceUpgradeView(forceUpgrade) : View();
    };
    // It stands in front of the flow, so that all that was open is still there afterwards.
    return FlowHost{.client = client, .flow = flow, .isBarred = bool(gate())}.fullScreenCover(
        {[=] { return bool(gate()); }, [](bool) {}},
        [=] { return gate().background(View(Color::black).ignoresSafeArea()); });
}

static const Preview noInterwebs("Prize mode, offline", noInterwebsView);
// Builds the notice directly, so it appears in the preview whether or not an update is needed.
static const Preview forceUpgrade("Prize mode, old version",
                                  [] { return forceUpgradeView(ForceUpgradeManager::shared()); });
static const Preview rotateToPortrait("Prize mode, held sideways", rotateToPortraitView);

}  // namespace diamondel
