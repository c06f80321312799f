/*
 * Shows the full win, loss and tie records of the signed-in user by game, by player and by
 * opponent. Each of the three views passes a view model, a title and a badge to the shared
 * RecordsView template. There the entry() overloads bring the different records into one form,
 * which row() draws. Setting the period in the header reloads the list through the handler in
 * PeriodStats. userOf() and gameIcon() also serve the landing view, and gameIcon() the matchup
 * card.
 */
#include "CorvaneSDK/Core/Screens/Stats/StatsLists.hpp"

#include <algorithm>

#include "CorvaneSDK/APICore/GraphQLAPI/StatsRequests.hpp"
#include "CorvaneSDK/Core/Components/Images/Avatars.hpp"
#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestListStates.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "GeneratedAPI/UserGamesStatsQuery.hpp"
#include "GeneratedAPI/UserOpponentStatsQuery.hpp"
#include "GeneratedAPI/UserPlayerStatsQuery.hpp"

namespace corvane {

// --- What they show ---

Async<std::vector<UserStatsGame>> UserStatsYourGamesViewModel::fetch(GraphSchema::AllowedTimePeriods period) {
    // An answer without a list counts as an empty list, so the screen says that there is no data
    // instead of reporting an error.
    auto games = userGamesStats(co_await api->fetch(GraphSchema::UserGamesStatsQuery{.period = period}))
                     .value_or(std::vector<UserStatsGame>());
    // The most wins come first, and with that this order decides which game gets the badge. The
    // sort is stable, so games with equal wins keep the order they came in: wins of 3, 5 and 3
    // become 5, 3 and 3, with the earlier 3 still ahead of the later one.
    std::ranges::stable_sort(games, std::greater(), &UserStatsGame::userWins);
    co_return games;
}

// Unlike the games, the players are not sorted here. Whoever userPlayerStats() puts first gets the
// badge.
Async<std::vector<UserStatsPlayer>> UserStatsYourPlayersViewModel::fetch(
    GraphSchema::AllowedTimePeriods period) {
    co_return userPlayerStats(co_await api->fetch(GraphSchema::UserPlayerStatsQuery{.period = period}))
        .value_or(std::vector<UserStatsPlayer>());
}

// The order is left as userOpponentStats() returns it, so that decides who is marked as the
// nemesis.
Async<std::vector<UserStatsOpponent>> UserStatsYourOpponentsViewModel::fetch(
    GraphSchema::AllowedTimePeriods period) {
    co_return userOpponentStats(co_await api->fetch(GraphSchema::UserOpponentStatsQuery{.period = period}))
        .value_or(std::vector<UserStatsOpponent>());
}

// Only the id, the name and the avatar are carried over; the other fields of the user keep their
// defaults.
CorvaneUser userOf(const UserStatsOpponent& opponent) {
    return {.id = opponent.opponentId, .username = opponent.username, .avatarURL = opponent.avatarUrl};
}

// The order is that of the heading "WIN / LOSS / TIE": 2 wins, 7 losses and 1 tie give "2-7-1".
std::string recordText(int64_t wins, int64_t losses, int64_t ties) {
    return std::to_string(wins) + "-" + std::to_string(losses) + "-" + std::to_string(ties);
}

// An empty string counts as missing, just like no value at all, so a caller can pass "" to rule
// out the coloured icon. The tinted one is loaded as a template. With neither there is an empty
// view, which row() checks for before it sets a size.
View gameIcon(const std::optional<std::string>& coloured, const std::optional<std::string>& tinted) {
    if (coloured && !coloured->empty()) return CorvaneAsyncImage{.url = coloured};
    if (tinted && !tinted->empty()) return CorvaneAsyncImage{.url = tinted, .isTemplate = true};
    return {};
}

namespace {

// --- How they look ---

// What the first of a list is called.
struct Badge {
    std::string image;
    // Only the width differs from badge to badge. row() gives them all a height of 16 and scales
    // the picture to fit into both.
    double width;
    Color color;
};

// The entry() overloads fill this by position. The three counts have the same type, so the
// compiler would not notice if two of them changed places.
struct Entry {
    std::string name;
    View picture;
    int64_t wins, losses, ties;
};
Entry entry(const UserStatsGame& game) {
    return {game.name, gameIcon(game.newIconUrl, game.iconUrl), game.userWins, game.userLosses,
            game.userTies};
}
Entry entry(const UserStatsPlayer& player) {
    return {player.name, CorvanePlayerAvatar{.url = player.headshotUrl}, player.userWins, player.userLosses,
            player.userTies};
}
// The avatar is made from the same userOf() conversion that the tap in record() uses.
Entry entry(const UserStatsOpponent& opponent) {
    return {opponent.username, CorvaneUserAvatar{.user = userOf(opponent), .gradientPlaceholder = true},
            opponent.userWins, opponent.userLosses, opponent.userTies};
}

View row(const Entry& entry, const std::optional<Badge>& badge) {
    const View name =
        vstack({.alignment = HorizontalAlignment::leading, .spacing = 4},
               {
                   text(entry.name).font(CorvaneFont::h8).lineLimit(2),
                   !badge ? View()
                          : image(badge->image)
                                .resizable()
                                .tinted()
                                .scaledToFit()
                                .frame({.width = badge->width, .height = 16, .alignment = Alignment::leading})
                                .foregroundColor(badge->color),
               });
    // Ties do not count for the colour, and an even record is green: 2-7-1 gets the error colour,
    // while 4-4-0 and 3-0-0 get liveGameGreen.
    const View record =
        text(recordText(entry.wins, entry.losses, entry.ties))
            .font(CorvaneFont::h13)
            .lineLimit(1)
            .minimumScale(0.5)
            .foregroundColor(entry.wins < entry.losses ? CorvaneColor::error : CorvaneColor::liveGameGreen);
    // The name and the record both ask for unlimited width, so they share what the picture leaves
    // and keep it in the middle. Without a picture they have the whole line to themselves.
    return vstack({.spacing = 15},
                  {
                      hstack({
                          name.frame({.maxWidth = infinity, .alignment = Alignment::leading}),
                          entry.picture ? entry.picture.frame(44, 44) : View(),
                          record.frame({.maxWidth = infinity, .alignment = Alignment::trailing}),
                      }),
                      CorvaneDivider{.color = CorvaneColor::onBackground.opacity(0.6)},
                  })
        .padding(Edge::bottom, 19)
        .padding(Edge::horizontal, corvaneHorizontal)
        .contentShape();
}

// The header stands outside the loaded list, so the period can be changed while the list is
// loading, empty or failed.
struct UserStatsHeader : Component<UserStatsHeader> {
    Binding<TimePeriodFilter> selectedTimeFilter;

