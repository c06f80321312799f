/*
 * Lets the creator pick a metric and an opponent for their player, and moves on as soon as both
 * fit together. Choices lays out the screen from free functions that share one view model; their
 * controls write straight into its published values, whose handlers reload the candidates. A
 * change of opponent or metric makes Choices ask the model for sides(), and a complete answer goes
 * to next, which opens the terms. The sorting wheel and the player's stats lie above the screen as
 * covers, shown by flags in the model.
 */
#include "CorvaneSDK/Contests/Sports/Create/SYWSelectPlayer2.hpp"

#include "CorvaneSDK/Contests/Sports/Create/MetricSelector.hpp"
#include "CorvaneSDK/Contests/Sports/Create/SYWSelectPlayer2ViewModel.hpp"
#include "CorvaneSDK/Contests/Sports/Create/SYWSetTerms.hpp"
#include "CorvaneSDK/Contests/Sports/Create/TrendingPlayersSelector.hpp"
#include "CorvaneSDK/Core/Components/Controls/PickerWheel.hpp"
#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"
#include "CorvaneSDK/Core/Components/Images/Headshots.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Sports/PlayerStatsQuickView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<SYWSelectPlayer2ViewModel>;

// Identifies the row of metrics in stats() as the place to which Choices scrolls when a search
// begins.
constexpr auto topOfPlayer2Section = "topOfPlayer2Section";

// --- How the candidates are sorted ---

struct SortingOptionsPickerView : Component<SortingOptionsPickerView> {
    Binding<PlayerSortingOption> selectedOption;
    Binding<bool> isPresented;

    View body(Context& context) const {
        // The wheel turns a copy of the option. Only DONE writes it back, so that scrolling past
        // an option doesn't reload the candidates.
        const auto internalSelection = context.state(selectedOption());
        const auto done = [=, this] {
            // In the real screen this sets selectedSortingMethod, whose handler loads anew only if
            // the option differs from the one before.
            selectedOption = internalSelection();
            isPresented = false;
        };
        View wheel = PickerWheel<PlayerSortingOption>{
            .options = {PlayerSortingOption::allGames, PlayerSortingOption::sameGame},
            .selection = internalSelection,
            .numberOfVisibleItems = 7,
            .content = [](PlayerSortingOption option, bool) {
                // Whatever isn't allGames is called "SAME GAME", so a further option needs a text
                // here as well as a place in the list above.
                return text(option == PlayerSortingOption::allGames ? "ALL GAMES" : "SAME GAME");
            }};
        return vstack({
                          text("Sort Players By").font(CorvaneFont::h2).padding(Edge::top, 100),
                          spacer(),
                          wheel,
                          button("DONE", done)
                              .buttonStyle(CorvaneButtonStyle::tertiary(Color::white))
                              .padding(Edge::bottom, 57),
                      })
            .padding(Edge::horizontal, corvaneHorizontal)
            .frame({.maxWidth = infinity, .maxHeight = infinity})
            .foregroundColor(Color::white)
            .colorScheme(ColorScheme::dark);
    }
};

// --- The panel below the creator's player ---

View stats(const Model& model) {
    const auto showStats = [=] {
        container().resolve<AnalyticsService>()->trackEvent("CACViewMyPlayerStatsPressed");
        model->showPlayerStats = true;
    };
    // The negative padding takes back the panel's own, so the metrics scroll from edge to edge;
    // MetricSelector insets its first card itself. positionMetrics is a plain list, so the
    // selector's loading state doesn't occur here.
    return vstack({.spacing = 15},
                  {
                      hstack({
                          text("1: Select Stat").font(CorvaneFont::h4),
                          spacer(),
                          button(text("View Player Stats").underline(), showStats).font(CorvaneFont::h7),
                      }),
                      MetricSelector{.metrics = model->selectedPlayer1.positionMetrics,
                                     .player = model->selectedPlayer1,
                                     .selected = model->selectedMetric}
                          .padding(Edge::horizontal, -corvaneHorizontal)
                          .id(topOfPlayer2Section),
                  });
}

