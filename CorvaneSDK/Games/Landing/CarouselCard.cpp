/*
 * Draws one tile for a tournament or a game, and a grid that sets such tiles two abreast.
 * FeaturedDetails turns the item into a picture, a title and a description, so the tile treats
 * both kinds alike. The same layout serves as the loading state, with a shimmer over its parts and
 * no button around it.
 */
#include "CorvaneSDK/Games/Landing/CarouselCard.hpp"

#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"
#include "CorvaneSDK/Games/Landing/FeaturedDetails.hpp"

namespace corvane {

View CarouselCard::body(Context&) const {
    constexpr double side = 190, edge = 4;
    const FeaturedDetails details = FeaturedDetails::of(item);
    const auto outline = roundedRectangle(16);

    View glow = linearGradient({Color::clear, CorvaneColor::corvanePrimary}, {0.7, 0.5}, {0.5, 1.5});
    View picture = CorvaneAsyncImage{.url = details.image, .placeholder = glow}
                       .frame({.minWidth = 0, .maxWidth = infinity})
                       .frame({.height = hideDescription ? 130.0 : 100.0});
    // In a frame of its own, the picture has a corner radius of 12 and a padding of 4, which add
    // up to the card's 16, so that the inner and outer curves run parallel. From edge to edge, the
    // card's own outline rounds the upper corners.
    picture = fullScreenImage ? picture.clipped().padding(Edge::bottom, edge)
                              : picture.clipShape(roundedRectangle(12)).padding(edge);
    View name = text(details.title)
                    .font(CorvaneFont::body)
                    .lineLimit(hideDescription ? 1 : 2)
                    .minimumScale(0.7)
                    .truncation(Truncation::tail)
                    .padding(Edge::horizontal, 8);
    View description = text(details.description)
                           .font(CorvaneFont::caption)
                           .lineLimit(2)
                           .truncation(Truncation::tail)
                           .foregroundColor(CorvaneColor::onSurfaceVariant)
                           .padding(Edge::horizontal, 8);

    // The height stays at 190 whatever the texts need: the spacer takes up what a short title or a
    // missing description leaves, so tiles in a row line up.
    const View card =
        vstack(
            {.alignment = HorizontalAlignment::leading, .spacing = 4},
            {
                picture.apply(corvane::shimmer, shimmer),
                name.apply(corvane::shimmer, shimmer),
                hideDescription || details.description.empty() ? View()
                                                               : description.apply(corvane::shimmer, shimmer),
                spacer(0),
            })
            .frame({.maxWidth = infinity})
            .frame({.height = side})
            .foregroundColor(CorvaneColor::onSurface)
            .background(View(CorvaneColor::surface))
            .clipShape(outline)
            .overlay(outline.stroke(CorvaneColor::onSurfaceBorder.opacity(0.08)).allowsHitTesting(false));
    // Tapping is prevented by leaving out the button, so a loading tile never calls action.
    return shimmer ? card : button(card, [this] { action(item); });
}

View cardGrid(const Views& cards) {
    return lazyVGrid({.columns = {GridColumn::flexible(), GridColumn::flexible()},
                      .spacing = 12,
                      .lineSpacing = 12},
                     cards)
        .padding(Edge::horizontal, 12)
        .padding(Edge::bottom, 25);
}

}  // namespace corvane