    View body(Context&) const {
        return vstack({.spacing = 12},
                      {
                          hstack({
                              TimePeriodSelector{.selectedPeriod = selectedTimeFilter},
                              spacer(),
                              text("WIN / LOSS / TIE").font(CorvaneFont::h8),
                          }),
                          CorvaneDivider{.color = CorvaneColor::onBackground.opacity(0.6)},
                      })
            .padding(Edge::horizontal, corvaneHorizontal)
            .padding(Edge::vertical, 20);
    }
};

// Model needs a selectedTimeFilter to bind to and a stats list whose elements have an entry()
// overload. A new kind of list needs that overload, a badge and an alias below.
template <class Model>
struct RecordsView : Component<RecordsView<Model>> {
    std::string title;
    Badge badge;
    std::shared_ptr<Model> model;
    std::shared_ptr<NavigationStack> stack;

    View body(Context&) const {
        // The size is read when the rows are built, not when this function is made, so the indexes
        // fit the list that the model holds at that time.
        const auto records = [this] {
            return forEach(int(model->stats().size()), [this](int index) { return record(index); });
        };
        // The negative padding makes the empty state wider by corvaneHorizontal on each side.
        const View nothing =
            ContestEmptyStateView{.bannerText = "We couldn't find any data for the selected time period."}
                .padding(Edge::horizontal, -corvaneHorizontal);
        // The back action holds its own shared pointer to the stack, so it does not depend on this
        // view still being there.
        return CorvaneNavigationView{
            .leading = NavBackButton{.action = [stack = stack] { stack->pop(); }},
            .title = NavText{.text = title},
            .content = vstack({.spacing = 0},
                              {
                                  UserStatsHeader{.selectedTimeFilter = model->selectedTimeFilter},
                                  LoadedList{.of = model->stats, .empty = nothing, .content = records},
                              })}
            .apply(onScreenGround);
    }