View search(const Model& model, const Closure<void(bool)>& searching) {
    const auto editing = [=](bool isEditing) {
        container().resolve<AnalyticsService>()->trackEvent("CACSearchOpponentPlayerPressed");
        searching(isEditing);
    };
    // The inner frame sizes the icon, the outer one the capsule behind it: 24 by 20 within 50 by
    // 40.
    View sort = image("sort-icon")
                    .resizable()
                    .scaledToFit()
                    .frame(24, 20)
                    .frame(50, 40)
                    .foregroundColor(CorvaneColor::onCorvaneSecondary)
                    .background(capsule().fill(CorvaneColor::corvaneSecondary));
    return hstack({
        SearchBar{
            .placeholder = "Search Players", .searchText = model->searchText, .onEditingChanged = editing},
        button(sort, [=] { model->showSortingOptions = true; }).accessibilityLabel("Sort"),
    });
}

View candidates(const Model& model) {
    // Serves both states of the list. While loading it is still given the players the model holds
    // at that moment. The grid writes the tapped player into selectedPlayer, which Choices
    // watches.
    const auto grid = [=](bool isLoading) {
        return TrendingPlayersSelector{.players = model->filteredPlayers(),
                                       .selectedMetric = model->selectedMetric(),
                                       .selectedPlayer = model->selectedPlayer,
                                       .isLoading = isLoading}
            .accessibilityIdentifier("recommended-players");
    };
    // Used in two places: below the text for an empty result, and on its own after a failure.
    // clearFilters() leads to a new load through the model's handlers, so nothing is loaded from
    // here.
    View clear = button("CLEAR FILTERS", [=] {
                     model->clearFilters();
                 }).buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground));
    View nobody = vstack({.spacing = 20}, {
                                              text("No players found. Please adjust your search criteria.")
                                                  .font(CorvaneFont::h2)
                                                  .textAlignment(TextAlignment::center),
                                              clear,
                                          });
    // A failed load with a search text or another sorting would otherwise offer no button to undo
    // them, since the one above belongs to the empty state. Without such filters there is nothing
    // to clear.
    const bool isLost = model->filteredPlayers.errorMessage() && model->isFiltered();
    return vstack({LoadedView{.of = model->filteredPlayers,
                              .loading = grid(true),
                              .empty = nobody,
                              .margin = 0,
                              .content = [=] { return grid(false); }},
                   isLost ? clear : View()});
}

// --- The whole ---

struct Choices : Component<Choices> {
    Model model;
    Action back;
    Closure<void(const PlayerVsPlayerDTO&)> next;

    View body(Context& context) const {
        // Empty until a search begins, so the screen opens at its top with the header in view.
        const auto scrollTo = context.state(std::optional<Identifier>());
        const auto searching = [=](bool isEditing) {
            if (isEditing) scrollTo = Identifier(topOfPlayer2Section);
        };
        // The last of both choices leads on. Whoever comes back chooses an opponent anew.
        const auto chosen = [this] {
            // Runs after a change of either half, and sides() is empty while one is missing or the
            // opponent can't be measured by the metric. With points chosen and nobody picked it
            // returns here; the tap on an opponent then completes the pair.
            const auto sides = model->sides();
            if (!sides) return;
            keyboard().dismiss();
            // sides already holds its own copy of both players, so the selection can go before
            // next runs. Emptying it changes the watched pair again, but that call ends at the
            // check above. It also makes the same opponent a change when tapped after coming back.
            // The metric stays chosen.
            model->selectedPlayer = std::nullopt;
            next(*sides);
        };
        // The minimum height lets the panel reach the bottom with few or no candidates, and gives
        // the scroll view enough content to bring the metrics to its top. The padding comes before
        // the background, so the ground covers it too.
        View panel = vstack({.spacing = 20},
                            {
                                stats(model),
                                text("2: Select Opponent's Player")
                                    .font(CorvaneFont::h4)
                                    .frame({.maxWidth = infinity, .alignment = Alignment::leading}),
                                search(model, searching),
                                candidates(model),
                            })
                         .padding(corvaneHorizontal)
                         .padding(Edge::bottom, 60)
                         .frame({.minHeight = screen().size().height, .alignment = Alignment::top})
                         .background(roundedRectangle(28, Corner::top)
                                         .fill(CorvaneColor::surfaceDim)
                                         .ignoresSafeArea(Edge::bottom));
        View header =
            LargeHeadshotDisplay{.player = model->selectedPlayer1, .gameSummary = model->gameSummary()}
                .padding(Edge::horizontal, 60)
                .padding(Edge::bottom, 20);
        // The pair is watched as one value, so it doesn't matter whether the metric or the
        // opponent is chosen first. If the opponent came first and can't meet the new metric, the
        // model has dropped them and nothing is opened.
        return CorvaneNavigationView{.leading = NavBackButton{.action = back},
                                     .title = NavText{.text = "CREATE MATCHUP"},
                                     .content = scrollView({.scrollTo = scrollTo, .anchor = UnitPoint::top},
                                                           vstack({.spacing = 0}, {header, panel}))}
            .onChange(std::pair(model->selectedPlayer(), model->selectedMetric()), chosen)
            .apply(onScreenGround)
            .apply(CorvaneFullScreenCover{.isPresented = model->showPlayerStats,
                                          .content =
                                              [this] {
                                                  // The metric may still be missing here, as the stats
                                                  // can be opened before one is chosen.
                                                  return PlayerStatsQuickView{
                                                      .player = model->selectedPlayer1,
                                                      .metric = model->selectedMetric()};
                                              }})
            .apply(CorvaneFullScreenCover{.isPresented = model->showSortingOptions, .content = [this] {
                                              // Both bindings lead into the model: one stores the
                                              // sorting, the other closes this cover.
                                              return SortingOptionsPickerView{
                                                  .selectedOption = model->selectedSortingMethod,
                                                  .isPresented = model->showSortingOptions};
                                          }});
    }
};

}  // namespace

