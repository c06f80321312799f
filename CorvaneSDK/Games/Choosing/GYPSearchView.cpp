/*
 * Shows a search field, a grid of categories and a scrolling page of games, all read afresh from
 * the model whenever the body is built. Text and category flow back into the model through the
 * controls, the model filters by them, and a tapped card goes out through onGameSelected. The
 * recently played row stands above the full grid while the model allows it. The previews at the
 * end build the same view on a model of their own and alter that model after a delay.
 */
#include "CorvaneSDK/Games/Choosing/GYPSearchView.hpp"

#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Games/Choosing/GYPSearchViewModel.hpp"
#include "CorvaneSDK/Games/Landing/CarouselCard.hpp"
#include "CorvaneSDK/Games/Landing/FeaturedDetails.hpp"
#include "CorvaneSDK/Games/Landing/GamesLandingCategoryGrid.hpp"

namespace corvane {

static View heading(const std::string& words) {
    return text(words).font(CorvaneFont::H5(Weight::semibold)).padding(Edge::horizontal, 16);
}

View GYPSearchView::body(Context&) const {
    const auto card = [this](const GYPGame& game) {
        return CarouselCard{
            .item = tile(game), .hideDescription = true, .action = [=, this] { onGameSelected(game); }};
    };
    const auto recent = [=, this] {
        // Three cards and their gaps take 3 * 150 + 2 * 12 = 474, wider than the 320 of the small
        // phone preview, which is why the row scrolls sideways.
        constexpr double width = 150, gap = 12;
        const auto small = [=](const GYPGame& game) { return card(game).frame({.width = width}); };
        // The padding of 16 sits inside the scroll view, so the first card lines up with the
        // headings at rest, yet cards can slide to the very edge.
        return vstack({.alignment = HorizontalAlignment::leading, .spacing = gap},
                      {
                          heading("Played lately"),
                          scrollView({.axis = Axis::horizontal, .indicators = false},
                                     lazyHStack({.spacing = gap}, {forEach(model->recentGames(), small)})
                                         .fixedSize(Axis::vertical)
                                         .padding(Edge::horizontal, 16)),
                          heading("All games"),
                      })
            .padding(Edge::bottom, gap);
    };
    // Has no action, unlike card, so there is no game to choose while the list is loading.
    const auto placeholder = [](int) {
        return CarouselCard{
            .item = tile(GYPGame{.id = "", .name = "Placeholder"}), .shimmer = true, .hideDescription = true};
    };
    // Taken once, so that the check for emptiness and the grid speak of the same list. It is
    // already filtered: a search without a match shows the empty text even though categories were
    // loaded.
    const std::vector<GYPGame> games = model->games();
    std::vector<GYPCategory> categories = model->categories();
    // Goes into a local copy. The model's own list keeps to what was fetched, and games() doesn't
    // walk through an extra category.
    categories.insert(categories.begin(), GYPSearchViewModel::allCategoriesSelection);

    // With a spacing of 0, an absent banner or recent row leaves no gap. Those that are there
    // bring their own bottom padding.
    const View found = vstack({.alignment = HorizontalAlignment::leading, .spacing = 0},
                              {
                                  banner,
                                  model->shouldShowRecentGames() ? recent() : View(),
                                  LoadedView{.of = model->categories,
                                             .loading = cardGrid({forEach(4, placeholder)}),
                                             .empty = text("Nothing here is called that."),
                                             .isEmpty = games.empty(),
                                             .content = [=] { return cardGrid({forEach(games, card)}); }},
                              });
    // Search field and categories stay outside the scroll view and so remain in place. Pulling
    // down reloads the categories, and the games with them.
    return vstack(
        {.spacing = 12},
        {
            SearchBar{.placeholder = "Search games by name", .searchText = model->searchText}.padding(
                Edge::horizontal, corvaneHorizontal),
            GamesLandingCategoryGrid<GYPCategory>{
                .categories = categories, .selected = model->selectedCategory, .deselectable = false},
            scrollView({.indicators = false}, found)
                .frame({.maxHeight = infinity})
                .apply(pullToRefresh, model->categories),
        });
}

static View preview(const std::function<void(GYPSearchViewModel&)>& arrange) {
    const auto model = make<GYPSearchViewModel>();
    mainQueue().after(1,
                      [=] { arrange(*model); });  // once the visitor's own lists are there, which are empty
    return previewScreen({GYPSearchView{.model = model, .onGameSelected = {}}
                              .padding(Edge::top, 12)
                              .padding(Edge::horizontal, -corvaneHorizontal)});
}
static void playSome(GYPSearchViewModel& model) {
    auto games = model.games();
    // The min keeps resize from growing the list with blank games: ten become three, but two stay
    // two.
    games.resize(std::min<std::size_t>(3, games.size()));
    model.recentGames = games;
}
static const Preview recently("All games, some played lately", [] { return preview(playSome); });
static const Preview smallPhone("All games, small phone", Size{320, 568}, [] { return preview(playSome); });
static const Preview nothing("All games, nothing found",
                             [] { return preview([](auto& model) { model.searchText = "chess"; }); });
static const Preview failed("All games, failed", [] {
    return preview([](auto& model) {
        // The value is cleared along with setting the message, so no list from an earlier load is
        // left beside the failure.
        model.categories.stop() = {};
        model.categories.errorMessage = "The games can't be loaded. Please try again.";
    });
});

}  // namespace corvane
