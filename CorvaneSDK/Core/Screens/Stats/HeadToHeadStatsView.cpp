/*
 * Compares the current player with one opponent over a chosen period, and lists their recent games
 * and the live contests between them. The view model fetches the stats and filters the player's
 * live contests; both are published values that body() reads. HeadToHeadLine turns the stats into
 * a text and a verdict on who is ahead, which line() draws with marks and colours. A view model
 * can be handed in, as the previews do; otherwise the view owns one.
 */
#include "CorvaneSDK/Core/Screens/Stats/HeadToHeadStatsView.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/StatsRequests.hpp"
#include "CorvaneSDK/Contests/ContestCard.hpp"
#include "CorvaneSDK/Core/Components/Controls/Carousel.hpp"
#include "CorvaneSDK/Core/Components/Images/Players.hpp"
#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Matchups/PreviewMatchup.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/TrackScreenView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Screens/Stats/StatsLists.hpp"
#include "GeneratedAPI/FriendStatsV3Query.hpp"

namespace corvane {

// The live contests don't depend on the period, unlike the stats, so they are started separately
// from what the base class sets up.
void HeadToHeadStatsViewModel::init() {
    PeriodStats::init();
    liveContests.refresh();
}

// Filters anew whenever the service publishes its list. A list that isn't there counts as empty,
// so subscribers can't tell it from one without contests.
Publisher<std::vector<MatchupType>> HeadToHeadStatsViewModel::contestsBetweenThem() {
    return contests->myLiveContestsPublisher().map([this](const ContestService::Contests& live) {
        // value_or gives a copy, so erasing from it leaves the service's own list untouched.
        auto between = live.value_or(std::vector<MatchupType>());
        std::erase_if(between, [this](const MatchupType& one) { return !isAgainstThem(one); });
        return between;
    });
}

bool HeadToHeadStatsViewModel::isAgainstThem(const MatchupType& contest) const {
    const auto matchup = contest.matchup();
    if (!matchup || !contest.isRecreationalGame() || !matchup->isParticipant(vsUser.id)) return false;
    // Taking part isn't enough, since both may be on the same side. With the player in group A, an
    // opponent in B counts and one in A doesn't. Nor does a contest in which the player has joined
    // no group.
    const auto own = matchup->joinedGroup();
    return own && !own->contains(vsUser.id);
}

// An answer without stats becomes default stats, so a fetch that returns at all never returns an
// empty optional. Players who have not met thus see a page without verdicts.
Async<std::optional<HeadToHeadStatsV3>> HeadToHeadStatsViewModel::fetch(
    GraphSchema::AllowedTimePeriods period) {
    auto stats = friendStatsV3(
        co_await api->fetch(GraphSchema::FriendStatsV3Query{.period = period, .friendId = vsUser.id}));
    co_return stats.value_or(HeadToHeadStatsV3());
}

// Takes any type, because the overall stats and a single recent game are different types that
// share these three field names.
static std::string record(const auto& stats) {
    return recordText(stats.userWins, stats.userLosses, stats.userTies);
}

HeadToHeadLine HeadToHeadLine::of(const HeadToHeadStatsV3& stats, HeadToHeadCellStyle style) {
    // Without a game there must be no verdict: 0 wins against 0 losses would pass the test below
    // and put the player ahead.
    if (stats.userWins + stats.userLosses + stats.userTies == 0) return {};
    // A draw counts as ahead, so 2 wins and 2 losses give true.
    const bool winsMore = stats.userWins >= stats.userLosses;
    switch (style) {
        case HeadToHeadCellStyle::winLossTie:
            return {record(stats), winsMore};
        // Money has a verdict of its own: 1 win, 4 losses and earnings of 30 are behind on the
        // record but ahead here. Exactly zero counts as ahead.
        case HeadToHeadCellStyle::earnings:
            return {NumberFormatter::withDollarSymbol(stats.earnings), stats.earnings >= Decimal(0)};
        case HeadToHeadCellStyle::winPercentage:
            // The range is checked before the conversion to int, and a value outside 0 to 100
            // shows as 0%. The fraction is cut off, not rounded, so 62.5 gives 62%. The verdict
            // still comes from the wins and losses, not from this figure.
            const bool isPercentage = stats.winPercentage >= 0 && stats.winPercentage <= 100;
            return {std::to_string(isPercentage ? int(stats.winPercentage) : 0) + "%", winsMore};
    }
}

namespace {

// Draws one row, with the player's mark on the left, the player's value in the middle and the
// opponent's mark on the right.
View line(const char* title, const HeadToHeadLine& line, const std::string& aheadIcon) {
    // Called once for each side with opposite verdicts, so one side gets the icon for being ahead
    // and the other the arrow down. Without a verdict both become clear squares of the same size,
    // which keeps the value in its place.
    const auto mark = [&](bool isAhead, const Color& color) {
        if (!line.isAhead) return View(Color::clear).frame(15, 15);
        const std::string icon = isAhead ? aheadIcon : "icon_arrow_down";
        return image(icon)
            .resizable()
            .tinted(icon != "icon_win")  // which has colours of its own
            .frame(15, 15)
            .foregroundColor(color);
    };
    // The fallback to false never shows: without a verdict the marks are clear, and the value
    // takes the muted colour below.
    const bool isAhead = line.isAhead.value_or(false);
    const Color own = !line.isAhead ? CorvaneColor::onSurface.opacity(0.7)
                      : isAhead     ? CorvaneColor::liveGameGreen.color()
                                    : CorvaneColor::error.color();
    // The opponent's mark takes the primary colour only when the player is behind.
    const CorvaneColor other = isAhead ? CorvaneColor::onSurfaceVariant : CorvaneColor::corvanePrimary;
    const View value = vstack({.spacing = 15},
                              {
                                  text(title).font(CorvaneFont::h8),
                                  text(line.value).font(CorvaneFont::h12).foregroundColor(own),
                              })
                           .lineLimit(1)
                           .minimumScale(0.6)
                           .frame({.maxWidth = infinity});
    return vstack({.spacing = 15},
                  {
                      hstack({.alignment = VerticalAlignment::bottom},
                             {mark(isAhead, own), value, mark(!isAhead, other)})
                          .padding(Edge::horizontal, 70),
                      CorvaneDivider{.color = CorvaneColor::corvanePrimary.opacity(0.6)}.padding(
                          Edge::horizontal, corvaneHorizontal),
                  });
}

View recentGame(const HeadToHeadStatsV3::HeadToHeadRecentGame& game) {
    // Earnings alone choose the colour, for the record as well as for the money. A game that
    // brought exactly zero takes the error colour.
    const Color color = game.earnings > Decimal(0) ? CorvaneColor::liveGameGreen : CorvaneColor::error;
    // The unlimited width lets both figures share the room evenly, so the icon between them stays
    // centred. Long texts shrink to as little as half their size before they are cut.
    const auto figure = [&](const std::string& words) {
        return text(words)
            .font(CorvaneFont::h12)
            .lineLimit(1)
            .minimumScale(0.5)
            .foregroundColor(color)
            .frame({.maxWidth = infinity});
    };
    return vstack({.spacing = 10},
                  {
                      hstack({
                          figure(record(game)),
                          gameIcon(game.iconUrl, game.newIconUrl).frame(40, 40),
                          figure(NumberFormatter::withDollarSymbol(game.earnings)),
                      }),
                      text(game.sport).font(CorvaneFont::h8).textAlignment(TextAlignment::center),
                      CorvaneDivider{.color = CorvaneColor::onSurfaceVariant.opacity(0.4)}.padding(Edge::top,
                                                                                                   10),
                  })
        .padding(Edge::horizontal, corvaneHorizontal);
}

// The period is a binding to the model's filter, so a choice made in this header reaches the model
// without a callback.
struct UserVsUserHeader : Component<UserVsUserHeader> {
    CorvaneUser ownerUser;
    CorvaneUser opponentUser;
    Binding<TimePeriodFilter> selectedTimeFilter;