View SYWSelectPlayer2::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    // Gets only pairs that passed sides(). close is handed on, so that the next step can end the
    // whole creation too, while back merely leaves this step.
    const auto next = [=, this](const PlayerVsPlayerDTO& sides) {
        container().resolve<AnalyticsService>()->trackEvent("CACSelectOpponentPlayerPressed");
        stack->push(SYWSetTerms{.sides = sides, .close = close}, {.id = "SYWSetTerms"});
    };
    return Choices{.model = context.owned<SYWSelectPlayer2ViewModel>(player),
                   .back = [=] { stack->pop(); },
                   .next = next};
}

// --- Previews ---

static View preview(const std::function<void(SYWSelectPlayer2ViewModel&)>& prepare) {
    Player own = Player::placeholders().front();
    own.positionMetrics = {Metric::points, Metric::rebounds, Metric::assists};
    auto model = make<SYWSelectPlayer2ViewModel>(own);
    // Ends a running load, so that the previews don't depend on a server. prepare comes afterwards
    // and can set the loading state again.
    model->filteredPlayers.stop().isLoading = false;
    prepare(*model);
    return Choices{.model = model, .back = [] {}, .next = {}};
}
static const Preview some("Opponent's player", [] {
    return preview([](auto& model) {
        // Has to come before the list: a new metric starts a load through its handler, which
        // stop() in the next line ends before the placeholders are put in.
        model.selectedMetric = Metric::points;
        model.filteredPlayers.stop() = Player::placeholders();
        model.filteredPlayers.isLoading = false;
    });
});
// Nothing is prepared, so the list is empty and not loading, which is the case for the empty
// state.
static const Preview nobody("Opponent's player, nobody found", [] { return preview([](auto&) {}); });
// The flag alone is enough: with no players yet, this shows the grid as it looks during the first
// load.
static const Preview loading("Opponent's player, loading", [] {
    return preview([](auto& model) { model.filteredPlayers.isLoading = true; });
});
// Shows the cover over the empty list. Its bindings are constant, so DONE neither stores an option
// nor closes it.
static const Preview sorting("Opponent's player, sorting", [] {
    const auto shown = Binding<bool>::constant(true);
    return preview([](auto&) {})
        .apply(CorvaneFullScreenCover{
            .isPresented = shown, .content = [=] {
                return SortingOptionsPickerView{
                    .selectedOption = Binding<PlayerSortingOption>::constant(PlayerSortingOption::allGames),
                    .isPresented = shown};
            }});
});

}  // namespace corvane