    View record(int index) const {
        // The index is not checked, so it has to be below the size of the list, as it is for the
        // range that body() hands to forEach.
        const auto& stats = model->stats()[std::size_t(index)];
        const View shown = row(entry(stats), index == 0 ? std::optional(badge) : std::nullopt);
        // Decided at compile time, because userOf() takes an opponent and the call would not
        // compile for games or players. The handler copies the element that stats refers to, so a
        // later reload does not change whom the tap opens.
        if constexpr (requires { stats.opponentId; })
            return shown.onTap([=, this] { stack->push(Screen::headToHeadStats(userOf(stats))); });
        else
            return shown;
    }
};

using Games = RecordsView<UserStatsYourGamesViewModel>;
using Players = RecordsView<UserStatsYourPlayersViewModel>;
using Opponents = RecordsView<UserStatsYourOpponentsViewModel>;

// The landing view uses the same three images, but passes the colours for games and players
// through readable() first.
const Badge pro{"stats_pro", 40, CorvaneColor::liveGameGreen};
const Badge goat{"stats_goat", 50, CorvaneColor::corvaneTertiary};
const Badge nemesis{"stats_nemesis", 65, CorvaneColor::error};

}  // namespace

// The list has a model of its own, so a period that was picked on the landing view does not carry
// over to it.
View UserStatsYourGamesView::body(Context& context) const {
    return Games{.title = "Your Games",
                 .badge = pro,
                 .model = context.owned<UserStatsYourGamesViewModel>(),
                 .stack = context.environment<NavigationStack>()};
}
View UserStatsYourPlayersView::body(Context& context) const {
    return Players{.title = "Your Players",
                   .badge = goat,
                   .model = context.owned<UserStatsYourPlayersViewModel>(),
                   .stack = context.environment<NavigationStack>()};
}
View UserStatsYourOpponentsView::body(Context& context) const {
    return Opponents{.title = "Your Opponents",
                     .badge = nemesis,
                     .model = context.owned<UserStatsYourOpponentsViewModel>(),
                     .stack = context.environment<NavigationStack>()};
}

// --- Previews ---

namespace {

// This builds Opponents directly, because UserStatsYourOpponentsView takes its model from the
// context and has no way to accept one that is already stopped and filled.
View preview(const std::function<void(Loaded<std::vector<UserStatsOpponent>>&)>& arrange) {
    auto model = make<UserStatsYourOpponentsViewModel>();
    arrange(model->stats.stop());
    return Opponents{
        .title = "Your Opponents", .badge = nemesis, .model = model, .stack = make<NavigationStack>()};
}

// The rows show both colours of the record: ann's 2-7-1 has more losses than wins, while bob's
// 1240-1234-120 is just ahead and is also the longest text. As nothing sorts opponents, ann comes
// first and bears the badge in spite of her losses.
const Preview opponents("Your opponents", [] {
    return preview([](auto& stats) {
        stats = {
            {.avatarUrl = "",
             .opponentId = "1",
             .userLosses = 7,
             .userTies = 1,
             .userWins = 2,
             .username = "ann"},
            {.avatarUrl = "", .opponentId = "2", .userWins = 3, .username = "Maximilian the Magnificent"},
            {.avatarUrl = "",
             .opponentId = "3",
             .userLosses = 1234,
             .userTies = 120,
             .userWins = 1240,
             .username = "bob"}};
    });
});
const Preview noOpponents("Your opponents, none", [] { return preview([](auto&) {}); });
const Preview onTheirWay("Your opponents, on their way",
                         [] { return preview([](auto& stats) { stats.isLoading = true; }); });
const Preview failed("Your opponents, failed", [] {
    return preview([](auto& stats) {
        stats.errorMessage = "That was an error fetching the data. Please try again later.";
    });
});
const Preview games("Your games", [] {
    auto model = make<UserStatsYourGamesViewModel>();
    // Values that are assigned by hand do not pass through the sort in fetch(), so the game with
    // the most wins has to be written first here.
    model->stats.stop() = {{.name = "Ping-pong", .userLosses = 2, .userWins = 5}, {.name = "Darts"}};
    return Games{.title = "Your Games", .badge = pro, .model = model, .stack = make<NavigationStack>()};
});

}  // namespace

}  // namespace corvane
