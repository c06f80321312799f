/*
 * Starts a matchup: the creator picks a sport, switches between players and teams, and taps one to
 * go on. Choices builds the screen from one shared view model, and the free functions above it
 * draw the part for teams or for players. A tapped player leads to the choice of an opponent,
 * whereas a tapped team already brings its opponent from the same game and leads straight to the
 * terms. Nothing tapped is kept as a selection here; the tap itself pushes the next screen.
 */
#include "CorvaneSDK/Contests/Sports/Create/SYWSelectPlayerOrTeam.hpp"

#include "CorvaneSDK/Contests/Sports/Create/SYWSelectPlayer2.hpp"
#include "CorvaneSDK/Contests/Sports/Create/SYWSelectPlayerOrTeamViewModel.hpp"
#include "CorvaneSDK/Contests/Sports/Create/SYWSetTerms.hpp"
#include "CorvaneSDK/Contests/Sports/Create/TrendingPlayersSelector.hpp"
#include "CorvaneSDK/Core/Components/Controls/CorvaneSegmentedControl.hpp"
#include "CorvaneSDK/Core/Components/Controls/SearchBar.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestListStates.hpp"
#include "CorvaneSDK/Core/Components/Messages/Banners.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Sports/SportsFilterSelector.hpp"
#include "CorvaneSDK/Core/Components/Sports/TeamPickerCard.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<SYWSelectPlayerOrTeamViewModel>;

View nothingFound(const Model& model, const std::string& unlessSearched) {
    // The caller's text speaks of the sport as a whole, so it fits only while neither a search
    // text nor a team narrows the list.
    return ErrorBannerView{.text = model->searchText().empty() && !model->selectedTeam()
                                       ? unlessSearched
                                       : "Nothing found. Please adjust your search criteria."};
}

// --- Teams, as the games in which they play ---

struct GameToPlayOn : Component<GameToPlayOn> {
    Schedule game;
    Closure<void(const TeamVsTeamDTO&)> choose;

    View body(Context&) const {
        // The game must have both teams, as they are read without a check.
        const Team &home = *game.homeTeam, &away = *game.awayTeam;
        // Builds one half of the row, and is called twice with the teams swapped. The tapped team
        // comes first in what is chosen: a tap on the away team gives away, home and the game. The
        // closure holds copies of both teams, so it doesn't depend on this call.
        const auto side = [this](const Team& own, const Team& other,
                                 const std::optional<std::string>& score) {
            // The score is left blank unless the game is in progress, and also if a game in
            // progress has no score yet.
            const bool isLive = game.status == Schedule::Status::inProgress;
            return button(TeamPickerCard{.team = own,
                                         .style = isSmallDevice() ? TeamPickerCard::Style::small
                                                                  : TeamPickerCard::Style::regular,
                                         .liveGameScore = isLive ? score.value_or("") : ""},
                          [=, this] { choose({own, other, game}); })
                .accessibilityLabel(own.fullName);
        };
        View between = vstack({.spacing = 6},
                              {
                                  image("vs_icon_2").resizable().scaledToFit().frame(26.7, 16),
                                  text(game.statusOrStartText())
                                      .font(CorvaneFont::h8)
                                      .textAlignment(TextAlignment::center)
                                      .lineLimit(2)
                                      .minimumScale(0.6),
                              })
                           .frame({.maxWidth = infinity});
        return hstack({.spacing = 4},
                      {side(home, away, game.homeScore), between, side(away, home, game.awayScore)});
    }
};

View section(const char* heading, const std::vector<Schedule>& games,
             const Closure<void(const TeamVsTeamDTO&)>& choose) {
    // Leaves out the heading together with the rows, so that a sport with only upcoming games
    // shows no empty "LIVE GAMES".
    if (games.empty()) return {};
    const auto row = [=](const Schedule& game) { return GameToPlayOn{.game = game, .choose = choose}; };
    return vstack({.spacing = 18}, {text(heading).font(CorvaneFont::h9), forEach(games, row)});
}

View teams(const Model& model, const Closure<void(const TeamVsTeamDTO&)>& choose) {
    // Sorted once for both uses below: the test for emptiness and the two sections.
    const auto live = model->gamesThatAre(true), upcoming = model->gamesThatAre(false);
    // isEmpty is given explicitly because the loaded list can hold games while both groups are
    // empty, for instance when a search matches none of them.
    return LoadedView{
        .of = model->games,
        .empty = nothingFound(model, "There are no games of teams in this sport at the moment."),
        .isEmpty = live.empty() && upcoming.empty(),
        .margin = 0,
        .content = [=] {
            return vstack({.spacing = 30},
                          {section("LIVE GAMES", live, choose), section("UPCOMING GAMES", upcoming, choose)});
        }};
}

// --- Players ---

