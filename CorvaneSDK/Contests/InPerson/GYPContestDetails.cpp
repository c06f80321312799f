/*
 * Builds the details screen of one game among friends. ContestScreen asks
 * GYPContestDetailsViewModel what holds now and stacks the header, the stake or result, the two
 * sides and what the player can do next. Taps on a side or on TIE set selectedOutcome, which goes
 * out when results() calls submitResults(). Cancelling and inviting raise flags in the model, and
 * covers() shows the matching popup or cover. The functions here keep no state of their own, so
 * whatever they share has to live in the model.
 */
#include "CorvaneSDK/Contests/InPerson/GYPContestDetails.hpp"

#include "CorvaneSDK/Contests/InPerson/GYPContestAnswers.hpp"
#include "CorvaneSDK/Contests/InPerson/GYPContestDetailsViewModel.hpp"
#include "CorvaneSDK/Contests/InPerson/GYPTeamUpShareView.hpp"
#include "CorvaneSDK/Contests/InPerson/SampleContest.hpp"
#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestCardPieces.hpp"
#include "CorvaneSDK/Core/Components/Matchups/GYPState.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadingOverlay.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/GamesStatement.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<GYPContestDetailsViewModel>;
using Role = CorvaneColor;
using State = GamesMatchupUserState;

// --- Who plays, and who has won ---

View member(const Model& model, const CorvaneUser& user) {
    // A user with an empty id stands for a free place and reads "TBD". How strongly the avatar
    // shows is up to the model.
    return vstack({.spacing = 8},
                  {
                      CorvaneUserAvatar{.user = user, .gradientPlaceholder = true}.frame(64, 64).opacity(
                          model->avatarOpacity(user)),
                      text(user.id.empty() ? "TBD" : user.displayName("You"))
                          .font(CorvaneFont::bodySmall(Weight::medium))
                          .lineLimit(1)
                          .truncation(Truncation::tail),
                  });
}

// Doubles as an input: while a result can be given, the card of a side is a button that names this
// side the winner.
View side(const Model& model, const GamesMatchupTeam& team, bool isOwn) {
    Views members;
    for (const auto& entry : team.users) members.push_back(member(model, entry.user));
    // Keeps a team without users from becoming an empty box.
    if (members.empty()) members.push_back(member(model, CorvaneUser()));
    const View card = vstack({.spacing = 16}, members)
                          .padding(12)
                          .frame({.maxWidth = infinity, .minHeight = 120})
                          .background(roundedRectangle(16).fill(Role::surface))
                          .overlay(roundedRectangle(16).strokeBorder(model->outcomeColor(isOwn), 3));
    // changeOutcome counts too, because canEnterResults() alone needn't hold once a player goes
    // back on what they said.
    if (!model->canEnterResults() && !model->changeOutcome()) return card;
    // The choice is kept from the player's point of view: a tap on the other side means loss, not
    // a win for them. Nothing is sent yet.
    return button(card, [=] { model->selectedOutcome = isOwn ? WinState::win : WinState::loss; })
        .accessibilityLabel(isOwn ? "We won" : "They won");
}

// Shows "VS" as long as no result can be given, and the TIE button otherwise. The condition must
// match the one in side(), or a tie could be chosen when a winner can't.
View between(const Model& model) {
    if (!model->canEnterResults() && !model->changeOutcome()) return text("VS").font(CorvaneFont::h3);
    const View tie = text("TIE")
                         .font(CorvaneFont::h6)
                         .frame(52, 52)
                         .background(circle().fill(Role::surface))
                         .overlay(circle().strokeBorder(model->tieOutcomeColor(), 3));
    return button(tie, [=] { model->selectedOutcome = WinState::tie; });
}

View sides(const Model& model) {
    // Own comes first, and the true and false below rely on that order: swapped, a tap on the
    // winner would report the opposite.
    const auto [own, other] = sidesOf(model->matchup());
    return hstack({.alignment = VerticalAlignment::center, .spacing = 12},
                  {side(model, own, true), between(model).fixedSize(), side(model, other, false)})
        .foregroundColor(Role::onSurface);
}

// --- What came of it ---

View stake(const GamesMatchup& contest) {
    // A player without a wager gets an empty view instead of a zero.
    const auto stake = contest.currentUserWagerAmount();
    return stake ? View(ContestCardAtStakeSummary{.atStake = *stake, .foregroundColor = Role::onBackground})
                 : View();
}