    View body(Context&) const {
        // Serves both players. One with an empty id gets a faded placeholder in the same 75 by 75
        // frame, so the header keeps its height when the real avatar takes over. The avatar is
        // wrapped in View because both branches of the choice need one type.
        const auto column = [](const CorvaneUser& user) {
            const View nobody = image("empty_player_headshot").resizable().scaledToFit().opacity(0.3);
            return vstack({.spacing = 12},
                          {
                              CorvaneInteractiveUsername{.user = user, .font = CorvaneFont::h7}
                                  .lineLimit(1)
                                  .minimumScale(0.6),
                              (user.id.empty()
                                   ? nobody
                                   : View(CorvaneUserAvatar{.user = user, .gradientPlaceholder = true}))
                                  .frame(75, 75),
                          })
                .frame({.maxWidth = infinity});
        };
        return hstack({
                          column(ownerUser),
                          vstack({.spacing = 15},
                                 {
                                     text("VS").font(CorvaneFont::h1),
                                     TimePeriodSelector{.selectedPeriod = selectedTimeFilter},
                                 }),
                          column(opponentUser),
                      })
            .padding(Edge::horizontal, 35)
            .padding(Edge::vertical, 18);
    }
};

View liveMatchups(const std::vector<MatchupType>& contests) {
    // Without contests the heading goes too, instead of standing over nothing.
    if (contests.empty()) return {};
    return vstack({.spacing = 12},
                  {
                      text("LIVE MATCHUPS").font(CorvaneFont::h8),
                      SnappyHStack<MatchupType>{
                          .contentInset = 25,
                          .spacing = 10,
                          .options = contests,
                          .content = [](const MatchupType& one) { return ContestCard{.contest = one}; }},
                  })
        .padding(Edge::vertical, 20);
}

View comparison(const HeadToHeadStatsV3& stats, const std::vector<MatchupType>& live,
                const std::shared_ptr<NavigationStack>& stack) {
    using enum HeadToHeadCellStyle;
    const View showMore = button("SHOW MORE", [=] {
                              stack->push(UserStatsYourGamesView{}, {.id = "all games"});
                          }).buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onSurface));
    // At most five games are shown: 8 give 5, 3 give 3, and with none the button goes as well. The
    // type is spelled out because size() and the literal 5 differ in type, and std::min wouldn't
    // accept them as they are.
    const std::size_t shown = std::min<std::size_t>(stats.recentGames.size(), 5);
    // The closure for the rows copies the stats, although they are a reference here, so rows can
    // still be built after this function has returned.
    return vstack(
        {.spacing = 20},
        {
            line("WIN / LOSS / TIE", HeadToHeadLine::of(stats, winLossTie), "icon_win"),
            line("EARNINGS", HeadToHeadLine::of(stats, earnings), "icon_arrow_up"),
            line("WIN PERCENTAGE", HeadToHeadLine::of(stats, winPercentage), "icon_arrow_up"),
            text("RECENT GAME HISTORY").font(CorvaneFont::h8).padding(Edge::vertical, 10),
            forEach(int(shown), [=](int index) { return recentGame(stats.recentGames[std::size_t(index)]); }),
            shown == 0 ? View() : showMore,
            liveMatchups(live),
        });
}

}  // namespace

