/*
 * Draws the trophy, logs a press before it opens the competitions, and asks the game about its
 * menu ten times a second, which hides the trophy through isPaused.
 */
#include "app/LaunchButtonView.hpp"

#include "Platform/UI/UI.hpp"
#include "app/CorvaneGameBridge.hpp"
#include "app/GameAnalytics.hpp"

namespace diamondel {

using namespace platform;

void LaunchButtonView::press() const {
    logWinPrizesTapped();
    viewModel->presentFlowContainer();
}

View LaunchButtonView::body(Context&) const {
    return hstack({
                      spacer(),
                      button(image("trophy_icon").resizable().scaledToFit(), [*this] { press(); })
                          .accessibilityLabel("Win prizes"),
                  })
        .frame({.height = 75})
        .opacity(viewModel->isPaused() ? 0 : 1)
        .task([model = viewModel]() -> Async<> {
            while (co_await sleepFor(0.1)) {
                const bool isPaused = CorvaneGameBridge::shared()->isMobileMenuOpen();
                // Assigned only when it differs, so the published value isn't set anew on each
                // round.
                if (isPaused != model->isPaused()) model->isPaused = isPaused;
            }
        });
}

}  // namespace diamondel