View result(const Model& model) {
    const auto title = model->resultTitle();
    const auto icon = model->resultIconName();
    const auto payout = model->payoutText();
    // Until the game is over the stake stands here, even if the player has already reported a win.
    if (!model->isOver()) return stake(model->matchup());  // the others may still say something else
    // Over, but with no title to show, leaves this place empty. Icon and payout are optional by
    // themselves and drop out without the title.
    if (!title) return {};
    return vstack({.spacing = 8},
                  {
                      icon ? View(image(*icon).resizable().frame(40, 40)) : View(),
                      text(*title).font(CorvaneFont::H4).foregroundColor(model->resultColor()),
                      payout ? View(text(*payout).font(CorvaneFont::H5)) : View(),
                  });
}

View header(const Model& model) {
    const auto& game = model->matchup().game;
    // A category without a name leaves an empty line rather than holding up the rest of the
    // header.
    return vstack({.spacing = 8}, {
                                      text(model->categoryName().value_or(""))
                                          .font(CorvaneFont::caption)
                                          .foregroundColor(Role::onBackgroundVariant),
                                      text(game.name).font(CorvaneFont::H4(Weight::medium)),
                                      text(gamesStatement(model->matchup())).font(CorvaneFont::body),
                                  });
}

// --- What there is to do ---

View wide(const std::string& title, const ButtonStyle& style, const Action& action) {
    return button(title, action).buttonStyle(style);
}

// Has two faces. A player who has reported sees CHANGE RESULTS; that tap sets changeOutcome, which
// makes isSent false, turns the sides back into buttons and brings back the submit button.
View results(const Model& model) {
    const bool isSent = model->hasReported() && !model->changeOutcome();
    const Action change = [=] { model->changeOutcome = true; };
    // Sends whatever selectedOutcome holds at the tap; isSubmitDisabled() decides when the button
    // is open to it.
    const Action send = [=] { model->submitResults(); };
    return vstack({.spacing = 16},
                  {
                      text(model->outcomePrompt()).font(CorvaneFont::body),
                      isSent ? wide("CHANGE RESULTS", CorvaneButtonStyle::secondaryBold, change)
                             : wide(model->submitButtonTitle(), CorvaneButtonStyle::primaryBold, send)
                                   .disabled(model->isSubmitDisabled()),
                  });
}

// Uses the same answers as the cards do. The action passed in runs after the backend has taken the
// decline, not at the tap.
View invitation(const GamesMatchup& contest, const Action& declined) {
    return vstack(
               {.spacing = 0},
               {
                   ContestCardPlayersDataContainer{.content = text("You're invited!").font(CorvaneFont::H5)},
                   ContestCardBottomPanel{.content =
                                              GYPContestAnswers{.contest = contest, .declined = declined}},
               })
        .clipShape(roundedRectangle(8));
}

// Picks the one thing to do next by the player's state in the contest. The switch has no default,
// so a new state has to be given its place here.
View deeds(const Model& model, const std::shared_ptr<NavigationStack>& stack, const Action& close) {
    const GamesMatchup& contest = model->matchup();
    // Reads the matchup when tapped, so the new contest starts from what the model knows then, not
    // from what was drawn.
    const auto again = [=] {
        stack->present(Screen::gypCreateContest(platform::make<GYPState>(model->matchup())));
    };
    switch (contest.currentUserState()) {
        case State::canJoin:
            // Once declined, there is nothing left to do here, so the screen closes.
            return invitation(contest, close);
        case State::awaitingAcceptance:
            return wide("SEND MORE INVITES", CorvaneButtonStyle::primaryBold,
                        [=] { model->showInvitation = true; });
        case State::inProgress:
            // In progress doesn't yet mean that results are due; until the model allows them, the
            // player is told to wait.
            return model->canEnterResults() ? results(model)
                                            : View(text("Waiting for players").font(CorvaneFont::body));
        case State::awaitingOpponentResults:
            // The player's own report is in, so results() normally starts with CHANGE RESULTS
            // here.
            return results(model);
        case State::inactive:
        case State::canceled:
        case State::noTeams:
            // Someone who only watched gets no button, as there is nothing for them to repeat.
            return contest.isCurrentUserInMatchup()
                       ? wide("PLAY AGAIN", CorvaneButtonStyle::primaryBold, again)
                       : View();
    }
}

// Attaches everything that can lie over the screen. The popups are bound to flags in the model, so
// a button elsewhere needs only to set one. Cancelling happens in the popup's primary action, and
// errors and loading follow model->action.
View covers(const View& screen, const Model& model) {
    return screen
        .apply(CorvaneFullScreenCover{
            .isPresented = model->showInvitation,
            .content = [=] { return GYPTeamUpShareView{.contest = model->matchup()}; }})
        .apply(OverlayPopup{{.style = OverlayPopupStyle::legacy,
                             .title = "Are you sure you want to cancel this matchup?",
                             .primaryActionTitle = "YES, I'M SURE",
                             .primaryAction = [=] { model->cancelMatchup(); },
                             .secondaryActionTitle = "NO",
                             .secondaryAction = [] {},
                             .isPresented = model->showCancelConfirmation}})
        .apply(OverlayPopup{{.style = OverlayPopupStyle::legacy,
                             .title = "Results sent!",
                             .primaryActionTitle = "OK",
                             .primaryAction = [] {},
                             .isPresented = model->showOutcomeSubmitted}})
        .apply(FailurePopup{.title = "An Error Occurred", .problem = model->action.errorMessage})
        .apply(loadingOverlayWhile, model->action.isLoading(), model->loadingMessage());
}

