/*
 * Shows the recommended matchups as a paged banner, where a tap on a card leads to creating that
 * contest. HeroBanner keeps the list and the chosen page as state and renews both whenever the
 * contest service publishes recommendations. pageAfter carries the chosen page over from the old
 * list to the new one.
 */
#include "CorvaneSDK/Contests/Home/HeroBanner.hpp"

#include <algorithm>

#include "CorvaneSDK/Core/Components/Controls/Carousel.hpp"
#include "CorvaneSDK/Core/Components/Images/Headshots.hpp"
#include "CorvaneSDK/Core/Components/Matchups/CACState.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/AuthenticateOnTap.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "CorvaneSDK/Core/Services/ContestService.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

// The columns and the marquee take whatever height they are given, so this is what bounds them.
static constexpr double contentHeight = 225;

// The spacer holds the name at the top and the headshot at the bottom. Both columns ask for
// unlimited width, so they share what is left equally and the middle stays centred. A long name
// shrinks to 60 percent before it is cut off.
static View column(const Player& player) {
    return vstack({.spacing = 0},
                  {
                      text(player.lastName).font(CorvaneFont::h3).lineLimit(1).minimumScale(0.6),
                      spacer(0),
                      PlayerHeadshotImage{.headshotUrl = player.headshotUrl}.frame(
                          {.maxWidth = 140, .maxHeight = 160}),
                  })
        .frame({.maxWidth = infinity, .maxHeight = infinity});
}

View RecommendedMatchupHero::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    // Copies the stack and the matchup instead of keeping this, because the action may run after
    // the component that built it is gone.
    const auto create = [stack, matchup = matchup] {
        container().resolve<AnalyticsService>()->trackEvent("HeroBannerRecommendedContestPressed",
                                                            matchup.analyticsProperties());
        // The state is made at the tap, so each one starts a new contest from the recommendation.
        stack->present(Screen::createContest(platform::make<CACState>(matchup)));
    };
    View middle = vstack({.spacing = 5},
                         {
                             image("vs_icon").resizable().scaledToFit().frame(60, 40),
                             button("CREATE", create).buttonStyle(CorvaneButtonStyle::primarySmall),
                         })
                      .padding(Edge::bottom, 45);
    View marquee = image("matchup_marquee")
                       .resizable()
                       .scaledToFit()
                       .frame({.maxHeight = infinity, .alignment = Alignment::top})
                       .padding(Edge::top, 21);
    View players = hstack({.alignment = VerticalAlignment::bottom},
                          {column(matchup.ownerPlayer), middle, column(matchup.opponentPlayer)});
    // The content shape makes the gaps between the players answer to a tap as well. The whole card
    // does the same as its CREATE button.
    return zstack(Alignment::bottom, {marquee, players})
        .padding(Edge::top, 15)
        .contentShape()
        .onTap(create)
        .apply(
            AuthenticateOnTap{.analyticName = "HeroBannerRecommendedContestPressed", .completion = create});
}

// Others may come and go: the one that is looked at stays.
static int pageAfter(const std::vector<RecommendedMatchup>& before, int page,
                     const std::vector<RecommendedMatchup>& now) {
    // Looks for the shown matchup by id: with page 1 of A, B, C and a new list D, A, B, the result
    // is 2. The bounds check is needed because the first list is empty while the page is already
    // 0.
    if (page < std::ssize(before)) {
        const auto same = std::ranges::find(now, before[std::size_t(page)].id, &RecommendedMatchup::id);
        if (same != now.end()) return int(same - now.begin());
    }
    // When the shown one is gone, the page number stays as near as the new list allows: page 2 of
    // a list now two long becomes 1. An empty list gives 0, as the inner max keeps the upper bound
    // from falling to -1, below the lower one.
    return std::clamp(page, 0, std::max(0, int(now.size()) - 1));
}

View HeroBanner::body(Context& context) const {
    const auto matchups = context.state(std::vector<RecommendedMatchup>());
    const auto chosen = context.state(0);
    const auto news = container().resolve<ContestService>();
    const auto take = [=](const ContestService::Recommendations& recommended) {
        // Having no answer differs from an empty answer: this keeps what is shown, while an empty
        // list takes the banner away.
        if (!recommended) return;  // nobody knows yet
        // The page must be worked out before the list is replaced, since pageAfter needs the old
        // list to know which matchup was being looked at.
        chosen = pageAfter(matchups(), chosen(), *recommended);
        matchups = *recommended;
    };
    Views pages;
    for (const RecommendedMatchup& one : matchups())
        pages.push_back(RecommendedMatchupHero{.matchup = one}.id(one.id));
    const int count = int(pages.size());
    View banner = zstack(Alignment::bottom,
                         {
                             pagedTabs(chosen, pages),
                             Fancy3DotsIndexView{.numberOfPages = count, .currentIndex = chosen()}.padding(
                                 Edge::bottom, 10),
                         })
                      .frame({.height = contentHeight})
                      .foregroundColor(CorvaneColor::onCorvaneSecondary)
                      .background(View(CorvaneColor::corvaneSecondary));
    // Even without pages a view of no height remains, because it carries the subscription. With
    // nothing there, the first recommendations would never be received.
    return (count ? banner : View(Color::clear).frame({.height = 0}))
        .onReceive(news->recommendedMatchupsPublisher(), take);
}

}  // namespace corvane
