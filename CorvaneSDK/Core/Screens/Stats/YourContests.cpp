/*
 * Shows a player's completed matchups, narrowed by a search text, a set of sports and a range of
 * stakes. The search bar and the filter sheet write into the view model's published fields, and
 * each run of the view's body derives the visible list from them anew. The full list itself is
 * never cut down, so clearing the filters brings everything back. The previews at the end put the
 * model into its filled, empty, loading and failed states.
 */
#include "CorvaneSDK/Core/Screens/Stats/YourContests.hpp"

#include "CorvaneSDK/Contests/ContestCard.hpp"
#include "CorvaneSDK/Core/Components/Controls/FilterButton.hpp"
#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"
#include "CorvaneSDK/Core/Components/FilterSheet/FilterSheetView.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestListStates.hpp"
#include "CorvaneSDK/Core/Components/Matchups/PreviewMatchup.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/MatchupSearch.hpp"
#include "Platform/UI/Keyboard.hpp"

namespace corvane {

// --- What is looked for ---

static std::string sportIdOf(const CorvaneMatchup& matchup) {
    // The sport is read from the current user's own side, from its team if there is one, else from
    // its single player. With neither, the id is empty, which is how a matchup without a
    // professional side drops out once sports are chosen.
    const auto side = matchup.currentUserGroup();
    if (side && side->professionalTeamDetails) return side->professionalTeamDetails->team.sport.id;
    if (side && side->professionalPlayerDetails) return side->professionalPlayerDetails->player.sport.id;
    return {};
}

// A matchup has to pass both the stake and the sport; a filter that isn't set lets everything
// through. Among several chosen sports, one match is enough.
bool UserStatsYourContestsViewModel::passesFilters(const CorvaneMatchup& matchup) const {
    if (const auto& range = rangeFilter()) {
        // Without a wager the stake counts as 0, so a range of 5 to 20 drops the matchup and one
        // of 0 to 20 keeps it.
        const Decimal stake = matchup.currentUserWager().value_or(0);
        // Both ends belong to the range: with 5 to 20, stakes of exactly 5 and 20 stay.
        if (stake < range->lower || stake > range->upper) return false;
    }
    return sportsFilter().empty() ||
           std::ranges::count(sportsFilter(), sportIdOf(matchup), &CheckBoxGridOption::id) > 0;
}

std::vector<MatchupType> UserStatsYourContestsViewModel::filteredCompletedContests() const {
    // The text search comes first, and the other filters then erase from this local result, not
    // from the published list.
    auto found = filterMatchups(searchText(), completedContests());
    std::erase_if(found, [this](const MatchupType& one) { return !passesFilters(*one.matchup()); });
    return found;
}

// Typed text counts as a filter, too. This decides what the filter button does and which message
// an empty list gets, so a new filter has to be added here, in clearFilters and in passesFilters.
bool UserStatsYourContestsViewModel::hasActiveFilters() const {
    return !searchText().empty() || !sportsFilter().empty() || rangeFilter();
}

void UserStatsYourContestsViewModel::clearFilters() {
    // Each assignment empties one of the three conditions that hasActiveFilters asks about;
    // afterwards it returns false.
    searchText = "";
    rangeFilter = std::nullopt;
    sportsFilter = {};
    keyboard().dismiss();
}

// --- How it looks ---

namespace {

using Model = std::shared_ptr<UserStatsYourContestsViewModel>;

View search(const Model& model) {
    // One button has two jobs: while anything is filtered, even by text alone, a tap clears it
    // all, and only without filters does it open the sheet. The state is asked at the time of the
    // tap. The cast gives both branches the type void, as clearFilters returns nothing.
    const auto openOrClear = [=] {
        model->hasActiveFilters() ? model->clearFilters() : void(model->showSheet = true);
    };
    return hstack({
                      SearchBar{.placeholder = "Search Matchups", .searchText = model->searchText},
                      FilterButton{.isActive = model->hasActiveFilters(), .action = openOrClear},
                  })
        .padding(Edge::horizontal, corvaneHorizontal)
        .padding(Edge::vertical, 20);
}

View filterSheet(const Model& model) {
    // Sports and stakes are replaced together by what the sheet reports; the search text stays as
    // it is.
    return FilterSheetView{.selectedFilters = [=](const auto& sports, const auto& amounts) {
        model->sportsFilter = sports;
        model->rangeFilter = amounts;
    }};
}

}  // namespace

View UserStatsYourContestsView::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    const Model model = viewModel ? viewModel : context.owned<UserStatsYourContestsViewModel>();
    // Worked out once for each run, so that the check for emptiness and the cards below go by the
    // same list.
    const auto found = model->filteredCompletedContests();
    const auto card = [](const MatchupType& contest) {
        return ContestCard{.contest = contest}
            .padding(Edge::horizontal, corvaneHorizontal)
            .padding(Edge::bottom, 30);
    };
    // An empty result has two meanings: the filters hide everything, or there is nothing to hide.
    const char* const nothing = model->hasActiveFilters() ? "There are no matchups matching your filters."
                                                          : "You currently have no matchup activity.";
    return CorvaneNavigationView{
        .leading = NavBackButton{.action = [=] { stack->pop(); }},
        .title = NavText{.text = "Your Matchups"},
        .content = LoadedList{.of = model->completedContests,
                              .header = search(model),
                              .empty = ContestEmptyStateView{.bannerText = nothing}.padding(
                                  Edge::horizontal, -corvaneHorizontal),
                              .isEmpty = found.empty(),
                              .content = [=] { return forEach(found, card); }}}
        .apply(onScreenGround)
        .apply(CorvaneFullScreenCover{.isPresented = model->showSheet,
                                      .allowTapToDismiss = false,
                                      .content = [=] { return filterSheet(model); }});
}

// --- Previews ---

namespace {

View preview(const std::function<void(UserStatsYourContestsViewModel&)>& arrange) {
    auto model = make<UserStatsYourContestsViewModel>();
    // The list is stopped before arrange fills it, so the samples go into one that no longer
    // follows the player.
    model->completedContests.stop();
    arrange(*model);
    return View(UserStatsYourContestsView{.viewModel = model}).environment(make<NavigationStack>());
}

MatchupType played(const std::string& game, const std::string& opponent, bool isWon) {
    CorvaneMatchup matchup = previewMatchup(game, opponent, CorvaneMatchupStatus::closed);
    // The first group stands for the player and the second for the opponent, so the matchup needs
    // both of them.
    matchup.winningGroup = matchup.participantGroups[isWon ? 0 : 1];
    return matchup;
}

const Preview full("Your matchups", [] {
    return preview([](auto& model) {
        model.completedContests = {played("Ping-pong", "ann", true),
                                   played("Darts", "Maximilian the Magnificent", false)};
    });
});
const Preview notFound("Your matchups, none found", [] {
    return preview([](auto& model) {
        model.completedContests = {played("Ping-pong", "ann", true)};
        // The text counts as an active filter, so an empty result shows the message about filters
        // here.
        model.searchText = "chess";
    });
});
const Preview none("Your matchups, none", [] { return preview([](auto&) {}); });
const Preview loading("Your matchups, loading",
                      [] { return preview([](auto& model) { model.completedContests.isLoading = true; }); });
const Preview failed("Your matchups, failed", [] {
    return preview([](auto& model) {
        model.completedContests.errorMessage = "That was an error fetching the data. Please try again later.";
    });
});

}  // namespace

}  // namespace corvane
