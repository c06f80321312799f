/*
 * Shows one sports matchup and lets the player accept, share, cancel or repeat it. MatchupDetails
 * owns the view model and opens a navigation stack with DetailsScreen at its root, which shows
 * Details once a matchup is known and leaves the other states to LoadedView. The buttons for
 * inviting and cancelling just set flags on the model; popups reads them and lays the sheet, the
 * confirmation, the progress and the failure over the screen. The stack from outside travels along
 * as around, for the reward. Sample and withoutMatchup feed fixed states to the same screen for
 * previews.
 */
#include "CorvaneSDK/Contests/Sports/MatchupDetails.hpp"

#include "CorvaneSDK/Contests/Sports/MatchupDetailsViewModel.hpp"
#include "CorvaneSDK/Contests/Sports/MatchupGames.hpp"
#include "CorvaneSDK/Core/Components/Matchups/AcceptContestSheet.hpp"
#include "CorvaneSDK/Core/Components/Matchups/CACState.hpp"
#include "CorvaneSDK/Core/Components/Matchups/SportsMatchupCard.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/LeaveAction.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Rewards/RewardPill.hpp"
#include "CorvaneSDK/Core/Components/Sharing/MatchupShareSheet.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<MatchupDetailsViewModel>;

// Cancellation is read from the user's action state and not from the status. The notice, the
// reward's title and the button for another matchup all depend on this, so they change together.
bool isOver(const CorvaneMatchup& matchup) {
    return matchup.isClosed() || matchup.userActionState() == MatchupUserActionState::canceled;
}

// --- What the winner gets from the host ---

// Claiming it leads out of here, to the host's own screen.
View reward(const CorvaneMatchup& matchup, const std::shared_ptr<NavigationStack>& around) {
    const auto reward = matchup.creatorTenantReward();
    if (!reward) return {};
    // Redeeming needs all three: closed, the player on one side, and a win. A closed matchup that
    // was lost is still over, so it reads THE REWARD with the large pill that just displays it;
    // one that isn't over reads REWARD ON THE LINE.
    const bool isWon = matchup.isClosed() && matchup.isCurrentUserParticipant() &&
                       matchup.currentStanding() == WinState::win;
    const View pill =
        RewardPill{.selectedReward = Binding<std::optional<CorvaneReward>>::constant(*reward),
                   .backgroundColor = CorvaneColor::surface,
                   .size = isWon ? RewardPillSize::regular : RewardPillSize::large,
                   .state = isWon ? RewardPill::State::redeeming : RewardPill::State::displaying};
    // The pill gets the outer stack in its environment here, in place of the one that Details
    // looks up for itself.
    return vstack({.alignment = HorizontalAlignment::leading, .spacing = 14},
                  {
                      text(isWon             ? "YOUR REWARD"
                           : isOver(matchup) ? "THE REWARD"
                                             : "REWARD ON THE LINE")
                          .font(CorvaneFont::caption(Weight::medium)),
                      pill.environment(around),
                  });
}

// --- Who was faster ---

View takenBy(const CorvaneMatchup& matchup) {
    // A participant gets no notice, nor does anybody once the matchup is over. In the preview
    // where bob has taken ann's matchup, the signed-in user is on neither side and reads that bob
    // has accepted it.
    const auto opponent = matchup.creatorOpponentUser();
    const bool isTaken = opponent && !isOver(matchup) && !matchup.isCurrentUserParticipant();
    return isTaken ? text(opponent->username + " has accepted this matchup already.")
                         .font(CorvaneFont::body(Weight::medium))
                         .textAlignment(TextAlignment::center)
                   : View();
}

// --- The whole ---

struct Details : Component<Details> {
    Model model;
    CorvaneMatchup matchup;
    std::optional<std::string> groupIdToJoin;
    std::shared_ptr<NavigationStack> around;

