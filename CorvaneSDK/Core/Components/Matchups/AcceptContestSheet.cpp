/*
 * Builds the sheet that asks a player to confirm a contest, and the wrappers that open it from
 * cards. The sheet turns the contest, or the changed offer its view model has published meanwhile,
 * into one AcceptGame; the stake on the button and what a tap sends both come from that value.
 * Once the model reports contestAccepted, the sheet dismisses itself and calls its callback, which
 * AcceptContestOnCard turns into a flag for the popup. acceptingCards keeps the chosen contest and
 * that flag above the cards and hands the choice down through the environment.
 */
#include "CorvaneSDK/Core/Components/Matchups/AcceptContestSheet.hpp"

#include "CorvaneSDK/Core/Components/Controls/AgreesTo.hpp"
#include "CorvaneSDK/Core/Components/Matchups/MatchupCardViewModel.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Presentation/OverlayPopup.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/GamesStatement.hpp"
#include "CorvaneSDK/Core/Models/MatchupStatement.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"

namespace corvane {

namespace {

// On the side that the player was invited to, at the price that they read.
AcceptGame acceptance(const MatchupType& contest) {
    if (const auto matchup = contest.matchup()) {
        const auto side = matchup->currentUserGroup();
        // Without a side for the player the group stays empty, and the sheet may still fill it
        // from groupIdToJoin.
        return {.matchup = *matchup, .groupId = side ? std::optional(side->id) : std::nullopt};
    }
    const auto game = contest.games();
    // A game is wrapped in a matchup with the game's id, so that both kinds go the same way from
    // here. Its buy-in is 0 where the player has no wager amount.
    CorvaneMatchup matchup{.id = game->id};
    matchup.recreationGameExtension = {.gameId = game->game.id,
                                       .buyInAmount = game->currentUserWagerAmount().value_or(0),
                                       .game = game->game};
    return {.matchup = matchup, .groupId = game->invitedTeamId()};
}

// "T. Okafor: 0 H", and below it how the other does.
std::string figuresOf(const CorvaneMatchup& matchup) {
    // Begins with the line break, so that the result can be appended to the statement as it is. A
    // side without a group adds nothing, not even an empty line.
    const auto line = [&](MatchupSide side) {
        const auto backed = matchup.group(side);
        return backed
                   ? "\n" + MatchupCardViewModel::label(*backed) + ": " + matchup.statText(side).value_or("")
                   : "";
    };
    return line(MatchupSide::currentUser) + line(MatchupSide::opponent);
}

// Games have a statement of their own. For a matchup the statement comes first, and the creator's
// challenge stands in when that is empty; the figures are added only while the matchup is open and
// live.
std::string termsOf(const MatchupType& contest, const AcceptGame& game) {
    if (contest.games()) return gamesStatement(*contest.games());
    const std::string words = statement(game.matchup);
    if (words.empty()) return game.matchup.creator.username + " challenges you";
    return MatchupCardViewModel{contest.matchup()}.isOpenAndLive() ? words + figuresOf(game.matchup) : words;
}

}  // namespace

View AcceptContestSheet::body(Context& context) const {
    const auto model = context.owned<AcceptContestViewModel>();
    model->listener.isOn(context.owned<MoneyScreen>());
    const auto dismiss = context.environment<DismissAction>();
    const auto& changed = model->changedOffer();
    // A changed offer takes the place of the contest the sheet was opened with, so the player
    // reads and accepts the new terms, not the old ones.
    const MatchupType offered = changed ? MatchupType(*changed) : contest;
    AcceptGame game = acceptance(offered);
    // A side named by the caller wins over the one that acceptance() found.
    if (groupIdToJoin) game.groupId = groupIdToJoin;
    // Who is in by now is about to hear that from what they have sent.
    const std::string closed =
        changed && !changed->isCurrentUserParticipant() ? AcceptContestViewModel::closedReason(*changed) : "";
    const std::string terms = termsOf(offered, game);
    // A stake of 25 gives "ACCEPT $25 MATCHUP"; a stake of zero leaves the amount out.
    const Decimal stake = game.terms().costs;
    const std::string title =
        stake.isZero() ? "ACCEPT MATCHUP" : "ACCEPT " + formattedMoney(stake) + " MATCHUP";
    // The action holds a copy of this game, so a tap sends the terms that were drawn with the
    // button. It is disabled while a submission runs, which keeps a second tap from sending
    // another.
    const View accept = button(title, [=] { model->accept(game); })
                            .buttonStyle(CorvaneButtonStyle::primaryBold)
                            .disabled(model->accepting.isLoading())
                            .apply(agreesTo, title + terms);
    // With a reason in closed, that reason replaces the terms, the accept button gives way to an
    // empty view, and the other button reads CLOSE.
    return vstack({.spacing = 20},
                  {
                      text("Are you in?").font(CorvaneFont::sectionHeader).padding(Edge::top, 30),
                      text(closed.empty() ? terms : closed).font(CorvaneFont::body),
                      closed.empty() ? accept : View(),
                      button(closed.empty() ? "NOT NOW" : "CLOSE", dismiss)
                          .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground)),
                  })
        .textAlignment(TextAlignment::center)
        .padding(Edge::horizontal, corvaneHorizontal)
        .padding(Edge::bottom, 30)
        .frame({.maxWidth = infinity, .minHeight = 300})
        .foregroundColor(CorvaneColor::onBackground)
        .apply(AcceptContestFlow{model})
        .apply(ComesFirst{model->firstStep})
        .onAppear([=, this] {
            // Only matchups are followed for live changes. For a game, changedOffer isn't
            // refreshed from here.
            if (contest.matchup()) model->follow(contest.id());
        })
        .onReceive(model->contestAccepted, [=, accepted = accepted](bool isAccepted) {
            // A value of false is no answer and is ignored. On true the sheet is dismissed before
            // the callback runs.
            if (!isAccepted) return;
            dismiss();
            accepted();
        });
}

View AcceptContestOnCard::operator()(const View& card) const {
    const auto sheet = [contest = contest, groupIdToJoin = groupIdToJoin, isAccepted = isAccepted] {
        return AcceptContestSheet{
            .contest = *contest(), .groupIdToJoin = groupIdToJoin, .accepted = [=] { isAccepted = true; }};
    };
    // The popup is attached outside the sheet and has its own flag, so it can show after the sheet
    // has gone.
    return card.apply(CorvaneSheet{.isPresented = isPresent(contest), .contentView = sheet, .site = site})
        .apply(OverlayPopup{.popup = {.style = OverlayPopupStyle::legacy,
                                      .title = "Matchup accepted!",
                                      .primaryActionTitle = "Awesome",
                                      .primaryAction = [] {},
                                      .isPresented = isAccepted},
                            .site = site});
}

namespace {

// One binding serves both ends: a card sets the contest through ContestToAccept, and
// AcceptContestOnCard presents the sheet for as long as it holds a value.
struct AcceptingCards : Component<AcceptingCards> {
    View cards;

    View body(Context& context) const {
        const auto contest = context.state(std::optional<MatchupType>());
        const auto isAccepted = context.state(false);
        return cards.environment(ContestToAccept{contest})
            .apply(AcceptContestOnCard{.contest = contest, .isAccepted = isAccepted});
    }
};

}  // namespace

View acceptingCards(const View& cards) {
    return AcceptingCards{.cards = cards};
}

}  // namespace corvane
