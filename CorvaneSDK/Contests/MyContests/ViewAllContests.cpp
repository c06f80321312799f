#include "CorvaneSDK/Contests/MyContests/ViewAllContests.hpp"

#include "CorvaneSDK/Contests/MyContests/ViewAllContestsViewModel.hpp"
#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestListStates.hpp"
#include "CorvaneSDK/Core/Components/Matchups/MatchupCard.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

View ViewAllContests::body(Context& context) const {
    const auto model = context.owned<ViewAllContestsViewModel>(option);
    const auto dismiss = context.environment<DismissAction>();
    const auto found = model->filteredContests();
    const auto card = [](const MatchupType& contest) {
        return ContestCard{.contest = contest}
            .padding(Edge::horizontal, corvaneHorizontal)
            .padding(Edge::bottom, 20);
    };
    View page = CorvaneNavigationView{
        .leading = NavCloseButton{.action = dismiss},
        .title = NavText{.text = model->title()}.padding(Edge::horizontal, 24),
        .content = LoadedList{
            .of = model->contests,
            .header = SearchBar{.placeholder = "Search Matchups", .searchText = model->searchText}
                          .padding(Edge::horizontal, corvaneHorizontal)
                          .padding(Edge::bottom, 25),
            .empty = ContestEmptyStateView{.bannerText =
                                               model->searchedText().empty()
                                                   ? "You currently have no matchup activity."
                                                   : "You currently have no matchups matching your search."}
                         .padding(Edge::horizontal, -corvaneHorizontal),
            .isEmpty = found.empty(),
            .content = [=] { return forEach(found, card); }}};
    return NavigationStackView{.root = page}.apply(onScreenGround);
}

}  // namespace corvane