    View body(Context& context) const {
        const auto stack = context.environment<NavigationStack>();
        // An empty value means that nothing is being accepted. The card's accept action fills it
        // with the type of this matchup, AcceptContestOnCard works on the same state, and its
        // return to empty triggers the refresh below.
        const auto accepting = context.state(std::optional<MatchupType>());
        const auto isAccepted = context.state(false);
        const auto accept = [=, matchup = matchup] { accepting = MatchupType(matchup); };
        const View card =
            SportsMatchupCard{
                .matchup = std::make_shared<CorvaneMatchup>(matchup), .accept = accept, .isInDetails = true}
                .clipShape(roundedRectangle(20));
        // The state for the new contest is made on the tap and not while drawing, so each tap
        // starts afresh from this matchup.
        const auto createAnother = [=, this] {
            stack->present(Screen::createContest(platform::make<CACState>(matchup)));
        };
        const View another =
            button("CREATE ANOTHER MATCHUP", createAnother).buttonStyle(CorvaneButtonStyle::primaryBold);
        const View invite = button("INVITE YOUR OPPONENT", [this] {
                                model->showShareSheet = true;
                            }).buttonStyle(CorvaneButtonStyle::primaryBold);
        // This only asks for confirmation; the popup's primary action does the cancelling. While a
        // request is under way, the button is disabled.
        const View cancel = button("CANCEL MATCHUP", [this] { model->showCancelMatchupConfirmation = true; })
                                .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::error))
                                .disabled(model->cancelling.isLoading());
        // Parts that don't apply are empty views, so the order of the list holds in each state.
        // Inviting and cancelling appear together, as both make sense only while isWaiting holds.
        return scrollView(vstack({.spacing = 32},
                                 {
                                     card,
                                     takenBy(matchup),
                                     reward(matchup, around),
                                     MatchupGames{.matchup = matchup},
                                     isOver(matchup) ? another : View(),
                                     model->isWaiting() ? vstack({.spacing = 12}, {invite, cancel}) : View(),
                                 })
                              .padding(Edge::horizontal, corvaneHorizontal)
                              .padding(Edge::vertical, 24)
                              .frame({.maxWidth = infinity}))
            .apply(AcceptContestOnCard{
                .contest = accepting, .groupIdToJoin = groupIdToJoin, .isAccepted = isAccepted})
            .onChange(accepting().has_value(), [model = model](bool isAsked) {
                if (!isAsked) model->matchup.refresh();  // live updates may be late, and the player has paid
            });
    }
};

// It goes as soon as somebody has accepted.
View invitation(const Model& model) {
    // The flag alone isn't enough: matchupChanged takes back the one for the cancel popup but
    // leaves this one set, so it's the test of isWaiting that removes the sheet when the matchup
    // is taken.
    if (!model->showShareSheet() || !model->isWaiting()) return {};
    return MatchupShareSheet{.matchupOption = {.kind = MatchupShareSheetOption::matchup,
                                               .matchupId = model->matchupId,
                                               .isTeamMatchup = model->isOnTeams()},
                             .isPresented = model->showShareSheet}
        .background(View(Color::black.opacity(0.5)).ignoresSafeArea());
}

// Each step wraps the one before: the share sheet is nearest to the screen, then come the
// progress, the confirmation and, outermost, the failure. Confirming calls cancelMatchup, which
// checks once more that the matchup is waiting and starts the submission; its loading state drives
// the progress, its error message the last popup.
View popups(const View& screen, const Model& model) {
    const bool isCancelling = model->cancelling.isLoading();
    return screen.overlay(invitation(model))
        .apply(loadingOverlayWhile, isCancelling, "Cancelling Matchup...")
        .apply(OverlayPopup{{.title = "Cancel this matchup?",
                             .message = "Nobody can accept it any more, and you get back what you put up.",
                             .primaryActionTitle = "YES, CANCEL IT",
                             .primaryAction = [=] { model->cancelMatchup(); },
                             .secondaryActionTitle = "KEEP IT",
                             .secondaryAction = [] {},
                             .isPresented = model->showCancelMatchupConfirmation}})
        .apply(FailurePopup{
            .title = "An Error Occurred", .problem = model->cancelling.errorMessage, .answer = "DONE"});
}

struct DetailsScreen : Component<DetailsScreen> {
    Model model;
    std::optional<std::string> groupIdToJoin = {};
    std::shared_ptr<NavigationStack> around;  // which shows this screen
    Action close;

