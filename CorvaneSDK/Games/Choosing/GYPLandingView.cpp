/*
 * Lists featured games in rows and records the one that is tapped, or leads on to the search
 * through all games. The choice isn't acted on here: it is written to selectedGameId in the shared
 * GYPState, and whoever holds that state reacts to it. The list comes from the same state, with
 * placeholders while it loads and a hint to search when it is empty. The previews at the end join
 * this to the confirmation and the matchup that follows.
 */
#include "CorvaneSDK/Games/Choosing/GYPLandingView.hpp"

#include "CorvaneSDK/Core/Components/Matchups/GYPState.hpp"
#include "CorvaneSDK/Core/Components/Navigation/FeaturedNavigationHeader.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Games/Choosing/BalanceWithPromo.hpp"
#include "CorvaneSDK/Games/Choosing/GYPLandingViewModel.hpp"
#include "CorvaneSDK/Games/Choosing/GYPSelectGameView.hpp"
#include "CorvaneSDK/Games/Confirm/ConfirmGameCover.hpp"
#include "CorvaneSDK/Games/Landing/FeaturedGameCard.hpp"

namespace corvane {

namespace {

// As the games page shows its rows.
FeaturedGameCard::Row rowOf(const GYPFeaturedGame& group) {
    // One group becomes one row with a card for each of its items. The title, description and type
    // are the group's, so three items give three cards with the same heading, told apart by their
    // game and order.
    FeaturedGameCard::Row row;
    for (const GYPFeaturedGameItem& item : group.items)
        row.push_back({.id = item.id,
                       .title = group.title,
                       .description = group.description,
                       .itemOrder = item.sortOrder,
                       .type = group.type,
                       .gameId = item.gameId,
                       .game = GYPGame{.id = item.gameId,
                                       .name = item.game.gameName,
                                       .description = item.playersDescription,
                                       .imageBgUrl = item.game.image}});
    return row;
}

}  // namespace

View GYPLandingView::body(Context& context) const {
    using Icon = FeaturedNavigationHeader::Icon;
    const auto model = context.owned<GYPLandingViewModel>();
    const auto stack = context.environment<NavigationStack>();
    // The state goes along to the next screen, so a game chosen there lands in the same
    // selectedGameId as one chosen here.
    const auto search = [=, state = gypState] {
        model->searchTapped();
        stack->push({"GYPSelectGameView", GYPSelectGameView{.gypState = state}});
    };
    // The closure holds the shared pointer itself, so the state lives as long as a card can be
    // tapped. The card and its button both use it and do the same.
    const auto choose = [state = gypState](const FeaturedGamePageItem& item) {
        state->selectedGameId = item.gameId;
    };
    // Placeholders and real rows go through the same card view, so the layout is alike before and
    // after loading.
    const auto cards = [=](const std::vector<FeaturedGameCard::Row>& rows, bool isLoading) {
        return FeaturedGameCard{
            .items = rows, .isLoading = isLoading, .cardTapped = choose, .buttonTapped = choose}
            .padding(Edge::vertical, 12);
    };
    // Run as the loaded content, so the rows are built from the list as it is then and not as it
    // was when body() began.
    const auto groups = [=, this] {
        std::vector<FeaturedGameCard::Row> rows;
        for (const GYPFeaturedGame& group : gypState->featuredGamesList()) rows.push_back(rowOf(group));
        return cards(rows, false);
    };
    return vstack({.spacing = 12},
                  {
                      FeaturedNavigationHeader{
                          .headers = {{.icon = Icon::close, .action = context.environment<DismissAction>()},
                                      {.icon = Icon::spacer},
                                      {.icon = Icon::title, .text = "CHOOSE A GAME"},
                                      {.icon = Icon::spacer},
                                      {.icon = Icon::search, .action = search}}}
                          .padding(Edge::horizontal, 16),
                      BalanceWithPromo{}.padding(Edge::horizontal, 16),
                      scrollView({.indicators = false},
                                 LoadedView{.of = gypState->featuredGamesList,
                                            .loading = cards(FeaturedGamePageItem::placeholders(), true),
                                            .empty = text("Search for any game you like."),
                                            .content = groups})
                          .frame({.maxHeight = infinity})
                          .apply(pullToRefresh, gypState->featuredGamesList),
                  })
        .apply(onFloodlitGround);
}

namespace {

// With the confirmation that follows the choice.
struct Choosing : Component<Choosing> {
    bool fromAll = false;

    View body(Context& context) const {
        const auto state = context.owned<GYPState>();
        const auto stack = context.owned<NavigationStack>();
        // The choice is cleared before the matchup is pushed, so the confirmation has no game left
        // to ask about when the details come up.
        const auto showMatchup = [=](const std::string& matchupId) {
            state->selectedGameId = std::nullopt;
            stack->push(Screen::gypContestDetails(matchupId));
        };
        const View first =
            fromAll ? View(GYPSelectGameView{.gypState = state}) : GYPLandingView{.gypState = state};
        // Nothing else in this preview asks for the featured games at the start, so the refresh on
        // appearing is what fills the list.
        return NavigationStackView{.stack = stack, .root = first}
            .apply(ConfirmGameCover{.gameId = state->selectedGameId,
                                    .initialAtStake = state->ownerAtStake,
                                    .created = showMatchup})
            .onAppear([=] { state->featuredGamesList.refresh(); });
    }
};

const Preview choosing("Choosing a game", [] { return Choosing{}; });
const Preview choosingFromAll("Choosing a game, from all", [] { return Choosing{.fromAll = true}; });

}  // namespace

}  // namespace corvane
