#include "CorvaneSDK/Games/Landing/FeaturedGameCard.hpp"

#include "CorvaneSDK/Core/Components/Controls/Carousel.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"
#include "CorvaneSDK/Games/Landing/CarouselCard.hpp"
#include "CorvaneSDK/Games/Landing/HeroCard.hpp"

namespace corvane {

static constexpr double edge = 16, gap = 12, peek = 8, tileWidth = 190;

static View heading(const FeaturedGamePageItem& first) {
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

View FeaturedGameCard::body(Context&) const {
    auto large = [this](const FeaturedGamePageItem& item) -> View {
        return HeroCard{.item = item,
                        .shimmer = isLoading,
                        .cardTappedAction = cardTapped,
                        .buttonTappedAction = buttonTapped};
    };
    auto small = [this](const FeaturedGamePageItem& item) -> View {
        return CarouselCard{.item = item, .shimmer = isLoading, .action = cardTapped}.frame(
            {.width = tileWidth});
    };
    auto row = [=, this](int index) -> View {
        const auto& row = items[std::size_t(index)];
        if (row.empty()) return {};
        const bool isLarge = row.front().type == "BIG";
        View cards = !isLarge ? scrollView({.axis = Axis::horizontal, .indicators = false},
                                           lazyHStack({.spacing = gap}, {forEach(row, small)})
                                               .fixedSize(Axis::vertical)
                                               .padding(Edge::horizontal, edge))
                     : row.size() == 1
                         ? large(row.front()).padding(Edge::horizontal, edge)
                         : SnappyHStack<FeaturedGamePageItem>{
                               .contentInset = edge, .spacing = peek, .options = row, .content = large};
        return vstack({.alignment = HorizontalAlignment::leading, .spacing = gap},
                      {heading(row.front()).apply(shimmer, isLoading), cards});
    };
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 28},
                  {forEach(int(items.size()), row)});
}

}  // namespace corvane
