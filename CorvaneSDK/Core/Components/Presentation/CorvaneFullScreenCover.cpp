#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"

#include "Platform/UI/Views.hpp"

namespace corvane {

View CorvaneFullScreenCover::operator()(const View& screen) const {
    auto cover = [cover = *this] {
        View backdrop = View(cover.backgroundStyle)
                            .contentShape()
                            .onTap([cover] {
                                if (cover.allowTapToDismiss) cover.isPresented = false;
                            })
                            .ignoresSafeArea();
        return cover.content().frame({.maxWidth = infinity, .maxHeight = infinity}).background(backdrop);
    };
    return screen.fullScreenCover(isPresented, cover, {.onDismiss = onDismiss, .opaque = false}, site);
}

}  // namespace corvane