    View body(Context&) const {
        // This dereferences the matchup, so it may run only when there is one. The conditional
        // below calls it directly after testing that; in the other branch it's handed to
        // LoadedView uncalled.
        const auto details = [this] {
            return Details{.model = model,
                           .matchup = *model->matchup(),
                           .groupIdToJoin = groupIdToJoin,
                           .around = around};
        };
        // What is known of it stays, also while the connection is lost.
        const View content = model->matchup()
                                 ? View(details())
                                 : View(LoadedView{.of = model->matchup,
                                                   .empty = text("No matchup found.").padding(40),
                                                   .content = details});
        // The popups wrap the navigation view and not just its content, so they cover the bar with
        // the close button too.
        return CorvaneNavigationView{
            .leading = NavCloseButton{.action = close},
            .title = NavText{.text = "MATCHUP DETAILS"},
            .content = content.frame({.maxHeight = infinity, .alignment = Alignment::top})}
            .apply(popups, model)
            .apply(onFloodlitGround);
    }
};

}  // namespace

// The outer stack is fetched here, before NavigationStackView opens the inner one. While nothing
// is loaded, the sports screen is shown for any id; if the answer turns out to be a recreational
// game or a tournament, the body switches to Screen::matchupDetails, and the model stops following
// the matchup.
View MatchupDetails::body(Context& context) const {
    const LeaveAction close(context);
    const auto around = context.environment<NavigationStack>();
    const Model model = context.owned<MatchupDetailsViewModel>(matchupId);
    // Only its own details tell what it costs.
    if (model->matchup() && !model->isOnSports()) return Screen::matchupDetails(matchupId).view;
    return NavigationStackView{
        .root = DetailsScreen{
            .model = model, .groupIdToJoin = groupIdToJoinMatchup, .around = around, .close = close}};
}

// --- Previews ---

namespace {

// The stack is passed twice: as around for the reward, and in the environment, where Details looks
// for the one to present on.
View shown(const Model& model) {
    const auto around = make<NavigationStack>();
    return DetailsScreen{.model = model, .around = around, .close = [] {}}.environment(around);
}

using enum CorvaneMatchupStatus;
using Game = Schedule::Status;

const Metric hits{.id = "HITS",
                  .displayName = "Hit",
                  .pluralDisplayName = "Hits",
                  .shortName = "H",
                  .comparisonType = Metric::ComparisonType::greaterThan};
// Describes one preview by what differs from the defaults and converts itself to a View, so a
// preview can simply return it. It has to stay an aggregate: a constructor of its own would rule
// out the designated initializers used below.
struct Sample {
    CorvaneMatchupStatus status;
    Game progress = Game::notStarted;
    bool isOwn = true;
    bool isOnTeams = false;
    int figure = 0;  // of the creator's side; the other has 1
    std::optional<CorvaneReward> reward = {};
    std::string takenBy = "";  // somebody who isn't signed in here

