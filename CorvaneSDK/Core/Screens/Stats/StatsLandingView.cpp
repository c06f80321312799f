/*
 * Builds the statistics section: the totals, then the top opponents, games and players and the
 * recent matchups. StatsViewModel fetches all of it for the chosen period in one answer, and
 * StatsLandingView passes that to totals() and, if there are recent matchups, to StatsSections.
 * The sections take the navigation stack from the environment to open the full lists and the
 * head-to-head screen. The previews at the end run the same view on a loader that has been stopped
 * and filled by hand.
 */
#include "CorvaneSDK/Core/Screens/Stats/StatsLandingView.hpp"

#include "CorvaneSDK/APICore/GraphQLAPI/StatsRequests.hpp"
#include "CorvaneSDK/Core/Components/Images/Avatars.hpp"
#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/ContentSummaryContainer.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/ReadableColor.hpp"
#include "CorvaneSDK/Core/Screens/Stats/RecentMatchupCard.hpp"
#include "CorvaneSDK/Core/Screens/Stats/StatsLists.hpp"
#include "CorvaneSDK/Core/Screens/Stats/YourContests.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "GeneratedAPI/UserStatsV4Query.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

// One query brings the totals, the top lists and the matchups together, so they cannot belong to
// different periods.
Async<std::optional<UserStatsV4>> StatsViewModel::fetch(GraphSchema::AllowedTimePeriods period) {
    co_return userStatsV4(co_await api->fetch(GraphSchema::UserStatsV4Query{.timePeriod = period}));
}

// The backend's own words, if there are any.
std::string StatsViewModel::explain(const std::exception& error) const {
    // The pointer form of dynamic_cast gives null for an error of another type instead of
    // throwing. Such an error, and an APIError with an empty description, gets the general text of
    // PeriodStats.
    const auto* answer = dynamic_cast<const APIError*>(&error);
    return answer && !answer->errorDescription().empty() ? answer->errorDescription()
                                                         : PeriodStats::explain(error);
}

namespace {

// Only the title row is indented here. The content has to bring its own distance from the edges,
// as statsCard() and cells() do.
View section(const char* title, const View& trailing, const View& content) {
    return vstack({.spacing = 12},
                  {
                      hstack({text(title).font(CorvaneFont::h8).lineLimit(1), spacer(), trailing})
                          .padding(Edge::horizontal, 35),
                      content,
                  });
}

View totals(const UserStatsV4& stats) {
    // Each box asks for unlimited width, so the three share the card between them. A long count
    // shrinks to as little as half its size to stay on one line.
    const auto box = [](const char* label, int64_t count) {
        return vstack({.spacing = 8},
                      {
                          text(label).font(CorvaneFont::h8),
                          text(std::to_string(count)).font(CorvaneFont::h12).lineLimit(1).minimumScale(0.5),
                      })
            .frame({.maxWidth = infinity});
    };
    return statsCard(hstack({box("WINS", stats.wins), box("LOSSES", stats.losses), box("TIES", stats.ties)}));
}

// One of the few that the player meets most; only the first bears the badge.
View cell(const std::string& name, const View& picture, const std::string& badge, const Color& badgeColor,
          bool isFirst) {
    // The cells after the first hold a clear strip of the badge's height, 15, so the space under
    // the picture is the same in all of them.
    return vstack({.spacing = 10},
                  {
                      text(name)
                          .font(CorvaneFont::h8)
                          .lineLimit(2, true)
                          .minimumScale(0.7)
                          .textAlignment(TextAlignment::center),
                      picture.frame(50, 50),
                      !isFirst ? View(Color::clear).frame({.height = 15})
                               : image(badge)
                                     .resizable()
                                     .tinted()
                                     .scaledToFit()
                                     .frame({.height = 15})
                                     .foregroundColor(badgeColor),
                  })
        .frame({.maxWidth = infinity})
        .contentShape();
}

// The elements have to come in ranked order: nothing is sorted here, and index 0 gets the badge.
// An empty list gives a line of text instead of a row.
template <class Element, class Cell>
View cells(const std::vector<Element>& elements, Cell cell) {
    if (elements.empty()) return text("No recent activity").font(CorvaneFont::h5);
    // Captured by value, the lambda has its own copies of the elements and of the cell function,
    // so it stays valid even if it is called after cells() has returned.
    const auto one = [=](int index) { return cell(elements[std::size_t(index)], index == 0); };
    return hstack({.alignment = VerticalAlignment::top}, {forEach(int(elements.size()), one)})
        .padding(Edge::horizontal, corvaneHorizontal);
}

// Shown only if there is at least one recent matchup. Without one the player sees the totals
// alone, even if the top lists were filled.
struct StatsSections : Component<StatsSections> {
    UserStatsV4 stats;