View HeadToHeadStatsView::body(Context& context) const {
    auto stack = context.environment<NavigationStack>();
    // A model that was handed in wins; only without one does the context create and keep a model
    // for this opponent.
    auto model = viewModel ? viewModel : context.owned<HeadToHeadStatsViewModel>(vsUser);
    // The content dereferences the stats, so it relies on being called only once they are there.
    // There is no view for the empty case, because fetch() supplies default stats and the lines
    // can show those.
    const View list = LoadedList{
        .of = model->stats, .header = View(Color::clear).frame({.height = 30}), .empty = {}, .content = [=] {
            return comparison(*model->stats(), model->liveContests(), stack);
        }};
    // Both points have 0.7 as their first coordinate, so the gradient runs straight down, from
    // clear at a tenth of the height to the full colour at four tenths.
    const Gradient dusk =
        linearGradient({Color::clear, CorvaneColor::corvanePrimary}, {0.7, 0.1}, {0.7, 0.4});
    // The header stands outside the loaded list, so the period can still be changed while stats
    // are on their way or after they have failed.
    return CorvaneNavigationView{
        .leading = NavBackButton{.action = [=] { stack->pop(); }},
        .title = NavText{.text = "Head-to-Head Stats"},
        .content = vstack({.spacing = 0},
                          {
                              UserVsUserHeader{.ownerUser = model->currentUser(),
                                               .opponentUser = vsUser,
                                               .selectedTimeFilter = model->selectedTimeFilter},
                              list.foregroundColor(CorvaneColor::onSurface)
                                  .background(roundedRectangle(40, Corner::top)
                                                  .fill(CorvaneColor::surface)
                                                  .ignoresSafeArea(Edge::bottom)),
                          })
                       .background(View(dusk).ignoresSafeArea(Edge::bottom))}
        .apply(onScreenGround)
        .apply(trackScreenView, "HeadToHeadStatsView");
}