// A component of its own, placed inside NavigationStackView, so that the stack and the dismiss
// action are looked up from within. It takes a ready model, which lets the previews below set one
// up beforehand.
struct ContestScreen : Component<ContestScreen> {
    Model model;

    View body(Context& context) const {
        const auto stack = context.environment<NavigationStack>();
        // Serves both the close button and a declined invitation.
        const Action close = context.environment<DismissAction>();
        const auto cancel = [model = model] { model->showCancelConfirmation = true; };
        // Asks for the conflict at the tap, so support learns of a dispute that came up after the
        // screen was drawn.
        const auto help = [model = model, stack] { model->showSupport(model->outcomesConflict(), stack); };
        const View content =
            vstack({.spacing = 28},
                   {
                       header(model),
                       result(model),
                       sides(model),
                       deeds(model, stack, close),
                       model->canCancel()
                           ? wide("CANCEL MATCHUP", CorvaneButtonStyle::tertiary(Role::error), cancel)
                           : View(),
                       wide("CONTACT SUPPORT", CorvaneButtonStyle::tertiary(Role::onBackground), help),
                   })
                .textAlignment(TextAlignment::center)
                .padding(Edge::horizontal, corvaneHorizontal)
                .padding(Edge::vertical, 24);
        // The content scrolls under a fixed title. The covers are applied outside the scroll view,
        // so they lie over the title as well.
        return CorvaneNavigationView{.leading = NavCloseButton{.action = close},
                                     .title = NavText{.text = "MATCHUP DETAILS"},
                                     .content = scrollView(content).frame({.maxHeight = infinity})}
            .apply(covers, model)
            .apply(onScreenGround);
    }
};

}  // namespace

// The model is owned by the context and made from the contest that was passed in; from there on,
// the screen reads the matchup from the model.
View GYPContestDetails::body(Context& context) const {
    return NavigationStackView{
        .root = ContestScreen{.model = context.owned<GYPContestDetailsViewModel>(contest)}};
}

// --- Previews ---

static View shown(const GamesMatchup& contest, std::optional<WinState> selected = {}) {
    // Makes the model directly instead of through a context, so that categories and the selected
    // outcome can be set before the first drawing.
    const auto model = make<GYPContestDetailsViewModel>(contest);
    model->categories.stop() = {{.id = "table", .name = "table games"}};
    model->selectedOutcome = selected;
    return NavigationStackView{.root = ContestScreen{.model = model}};
}

using enum GamesMatchup::Status;
static const Preview invited("In-person contest, invited", [] { return shown(sampleInvitation()); });
static const Preview waiting("In-person contest, waiting", [] { return shown(sampleContest(open)); });
static const Preview due("In-person contest, results due", [] { return shown(sampleContest(confirmed)); });
static const Preview chosen("In-person contest, winner chosen",
                            [] { return shown(sampleContest(confirmed), WinState::win); });
// The player hasn't reported, the other side claims a win, and the player has picked a win without
// sending it.
static const Preview told("In-person contest, told by the others", [] {
    return shown(sampleContest(pendingOutcomes, {}, WinState::win), WinState::win);
});
// Both sides claim the win, which can't be true of both.
static const Preview disputed("In-person contest, disputed", [] {
    return shown(sampleContest(pendingOutcomes, WinState::win, WinState::win));
});
static const Preview won("In-person contest, won",
                         [] { return shown(sampleContest(closed, WinState::win, WinState::loss)); });
static const Preview lost("In-person contest, lost",
                          [] { return shown(sampleContest(closed, WinState::loss, WinState::win)); });
static const Preview tied("In-person contest, tied",
                          [] { return shown(sampleContest(closedTie, WinState::tie, WinState::tie)); });
static const Preview cancelled("In-person contest, cancelled",
                               [] { return shown(sampleContest(canceledByOwner)); });
// Two players on each side. The added ones cover 0 percent of the wager, so the shares of the
// first two stay as they are.
static const Preview teams("In-person contest, teams", [] {
    GamesMatchup contest = sampleContest(confirmed);
    contest.teams[0].users.push_back({.user = {.id = "3", .username = "bob"}, .wagerPercentage = 0});
    contest.teams[1].users.push_back({.user = {.id = "4", .username = "cleo"}, .wagerPercentage = 0});
    return shown(contest);
});

}  // namespace corvane
