#include "CorvaneSDK/Contests/PublicFeed/SportsFilterSheet.hpp"

#include "CorvaneSDK/Contests/PublicFeed/SportsFilterSheetViewModel.hpp"
#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Sports/ScheduleSelector.hpp"
#include "CorvaneSDK/Core/Components/Sports/SportsFilterSelector.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<CorvaneSportsFilterSheetViewModel>;

View choices(const Model& model) {
    return vstack({.spacing = 15}, {
                                       SportsFilterSelectorV2{.sports = model->activeSports(),
                                                              .selected = model->selectedSport},
                                       text("UPCOMING GAMES").font(CorvaneFont::h9),
                                       SYWScheduleSelector{.schedules = model->filteredSchedules(),
                                                           .selectedSchedule = model->selectedSchedule},
                                   });
}

}  // namespace

View CorvaneSportsFilterSheet::body(Context& context) const {
    const auto model = context.owned<CorvaneSportsFilterSheetViewModel>();
    const auto dismiss = context.environment<DismissAction>();
    const auto showSearchBar = context.state(false);
    const auto done = [=, this] {
        selectedFilters(model->chosenSport(), model->selectedSchedule());
        dismiss();
    };
    View search = SearchBar{
        .placeholder = "Search for teams", .searchText = model->searchText, .onClearButtonTapped = [=] {
            showSearchBar = false;
        }}.padding(Edge::horizontal, corvaneHorizontal);
    return vstack(
               {.spacing = 20},
               {
                   CorvaneNavigationBarView{.leading = NavCloseButton{.action = dismiss},
                                            .title = NavText{.text = localized("FILTER FEED")},
                                            .trailing = symbol("magnifyingglass")
                                                            .resizable()
                                                            .frame(18, 18)
                                                            .padding(8)
                                                            .contentShape()
                                                            .onTap([=] { showSearchBar = !showSearchBar(); })
                                                            .accessibilityLabel("Search")},
                   showSearchBar() ? search : View(),
                   LoadedView{.of = model->activeSports, .content = [=] { return choices(model); }},
                   vstack({.spacing = 15},
                          {
                              button("DONE", done).buttonStyle(CorvaneButtonStyle::primary),
                              button("RESET FILTERS", [=] { model->reset(); })
                                  .buttonStyle(CorvaneButtonStyle::secondary),
                          })
                       .padding(Edge::horizontal, corvaneHorizontal)
                       .padding(Edge::bottom, 30),
               })
        .padding(Edge::top, 10)
        .foregroundColor(CorvaneColor::onBackground);
}

static const Preview filters("Sports filters", [] {
    return previewScreen(
        {CorvaneSportsFilterSheet{.selectedFilters = {}}.padding(Edge::horizontal, -corvaneHorizontal)});
});

}  // namespace corvane
