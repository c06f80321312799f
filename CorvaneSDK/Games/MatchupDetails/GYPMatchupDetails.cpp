/*
 * Shows one matchup from invitation to result, and redirects to another screen when it turns out
 * to be of a different type. GYPMatchupDetails owns the model and the navigation stack;
 * MatchupScreen adds the bar and everything that opens in front; Details picks between accepting,
 * progress and outcome. The parts share that one model: buttons set its flags or its overlay
 * state, and covers turns these into sheets. Live updates reach the screen through the model's
 * matchup, so the choice is made anew whenever it changes.
 */
#include "CorvaneSDK/Games/MatchupDetails/GYPMatchupDetails.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/LeaveAction.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Sharing/MatchupShareSheet.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/ReadableColor.hpp"
#include "CorvaneSDK/Games/Accept/GYPAcceptMatchupView.hpp"
#include "CorvaneSDK/Games/MatchupDetails/GYPManageMatchupView.hpp"
#include "CorvaneSDK/Games/MatchupDetails/GYPRematchSheet.hpp"
#include "CorvaneSDK/Games/MatchupDetails/MatchupFaceOff.hpp"
#include "CorvaneSDK/Games/MatchupDetails/MatchupFooter.hpp"
#include "CorvaneSDK/Games/MatchupDetails/MatchupOutcome.hpp"
#include "CorvaneSDK/Games/MatchupDetails/MatchupOverlays.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<GYPMatchupDetailsViewModel>;
using Overlay = GYPMatchupDetailsViewModel::OverlayState;

// Makes a yes-or-no binding out of one case of the shared overlay state, as the sheets expect.
// Since that state holds a single value, two of these overlays can't be open together. Closing
// clears it only if it still names this overlay: when the options have given way to the
// invitation, the late "not shown" of the options must not close the invitation too.
Binding<bool> isShown(const Model& model, Overlay overlay) {
    return {[=] { return model->overlayState() == overlay; },
            [=](bool shown) {
                if (shown)
                    model->overlayState = overlay;
                else if (model->overlayState() == overlay)
                    model->overlayState = std::nullopt;
            }};
}

// --- What is seen of it ---

View status(const GYPMatchupTexts& texts) {
    // Kept as a separate piece of text so that the name alone gets the accent colour; joined with
    // the message by +, it still wraps as one sentence.
    const Text creator =
        text(texts.matchup.creator.username).foregroundColor(readable(CorvaneColor::corvanePrimary));
    const Text message = text(texts.statusMessage());
    // Decides on which side of the message the name stands: before it while results are due, after
    // it otherwise. The texts of statusMessage have to be worded to fit this.
    const bool isUnderWay = texts.matchup.status == CorvaneMatchupStatus::pendingOutcomes;
    const bool isYetToStart = texts.matchup.status == CorvaneMatchupStatus::open;
    return vstack(
               {.spacing = 8},
               {
                   text(texts.statusHeadline()).font(CorvaneFont::H4),
                   (isUnderWay ? creator + message : message + creator).font(CorvaneFont::H6),
                   isYetToStart
                       ? text("They start the matchup when everybody is here.").font(CorvaneFont::bodySmall)
                       : View(),
               })
        .textAlignment(TextAlignment::center)
        .padding(Edge::horizontal, corvaneHorizontal);
}

// Stacks what a matchup that isn't over has to show. Which sections appear is asked of texts, and
// one that doesn't apply becomes an empty View, so the order stays fixed whatever the state.
View beforeTheEnd(const Model& model, const GYPMatchupTexts& texts) {
    const auto& extension = texts.matchup.recreationGameExtension;
    const auto reward = texts.matchup.creatorTenantReward();
    const View teammate = button("Invite a Teammate", [=] { model->showShareSheet = true; })
                              .buttonStyle(CorvaneButtonStyle::secondaryBold)
                              .padding(Edge::horizontal, corvaneHorizontal);
    return vstack({.spacing = 32},
                  {
                      text(extension ? extension->game.name : "").font(CorvaneFont::H4(Weight::medium)),
                      MatchupFaceOff{.model = model, .texts = texts},
                      reward ? View(RewardOnTheLine{.reward = *reward}) : View(),
                      texts.isAwaitingOwner() ? status(texts) : View(),
                      texts.canInviteTeammate() ? teammate : View(),
                      texts.canEnterFreeForAllResults() ? View(WinnerChoice{.model = model, .texts = texts})
                                                        : View(),
                      texts.isCanceled() ? View(CancelledMatchup{.texts = texts}) : View(),
                  })
        .padding(Edge::vertical, 32);
}

