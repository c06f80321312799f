/*
 * Lays content over a whole screen, on a ground that can let the screen show through and closes
 * the cover on a tap if that is allowed. The operator itself only attaches a closure to the
 * screen; the closure builds ground and content when the cover is shown.
 */
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"

#include "Platform/UI/Backdrop.hpp"
#include "Platform/UI/Views.hpp"
#include "Platform/UI/WayBack.hpp"

namespace corvane {

using Style = FullScreenCoverBackgroundStyle;
constexpr Style Style::blur(Color(0x0E0A20, 0.8), true), Style::glassy(Color(0x0E0A20, 0.6), true),
    Style::clear(Color::clear);

View CorvaneFullScreenCover::operator()(const View& screen) const {
    // Takes a copy of the whole struct, because the closure can run after a temporary cover is
    // gone.
    auto cover = [cover = *this] {
        const auto& [color, softens] = cover.backgroundStyle;
        View ground = (softens ? backdrop(color) : View(color))
                          .contentShape()
                          .onTap([cover] {
                              if (cover.allowTapToDismiss) cover.isPresented = false;
                          })
                          .apply(wayBack)
                          .ignoresSafeArea();
        View content = cover.content().frame({.maxWidth = infinity, .maxHeight = infinity});
        return (softens ? content.foregroundColor(Color::white) : content).background(ground);
    };
    return screen.fullScreenCover(isPresented, cover, {.onDismiss = onDismiss, .opaque = false}, site);
}

}  // namespace corvane
