/*
 * Puts the home screen together: the public feed as a scrolled list, with the hero banner and
 * search at its head and buttons floating above it. HomeView fetches the two models and passes
 * them to Home, which does the layout and tells them when the player arrives or comes back. The
 * binding scrollTo links the parts: the back-to-top button and a newly created matchup write to
 * it, and the list reads it. The previews at the end build the same parts from prepared models.
 */
#include "CorvaneSDK/Contests/Home/HomeView.hpp"

#include <ranges>

#include "CorvaneSDK/Contests/Home/CreateContestButton.hpp"
#include "CorvaneSDK/Contests/Home/HeroBanner.hpp"
#include "CorvaneSDK/Contests/Home/HomeViewModel.hpp"
#include "CorvaneSDK/Contests/PublicFeed/ContestCardStack.hpp"
#include "CorvaneSDK/Contests/PublicFeed/PublicFeed.hpp"
#include "CorvaneSDK/Contests/PublicFeed/PublicFeedViewModel.hpp"
#include "CorvaneSDK/Core/Components/Matchups/AcceptContestSheet.hpp"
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
using Target = Binding<std::optional<Identifier>>;

// The id of the list's header. The back-to-top button scrolls to it, and it is there even when the
// banner is left out.
constexpr auto top = "heroBanner";
constexpr double belowCards = 60;  // so that the last one can be pulled out from under the buttons

View skeletons() {
    const View one = ContestFeedCardSkeleton{}.padding(Edge::bottom, 16);
    return vstack({.spacing = 0}, {one, one, one}).padding(Edge::horizontal, corvaneHorizontal);
}

// Has two forms. Until the feed knows the player's last state, banner and skeletons stand in a
// plain scroll view, without search or list. After that a LoadedList takes over, with the search
// under the banner.
View page(const Feed& feed, const View& banner, const Target& scrollTo) {
    const bool isLocating = feed->lastKnownState() == LastKnownState::Kind::loading;
    const View search =
        PublicFeedHeader{.model = feed}.apply(AuthenticateOnTap{.analyticName = "PublicFeedPressed"});
    const View header =
        vstack({.spacing = 0}, {banner, isLocating ? skeletons().padding(Edge::top, 16) : search}).id(top);
    // Returns before the list is built, because there is nothing yet to search or load for.
    if (isLocating) return scrollView(header);
    View nothing = SYWEmptyState{.title = "There are no matchups matching your filters.",
                                 .subtitle = "Let’s get some action going!"};
    // Whether the list counts as empty is for the feed to say, not for the number of loaded
    // matchups. The clear strip after the cards belongs to the content, so it scrolls along with
    // them.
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

// Lays out the row of buttons above the list. Going to the top also refreshes the matchups, so the
// player arrives at current ones.
View floating(const Feed& feed, const View& create, const Target& scrollTo) {
    View toTop = button("Scroll To Top",
                        [=] {
                            scrollTo = Identifier(top);
                            feed->matchups.refresh();
                        })
                     .buttonStyle(CorvaneButtonStyle::secondaryBoldInverse)
                     .fixedSize()
                     .background(CorvaneColor::backgroundInverse)  // it stands on cards of any colour
                     .clipShape(capsule())
                     .overlay(capsule().stroke(Color::white, 2))
                     .transition(Transition::opacity());
    // While the back-to-top button is hidden an empty view takes its place, and the spacer goes on
    // pushing the create button to the trailing edge.
    return hstack({feed->showBackToTopButton() ? toTop : View(), spacer(), create}).padding(16);
}

// Describes the popup about the newcomer's reward. It is bound to the model's showMoneyRain, and
// rewardSeen hangs on the dismissal and not on either button. The actions hold the model and the
// stack by shared pointer, so both are still there when one of them runs.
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

// Kept apart from HomeView so that its models can be handed in: HomeView takes them from the
// context, the previews bring prepared ones.
struct Home : Component<Home> {
    std::shared_ptr<HomeViewModel> model;
    Feed feed;
    HomeView pieces = {};

    View body(Context& context) const;
};

View Home::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    const auto dismiss = context.environment<DismissAction>();
    const auto scrollTo = context.state(std::optional<Identifier>());
    // Runs when a presented screen appears or goes, and acts only on the second. The model hears
    // appeared here as well as at the first appearance, while the feed's cameBack is for returns
    // alone.
    const auto cameBack = [this](bool isCovered) {
        if (isCovered) return;
        model->appeared();
        feed->cameBack();
    };

    // A new matchup is what its creator has come back for.
    const auto created = [=](const std::optional<std::string>& id) {
        // The value can also change back to none, which must leave the list where it is.
        if (id) scrollTo = Identifier(*id);
    };

    // A piece that is switched off becomes an empty view, so the layout below needs no cases of
    // its own.
    const View pill = pieces.hasMoneyButton ? View(UserProfilePill{}) : View();
    const View banner = pieces.hasRecommendedMatchups ? View(HeroBanner{}) : View();
    const View create = pieces.hasCreateContestButton ? View(CreateContestButton{}) : View();
    // The pill has two possible places: in the middle of the bar when the close button is hidden,
    // otherwise at the trailing end. The other place stays empty, so it never shows twice.
    const bool isAlone = hidesCloseButton(context);
    return CorvaneNavigationView{
        .leading = NavCloseButton{.action = dismiss},
        .title = isAlone ? pill : View(),
        .trailing = isAlone ? View() : pill,
        .content = zstack(Alignment::bottomTrailing, {page(feed, banner, scrollTo).apply(acceptingCards),
                                                      floating(feed, create, scrollTo)})
                       .apply(corvaneNavigationBarBackground, Paint(Color::clear))  // of the screens it opens
                       .apply(onScreenGround)}
        .apply(corvaneNavigationBarBackground, Paint(CorvaneColor::corvaneSecondary))
        .foregroundColor(CorvaneColor::onCorvaneSecondary)
        .onAppear([this] { model->appeared(); })
        .onChange(stack->presentedView().has_value(), cameBack)
        .onChange(feed->createdMatchup(), created)
        .apply(welcomePresent(model, stack));
}

}  // namespace