    View body(Context& context) const {
        auto stack = context.environment<NavigationStack>();
        // While sywEnabled() is false, an empty view takes the place of the players' section and
        // the other three stay.
        auto config = container().resolve<ConfigurationService>();
        // The word in what serves twice: "games" gives the pushed screen the id "all games" and
        // the link the label "View all games". Each section therefore needs a word of its own, or
        // two screens would share an id.
        const auto viewAll = [=](const std::string& what, const View& list) {
            return DashboardSectionClickableText{.text = "VIEW ALL",
                                                 .action = [=] { stack->push(list, {.id = "all " + what}); }}
                .accessibilityLabel("View all " + what);
        };
        // The avatar, the name and the head-to-head screen all get the same converted user. The
        // tap handler keeps a copy of it, as the local one is gone by the time of the tap.
        const auto opponent = [=](const UserStatsOpponent& opponent, bool isFirst) {
            const CorvaneUser user = userOf(opponent);
            return cell(user.username, CorvaneUserAvatar{.user = user, .gradientPlaceholder = true},
                        "stats_nemesis", CorvaneColor::error, isFirst)
                .onTap([=] { stack->push(Screen::headToHeadStats(user)); });
        };
        const auto game = [](const UserStatsGame& game, bool isFirst) {
            // The badge and the text of the first game share this colour, while the games after it
            // are drawn in onBackground.
            const Color best = readable(CorvaneColor::corvanePrimary);
            return cell(uppercased(game.name), gameIcon(game.newIconUrl, game.iconUrl), "stats_pro", best,
                        isFirst)
                .foregroundColor(isFirst ? best : CorvaneColor::onBackground);
        };
        // Like the games, the players have no tap action; among the three top lists only the
        // opponents open another screen.
        const auto player = [](const UserStatsPlayer& player, bool isFirst) {
            return cell(player.name, CorvanePlayerAvatar{.url = player.headshotUrl}, "stats_goat",
                        readable(CorvaneColor::corvaneTertiary), isFirst);
        };
        // forEach tells the matchups apart by their id and not by their position, so the ids have
        // to be distinct within the list.
        const auto matchup = [](const UserStatsContestV4& contest) {
            return RecentMatchupCard{.contest = contest};
        };
        return vstack({.spacing = 40},
                      {
                          section("YOUR TOP OPPONENTS", viewAll("opponents", UserStatsYourOpponentsView{}),
                                  cells(stats.topOpponents, opponent)),
                          section("YOUR TOP GAMES", viewAll("games", UserStatsYourGamesView{}),
                                  cells(stats.topSportsAndGames, game)),
                          !config->sywEnabled()
                              ? View()
                              : section("YOUR TOP PLAYERS", viewAll("players", UserStatsYourPlayersView{}),
                                        cells(stats.topPlayers, player)),
                          section("YOUR RECENT MATCHUPS", viewAll("matchups", UserStatsYourContestsView{}),
                                  vstack({.spacing = 20},
                                         {forEach(stats.recentContests, &UserStatsContestV4::id, matchup)})),
                      });
    }
};

}  // namespace

