/*
 * Draws the last step of a sports matchup. SYWSetTerms owns the view model and hands it to Terms,
 * which lays out the two sides, the statement, the spread, the rewards and the button that creates
 * the matchup. The spread selector and the reward pill write straight into the model, and names,
 * statement and button are worked out anew from it. Once the model has the id of a created
 * matchup, the invitation covers the screen and swiping back is turned off.
 */
#include "CorvaneSDK/Contests/Sports/Create/SYWSetTerms.hpp"

#include "CorvaneSDK/Contests/Sports/Create/SpreadSelector.hpp"
#include "CorvaneSDK/Core/Components/Images/Headshots.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Rewards/RewardPill.hpp"
#include "CorvaneSDK/Core/Components/Sharing/MatchupShareSheet.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/SportsTexts.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"
#include "CorvaneSDK/Core/Screens/Settings/EnablePermissions/PermissionsView.hpp"
#include "CorvaneSDK/Core/Services/FeatureFlagService.hpp"
#include "Platform/Storage/Localized.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<SYWSetTermsViewModel>;

// --- Who stands against whom ---

double pictureHeight() {
    return isSmallDevice() ? 70 : 110;
}

// The layout that players and teams share. Both sides may grow without limit, so they divide the
// row between them, and long names take a second line or shrink to 0.6 of their size.
View side(const View& picture, const std::string& name, const std::string& line) {
    return vstack({.spacing = 6},
                  {
                      picture.frame({.height = pictureHeight()}),
                      text(name).font(CorvaneFont::h4).lineLimit(2).textAlignment(TextAlignment::center),
                      text(line)
                          .font(CorvaneFont::h8)
                          .lineLimit(1)
                          .foregroundColor(CorvaneColor::onSurfaceVariant),
                  })
        .minimumScale(0.6)
        .frame({.maxWidth = infinity});
}

// During a running game the line under the name tells how it stands, before and after it what the
// player is expected to reach or has averaged.
View side(const Player& player, const Metric& metric, const Decimal& spread) {
    const auto& game = player.schedule;
    return side(PlayerHeadshotImage{.headshotUrl = player.headshotUrl}, player.nameWithSpread(spread),
                game && game->isInProgress()
                    ? gameSummary(*game, player)
                    : capitalized(projectionOrSeasonAvg(player, metric, {.interval = 1})));
}

// That it is even is only told where spreads are a matter at all.
std::string nameOf(const Team& team, const Decimal& spread) {
    // With the flag off, only a spread of zero is left out. Any other is shown even then, since it
    // is part of the terms.
    const auto flags = container().resolve<FeatureFlagService>();
    if (spread.isZero() && !flags->isEnabledNow(FeatureFlag::spreadsEnabled)) return team.name;
    return team.name + " (" + spreadText(spread) + ")";
}

View side(const Team& team, const Schedule& game, const Decimal& spread) {
    return side(ProfessionalTeamAbbreviationView{.team = team, .font = CorvaneFont::h24, .size = {75, 75}},
                nameOf(team, spread), gameSummary(game, team));
}

// The spread belongs to the first side, and the second is shown with its opposite: at -1.5 for the
// owner, the rival reads 1.5. The sides are either players or teams, so without players the teams
// can be read unchecked.
View sides(const Model& model) {
    const Decimal own = model->spread();
    View first, second;
    if (const auto* players = model->players()) {
        first = side(players->ownerPlayer, players->metric, own);
        second = side(players->opponentPlayer, players->metric, -own);
    } else {
        const auto& [team, rival, game] = *model->teams();
        first = side(team, game, own);
        second = side(rival, game, -own);
    }
    // The sign gets the same height as the pictures in a row aligned at the top, so it stands
    // beside them however many lines the names take.
    const View versus = image("vs_icon_2").resizable().scaledToFit().frame(30, 18);
    return hstack({.alignment = VerticalAlignment::top},
                  {first, versus.frame({.height = pictureHeight()}), second});
}

