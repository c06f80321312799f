/*
 * Shows a player's contests of one option as a searchable list on a page of its own. body gets the
 * model and the dismiss action and leaves the drawing to screenOf, which the previews also call
 * with a model they have filled by hand. The contests are filtered once per drawing, and that one
 * result decides both whether the list counts as empty and which cards it holds.
 */
#include "CorvaneSDK/Contests/MyContests/ViewAllContests.hpp"

#include "CorvaneSDK/Contests/ContestCard.hpp"
#include "CorvaneSDK/Contests/MyContests/ViewAllContestsViewModel.hpp"
#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestListStates.hpp"
#include "CorvaneSDK/Core/Components/Matchups/PreviewMatchup.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

static View screenOf(const std::shared_ptr<ViewAllContestsViewModel>& model, const Action& dismiss) {
    // Returned by value, so the content closure can carry its own copy and be run later.
    const auto found = model->filteredContests();
    const auto card = [](const MatchupType& contest) {
        return ContestCard{.contest = contest}
            .padding(Edge::horizontal, corvaneHorizontal)
            .padding(Edge::bottom, 20);
    };
    // The title counts before the search, the empty state after it: with 5 contests and a search
    // that matches none, the title still ends in (5) while the notice speaks of the search. The
    // notice is chosen by searchedText and not by searchText, so its words change together with
    // the filter. Its top padding of -25 offsets the 25 below the search bar.
    View page = CorvaneNavigationView{
        .leading = NavCloseButton{.action = dismiss},
        .title = NavText{.text = model->title()},
        .content = LoadedList{
            .of = model->contests,
            .header = SearchBar{.placeholder = "Search Matchups", .searchText = model->searchText}
                          .padding(Edge::horizontal, corvaneHorizontal)
                          .padding(Edge::top, 10)
                          .padding(Edge::bottom, 25),
            .empty = ContestEmptyStateView{.bannerText =
                                               model->searchedText().empty()
                                                   ? "You currently have no matchup activity."
                                                   : "You currently have no matchups matching your search."}
                         .padding(Edge::horizontal, -corvaneHorizontal)
                         .padding(Edge::top, -25),
            .isEmpty = found.empty(),
            .content = [=] { return forEach(found, card); }}};
    return NavigationStackView{.root = page}.apply(onScreenGround);
}

View ViewAllContests::body(Context& context) const {
    const auto dismiss = context.environment<DismissAction>();
    // The option goes to the model's constructor, so one model serves one kind of contest.
    return screenOf(context.owned<ViewAllContestsViewModel>(option), dismiss);
}

// --- Previews ---

static View preview(std::vector<MatchupType> contests) {
    const auto model = make<ViewAllContestsViewModel>(ViewAllMatchupsOption::upcoming);
    // Stopped before it is filled, so a load can't replace the preview's contests.
    model->contests.stop() = std::move(contests);
    model->contests.isLoading = false;
    return screenOf(model, [] {});
}
static const Preview some("All upcoming matchups", [] {
    using enum CorvaneMatchupStatus;
    // Two contests, so the title reads "Accepted Upcoming Matchups (2)".
    return preview({previewMatchup("Ping-pong", "Maximilian the Magnificent", confirmed),
                    previewMatchup("Backyard home run derby", "ann", confirmed)});
});
static const Preview none("All upcoming matchups, none", [] { return preview({}); });

}  // namespace corvane
