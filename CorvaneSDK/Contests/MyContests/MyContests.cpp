/*
 * Draws a player's contests as up to four titled rows of cards, or one notice for the whole page
 * while there are no rows to draw. Lists is where the embedded view, the full page and the
 * previews meet; it takes the model and the navigation stack and lets content choose the state,
 * before rows and row draw the sections one by one. The full page adds the search bar and the
 * navigation around it. When another page is presented on the stack, the model rests; when that
 * page goes, the model refreshes.
 */
#include "CorvaneSDK/Contests/MyContests/MyContests.hpp"

#include "CorvaneSDK/Contests/ContestCard.hpp"
#include "CorvaneSDK/Contests/MyContests/MyContestsViewModel.hpp"
#include "CorvaneSDK/Core/Components/Controls/Carousel.hpp"
#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestListStates.hpp"
#include "CorvaneSDK/Core/Components/Matchups/PreviewMatchup.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/ContentSummaryContainer.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<MyContestsViewModel>;

constexpr double shadow = 12;  // the row would cut it off below the cards

// A section without a match gives an empty view, so its title and its VIEW ALL button go with the
// cards.
View row(const Model& model, const PlayersContests& section, const std::shared_ptr<NavigationStack>& stack) {
    const auto contests = model->found(section);
    if (contests.empty()) return {};
    // The option is copied out of the section, so the action needs no reference to the section
    // when it is tapped later.
    const auto viewAll = [=, option = section.option] { stack->present(Screen::viewAllContests(option)); };
    const auto card = [](const MatchupType& contest) {
        return ContestCard{.contest = contest}.padding(Edge::top, 1).padding(Edge::bottom, shadow);
    };
    // Each card carries 12 of bottom padding to leave room for its shadow. The -12 on the
    // container takes that back, so the next row doesn't move down.
    return ContentSummaryContainer{
        .sectionText = titleOf(section.option),
        .headerContent =
            DashboardSectionClickableText{.text = "VIEW ALL", .action = viewAll}.accessibilityIdentifier(
                "VIEW ALL " + titleOf(section.option)),
        .content =
            SnappyHStack<MatchupType>{
                .contentInset = 25, .spacing = 10, .options = contests, .content = card}}
        .padding(Edge::bottom, -shadow);
}

View rows(const Model& model, const std::shared_ptr<NavigationStack>& stack) {
    const auto skeleton = ContestFeedCardSkeleton{}.padding(Edge::horizontal, corvaneHorizontal);
    Views all;
    // Each section has a LoadedView of its own, so one can still show skeletons while another has
    // its cards. The closure copies a raw pointer to a member of the model; its copy of the shared
    // model keeps that pointer valid.
    for (PlayersContests* section : model->sections())
        all.push_back(LoadedView{
            .of = *section, .loading = skeleton.padding(Edge::bottom, 20), .content = [=] {
                return row(model, *section, stack);
            }}.id(int(section->option)));
    return vstack({.spacing = 0}, all);
}

// One banner stands for all sections, and Retry asks for all of them again.
View failure(const Model& model, const std::string& problem) {
    return vstack(
               {.spacing = 15},
               {ErrorBannerView{.text = problem},
                button("Retry", [=] { model->refresh(); }).buttonStyle(CorvaneButtonStyle::secondarySmall)})
        .padding(Edge::horizontal, corvaneHorizontal);
}

// The states are tried from the most general to the most special. If only the live list has failed
// and the others are empty, none of the notices fits: not all are loading, not all have failed,
// and not all are empty without an error. Such a mixture goes on to rows, where the sections are
// drawn separately.
View content(const Model& model, const std::shared_ptr<NavigationStack>& stack) {
    if (model->isLoading()) return LoadingPlus{}.padding(Edge::top, 25).frame({.maxWidth = infinity});
    if (const auto problem = model->problem()) return failure(model, *problem);
    if (model->areAllContestsEmpty())
        return ContestEmptyStateView{.bannerText = "You currently have no matchup activity."};
    // A section that still loads or has failed keeps this false, since it may yet have a match. As
    // the case of four empty lists has returned above, it is the search that hides the contests
    // here.
    const bool findsNothing = std::ranges::all_of(model->sections(), [&](const auto* section) {
        return !section->isLoading() && !section->errorMessage() && model->found(*section).empty();
    });
    if (findsNothing)
        return ContestEmptyStateView{.bannerText = "You currently have no matchups matching your search."};
    return rows(model, stack);
}

