/*
 * Starts the services around the game and then lays the app's own views over the game window. The
 * window may not exist yet, so initializeOverlay asks for it again with growing waits, and install
 * follows once it is there. From then on the window drives the Overlay: events come in through
 * handle, update collects the changed rectangles and draw paints. The manager holds the Overlay
 * weakly, so overlay() turns null when the window lets go of it.
 */
#include "app/CorvaneOverlayManagerSwift.hpp"

#include <SDL2/SDL.h>

#include <algorithm>
#include <iterator>

#include "Platform/Device/Devices.hpp"
#include "Platform/Services/NotificationCentre.hpp"
#include "Src/SrcPSDL/Window.hpp"
#include "app/AlertPresenter.hpp"
#include "app/Corvane.hpp"
#include "app/CorvaneGameBridge.hpp"
#include "app/Environment.hpp"
#include "app/ForceUpgradeManager.hpp"
#include "app/GameStatsViewModel.hpp"
#include "app/LaunchButtonView.hpp"
#include "app/NoticesView.hpp"
#include "app/PassThroughHostingView.hpp"
#include "app/PortraitWindowPresenter.hpp"
#include "app/QelmLogger.hpp"
#include "app/QelmLogsView.hpp"
#include "app/RightSidePanelView.hpp"

namespace diamondel {

using namespace platform;

namespace {

constexpr int mostRetries = 10;
constexpr double launchHeight = 160;

// What stands in the margins and, when there is something to tell, in front of everything.
class Overlay : public GameOverlay {
 public:
    // The rectangles are worked out once, from the sizes at this moment. In a window 720 high the
    // launch button starts at y 560 and reaches to the bottom, as wide as the margin left of the
    // picture. The side panel fills everything right of the picture, and the notices span the
    // whole window.
    explicit Overlay(SDL_Renderer* renderer)
        : launch(renderer, LaunchButtonView(),
                 {0, PG_WindowSize.height - launchHeight, PG_GameFrame.x, launchHeight}),
          sidePanel(
              renderer, RightSidePanelView(),
              {PG_GameFrame.right(), 0, PG_WindowSize.width - PG_GameFrame.right(), PG_WindowSize.height}),
          notices(renderer, NoticesView(), Rect({}, PG_WindowSize)) {}
    ~Overlay() override { portrait->close(); }

    // The portrait window draws itself here and adds no rectangle to the result. The two margin
    // views get the hidden margin with opposite signs, since they stand on opposite sides.
    std::vector<Rect> update() override {
        portrait->draw();
        std::vector<Rect> changed = notices.update();
        std::ranges::copy(launch.update(PG_HiddenMargin()), std::back_inserter(changed));
        std::ranges::copy(sidePanel.update(-PG_HiddenMargin()), std::back_inserter(changed));
        return changed;
    }
    // The notices are painted last and so lie on top, which is why handle offers them an event
    // before the other two.
    void draw(SDL_Renderer*) override {
        for (auto* view : {&launch, &sidePanel, &notices}) view->draw();
    }
    // Whatever the portrait window takes goes no further. A key press always ends in handleKey, so
    // the three views never get one from here, while focus and wheel events still reach them
    // afterwards.
    bool handle(const SDL_Event& event) override {
        if (portrait->handle(event)) return true;
        if (event.type == SDL_WINDOWEVENT) followFocus(event.window.event);
        if (event.type == SDL_KEYDOWN) return handleKey(commandKey(event.key.keysym));
        if (event.type == SDL_MOUSEWHEEL) followWheel(event.wheel);
        return notices.handle(event) || sidePanel.handle(event) || launch.handle(event);
    }

