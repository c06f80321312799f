/*
 * Shows the newest public matchups, with recommended ones beside them, inside a host's screen. The
 * view model owns both lists; body turns them into cards through displayableItems and reports
 * appearance and taps to analytics with the host's player IDs. When a view presented over the
 * navigation stack goes away, the contests are refreshed.
 */
#include "CorvaneSDK/Contests/PublicFeed/MiniPublicFeed.hpp"

#include "CorvaneSDK/Contests/PublicFeed/ContestCardStack.hpp"
#include "CorvaneSDK/Contests/PublicFeed/MiniPublicFeedViewModel.hpp"
#include "CorvaneSDK/Core/Components/Matchups/AcceptContestSheet.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestListStates.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/AuthenticateOnTap.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"

namespace corvane {

View MiniPublicFeed::body(Context& context) const {
    const auto model = context.owned<MiniPublicFeedViewModel>(playerIDs);
    const auto stack = context.environment<NavigationStack>();
    // A host that names no players is reported with an empty array, just like one that passes an
    // empty list.
    const JSON players(playerIDs.value_or(std::vector<std::string>()));
    const auto track = [=](const std::string& event) {
        container().resolve<AnalyticsService>()->trackEvent(event, JSON::object({{"playerIDs", players}}));
    };
    // Reads the user on each call, so a player who signed in on a covering view is reported as
    // logged in upon return.
    const auto appeared = [=] {
        const bool isLoggedIn = !CorvaneUser::current().id.empty();
        container().resolve<AnalyticsService>()->trackScreen(
            "MiniPublicFeed", JSON::object({{"playerIDs", players}, {"isLoggedIn", isLoggedIn}}));
    };
    // Runs on both changes of the presented view, but acts only when it has gone. The return
    // counts as a new screen view, and the refresh picks up what may have changed meanwhile.
    const auto cameBack = [=](bool isCovered) {
        if (isCovered) return;
        appeared();
        model->contests.refresh();
    };
    // Serves two places below: as the content of the loaded contests, and under the empty state,
    // where contests adds nothing and the recommendations alone fill it. Both lists are read when
    // it is called, not when it is made.
    const auto cards = [=] {
        const auto card = [](const FeedItem& item) { return FeedCard{.item = item}; };
        return lazyVStack({.spacing = 0},
                          {forEach(displayableItems(model->contests(), model->recommendedMatchups()),
                                   &FeedItem::identity, card)})
            .onTap(Precedence::simultaneous, [=] { track("MiniPublicFeedPressed"); });
    };
    // The negative padding takes back the horizontal margin, so that the banner reaches the edges.
    View nothing = ContestEmptyStateView{.bannerText = "There are currently no active matchup."}
                       .padding(Edge::horizontal, -corvaneHorizontal)
                       .onTap([=] { track("MiniPublicFeedNoContestsPressed"); });
    return vstack({.spacing = 0},
                  {
                      LoadedView{
                          .of = model->contests,
                          .loading = ContestFeedCardSkeleton{}.padding(Edge::horizontal, corvaneHorizontal),
                          .empty = nothing,
                          .content = cards},
                      model->contests.isEmpty() ? cards() : View(),  // what is recommended
                  })
        .apply(acceptingCards)
        .apply(AuthenticateOnTap{.analyticName = "MiniPublicFeedPressed",
                                 .analyticProperties = {{"playerIDs", players}}})
        .onAppear(appeared)
        .onChange(stack->presentedView().has_value(), cameBack);
}

}  // namespace corvane