View StatsLandingView::body(Context& context) const {
    // A model that is passed in takes precedence, which is how the previews show a state of their
    // choice.
    auto model = viewModel ? viewModel : context.owned<StatsViewModel>();
    // This is a function and not a finished view because it dereferences the optional: it may only
    // run once stats holds a value. The captured shared pointer keeps the model alive for as long
    // as the function exists.
    const auto content = [model] {
        const UserStatsV4& stats = *model->stats();
        return vstack({.spacing = 40},
                      {
                          totals(stats),
                          stats.recentContests.empty() ? View() : StatsSections{.stats = stats},
                      });
    };
    // The selector is bound to the model's filter. Picking a period sets it, and the onSet handler
    // in PeriodStats starts the load, so nothing here has to ask for new figures.
    return section("YOUR MATCHUPS STATS", TimePeriodSelector{.selectedPeriod = model->selectedTimeFilter},
                   LoadedView{.of = model->stats,
                              .loading = LoadingPlus{.text = "Loading stats..."}.padding(Edge::top, 10),
                              .content = content})
        .padding(Edge::top, 27)
        .padding(Edge::bottom, 40)
        .foregroundColor(CorvaneColor::onBackground);
}

// --- Previews ---

namespace {

// The loader is stopped first. Then arrange sets its value, isLoading or errorMessage by hand,
// which gives each preview one fixed state.
View preview(const std::function<void(Loaded<std::optional<UserStatsV4>>&)>& arrange) {
    auto model = make<StatsViewModel>();
    arrange(model->stats.stop());
    return scrollView(StatsLandingView{.viewModel = model})
        .background(View(CorvaneColor::background).ignoresSafeArea())
        .environment(make<NavigationStack>());
}

const Preview full("Statistics", [] {
    const CorvaneUserTeam own{.winner = true, .users = {CorvaneUser::current()}},
        ann{.users = {{.id = "1", .username = "ann"}}},
        max{.winner = true, .users = {{.id = "2", .username = "Maximilian the Magnificent"}}};
    // Without the winner flag the same team serves for two results. Against max, who is marked as
    // the winner, it has lost; against ann, where neither side is marked, the card shows the even
    // sign. In that last matchup the player's team is also the opponent team and not the owner,
    // which takes the other branch in RecentMatchupCard.
    CorvaneUserTeam beaten = own;
    beaten.winner = false;
    // No top players are given, so their section, if it is enabled, shows the text for an empty
    // list.
    const UserStatsV4 stats{
        .wins = 12,
        .ties = 1,
        .losses = 1234,
        .topOpponents = {{.avatarUrl = "", .opponentId = "1", .username = "ann"},
                         {.avatarUrl = "", .opponentId = "2", .username = "Maximilian the Magnificent"},
                         {.avatarUrl = "", .opponentId = "3", .username = "bob"}},
        .topSportsAndGames = {{.name = "Ping-pong"}, {.name = "Darts"}},
        .recentContests = {{.id = "1", .sport = "Ping-pong", .ownerTeam = own, .opponentTeam = ann},
                           {.id = "2", .sport = "Darts", .ownerTeam = beaten, .opponentTeam = max},
                           {.id = "3", .sport = "Darts", .ownerTeam = ann, .opponentTeam = beaten}}};
    return preview([=](auto& shown) { shown = stats; });
});
// Without recent matchups body() leaves StatsSections out, and only the card with the totals
// remains.
const Preview newcomer("Statistics, no games",
                       [] { return preview([](auto& shown) { shown = UserStatsV4(); }); });
const Preview onTheirWay("Statistics, on their way",
                         [] { return preview([](auto& shown) { shown.isLoading = true; }); });
// The message is the one that PeriodStats::explain() returns.
const Preview failed("Statistics, failed", [] {
    return preview([](auto& shown) {
        shown.errorMessage = "That was an error fetching the data. Please try again later.";
    });
});

}  // namespace

}  // namespace corvane