 private:
    void followWheel(const SDL_MouseWheelEvent& wheel) {
        // The vertical wheel wins, with its sign turned round: y = 3 gives -3, clamped to one step
        // back. With y = 0 the sideways movement counts, so x = 2 becomes one step forward.
        const int way = wheel.y ? -wheel.y : wheel.x;
        statistics->tournaments()->turnLeaderboards(std::clamp(way, -1, 1));
    }
    bool handleKey(SDL_Keycode key) {
        // Stands before the alert is looked at, so the logs open even while an alert is up.
        if (key == SDLK_F12) {
            showLogs();
            return true;
        }
        auto& alert = AlertPresenter::shared()->alert;
        if (!alert() && key == SDLK_F2) {
            if (!statistics->isPaused()) LaunchButtonView().press();
            return true;
        }
        if (!alert() && key == SDLK_TAB) {
            const auto& tournaments = statistics->tournaments();
            // With three tournaments and the last one shown, 2 + 1 >= 3 holds and the turn is -2,
            // back to the first. Otherwise it is one step forward.
            const bool isLast = tournaments->shown() + 1 >= std::ssize(tournaments->list());
            tournaments->turnLeaderboards(isLast ? -tournaments->shown() : 1);
            return true;
        }
        // While an alert is up, the remaining keys are swallowed, so none of them reaches the
        // game. Return and Escape also close it.
        if (!alert()) return false;
        if (key == SDLK_RETURN || key == SDLK_ESCAPE) alert = std::nullopt;
        return true;
    }
    // Whoever looks at something else doesn't miss a pitch. On its way between two windows the focus rests nowhere.
    void followFocus(std::uint8_t change) {
        if (change == SDL_WINDOWEVENT_FOCUS_GAINED) lookingAway.cancel();
        if (change == SDL_WINDOWEVENT_FOCUS_LOST)
            lookingAway = mainQueue().timer(0.2, [] { CorvaneGameBridge::shared()->pressSpaceIfRoom3Or4(); });
    }
    void showLogs() {
        constexpr int tag = 12;
        portrait->present(QelmLogsView{.onClose = [=, this] { portrait->dismiss(tag); }}, tag);
    }

    const std::shared_ptr<PortraitWindowPresenter> portrait = PortraitWindowPresenter::shared();
    const std::shared_ptr<GameStatsViewModel> statistics = GameStatsViewModel::shared();
    AnyCancellable lookingAway;
    PassThroughHostingView launch, sidePanel, notices;
};

}  // namespace

void CorvaneOverlayManagerSwift::init() {
    registerDevices(
        isLowerEnvironment(Environment::environment().value_or(::corvane::CorvaneEnvironment::unknown)));
    // Has to come before the view model is used, because its init looks at corvane().client once
    // and subscribes to no player when there is none.
    corvane().configureClient();
    ForceUpgradeManager::shared()->startMonitoring();
    GameStatsViewModel::shared();  // hears of the player from now on
}

void CorvaneOverlayManagerSwift::initializeOverlay(int retryCount) {
    Task(this, [=, this]() -> Async<> {
        // A second call while an overlay is installed does nothing.
        if (overlay()) co_return;
        if (PG_Window()) co_return install();
        auto& logger = *QelmLogger::shared();
        // The window is looked for before the count is checked, so the call with count 10 still
        // gets one look before it gives up.
        if (retryCount == mostRetries) {
            const std::string message = "Failed to find main window after 10 attempts";
            logger.log("Error: " + message);
            logger.recordError(message, "initializeOverlay");
            co_return;
        }
        // The wait doubles from 0.1 seconds and stops growing at 2: 1, 2, 4, 8, 16, then 20
        // tenths. Whole tenths let the log line be put together without rounding, so 16 reads
        // "1.6".
        const int tenths = std::min(1 << retryCount, 20);
        logger.log("Warning: Could not find main window for overlay, retrying in " +
                   std::to_string(tenths / 10) + "." + std::to_string(tenths % 10) + "s (attempt " +
                   std::to_string(retryCount + 1) + "/10)");
        if (co_await sleepFor(tenths / 10.0)) initializeOverlay(retryCount + 1);
    });
}

void CorvaneOverlayManagerSwift::install() {
    auto overlay = std::make_shared<Overlay>(PG_Renderer());
    installed = overlay;
    PG_SetOverlay(overlay);
    QelmLogger::shared()->log("Game stats overlay initialized (Orvix)");
    setupAppLifecycleObservers();
}

void CorvaneOverlayManagerSwift::setupAppLifecycleObservers() {
    // Drops earlier subscriptions, or a second install would log each change twice.
    cancellables.clear();
    for (auto [event, line] : {std::pair{Notification::sceneDidEnterBackground, "App entered background"},
                               {Notification::sceneDidActivate, "App entered foreground"}}) {
        notificationCentre()
            .publisher(event)
            .sink([line] { QelmLogger::shared()->log(line); })
            .store(cancellables);
    }
}

}  // namespace diamondel