View splash() {
    // Fills the whole area, and its background reaches beyond the safe area, so the dimming also
    // covers the edges of the screen.
    return image("lets_play")
        .resizable()
        .scaledToFit()
        .padding()
        .frame({.maxWidth = infinity, .maxHeight = infinity})
        .background(View(CorvaneColor::backgroundDim.opacity(0.85)).ignoresSafeArea())
        .transition(Transition::opacity());
}

// Chooses what the player sees by what they can do. It is given a copy of the matchup, so its
// parts need not ask whether there is one.
struct Details : Component<Details> {
    Model model;
    CorvaneMatchup matchup;
    Action close;

    View body(Context& context) const {
        const bool canJoin = matchup.userActionState() == MatchupUserActionState::canJoin;
        // Live updates may show who is in before the answer does.
        const auto accepting = context.owned<GYPMatchupAcceptViewModel>();
        // Both objects are owned here and not inside the accepting view. That view disappears as
        // soon as an update says the player is in, while firstStep, applied to either branch
        // below, must outlast the change.
        accepting->listener.isOn(context.owned<MoneyScreen>());
        // They may also be late, and the player may have paid.
        const auto accept = [&] {
            return GYPAcceptMatchupView{
                .model = accepting, .matchup = matchup, .decline = close, .answered = [model = model] {
                    model->matchup.refresh();
                }};
        };
        // A closed matchup goes to progress even if the player's state still says they can join,
        // so that they see the outcome instead of an offer.
        return (canJoin && !matchup.isClosed() ? View(accept()) : progress())
            .apply(ComesFirst{accepting->firstStep});
    }

    View progress() const {
        const GYPMatchupTexts texts{matchup};
        const View content = matchup.isClosed() ? View(MatchupOutcome{.model = model, .texts = texts})
                                                : beforeTheEnd(model, texts);
        // As an inset the footer stays put at the bottom, and the content can still be scrolled
        // clear of it.
        return scrollView(content.frame({.maxWidth = infinity}))
            .safeAreaInset(Edge::bottom, MatchupFooter{.model = model, .texts = texts});
    }
};

View options(const Model& model) {
    // An empty View leaves the bar without a button for those who may not manage the matchup.
    if (!model->canManageMatchup()) return {};
    return LeadingTrailingNavImage{.name = "pencil-icon",
                                   .action =
                                       [=] {
                                           model->trackEvent("GYP_{PlayStyle}EditMatchup");
                                           model->overlayState = Overlay::options;
                                       }}
        .accessibilityLabel("Options");
}

// --- With all that opens in front of it ---