// The models come from the context because body runs again at each rebuild. Making them here would
// start over with an unloaded feed every time.
View HomeView::body(Context& context) const {
    return Home{.model = context.owned<HomeViewModel>(),
                .feed = context.owned<PublicFeedViewModel>(),
                .pieces = *this};
}

// --- Previews ---

static const Preview home("Home", [] { return NavigationStackView{.root = HomeView{}}; });

// Shows the case in which Home moves the profile pill into the title.
static const Preview embedded("Home, closed by its host", [] {
    return NavigationStackView{.root = HomeView{}}.apply(corvaneNavigationBarHideCloseButton, true);
});

static const Preview feedAlone("Home, the feed alone", [] {
    return NavigationStackView{.root = HomeView{.hasMoneyButton = false,
                                                .hasRecommendedMatchups = false,
                                                .hasCreateContestButton = false}};
});

// Builds Home around a feed whose loading is stopped first, so that no real answer can overwrite
// what arrange sets. stop() returns the list itself, which arrange then changes in place.
static View preview(const std::function<void(Loaded<std::vector<MatchupType>>&)>& arrange) {
    const auto feed = make<PublicFeedViewModel>();
    arrange(feed->matchups.stop());
    return NavigationStackView{.root = Home{.model = make<HomeViewModel>(), .feed = feed}};
}
static const Preview onItsWay("Home, on its way",
                              [] { return preview([](auto& matchups) { matchups.isLoading = true; }); });
// The empty init takes the place of the feed's own, so the state stays at loading and page keeps
// to its first form.
static const Preview locating("Home, looking for the player's state", [] {
    struct Unaware : PublicFeedViewModel {
        void init() {}  // never hears of it
    };
    return NavigationStackView{.root = Home{.model = make<HomeViewModel>(), .feed = make<Unaware>()}};
});
// Sets up the scrolled-down look from single parts, since Home itself would start at the top. The
// matchup gets one group for each of two placeholder players; the creator has joined the first
// with a wager of 5, and the second is still open.
static const Preview farDown("Home, far down", [] {
    CorvaneMatchup matchup{.id = "1",
                           .creatorId = "ann",
                           .creator = {.id = "ann", .username = "ann"},
                           .status = CorvaneMatchupStatus::open,
                           .type = CorvaneMatchupType::professionalSportsPlayerStat};
    for (const Player& player : Player::placeholders() | std::views::take(2))
        matchup.participantGroups.push_back(
            {.id = player.id,
             .professionalPlayerDetails = {{.createdAt = {}, .metric = Metric::points, .player = player}}});
    matchup.participantGroups[0].participants = {{.user = matchup.creator, .wager = 5}};
    const View card = FeedCard{.item = {.matchup = matchup}};
    const auto feed = make<PublicFeedViewModel>();
    // Without the stop, loading could go on behind the preview. The flag is set by hand because no
    // list is there to be scrolled.
    feed->matchups.stop();
    feed->showBackToTopButton = true;
    // The constant target ignores what the button writes, as there is nothing to scroll. A
    // navigation stack has to be supplied because no NavigationStackView surrounds these parts and
    // CreateContestButton asks for one.
    return zstack(Alignment::bottom, {vstack({card, card}),
                                      floating(feed, CreateContestButton{}, Target::constant(std::nullopt))})
        .frame({.maxHeight = infinity})
        .apply(onScreenGround)
        .environment(make<NavigationStack>());
});
// Registers a configuration with a reward of 5 before the home model is made, so that this one is
// already in place for whatever the model looks up. Setting showMoneyRain by hand then opens the
// popup at once.
static const Preview newcomer("Home, a present for newcomers", [] {
    struct Generous : ConfigurationService {
        void init() { newUserCorvaneBucksRewardAmount = 5; }
    };
    container().add<ConfigurationService, Generous>(Scope::application);
    const auto home = make<HomeViewModel>();
    home->showMoneyRain = true;
    return NavigationStackView{.root = Home{.model = home, .feed = make<PublicFeedViewModel>()}};
});
// Changes nothing on the stopped list, which leaves it without matchups, loading or error.
static const Preview nothing("Home, no matchups", [] { return preview([](auto&) {}); });
static const Preview failed("Home, failed", [] {
    return preview([](auto& matchups) { matchups.errorMessage = "The matchups can't be loaded."; });
});

}  // namespace corvane
