#include "CorvaneSDK/Contests/MyContests/MyContests.hpp"

#include "CorvaneSDK/Contests/MyContests/MyContestsViewModel.hpp"
#include "CorvaneSDK/Core/Components/Controls/Carousel.hpp"
#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestListStates.hpp"
#include "CorvaneSDK/Core/Components/Matchups/MatchupCard.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/ContentSummaryContainer.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<MyContestsViewModel>;

View row(const Model& model, const PlayersContests& section, const std::shared_ptr<NavigationStack>& stack) {
    const auto contests = model->found(section);
    if (contests.empty()) return {};
    const auto viewAll = [=, option = section.option] { stack->present(Screen::viewAllContests(option)); };
    return ContentSummaryContainer{
        .sectionText = titleOf(section.option),
        .headerContent =
            button(text("VIEW ALL").font(CorvaneFont::h8).padding(Edge::vertical, 8).contentShape(), viewAll)
                .accessibilityIdentifier("VIEW ALL " + titleOf(section.option)),
        .content = SnappyHStack<MatchupType>{
            .contentInset = 25,
            .spacing = 10,
            .options = contests,
            .content = [](const MatchupType& contest) { return ContestCard{.contest = contest}; }}};
}

View rows(const Model& model, const std::shared_ptr<NavigationStack>& stack) {
    const auto skeleton = ContestFeedCardSkeleton{}.padding(Edge::horizontal, corvaneHorizontal);
    Views all;
    for (PlayersContests* section : model->sections())
        all.push_back(LoadedView{
            .of = *section, .loading = skeleton.padding(Edge::bottom, 20), .content = [=] {
                return row(model, *section, stack);
            }}.id(int(section->option)));
    return vstack({.spacing = 0}, all);
}

View failure(const Model& model, const std::string& problem) {
    return vstack(
               {.spacing = 15},
               {ErrorBannerView{.text = problem},
                button("Retry", [=] { model->refresh(); }).buttonStyle(CorvaneButtonStyle::secondarySmall)})
        .padding(Edge::horizontal, corvaneHorizontal);
}

View content(const Model& model, const std::shared_ptr<NavigationStack>& stack) {
    if (model->isLoading()) return LoadingPlus{}.padding(Edge::top, 25).frame({.maxWidth = infinity});
    if (const auto problem = model->problem()) return failure(model, *problem);
    if (model->areAllContestsEmpty())
        return ContestEmptyStateView{.bannerText = "You currently have no matchup activity."};
    const bool findsNothing = std::ranges::all_of(model->sections(), [&](const auto* section) {
        return !section->isLoading() && model->found(*section).empty();
    });
    if (findsNothing)
        return ContestEmptyStateView{.bannerText = "You currently have no matchups matching your search."};
    return rows(model, stack);
}

}  // namespace

View MyContests::body(Context& context) const {
    const auto model = context.owned<MyContestsViewModel>();
    const auto stack = context.environment<NavigationStack>();
    View search = SearchBar{.placeholder = "Search Matchups", .searchText = model->searchText}
                      .padding(Edge::horizontal, corvaneHorizontal)
                      .padding(Edge::bottom, 25);
    return vstack({.spacing = 0}, {
                                      isFullScreen ? search : View(),
                                      content(model, stack),
                                      spacer(80),
                                  });
}

View MyContestsNavigationStackView::body(Context& context) const {
    const auto dismiss = context.environment<DismissAction>();
    View page =
        CorvaneNavigationView{.leading = NavCloseButton{.action = [=] { dismiss(); }},
                              .title = NavText{.text = "Your Matchups"},
                              .content = scrollView({.indicators = false}, MyContests{.isFullScreen = true})
                                             .frame({.maxHeight = infinity})};
    return NavigationStackView{.stack = context.owned<NavigationStack>(), .root = page}
        .foregroundColor(CorvaneColor::onBackground)
        .background(View(CorvaneColor::background).ignoresSafeArea());
}

}  // namespace corvane