View covers(const View& screen, const Model& model, const std::shared_ptr<NavigationStack>& stack) {
    // Wraps the screen in each sheet, cover and popup it can open. The closures below are run when
    // their sheet is shown, not here. Several of them dereference matchup() without asking, so
    // their flags may only be set once a matchup has been loaded.
    const auto invite = [=] {
        return vstack({.spacing = 0}, {spacer(), InvitePlayersPanel{.model = model}});
    };
    const auto payout = [=] {
        // Closes itself by clearing the same flag that opened it.
        return PayoutDetails{.subtype = model->matchup()->subtype,
                             .close = [=] { model->showPayoutDetails = false; }};
    };
    // In the order in which they face each other.
    const auto participants = [=] {
        // A side that doesn't exist is left out, so the sheet may get fewer than two.
        std::vector<CorvaneMatchupGroup> sides;
        for (const auto& side : {model->matchup()->currentUserGroup(), model->matchup()->opponentGroup()})
            if (side) sides.push_back(*side);
        return GYPGroupParticipantsSheet{.isPresented = model->showTeamParticipants, .groups = sides};
    };
    const auto rematch = [=] {
        // Takes a copy of the finished matchup, which later updates then can't change. On success
        // the sheet's flag is cleared first and the new contest is put on the stack after that, so
        // that it doesn't open behind a sheet.
        return GYPRematchSheet{.former = *model->matchup(), .done = [=](const std::string& id) {
                                   model->showRematchSheet = false;
                                   stack->present(Screen::gypContestDetails(id));
                               }};
    };
    const auto askTeammate = [=] {
        // Needs the id of the side the player has joined, so this sheet may be opened only for
        // someone who takes part.
        return MatchupShareSheet{.matchupOption = {.kind = MatchupShareSheetOption::gyp,
                                                   .matchupId = model->matchupId,
                                                   .teamId = model->matchup()->joinedGroup()->id,
                                                   .isForTeammate = true},
                                 .isPresented = model->showShareSheet};
    };
    // Two covers follow the overlay state and exclude each other, the rest have flags of their
    // own. The managing view works with its own model, so this one is refreshed when it is
    // dismissed. Loading and failure are applied last and thus enclose all the others.
    return screen
        .apply(CorvaneFullScreenCover{.isPresented = isShown(model, Overlay::inviteViaQR),
                                      .backgroundStyle = CorvaneColor::backgroundDim.opacity(0.55),
                                      .content = invite})
        .apply(CorvaneFullScreenCover{.isPresented = model->showShareSheet, .content = askTeammate})
        .apply(CorvanePartialSheet{.isPresented = isShown(model, Overlay::options),
                                   .contentView = [=] { return MatchupOptions{.model = model}; }})
        .fullScreenCover(model->showManageMatchupSheet,
                         [=] { return GYPManageMatchupView{.matchupId = model->matchupId}; },
                         {.onDismiss = [=] { model->matchup.refresh(); }})
        .apply(CorvaneFullScreenCover{.isPresented = model->showPayoutDetails, .content = payout})
        .apply(CorvaneSheet{.isPresented = model->showTeamParticipants, .contentView = participants})
        .apply(CorvaneSheet{.isPresented = model->showRematchSheet, .contentView = rematch})
        .apply(loadingOverlayPopup, model->loadingMessage())
        .apply(FailurePopup{
            .title = "An Error Occurred", .problem = model->action.errorMessage, .answer = "DONE"});
}

// The screen that lies at the root of the stack. It takes model and close from outside, which is
// what allows the previews to show it in any state.
struct MatchupScreen : Component<MatchupScreen> {
    Model model;
    Action close;

    View body(Context& context) const {
        // Fetched here because covers is a plain function without a context, and the rematch needs
        // the stack to go on to the new contest.
        const auto stack = context.environment<NavigationStack>();
        // Dereferences the matchup, so it may run only where there is one: in the first branch
        // below, or as the content of LoadedView once something has been loaded.
        const auto details = [=, this] {
            return Details{.model = model, .matchup = *model->matchup(), .close = close};
        };
        // What is known of it stays, also while the connection is lost.
        const View content = model->matchup() ? View(details())
                                              : View(LoadedView{.of = model->matchup,
                                                                .empty = text("No matchup found").padding(40),
                                                                .content = details});
        // The splash lies over the bar as well as the content, because the overlay is put on the
        // whole navigation view. The covers are applied after it.
        return CorvaneNavigationView{
            .leading = NavCloseButton{.action = close},
            .title = NavText{.text = "MATCHUP DETAILS"},
            .trailing = options(model),
            .content = content.frame({.maxHeight = infinity, .alignment = Alignment::top})}
            .overlay(model->showLetsPlay() ? splash() : View())
            .apply(covers, model, stack)
            .apply(onFloodlitGround);
    }
};

}  // namespace

