/*
 * Draws the rows of the games page below each other, each with a heading and either large cards or
 * small tiles. The first item of a row speaks for all of it: its title and description make the
 * heading, and its type picks the kind of card. isLoading is passed down to headings and cards, so
 * placeholders run through the same layout as real items.
 */
#include "CorvaneSDK/Games/Landing/FeaturedGameCard.hpp"

#include "CorvaneSDK/Core/Components/Controls/Carousel.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"
#include "CorvaneSDK/Games/Landing/CarouselCard.hpp"
#include "CorvaneSDK/Games/Landing/HeroCard.hpp"

namespace corvane {

static constexpr double edge = 16, gap = 12, peek = 8, tileWidth = 190;

// The title decides: without one the description is dropped too, and the row starts with its
// cards.
static View heading(const FeaturedGamePageItem& first) {
    if (first.title.value_or("").empty()) return {};
    auto line = [](const std::optional<std::string>& words, const CorvaneFont& font, const Color& color) {
        return words.value_or("").empty() ? View() : text(*words).font(font).foregroundColor(color);
    };
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 2},
                  {
                      line(first.title, CorvaneFont::H5(Weight::semibold), CorvaneColor::onBackground),
                      line(first.description, CorvaneFont::bodySmall, CorvaneColor::onBackgroundVariant),
                  })
        .padding(Edge::horizontal, edge);
}

// One at a time, with an edge of the next.
View FeaturedGameCard::largeCards(const Row& row) const {
    auto card = [this](const FeaturedGamePageItem& item) {
        return HeroCard{.item = item,
                        .shimmer = isLoading,
                        .cardTappedAction = cardTapped,
                        .buttonTappedAction = buttonTapped}
            .id(isLoading ? "" : item.id);  // the next one needs another touch
    };
    // A single card has no neighbour to show, so it needs no carousel. It gets the same inset of
    // 16 that the carousel uses and so lines up with the other rows.
    if (row.size() == 1) return card(row.front()).padding(Edge::horizontal, edge);
    return SnappyHStack<FeaturedGamePageItem>{
        .contentInset = edge, .spacing = peek, .options = row, .content = card};
}

View FeaturedGameCard::smallCards(const Row& row) const {
    // The row is copied into the closure because the lazy stack may ask for a tile after this
    // function has returned, when a reference to the parameter could no longer be relied on.
    auto card = [row, this](int place) {
        return CarouselCard{.item = row[std::size_t(place)],
                            .shimmer = isLoading,
                            .fullScreenImage = true,
                            .action = cardTapped}
            .frame({.width = tileWidth});
    };
    return scrollView({.axis = Axis::horizontal, .indicators = false},
                      lazyHStack({.spacing = gap}, {forEach(int(row.size()), card)})
                          .fixedSize(Axis::vertical)
                          .padding(Edge::horizontal, edge));
}

View FeaturedGameCard::body(Context&) const {
    // front() must not be called on an empty row, so such a row ends here with an empty view.
    auto row = [this](int index) -> View {
        const Row& row = items[std::size_t(index)];
        if (row.empty()) return {};
        return vstack({.alignment = HorizontalAlignment::leading, .spacing = gap},
                      {
                          heading(row.front()).apply(shimmer, isLoading),
                          row.front().type == "BIG" ? largeCards(row) : smallCards(row),
                      });
    };
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 28},
                  {forEach(int(items.size()), row)});
}

// The negative padding widens the page by corvaneHorizontal on both sides, as the rows bring their
// own inset.
static const Preview onItsWay("Games page, on its way", [] {
    return previewScreen({FeaturedGameCard{
        .items = FeaturedGamePageItem::placeholders(),
        .isLoading = true,
        .cardTapped = {},
        .buttonTapped = {}}.padding(Edge::horizontal, -corvaneHorizontal)});
});

}  // namespace corvane
