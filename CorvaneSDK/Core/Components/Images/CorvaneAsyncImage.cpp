/*
 * Picks what to draw for a web address from the state of its RemotePicture: the picture, the
 * placeholder when nothing is loading, or a sign of loading. The stack around it reports size,
 * appearing and disappearing to that same remote, whichever of them is shown. A missing or empty
 * address ends at the placeholder before a remote is asked for.
 */
#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"

#include "CorvaneSDK/Core/Components/Presentation/LoadingPlus.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"
#include "Platform/UI/RemotePicture.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

static View fitted(const View& view, ContentMode mode) {
    return mode == ContentMode::fit ? view.scaledToFit() : view.scaledToFill();
}

View CorvaneAsyncImage::body(Context&) const {
    if (!url || url->empty()) return fitted(placeholder, resize);
    auto remote = RemotePicture::at(*url);
    View seen;
    // Asked before loading(), so a picture that is already there stays on screen while loading
    // goes on.
    if (Picture::Ref picture = remote->picture())
        seen = fitted(image(picture).resizable().tinted(isTemplate), resize);
    else if (!remote->loading())
        seen = fitted(placeholder, resize);
    else if (showLoading)
        seen = zstack({Color::clear, LoadingPlus{}});
    else
        seen = View(CorvaneColor::onBackground.opacity(0.08)).apply(shimmeringOverlay);
    return zstack({seen})
        .onSizeChange([remote](Size room) { remote->resize(room); })
        .onAppear([remote] { remote->appear(); })
        .onDisappear([remote] { remote->disappear(); })
        .id(*url);
}

View assetPlaceholder(const std::string& name) {
    return image(name).resizable();
}

}  // namespace corvane