struct Lists : Component<Lists> {
    Model model;
    bool isFullScreen;

    View body(Context& context) const {
        const auto stack = context.environment<NavigationStack>();
        // The bar works on searchText, while the rows are filtered by searchedText, which follows
        // after a pause in typing.
        View search = SearchBar{.placeholder = "Search Matchups", .searchText = model->searchText}
                          .padding(Edge::horizontal, corvaneHorizontal)
                          .padding(Edge::top, 10)
                          .padding(Edge::bottom, 25);
        return vstack({.spacing = 0},
                      {
                          isFullScreen ? search : View(),
                          content(model, stack),
                          spacer(80),
                      })
            .onChange(stack->presentedView().has_value(),
                      [this](bool isCovered) { isCovered ? model->rest() : model->refresh(); });
    }
};

// The stack and the close action come from the caller: the real page passes its own, a preview a
// new stack and an action that does nothing.
View screenOf(const View& lists, const std::shared_ptr<NavigationStack>& stack, const Action& close) {
    View page = CorvaneNavigationView{
        .leading = NavCloseButton{.action = close},
        .title = NavText{.text = "Your Matchups"},
        .content = scrollView({.indicators = false}, lists).frame({.maxHeight = infinity})};
    return NavigationStackView{.stack = stack, .root = page}.apply(onScreenGround);
}

}  // namespace

View MyContests::body(Context& context) const {
    return Lists{.model = context.owned<MyContestsViewModel>(), .isFullScreen = isFullScreen};
}

View MyContestsNavigationStackView::body(Context& context) const {
    const auto dismiss = context.environment<DismissAction>();
    return screenOf(MyContests{.isFullScreen = true}, context.owned<NavigationStack>(), dismiss);
}

// --- Previews ---

static View preview(const std::function<void(MyContestsViewModel&)>& arrange) {
    const auto model = make<MyContestsViewModel>();
    // Stopping and clearing isLoading come before arrange, so a preview sets just what it wants to
    // show. With nothing arranged, four empty lists lead to the notice about no activity.
    for (PlayersContests* section : model->sections()) section->stop().isLoading = false;
    arrange(*model);
    return screenOf(Lists{.model = model, .isFullScreen = true}, make<NavigationStack>(), [] {});
}
static const Preview all("My matchups", [] {
    return preview([](auto& model) {
        using enum CorvaneMatchupStatus;
        // The upcoming list stays empty, so the page is seen with three filled sections and one
        // without contests.
        model.liveContests = {previewMatchup("Darts", "ann", pendingOutcomes)};
        model.pendingContests = {previewMatchup("Ping-pong", "Maximilian the Magnificent", open),
                                 previewMatchup("Golf", "bob", open)};
        model.completedContests = {previewMatchup("Backyard home run derby", "cleo", closed)};
    });
});
static const Preview none("My matchups, none", [] { return preview([](auto&) {}); });
static const Preview onTheirWay("My matchups, on their way", [] {
    return preview([](auto& model) {
        // Four empty lists that are all loading make the model's isLoading true, so one loading
        // sign replaces the rows.
        for (PlayersContests* section : model.sections()) section->isLoading = true;
    });
});
static const Preview failed("My matchups, failed", [] {
    return preview([](auto& model) {
        // All four need the error, or problem would return nothing and the page would go on to
        // rows.
        for (PlayersContests* section : model.sections())
            section->errorMessage = "Your matchups couldn't be loaded. Please try again.";
    });
});

}  // namespace corvane
