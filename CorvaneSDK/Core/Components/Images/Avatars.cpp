/*
 * Draws round pictures, each clipped to a circle or drawn on one. A group goes from its picture to
 * the first letter of its name, or to a figure if the name is empty, and InitialsPhotoView draws
 * the letter in a size from initialsSize. None of them sets its own size, so whoever places them
 * gives the frame, as the preview at the end does.
 */
#include "CorvaneSDK/Core/Components/Images/Avatars.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

double initialsSize(double width) {
    // The cap jumps from 32 to 64 above a width of 75, but 0.65 of the width holds as well: 40
    // gives 26, 75 gives 32, 76 gives 49.4 and 120 gives 64.
    return std::min(width > 75 ? 64.0 : 32.0, width * 0.65);
}

View InitialsPhotoView::body(Context&) const {
    Font font = CorvaneFont::h1;
    font.size = fontSize;
    return text(initials)
        .font(font)
        .lineLimit(1)
        .minimumScale(0.4)
        .padding(Edge::horizontal, 4)
        .foregroundColor(CorvaneColor::onSurface)
        .frame({.maxWidth = infinity, .maxHeight = infinity})
        .background(circle().fill(CorvaneColor::surface))
        .overlay(circle().strokeBorder(CorvaneColor::onSurfaceBorder.opacity(0.25), 1))  // on a surface, too
        .shadow({.radius = 1});
}

View CorvaneGroupAvatar::body(Context&) const {
    if (avatarUrl)
        return CorvaneAsyncImage{.url = avatarUrl, .placeholder = assetPlaceholder("userAvatar")}.clipShape(
            circle());
    if (name.empty()) return image("userAvatar").resizable().scaledToFit().clipShape(circle());
    // The letter's size depends on the width, which is known only once there is a frame, so the
    // view is made in the reader.
    return geometryReader(
        [initial = std::string(firstCharacters(uppercased(name), 1))](const Geometry& room) {
            return InitialsPhotoView{.initials = initial, .fontSize = initialsSize(room.size.width)};
        });
}

View CorvanePurpleLogoAvatar::body(Context&) const {
    return image("corvane_icon_purple").resizable().scaledToFit().clipShape(circle());
}

View CorvanePlayerAvatar::body(Context&) const {
    return zstack({
                      CorvaneColor::corvaneSecondary,
                      CorvaneAsyncImage{.url = url,
                                        .placeholder = assetPlaceholder("no_headshot_graphic_large")},
                  })
        .clipShape(circle());
}

static const Preview avatars("Avatars", [] {
    auto row = [](double size) {
        return hstack({.spacing = 16},
                      {
                          CorvaneGroupAvatar{.name = "rockets"}.frame(size, size),
                          CorvaneGroupAvatar{.name = ""}.frame(size, size),
                          CorvanePurpleLogoAvatar{}.frame(size, size),
                          CorvanePlayerAvatar{.url = ""}.frame(size, size),
                          InitialsPhotoView{.initials = "WWW", .fontSize = size / 2}.frame(size, size),
                      });
    };
    // 44 and 54 lie below the jump in initialsSize, 120 above it.
    return previewScreen({row(44), row(54), CorvaneGroupAvatar{.name = "Rockets"}.frame(120, 120)});
});

}  // namespace corvane