// At least 70 + 130 = 200 high on a small device and 110 + 114 = 224 on others. It is a minimum,
// so larger content can still stretch the card.
View terms(const Model& model) {
    // For the longest words that a spread can make, or the buttons that change it would move under the finger.
    const double height = pictureHeight() + (isSmallDevice() ? 130 : 114);
    // An empty statement stands for terms that can't be played. The same test disables the button
    // in Terms and ends createMatchup() early.
    const std::string statement = model->statement();
    return vstack({.spacing = 20},
                  {
                      sides(model),
                      text(statement.empty() ? localized("These two can't be set against each other.")
                                             : statement)
                          .font(CorvaneFont::h5)
                          .textAlignment(TextAlignment::center),
                  })
        .frame({.minHeight = height, .alignment = Alignment::top})
        .padding(Edge::top | Edge::horizontal, 20)
        .padding(Edge::bottom, 12)
        .foregroundColor(CorvaneColor::onSurface)
        .background(roundedRectangle(16).fill(CorvaneColor::surface));
}

// --- What is at stake ---

View stake(const Model& model) {
    // A function rather than a finished view, so that the rewards are read when the content is
    // built and not before they have arrived. It holds the model by shared pointer.
    const auto choice = [=] {
        return RewardPill{.selectedReward = model->selectedReward,
                          .availableRewards = model->rewards(),
                          .backgroundColor = CorvaneColor::surface,
                          .size = RewardPillSize::large,
                          .state = RewardPill::State::selecting};
    };
    return vstack(
        {.spacing = 10},
        {
            text("THE WINNER GETS")
                .font(CorvaneFont::caption(Weight::medium))
                .frame({.maxWidth = infinity, .alignment = Alignment::leading}),
            LoadedView{
                .of = model->rewards,
                .empty = text("There are no rewards to play for at the moment.").font(CorvaneFont::bodySmall),
                .margin = 0,
                .content = choice},
        });
}

// --- The whole ---

struct Terms : Component<Terms> {
    // The model comes from outside, so that SYWSetTerms can own it and the previews can fill one
    // by hand.
    Model model;
    Action back, close;

    View body(Context&) const {
        const auto* players = model->players();
        // Players bring their metric with them, but teams have to wait for theirs, as
        // createMatchup() takes its value without a check. A missing reward choice doesn't disable
        // the button: pressing it then brings up an alert that asks for one.
        const bool isOffered =
            !model->statement().empty() && !model->rewards().empty() && (players || model->teamMetric());
        View create = button("CREATE MATCHUP", [this] { model->createMatchup(); })
                          .buttonStyle(CorvaneButtonStyle::primaryBold)
                          .disabled(!isOffered || model->creating.isLoading())
                          .apply(paleWhenDisabled);
        // While the metric of the teams loads, the button keeps its place, disabled. The content
        // captures the plain button, because the copy is made before the variable is given the
        // LoadedView around it.
        if (!players)
            create = LoadedView{
                .of = model->teamMetric, .loading = create, .margin = 0, .content = [=] { return create; }};
        // For teams the selector gets neither player nor metric, which leaves it with the step
        // buttons and without the sheet for typing a spread.
        View content =
            vstack({.spacing = isSmallDevice() ? 18.0 : 28.0},
                   {
                       terms(model),
                       SpreadSelector{
                           .amount = model->spread,
                           .range = model->limits(),
                           .ownerPlayer = players ? std::optional(players->ownerPlayer) : std::nullopt,
                           .metric = players ? std::optional(players->metric) : std::nullopt},
                       stake(model),
                       create,
                   })
                .padding(Edge::horizontal, corvaneHorizontal)
                .padding(Edge::vertical, 20);
        // An attempt that raises the permissions popup ends there without a matchup. Closing the
        // popup therefore calls createMatchup() again, which starts from the beginning with the
        // terms as they are then.
        return CorvaneNavigationView{.leading = NavBackButton{.action = back},
                                     .title = NavText{.text = "SET TERMS"},
                                     .content = scrollView(content).frame({.maxHeight = infinity})}
            .apply(onScreenGround)
            .overlay(invitation())
            .apply(moneyOverlayWhile, model->creating.isLoading(), "Creating Matchup...")
            .apply(PermissionsViewModifier{.isPresented = model->showPermissionsPopup,
                                           .dismiss = [this] { model->createMatchup(); }})
            .apply(AlertOverlayPopup{.alert = model->alertOverlay})
            .apply(ComesFirst{model->firstStep});
    }

