#include "CorvaneSDK/Contests/PublicFeed/SportsFilterSheet.hpp"

#include "CorvaneSDK/Contests/PublicFeed/SportsFilterSheetViewModel.hpp"
#include "CorvaneSDK/Core/Components/Controls/Carousel.hpp"
#include "CorvaneSDK/Core/Components/Controls/OptionPickers.hpp"
#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"
#include "CorvaneSDK/Core/Components/Images/Headshots.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Dates.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

namespace {

using Role = CorvaneColor;
using Model = std::shared_ptr<CorvaneSportsFilterSheetViewModel>;

View sportChip(const Sport& sport, bool isSelected) {
    constexpr double size = 60;
    const Role ground = isSelected ? Role::corvanePrimary : Role::corvaneSecondary;
    return text(sport.acronym.value_or(sport.name))
        .font(CorvaneFont::h9)
        .lineLimit(1)
        .minimumScale(0.6)
        .padding(Edge::horizontal, 5)
        .frame(size, size)
        .foregroundColor(corvaneForegroundColor(ground))
        .background(circle().fill(ground))
        .frame(size + 11, size + 11)
        .overlay(isSelected ? circle().strokeBorder(Role::corvanePrimary, 2) : View());
}

View team(const Team& team) {
    return vstack(
               {.spacing = 10},
               {
                   ProfessionalTeamAbbreviationView{.team = team, .font = CorvaneFont::h24, .size = {55, 55}},
                   text(team.name).font(CorvaneFont::h12).lineLimit(1).minimumScale(0.6),
               })
        .frame({.maxWidth = infinity});
}

View gameCard(const Schedule& game, bool isSelected) {
    const Role ground = isSelected ? Role::corvanePrimary : Role::corvaneSecondary;
    View when = vstack({.spacing = 5},
                       {
                           text(DateFormatter::weekDay(game.date)),
                           image("vs_icon_2").resizable().scaledToFit().frame(26.7, 16),
                           text(DateFormatter::hourMinuteMeridian(game.date)),
                       })
                    .font(CorvaneFont::h8)
                    .fixedSize();
    return hstack({team(*game.homeTeam), when, team(*game.awayTeam)})
        .padding(16)
        .frame({.height = 130})
        .foregroundColor(corvaneForegroundColor(ground))
        .background(roundedRectangle(8).fill(ground));
}

View games(const Model& model) {
    const auto found = model->filteredSchedules();
    if (found.empty())
        return ErrorBannerView{.text = "No games found. Please adjust your search criteria."}.padding(
            Edge::horizontal, corvaneHorizontal);
    const auto chosen = model->selectedSchedule();
    return SnappyHStack<Schedule>{
        .contentInset = 25, .spacing = 10, .options = found, .content = [=](const Schedule& game) {
            return gameCard(game, chosen && chosen->id == game.id).contentShape().onTap([=] {
                withAnimation(Animation::standard(), [=] { model->selectedSchedule = game; });
            });
        }};
}

View choices(const Model& model) {
    const auto chosen = model->selectedSport();
    return vstack({.spacing = 15},
                  {
                      HorizontalPicker<Sport>{
                          .options = model->activeSports(),
                          .selected = model->selectedSport,
                          .contentInset = 25,
                          .contentSpacing = 15,
                          .content = [=](const Sport& sport) { return sportChip(sport, chosen == sport); }},
                      text(localized("UPCOMING GAMES")).font(CorvaneFont::h9),
                      games(model),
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
                   CorvaneNavigationBarView{.leading = NavCloseButton{.action = [=] { dismiss(); }},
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
