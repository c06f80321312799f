#include "CorvaneSDK/Contests/Home/HomeView.hpp"

#include "CorvaneSDK/Contests/Home/CreateContestButton.hpp"
#include "CorvaneSDK/Contests/Home/HeroBanner.hpp"
#include "CorvaneSDK/Contests/Home/HomeViewModel.hpp"
#include "CorvaneSDK/Contests/PublicFeed/PublicFeed.hpp"
#include "CorvaneSDK/Contests/PublicFeed/PublicFeedViewModel.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestListStates.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Screens/Profile/UserProfilePill.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/AuthenticateOnTap.hpp"

namespace corvane {

namespace {

using Feed = std::shared_ptr<PublicFeedViewModel>;

constexpr auto top = "heroBanner";
constexpr double belowCards = 60;  // so that the last one can be pulled out from under the buttons

View skeletons() {
    const View one = ContestFeedCardSkeleton{}.padding(Edge::bottom, 16);
    return vstack({.spacing = 0}, {one, one, one}).padding(Edge::horizontal, corvaneHorizontal);
}

View page(const Feed& feed, const Binding<std::optional<Identifier>>& scrollTo) {
    View header =
        vstack(
            {.spacing = 0},
            {
                HeroBanner{},
                PublicFeedHeader{.model = feed}.apply(AuthenticateOnTap{.analyticName = "PublicFeedPressed"}),
            })
            .id(top);
    View nothing = SYWEmptyState{.title = "There are no matchups matching your filters.",
                                 .subtitle = "Let’s get some action going!"};
    return LoadedList{
        .of = feed->matchups,
        .header = header,
        .loading = skeletons(),
        .empty = nothing,
        .isEmpty = feed->hasNothingToShow(),
        .scrollTo = scrollTo,
        .content = [=] {
            return group({publicFeedCards(feed), View(Color::clear).frame({.height = belowCards})});
        }};
}

View floating(const Feed& feed, const Binding<std::optional<Identifier>>& scrollTo) {
    View toTop = button("Scroll To Top",
                        [=] {
                            scrollTo = Identifier(top);
                            feed->matchups.refresh();
                        })
                     .buttonStyle(CorvaneButtonStyle::secondaryBoldInverse)
                     .fixedSize()
                     .transition(Transition::opacity());
    return hstack({feed->showBackToTopButton() ? toTop : View(), spacer(), CreateContestButton{}})
        .padding(16);
}

OverlayPopup welcomePresent(const std::shared_ptr<HomeViewModel>& model,
                            const std::shared_ptr<NavigationStack>& stack) {
    return {{.style = OverlayPopupStyle::legacy,
             .title = "FOR A LIMITED TIME",
             .message = model->rewardText(),
             .primaryActionTitle = "CREATE YOUR FIRST MATCHUP",
             .primaryAction =
                 [=] {
                     model->track("NewUserRewardPopUpCreateContest");
                     stack->present(Screen::createSportsMatchup());
                 },
             .tertiaryActionTitle = "I'M GOOD THANKS!",
             .tertiaryAction = [=] { model->track("NewUserRewardPopUpClose"); },
             .confettiStyle = CorvaneConfettiCannonStyle::money,
             .isPresented = model->showMoneyRain,
             .onDismissed = [=] { model->rewardSeen(); }}};
}

struct Home : Component<Home> {
    std::shared_ptr<HomeViewModel> model;
    Feed feed;

    View body(Context& context) const;
};

View Home::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    const auto dismiss = context.environment<DismissAction>();
    const auto scrollTo = context.state(std::optional<Identifier>());
    const auto cameBack = [this](bool isCovered) {
        if (isCovered) return;
        model->appeared();
        feed->cameBack();
    };

    const View pill = UserProfilePill{};
    const bool isAlone = hidesCloseButton(context);
    return CorvaneNavigationView{
        .leading = NavCloseButton{.action = dismiss},
        .title = isAlone ? pill : View(),
        .trailing = isAlone ? View() : pill,
        .content = zstack(Alignment::bottomTrailing, {page(feed, scrollTo), floating(feed, scrollTo)})
                       .apply(corvaneNavigationBarBackground, Paint(Color::clear))  // of the screens it opens
                       .apply(onScreenGround)}
        .apply(corvaneNavigationBarBackground, Paint(CorvaneColor::corvaneSecondary))
        .foregroundColor(CorvaneColor::onCorvaneSecondary)
        .onAppear([this] { model->appeared(); })
        .onChange(stack->presentedView().has_value(), cameBack)
        .apply(welcomePresent(model, stack));
}

}  // namespace

View HomeView::body(Context& context) const {
    return Home{.model = context.owned<HomeViewModel>(), .feed = context.owned<PublicFeedViewModel>()};
}

// --- Previews ---

static const Preview home("Home", [] { return NavigationStackView{.root = HomeView{}}; });

static const Preview embedded("Home, closed by its host", [] {
    return NavigationStackView{.root = HomeView{}}.apply(corvaneNavigationBarHideCloseButton, true);
});

static View preview(const std::function<void(Loaded<std::vector<MatchupType>>&)>& arrange) {
    const auto feed = make<PublicFeedViewModel>();
    arrange(feed->matchups.stop());
    return NavigationStackView{.root = Home{.model = make<HomeViewModel>(), .feed = feed}};
}
static const Preview onItsWay("Home, on its way",
                              [] { return preview([](auto& matchups) { matchups.isLoading = true; }); });
static const Preview nothing("Home, no matchups", [] { return preview([](auto&) {}); });
static const Preview failed("Home, failed", [] {
    return preview([](auto& matchups) { matchups.errorMessage = "The matchups can't be loaded."; });
});

}  // namespace corvane
