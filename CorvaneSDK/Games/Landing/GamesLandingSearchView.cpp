/*
 * Shows the search over games and tournaments: a header, a name field, the strip of categories and
 * a grid of cards. The text and the chosen category are bound to the view model, whose
 * filteredItems yields what the grid shows, so this view holds no state of its own. A tapped card
 * goes out through onItemSelected, and the header's close button turns off showSearchView, the
 * flag by which the surrounding page picks between itself and the search.
 */
#include "CorvaneSDK/Games/Landing/GamesLandingSearchView.hpp"

#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"
#include "CorvaneSDK/Core/Components/Navigation/FeaturedNavigationHeader.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Games/Landing/CarouselCard.hpp"
#include "CorvaneSDK/Games/Landing/FeaturedDetails.hpp"
#include "CorvaneSDK/Games/Landing/GamesLandingCategoryGrid.hpp"
#include "CorvaneSDK/Games/Landing/GamesLandingViewModel.hpp"

namespace corvane {

namespace {

using Category = GamesSearchItemCategory;

View key(const std::shared_ptr<GamesLandingViewModel>& model) {
    return button(image("private_tournament").resizable().frame(28, 28).frame(40, 40).contentShape(),
                  [=] { model->privateTournamentKeyTapped(); })
        .accessibilityLabel("Private tournament");
}

}  // namespace

View GamesLandingSearchView::body(Context&) const {
    using Icon = FeaturedNavigationHeader::Icon;
    // An item is either a game or a tournament; visit picks the tile overload for its kind, and
    // only a tournament gets the full-screen image.
    auto card = [this](const GamesLandingViewModel::FeaturedCarouselItem& item) {
        return CarouselCard{.item = std::visit([](const auto& found) { return tile(found); }, item),
                            .fullScreenImage = std::holds_alternative<TournamentsMatchup>(item),
                            .hideDescription = true,
                            .action = onItemSelected};
    };
    auto placeholder = [](int) {
        return CarouselCard{
            .item = tile(TournamentsMatchup::placeholder("")), .shimmer = true, .hideDescription = true};
    };
    const auto found = model->filteredItems();
    // Placeholder chips are for a load with nothing to show yet; a refresh over items already
    // there leaves the real ones in use.
    const bool isLoading = model->searchItems.isLoading() && model->searchItems.isEmpty();
    // isEmpty goes by the filtered list, not the loaded one: forty items of which none match the
    // text still give the empty message.
    View results = LoadedView{.of = model->searchItems,
                              .loading = cardGrid({forEach(4, placeholder)}),
                              .empty = text("Nothing here is called that."),
                              .isEmpty = found.empty(),
                              .content = [=] {
                                  // found is copied into the closure, so the cards are drawn from
                                  // the same list that isEmpty was judged by.
                                  return cardGrid({forEach(int(found.size()), [=](int index) {
                                      return card(found[std::size_t(index)]);
                                  })});
                              }};
    // The key to private tournaments needs a known place that says it has active ones; an unset
    // answer counts as no.
    const auto& location = model->location();

    return vstack(
               {
                   FeaturedNavigationHeader{
                       .headers = {{.icon = Icon::close, .action = [this] { model->showSearchView = false; }},
                                   {.icon = Icon::spacer},
                                   {.icon = Icon::title, .text = "SEARCH GAMES"},
                                   {.icon = Icon::spacer},
                                   {.icon = Icon::spacer}}}
                       .padding(Edge::horizontal, 16)
                       .padding(Edge::bottom, 8),
                   hstack(
                       {
                           SearchBar{.placeholder = "Search games by name", .searchText = model->searchText},
                           location && location->hasActivePrivateTournaments == true ? key(model) : View(),
                       })
                       .padding(Edge::horizontal, corvaneHorizontal)
                       .padding(Edge::bottom, 12),
                   GamesLandingCategoryGrid<Category>{
                       .categories = isLoading ? Category::placeholders() : model->searchItems().categories,
                       .selected = model->selectedItemCategory,
                       .isLoading = isLoading},
                   scrollView({.indicators = false}, results).frame({.maxHeight = infinity}),
               })
        .apply(pullToRefresh, model->searchItems);
}

static const Preview smallPhone("Games search, small phone", Size{320, 568}, [] {
    return GamesLandingSearchView{.model = make<GamesLandingViewModel>(), .onItemSelected = {}}.background(
        CorvaneColor::background);
});
// Builds a fresh model and lets arrange change it before the view is made, so a state can be shown
// without the steps that lead to it.
static View preview(const std::function<void(GamesLandingViewModel&)>& arrange) {
    const auto model = make<GamesLandingViewModel>();
    arrange(*model);
    return previewScreen({GamesLandingSearchView{.model = model, .onItemSelected = {}}.padding(
        Edge::horizontal, -corvaneHorizontal)});
}
static const Preview search("Games search", [] { return preview([](auto&) {}); });
static const Preview nothing("Games search, nothing found",
                             [] { return preview([](auto& model) { model.searchText = "chess"; }); });
static const Preview failed("Games search, failed", [] {
    return preview([](auto& model) {
        // The running fetch is stopped first, since its outcome could otherwise replace the
        // message set here.
        model.searchItems.stop().errorMessage = "The games can't be loaded.";
        model.searchItems.isLoading = false;
    });
});

}  // namespace corvane