 private:
    // Whoever closes it has done what they came for.
    View invitation() const {
        if (!model->createdMatchupId()) return {};
        // Always reads as open, since the sheet exists only once there is a matchup. Closing it
        // leaves the whole creation, not just the sheet.
        const Binding<bool> isPresented{[] { return true; },
                                        [this](bool isOpen) {
                                            if (!isOpen) close();
                                        }};
        return MatchupShareSheet{.matchupOption = {.kind = MatchupShareSheetOption::matchup,
                                                   .matchupId = *model->createdMatchupId(),
                                                   .isTeamMatchup = model->teams() != nullptr},
                                 .isPresented = isPresented}
            .background(View(Color::black.opacity(0.5)).ignoresSafeArea());
    }
};

}  // namespace

View SYWSetTerms::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    const Model model = context.owned<SYWSetTermsViewModel>(sides, spread);
    model->listener.isOn(context.owned<MoneyScreen>());
    // Nobody goes back to choices that have become a matchup.
    const auto forbidSwipe = [=] {
        // The steps are changed in a copy and set again as a whole. The last one is taken to be
        // this screen, so the stack must not be empty here.
        auto steps = stack->views();
        steps.back().allowsSwipeBack = false;
        stack->set(steps, std::nullopt);
    };
    // Watches only whether there is an id, so the swipe is forbidden when the matchup comes into
    // being and not on every redraw.
    return Terms{.model = model, .back = [=] { stack->pop(); }, .close = close}.onChange(
        model->createdMatchupId().has_value(), forbidSwipe);
}

// --- Previews ---

static View preview(const SportsSides& sides, const Decimal& spread,
                    const std::vector<CorvaneReward>& rewards) {
    // Shows Terms rather than SYWSetTerms, because the latter makes its own model and would leave
    // no chance to put in the metric and the rewards.
    auto model = make<SYWSetTermsViewModel>(sides, spread);
    model->teamMetric.stop() = "RUNS";
    model->rewards.stop() = rewards;
    model->rewards.isLoading = false;
    return Terms{.model = model, .back = [] {}, .close = [] {}}.environment(make<NavigationStack>());
}
// The metric is copied before its comparison is set, so the shared Metric::points stays unchanged.
static PlayerVsPlayerDTO examplePlayers() {
    const auto& players = Player::placeholders();
    Metric points = Metric::points;
    points.comparisonType = Metric::ComparisonType::greaterThan;
    return {players[0], players[1], points};
}
static const Preview players("Sports matchup, terms", [] {
    return preview(examplePlayers(), -1.5_decimal,
                   {{.rewardId = "1", .title = "Two free innings", .descriptor = "", .iconUrl = ""}});
});
// Without rewards, this shows the text for an empty list and a disabled button, beside a spread of
// 2.5 for the Seals and -2.5 for the Foxes.
static const Preview teams("Sports matchup, terms of teams", [] {
    const Team seals{.id = "1",
                     .fullName = "Harbour Seals",
                     .name = "Seals",
                     .sport = Sport::baseball,
                     .abbreviation = "SEA"};
    const Team foxes{
        .id = "2", .fullName = "Foxes", .name = "Foxes", .sport = Sport::baseball, .abbreviation = "FOX"};
    const Schedule game{.id = "1",
                        .date = Date::now(),
                        .status = Schedule::Status::notStarted,
                        .homeTeam = seals,
                        .awayTeam = foxes,
                        .sport = Sport::baseball};
    return preview(TeamVsTeamDTO{seals, foxes, game}, 2.5_decimal, {});
});

}  // namespace corvane