    CorvaneMatchupGroup side(const CorvaneUser& user, bool isCreator) const;
    operator View() const;
};

CorvaneMatchupGroup Sample::side(const CorvaneUser& user, bool isCreator) const {
    const auto teamNamed = [](const char* name, const char* abbreviation) {
        return Team{.id = name,
                    .fullName = name,
                    .name = name,
                    .sport = Sport::baseball,
                    .abbreviation = abbreviation};
    };
    const Team otters = teamNamed("Otters", "OTT"), lanterns = teamNamed("Lanterns", "LAN");
    const Schedule game{.id = "1",
                        .date = Date::now() + 60 * 60,
                        .status = progress,
                        .homeTeam = otters,
                        .awayTeam = lanterns,
                        .statusDescription = progress == Game::completed ? "Final" : "5th Inning",
                        .sport = Sport::baseball};
    const Team& team = isCreator ? otters : lanterns;
    const Decimal value = isCreator ? figure : 1;
    CorvaneMatchupGroup side{.id = team.id};
    // The other side has no participant until the game has begun or takenBy names someone. With
    // both at their defaults it stays empty, so an open matchup can still be accepted; naming bob
    // makes it taken before the game starts.
    const bool isTaken = progress != Game::notStarted || !takenBy.empty();
    if (isCreator || isTaken) side.participants = {{.tenantReward = reward, .user = user, .wager = 5}};
    if (isOnTeams)
        side.professionalTeamDetails = {.createdAt = {},
                                        .metric = hits,
                                        .schedule = game,
                                        .team = team,
                                        .spread = isCreator ? 1.5_decimal : -1.5_decimal,
                                        .stats = {.value = value}};
    else
        side.professionalPlayerDetails = {.createdAt = {},
                                          .metric = hits,
                                          .player = {.id = team.id,
                                                     .firstName = "Mateo",
                                                     .lastName = isCreator ? "Reyes" : "Okafor",
                                                     .sport = Sport::baseball,
                                                     .team = team,
                                                     .schedule = game},
                                          .stats = {.value = value}};
    return side;
}

Sample::operator View() const {
    const CorvaneUser own = CorvaneUser::current(), ann{.id = "ann", .username = "ann"},
                      stranger{.id = takenBy, .username = takenBy};
    // A name in takenBy comes first: the taken preview has ann as creator and bob against her, so
    // the signed-in user is neither. Otherwise isOwn decides: own against ann when true, ann
    // against own when false.
    const CorvaneUser &creator = isOwn ? own : ann, &other = !takenBy.empty() ? stranger : isOwn ? ann : own;
    auto model = make<MatchupDetailsViewModel>("1");
    // stop() hands back the state that is no longer being updated, and the sample is written into
    // that, so no answer from the service replaces it.
    model->matchup.stop() =
        CorvaneMatchup{.id = "1",
                       .createdAt = Date::now(),
                       .creatorId = creator.id,
                       .creator = creator,
                       .participantGroups = {side(creator, true), side(other, false)},
                       .status = status,
                       .type = isOnTeams ? CorvaneMatchupType::professionalSportsTeamStat
                                         : CorvaneMatchupType::professionalSportsPlayerStat};
    return shown(model);
}

const CorvaneReward lemonade{.rewardId = "1",
                             .title = "A jug of lemonade",
                             .descriptor = "For the whole dugout",
                             .iconUrl = "",
                             .disclaimer = "Good for tonight."};

const Preview toAccept("Sports matchup, to accept", [] { return Sample{.status = open, .isOwn = false}; });
const Preview ownOne("Sports matchup, waiting for somebody", [] { return Sample{.status = open}; });
const Preview taken("Sports matchup, taken by another",
                    [] { return Sample{.status = confirmed, .isOwn = false, .takenBy = "bob"}; });
const Preview live("Sports matchup, live",
                   [] { return Sample{.status = locked, .progress = Game::inProgress, .figure = 3}; });
const Preview onTeams("Sports matchup, on teams",
                      [] { return Sample{.status = open, .isOwn = false, .isOnTeams = true}; });
const Preview liveOnTeams("Sports matchup, on teams, live", [] {
    return Sample{.status = locked, .progress = Game::inProgress, .isOnTeams = true};
});
const Preview forReward("Sports matchup, for a reward",
                        [] { return Sample{.status = open, .reward = lemonade}; });
// Closed at 3 to 1 with the signed-in user as creator, this preview meets the conditions of isWon
// and shows the pill for redeeming. The lost one keeps the default figure, 0 to 1.
const Preview rewarded("Sports matchup, won a reward", [] {
    return Sample{.status = closed, .progress = Game::completed, .figure = 3, .reward = lemonade};
});
const Preview lost("Sports matchup, lost",
                   [] { return Sample{.status = closed, .progress = Game::completed}; });
const Preview cancelled("Sports matchup, cancelled", [] { return Sample{.status = canceledByOwner}; });

// Leaves the matchup empty, so DetailsScreen has to go through LoadedView. What arrange sets then
// decides the state: isLoading, an error message, or nothing for a matchup that wasn't found.
View withoutMatchup(const std::function<void(Loading&)>& arrange) {
    auto model = make<MatchupDetailsViewModel>("1");
    arrange(model->matchup.stop());
    return shown(model);
}

const Preview onItsWay("Sports matchup, on its way",
                       [] { return withoutMatchup([](auto& matchup) { matchup.isLoading = true; }); });
const Preview gone("Sports matchup, gone", [] { return withoutMatchup([](auto&) {}); });
const Preview failed("Sports matchup, failed", [] {
    return withoutMatchup([](auto& matchup) { matchup.errorMessage = "The matchup can't be loaded."; });
});

}  // namespace

}  // namespace corvane
