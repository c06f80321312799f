/*
 * Draws small signs in a colour from outside or from the theme. The game icon takes the first that
 * is there of icon, picture and logo. It colours the icon and the logo, but not the picture.
 */
#include "CorvaneSDK/Core/Components/Images/Icons.hpp"

#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View DashboardSectionIcon::body(Context&) const {
    return image(imageName).resizable().tinted().scaledToFit().frame(17, 13).foregroundColor(
        CorvaneColor::onBackground);
}

View IRLGameIcon::body(Context&) const {
    // Multiplying turns white into the given colour and leaves black as it is, so shades within
    // the icon survive. The logo below is tinted instead.
    if (game && game->iconUrl)
        return CorvaneAsyncImage{.url = game->iconUrl, .resize = ContentMode::fit}.colorMultiply(
            foregroundColor);
    if (game && game->imageUrl) return CorvaneAsyncImage{.url = game->imageUrl, .resize = ContentMode::fit};
    return image("corvaneLogo").resizable().tinted().scaledToFit().foregroundColor(foregroundColor);
}

static const Preview icons("Icons", [] {
    auto section = [](const std::string& icon, const std::string& title) {
        return hstack({DashboardSectionIcon{.imageName = icon}, text(title).font(CorvaneFont::h5), spacer()});
    };
    return previewScreen({
        section("icon_bell_fill", "News"),
        section("stat_trophy", "Tournaments that you may still join"),
        IRLGameIcon{.game = std::nullopt, .foregroundColor = CorvaneColor::corvanePrimary}.frame(60, 60),
    });
});

}  // namespace corvane
