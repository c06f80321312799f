/*
 * Lets the player narrow the feed by sport, game, team and player. The sheet owns a view model
 * that holds the choices while it is open; the pickers write into it directly. Only DONE hands the
 * result to the caller through selectedFilters, so closing the sheet otherwise changes nothing in
 * the feed. The two previews at the end show the sheet as it opens and the choices with a game
 * selected.
 */
#include "CorvaneSDK/Contests/PublicFeed/SportsFilterSheet.hpp"

#include "CorvaneSDK/Contests/PublicFeed/SportsFilterSheetViewModel.hpp"
#include "CorvaneSDK/Core/Components/Controls/OptionPickers.hpp"
#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Sports/PlayerCard.hpp"
#include "CorvaneSDK/Core/Components/Sports/ScheduleSelector.hpp"
#include "CorvaneSDK/Core/Components/Sports/SportsFilterSelector.hpp"
#include "CorvaneSDK/Core/Components/Sports/TeamPickerCard.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<CorvaneSportsFilterSheetViewModel>;

// Of the game that is chosen.
View teamsAndPlayers(const Model& model) {
    // The chosen player is copied when this view is built, so another choice shows on the cards
    // only once the view is built again. Each card's state comes from comparing its player with
    // that copy.
    const auto card = [chosen = model->selectedPlayer()](const Player& player) {
        return PlayerCard{.player = player, .subtext = player.position}.apply(
            PlayerCardStyle{.state = stateAmongOthers(player, chosen), .player = player, .showStats = false});
    };
    // A closure, so that the players are read when LoadedView asks for its content, not while they
    // may still be on their way.
    const auto players = [=] {
        // Being deselectable, the picker can return to no player at all, which leaves that filter
        // open.
        return HorizontalPicker<Player>{.options = model->players(),
                                        .selected = model->selectedPlayer,
                                        .contentInset = corvaneHorizontal,
                                        .deselectable = true,
                                        .content = card};
    };
    // The teams stand outside the LoadedView and can be picked even while the players are loading.
    return vstack({.spacing = 15},
                  {
                      text("TEAMS AND PLAYERS").font(CorvaneFont::h9),
                      TeamFilterSelector{.teams = model->teams(), .selected = model->selectedTeam},
                      LoadedView{.of = model->players, .content = players},
                  });
}

// Goes from the wide choice to the narrow one: sport, then game, then teams and players. The last
// part appears only once a game is selected. It takes the model alone and no context, which lets
// the preview below show it with a model of its own.
View choices(const Model& model) {
    return vstack({.spacing = 15}, {
                                       SportsFilterSelectorV2{.sports = model->activeSports(),
                                                              .selected = model->selectedSport},
                                       text("UPCOMING GAMES").font(CorvaneFont::h9),
                                       SYWScheduleSelector{.schedules = model->filteredSchedules(),
                                                           .selectedSchedule = model->selectedSchedule},
                                       model->selectedSchedule() ? teamsAndPlayers(model) : View(),
                                   });
}

}  // namespace

View CorvaneSportsFilterSheet::body(Context& context) const {
    // Owned by the context, so the choices survive a new run of body.
    const auto model = context.owned<CorvaneSportsFilterSheetViewModel>();
    const auto dismiss = context.environment<DismissAction>();
    const auto showSearchBar = context.state(false);
    // Hands over the choices first and dismisses afterwards, while the sheet and its model are
    // surely still there. It is called even with nothing chosen, which clears earlier filters in
    // the feed.
    const auto done = [=, this] {
        selectedFilters(model->chosen());
        dismiss();
    };
    // Built on each run but placed only while showSearchBar is true. The clear button also closes
    // the field; the magnifying glass merely shows or hides it and leaves searchText as it is.
    View search = SearchBar{
        .placeholder = "Search for teams", .searchText = model->searchText, .onClearButtonTapped = [=] {
            showSearchBar = false;
        }}.padding(Edge::horizontal, corvaneHorizontal);
    // The tappable area of the magnifying glass is larger than its picture: 18 points plus 8 of
    // padding on either side make 34 by 34. The order matters, as contentShape has to come after
    // the padding to include it. DONE and RESET FILTERS stand outside the LoadedView and stay
    // within reach while the sports load. RESET FILTERS changes only the sheet's model; the feed
    // follows with DONE.
    return vstack(
               {.spacing = 20},
               {
                   CorvaneNavigationBarView{.leading = NavCloseButton{.action = dismiss},
                                            .title = NavText{.text = "FILTER FEED"},
                                            .trailing = symbol("magnifyingglass")
                                                            .resizable()
                                                            .frame(18, 18)
                                                            .padding(8)
                                                            .contentShape()
                                                            .onTap([=] { showSearchBar = !showSearchBar(); })
                                                            .accessibilityLabel("Search")},
                   showSearchBar() ? search : View(),
                   LoadedView{.of = model->activeSports,
                              .content = [=] { return scrollView({.hugs = true}, choices(model)); }},
                   vstack({.spacing = 15},
                          {
                              button("DONE", done).buttonStyle(CorvaneButtonStyle::primaryBold),
                              button("RESET FILTERS", [=] { model->reset(); })
                                  .buttonStyle(CorvaneButtonStyle::secondaryBold),
                          })
                       .padding(Edge::horizontal, corvaneHorizontal)
                       .padding(Edge::bottom, 30),
               })
        .padding(Edge::top, 10)
        .foregroundColor(CorvaneColor::onBackground);
}

// Opens the sheet with a view model of its own, so it starts without a chosen game.
static const Preview filters("Sports filters", [] {
    return previewScreen(
        {CorvaneSportsFilterSheet{.selectedFilters = {}}.padding(Edge::horizontal, -corvaneHorizontal)});
});
// Shows choices instead of the whole sheet, because the sheet creates its own model and couldn't
// be given a filled one.
static const Preview ofAGame("Sports filters, of a game", [] {
    const auto& players = Player::placeholders();
    const Schedule& game = Schedule::placeholders().front();
    Sport sport = Sport::baseball;
    // The game is put into the sport's schedules as well as selected below, so that the sample
    // sport has the game it is shown with.
    sport.schedules = std::vector{game};
    const auto model = make<CorvaneSportsFilterSheetViewModel>();
    // Stops the loading before the sample is written in its place, and then marks the list as
    // loaded, so that the preview shows the sample. The players below are treated the same way.
    model->activeSports.stop() = {sport};
    model->activeSports.isLoading = false;
    // Without a selected game, choices would leave out the teams and players that this preview is
    // for.
    model->selectedSchedule = game;
    model->players.stop() = players;
    model->players.isLoading = false;
    // Takes the second placeholder, so there must be at least two; the first remains as a card
    // that isn't chosen.
    model->selectedPlayer = players[1];
    return previewScreen({choices(model).padding(Edge::horizontal, -corvaneHorizontal)});
});

}  // namespace corvane