View GYPMatchupDetails::body(Context& context) const {
    const LeaveAction close(context);
    // Owned by the context, so it survives later passes of body and keeps its subscription and
    // flags.
    const Model model = context.owned<GYPMatchupDetailsViewModel>(matchupId);
    // A link can name any matchup, and only its own details tell what it costs.
    const auto& matchup = model->matchup();
    // The type is known only after loading. Until then the game screen stands in with its loading
    // state, and it stays if nothing is found; only a matchup of another type leads away.
    if (matchup && matchup->type != CorvaneMatchupType::recreationalGame)
        return Screen::matchupDetails(matchupId).view;
    return NavigationStackView{.root = MatchupScreen{.model = model, .close = close}};
}

// --- Previews ---

namespace {

// Builds a matchup from lists of names, one list per side. The empty name stands for the signed-in
// user, and an empty list for a side nobody has taken. More than two sides make it free for all:
// {{""}, {"ann"}} is a versus game, {{"ann"}, {"bob"}, {}} is not.
CorvaneMatchup sample(CorvaneMatchupStatus status, const std::vector<std::vector<std::string>>& sides,
                      const std::string& creator = "") {
    const CorvaneUser own = CorvaneUser::current();
    const auto user = [&](const std::string& name) {
        return name.empty() ? own : CorvaneUser{.id = name, .username = name};
    };
    CorvaneMatchup matchup{
        .id = "1",
        .createdAt = Date::now(),
        .creatorId = user(creator).id,
        .creator = user(creator),
        .status = status,
        .subtype = sides.size() > 2 ? CorvaneMatchupSubtype::freeForAll : CorvaneMatchupSubtype::groupVsGroup,
        .type = CorvaneMatchupType::recreationalGame};
    for (const auto& names : sides) {
        // The number of sides added so far serves as the id, so the first is "0" and the second
        // "1".
        CorvaneMatchupGroup side{.id = std::to_string(matchup.participantGroups.size())};
        for (const auto& name : names)
            side.participants.push_back({.user = user(name), .wager = 12.5_decimal});
        matchup.participantGroups.push_back(side);
    }
    matchup.recreationGameExtension = {
        .gameId = "1", .buyInAmount = 12.5_decimal, .game = {.id = "1", .name = "Ping-pong"}};
    return matchup;
}

// Puts the sample where a loaded matchup would be, so the preview needs no answer from a server.
Model modelOf(const CorvaneMatchup& matchup) {
    auto model = make<GYPMatchupDetailsViewModel>("1");
    model->matchup.stop() = matchup;
    return model;
}
View shown(const Model& model) {
    // The stack has to be supplied by hand, since the previews skip NavigationStackView and
    // MatchupScreen asks the environment for one.
    return MatchupScreen{.model = model, .close = [] {}}.environment(make<NavigationStack>());
}
// The winner is an index into the sides and must be below their number. In pair, 0 is a victory of
// the signed-in user and 1 a defeat.
CorvaneMatchup won(CorvaneMatchup matchup, std::size_t winner) {
    matchup.winningGroup = matchup.participantGroups[winner];
    return matchup;
}

using enum CorvaneMatchupStatus;
// The signed-in user is in all three. The last has eight sides, more than the usual few, and one
// of them empty.
const std::vector<std::vector<std::string>> pair{{""}, {"ann"}},
    teams{{"", "ann"}, {"Maximilian", "bob", "cleo"}},
    everybody{{"ann"}, {""}, {"bob"}, {"cleo"}, {"dana"}, {"eli"}, {"finn"}, {}};

const Preview joining("Matchup, to join", [] { return shown(modelOf(sample(open, {{"ann"}, {}}, "ann"))); });
const Preview joiningAll("Matchup, free for all, to join",
                         [] { return shown(modelOf(sample(open, {{"ann"}, {"bob"}, {}}, "ann"))); });
// Calls takePlace beforehand, so the preview starts with the step that follows it. It shows the
// accepting view directly, because Details would create a fresh accepting model.
const Preview placeTaken("Matchup, free for all, place taken", [] {
    const CorvaneMatchup matchup = sample(open, {{"ann"}, {"bob"}, {}}, "ann");
    const auto accepting = make<GYPMatchupAcceptViewModel>();
    accepting->takePlace(matchup);
    return GYPAcceptMatchupView{.model = accepting, .matchup = matchup, .decline = [] {}, .answered = [] {}}
        .apply(onScreenGround);
});
// The player is in neither side, but the game already awaits its results.
const Preview tooLate("Matchup, too late to join",
                      [] { return shown(modelOf(sample(pendingOutcomes, {{"ann"}, {"bob"}}, "ann"))); });
const Preview waiting("Matchup, waiting for players",
                      [] { return shown(modelOf(sample(open, {{""}, {}}))); });
const Preview joined("Matchup, joined", [] { return shown(modelOf(sample(open, teams, "ann"))); });
const Preview results("Matchup, results due", [] { return shown(modelOf(sample(pendingOutcomes, pair))); });
const Preview winnerDue("Matchup, free for all, results due",
                        [] { return shown(modelOf(sample(pendingOutcomes, everybody))); });
const Preview victory("Matchup, won", [] { return shown(modelOf(won(sample(closed, pair), 0))); });
const Preview defeat("Matchup, lost", [] { return shown(modelOf(won(sample(closed, pair, "ann"), 1))); });
const Preview allOver("Matchup, free for all, over",
                      [] { return shown(modelOf(won(sample(closed, everybody, "ann"), 0))); });
const Preview watched("Matchup, over without the player",
                      [] { return shown(modelOf(won(sample(closed, {{"ann"}, {"bob"}}, "ann"), 0))); });
const Preview cancelled("Matchup, cancelled",
                        [] { return shown(modelOf(sample(canceledByOwner, {{""}, {}}))); });
// Replaces the stakes of a sample by a reward. It goes to the first player of the first side, who
// must exist and be the creator: the signed-in user in pair, ann in everybody, which is why that
// preview names her as creator.
CorvaneMatchup forReward(CorvaneMatchup matchup) {
    for (auto& side : matchup.participantGroups)
        for (auto& participant : side.participants) participant.wager = std::nullopt;
    matchup.participantGroups[0].participants[0].tenantReward =
        CorvaneReward{.rewardId = "1",
                      .title = "A round of lemonade for the whole table",
                      .descriptor = "At any stand in the park",
                      .iconUrl = ""};
    return matchup;
}
const Preview reward("Matchup, for a reward", [] { return shown(modelOf(forReward(sample(open, pair)))); });
const Preview rewardForOne("Matchup, free for all, for a reward",
                           [] { return shown(modelOf(forReward(sample(open, everybody, "ann")))); });
// The overlay state is set before the screen is built, so the cover is open from the start. The
// link is set too, as the invitation panel reads from this model.
const Preview invitation("Matchup, invitation", [] {
    auto model = modelOf(sample(open, pair));
    model->shareUrl = "https://example.org/referral?code=1";
    model->overlayState = Overlay::inviteViaQR;
    return shown(model);
});
const Preview moreOptions("Matchup, options", [] {
    auto model = modelOf(sample(open, pair));
    model->overlayState = Overlay::options;
    return shown(model);
});
const Preview payout("Matchup, payout", [] {
    auto model = modelOf(sample(open, pair));
    model->showPayoutDetails = true;
    return shown(model);
});
// Uses teams, whose sides of two and three players give the sheet something to list.
const Preview participants("Matchup, participants", [] {
    auto model = modelOf(sample(open, teams));
    model->showTeamParticipants = true;
    return shown(model);
});

// The base for the three states without a matchup. As it stands, not loading and without an error,
// it means that nothing was found.
Model withoutMatchup() {
    auto model = make<GYPMatchupDetailsViewModel>("1");
    model->matchup.stop().isLoading = false;
    return model;
}
// Loading has to be switched on again here, as the helper turned it off.
const Preview onItsWay("Matchup, on its way", [] {
    auto model = withoutMatchup();
    model->matchup.isLoading = true;
    return shown(model);
});
const Preview gone("Matchup, gone", [] { return shown(withoutMatchup()); });
// The error alone sets this apart from the preview where nothing is found.
const Preview failed("Matchup, failed", [] {
    auto model = withoutMatchup();
    model->matchup.errorMessage = "The matchup can't be loaded.";
    return shown(model);
});

}  // namespace

}  // namespace corvane