// --- Previews ---

static View shown(const std::function<void(HeadToHeadStatsViewModel&)>& arrange) {
    const CorvaneUser max{.id = "2", .username = "Maximilian the Magnificent"};
    auto model = make<HeadToHeadStatsViewModel>(max);
    // Both sources are stopped and marked as loaded before arrange() runs, so the sample data
    // stays in place and arrange() can still set a loading or failed state.
    model->stats.stop().isLoading = false;
    model->liveContests.stop().isLoading = false;
    arrange(*model);
    return View(HeadToHeadStatsView{.vsUser = max, .viewModel = model}).environment(make<NavigationStack>());
}

// For previews that have results. Those for loading and failure call shown() directly, since they
// must leave the stats unset.
static View preview(const HeadToHeadStatsV3& stats, const std::vector<MatchupType>& live = {}) {
    return shown([=](auto& model) {
        model.stats = stats;
        model.liveContests = live;
    });
}

static const Preview ahead("Head-to-head", [] {
    return preview({.userWins = 5,
                    .userLosses = 2,
                    .userTies = 1,
                    .earnings = 1234.99_decimal,
                    .winPercentage = 62.5,
                    .recentGames = {{.sport = "Ping-pong", .userWins = 5, .earnings = 1240},
                                    {.sport = "Darts", .userLosses = 2, .userTies = 1, .earnings = -6}}});
});
// 1 win against 4 losses and earnings of -30 put the player behind on each of the three lines.
static const Preview behind("Head-to-head, behind", [] {
    return preview({.userWins = 1, .userLosses = 4, .earnings = -30, .winPercentage = 20});
});
// Default stats hold no games, so the lines carry no verdict and there is no button for more.
static const Preview strangers("Head-to-head, no games", [] { return preview({}); });
static const Preview onTheirWay("Head-to-head, on their way",
                                [] { return shown([](auto& model) { model.stats.isLoading = true; }); });
static const Preview failed("Head-to-head, failed", [] {
    return shown([](auto& model) {
        model.stats.errorMessage = "There was an error fetching stats data, please try again later.";
    });
});
// Live contests appear even when no finished game has been counted, as they come from a source of
// their own.
static const Preview playing("Head-to-head, playing", [] {
    return preview({}, {previewMatchup("Darts", "Maximilian", CorvaneMatchupStatus::pendingOutcomes),
                        previewMatchup("Ping-pong", "Maximilian", CorvaneMatchupStatus::pendingOutcomes)});
});

}  // namespace corvane