View teamFilter(const Model& model) {
    std::vector<Team> teams = model->teams();
    // Has to come before the next step, which takes the sport of the first team for the "All
    // teams" entry.
    if (teams.empty()) return {};
    const Team all{
        .id = "ALL_TEAMS", .name = "All teams", .sport = teams.front().sport, .abbreviation = "ALL"};
    teams.insert(teams.begin(), all);
    // Translates between the selector, which needs an entry to mark, and the model, where no team
    // means no filter. Without a team "All teams" is marked; a tap on it stores an empty value, so
    // its made-up id doesn't reach the model.
    const Binding<std::optional<Team>> selected{
        [=] { return std::optional(model->selectedTeam().value_or(all)); },
        [=](const std::optional<Team>& team) {
            model->selectedTeam = team && team->id != all.id ? team : std::nullopt;
        }};
    return TeamFilterSelector{.teams = teams, .selected = selected}.padding(Edge::horizontal,
                                                                            -corvaneHorizontal);
}

View players(const Model& model, const Binding<std::optional<Player>>& chosen) {
    // Draws the loading state and the loaded one alike. chosen is passed through from Choices,
    // where setting it opens the next screen.
    const auto grid = [=](bool isLoading) {
        return TrendingPlayersSelector{
            .players = model->players(), .selectedPlayer = chosen, .isLoading = isLoading};
    };
    return LoadedView{.of = model->players,
                      .loading = grid(true),
                      .empty = nothingFound(model, "Nobody plays in this sport at the moment."),
                      .margin = 0,
                      .content = [=] { return grid(false); }};
}

struct Choices : Component<Choices> {
    Model model;
    Action close;

    View body(Context& context) const;
};

View Choices::body(Context& context) const {
    using Kind = SYWSelectPlayerOrTeamViewModel::Kind;
    const auto stack = context.environment<NavigationStack>();
    // Nobody stays chosen here: whoever comes back chooses anew.
    const Binding<std::optional<Player>> choosePlayer{
        [] { return std::optional<Player>(); },
        [=, this](const std::optional<Player>& player) {
            if (!player) return;
            keyboard().dismiss();
            stack->push(SYWSelectPlayer2{.player = *player, .close = close}, {.id = "SYWSelectPlayer2"});
        }};
    // Both players and teams dismiss the keyboard before pushing, since a search may still have it
    // open. close goes along, so that later steps can end the whole creation.
    const auto chooseTeam = [=, this](const TeamVsTeamDTO& sides) {
        keyboard().dismiss();
        stack->push(SYWSetTerms{.sides = sides, .close = close}, {.id = "SYWSetTerms"});
    };
    const bool isAboutPlayers = model->kind() == Kind::players;
    // The sports count as loading only while there are none to show, so a later reload leaves the
    // selector as it is. The team filter belongs to players and gives way to an empty view for
    // teams.
    View choices =
        vstack({.spacing = 24},
               {
                   SportsFilterSelectorV2{.sports = model->sports(),
                                          .selected = model->selectedSport,
                                          .isLoading = model->sports.isLoading() && model->sports().empty()}
                       .padding(Edge::horizontal, -corvaneHorizontal),
                   CorvaneSegmentedControl{
                       .segments = {std::vector{Kind::players, Kind::teams}, Binding(model->kind)}},
                   SearchBar{.placeholder = isAboutPlayers ? "Search Players" : "Search for teams",
                             .searchText = model->searchText},
                   isAboutPlayers ? teamFilter(model) : View(),
                   isAboutPlayers ? players(model, choosePlayer) : teams(model, chooseTeam),
               });
    // The same choices serve as loading state and as content, so the controls are there from the
    // start and stay in place when the sports arrive. Without sports the empty state replaces them
    // altogether, search and segments included.
    View all = LoadedView{
        .of = model->sports,
        .loading = choices,
        .empty = SYWEmptyState{.title = "There are no games to choose from at the moment.", .subtitle = {}},
        .margin = 0,
        .content = [=] { return choices; }};
    return CorvaneNavigationView{
        .leading = NavCloseButton{.action = close},
        .title = NavText{.text = "CREATE MATCHUP"},
        .content = scrollView(all.padding(Edge::horizontal, corvaneHorizontal).padding(Edge::vertical, 20))
                       .frame({.maxHeight = infinity})}
        .apply(onScreenGround);
}

}  // namespace

View SYWSelectPlayerOrTeam::body(Context& context) const {
    // The sport given from outside goes to the model, while close goes to the screen, whose close
    // button calls it.
    return Choices{.model = context.owned<SYWSelectPlayerOrTeamViewModel>(sport), .close = close};
}

// --- Previews ---

static View preview(SYWSelectPlayerOrTeamViewModel::Kind kind) {
    // Choices is shown directly, so that the preview can set kind beforehand. It needs a
    // navigation stack in its environment, because its body asks for one.
    const auto model = make<SYWSelectPlayerOrTeamViewModel>(Sport::baseball);
    model->kind = kind;
    return Choices{.model = model, .close = [] {}}.environment(make<NavigationStack>());
}
static const Preview somePlayers("Player or team, players",
                                 [] { return preview(SYWSelectPlayerOrTeamViewModel::Kind::players); });
static const Preview someTeams("Player or team, teams",
                               [] { return preview(SYWSelectPlayerOrTeamViewModel::Kind::teams); });

}  // namespace corvane
