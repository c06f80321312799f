/*
 * Draws the screen on which a player reads how a matchup is won and what it costs, takes a side or
 * a place, and accepts or declines. The view keeps no choice of its own: taps go to the view
 * model, whose selectedTeamId and modalCategory decide which side is outlined and whether the
 * explaining sheet is up. Small functions build the parts from the matchup and its terms, and
 * body() puts them together. The answers at the bottom stand there only while closedReason() is
 * empty. Once an acceptance has stopped loading, answered() tells the owner, whatever has come of
 * it.
 */
#include "CorvaneSDK/Games/Accept/GYPAcceptMatchupView.hpp"

#include "CorvaneSDK/Core/Components/Controls/AgreesTo.hpp"
#include "CorvaneSDK/Core/Components/Images/Players.hpp"
#include "CorvaneSDK/Core/Components/Matchups/MatchupPlayers.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"
#include "CorvaneSDK/Games/Accept/CorvaneMatchupJoinButton.hpp"
#include "CorvaneSDK/Games/Accept/PayoutFormula.hpp"
#include "CorvaneSDK/Games/MatchupDetails/CorvaneMatchupParticipantCard.hpp"
#include "Platform/Storage/Localized.hpp"
#include "Platform/UI/WayBack.hpp"

namespace corvane {

namespace {

using Model = std::shared_ptr<GYPMatchupAcceptViewModel>;
using Category = GYPGameTerms::Category;

// A side that can be joined with one tap.
struct TeamButton : Component<TeamButton> {
    std::optional<CorvaneMatchupGroup> team;
    std::string fallbackName;
    bool isSelected;
    Action select;  // none when it's too late

    // A missing team still gets its card, under the fallback name, so that the two sides keep
    // their places next to each other.
    View body(Context&) const {
        const MatchupPlayers players = shownPlayers(team, 3);
        const bool isFull = team && GYPMatchupAcceptViewModel::isFull(*team);
        const std::string name = team ? team->nameOr(fallbackName) : fallbackName;
        // Being full goes before the names, so a side without room says so instead of listing who
        // is in it. Otherwise the names are shown, or an invitation when there are none.
        const std::string who = isFull            ? localized("Full")
                                : players.empty() ? localized("Be the first")
                                                  : namesOf(players);
        // One shape serves for both the fill and the outline, so the border follows the corners of
        // the background.
        const auto outline = roundedRectangle(20);
        const View label =
            vstack(
                {.spacing = 14},
                {
                    text(name).font(CorvaneFont::bodySmall).foregroundColor(CorvaneColor::onSurfaceVariant),
                    CorvaneAvatarHorizontalStack{.avatarSize = 60, .participants = players},
                    text(who).font(CorvaneFont::bodySmall(Weight::medium)),
                })
                .lineLimit(1)
                .minimumScale(0.7)
                .truncation(Truncation::tail)
                .padding(Edge::horizontal, 12)
                .frame({.maxWidth = infinity, .minHeight = 176})
                .foregroundColor(CorvaneColor::onSurface)
                .background(outline.fill(CorvaneColor::surfaceDim))
                .overlay(outline.stroke(
                    isSelected ? CorvaneColor::corvanePrimary : CorvaneColor::onSurfaceBorder.opacity(0.15),
                    isSelected ? 3 : 1));
        // Without an action the card is plain content and no button at all, which is how teams()
        // shows a matchup that is too late to join. With one it is a button, disabled when there
        // is no team behind it or the team is full.
        return select ? button(label, select).disabled(!team || isFull) : label;
    }
};

struct InfoRow : Component<InfoRow> {
    std::string label, value;
    Action showMore = {};  // where there is more to tell

    View body(Context&) const {
        const View row = hstack({
                                    text(label).font(CorvaneFont::body(Weight::medium)),
                                    spacer(),
                                    text(value)
                                        .font(CorvaneFont::body)
                                        .textAlignment(TextAlignment::trailing)
                                        .foregroundColor(CorvaneColor::onSurfaceVariant),
                                    showMore ? symbol("info.circle").frame(18, 18) : View(),
                                })
                             .padding(Edge::vertical, 12);
        // The whole row is the button, not just the symbol, and contentShape() lets the gap left
        // by the spacer take taps as well. Without an action the row stays plain and shows no
        // symbol.
        return showMore ? button(row.contentShape(), showMore) : row;
    }
};

// As much as is sent.
Decimal buyInOf(const CorvaneMatchup& matchup) {
    // The group is left empty, since the price is shown before anybody has chosen a side.
    return AcceptGame{.matchup = matchup, .groupId = {}}.terms().costs;
}

View challenge(const CorvaneMatchup& matchup) {
    // An empty reason means that the matchup is still open; the other parts of this screen read it
    // the same way.
    const bool isClosed = !GYPMatchupAcceptViewModel::closedReason(matchup).empty();
    const std::string title =
        isClosed ? localized("Too late to join") : matchup.creator.username + " challenges you!";
    // The order matters: a matchup that is both full and closed says that all places are taken,
    // not that it has begun. The kind of game is told only to those who can still get in.
    const char* subtitle = !GYPMatchupAcceptViewModel::hasRoom(matchup) ? "All places are taken"
                           : isClosed                                   ? "This matchup has begun without you"
                           : matchup.isFreeForAll()                     ? "Everybody plays for themselves"
                                                                        : "Pick your side";
    return vstack({.spacing = 6},
                  {
                      text(title).font(CorvaneFont::H4(Weight::medium)),
                      text(subtitle).font(CorvaneFont::bodySmall),
                  })
        .textAlignment(TextAlignment::center);
}

// When it is too late, neither card gets an action and neither is outlined, even if the model
// still holds a choice from before.
View teams(const Model& model, const CorvaneMatchup& matchup) {
    const bool isTooLate = GYPMatchupAcceptViewModel::isTooLateFor(matchup);
    const auto team = [&](const std::optional<CorvaneMatchupGroup>& side, const char* name) {
        const std::string id = side ? side->id : "";
        // The tap comes after this function has returned, so the action holds its own copies of
        // the model pointer, the matchup and the id. References to them would be dead by then.
        const Action select = [=] { model->select(matchup, id); };
        return TeamButton{.team = side,
                          .fallbackName = name,
                          .isSelected = !isTooLate && side && model->selectedTeamId() == id,
                          .select = isTooLate ? Action() : select};
    };
    // The current user's group goes first, as Team 1. The model's select() names its events by the
    // same rule, so swapping the cards here would make the two disagree.
    return hstack({.spacing = 12},
                  {team(matchup.currentUserGroup(), "Team 1"), team(matchup.opponentGroup(), "Team 2")});
}

// A tap takes the place; only the button with the price pays for it.
View place(const Model& model, const CorvaneMatchup& matchup) {
    // The place counts as taken only while the chosen id is still that of the first free group.
    // Say the player took group b and somebody else then fills it: the first free one is now c,
    // the ids differ, and the join button comes back.
    if (!model->hasTakenPlace(matchup))
        return CorvaneMatchupJoinButton{.onTap = [=] { model->takePlace(matchup); }};
    const View price = text("Only accepting costs money").font(CorvaneFont::bodySmall);
    // The player's own card stands in for the button once the place is taken. The note about money
    // is left out when the buy-in is zero, as accepting costs nothing then.
    return vstack({.spacing = 8}, {CorvaneMatchupParticipantCard{.participant = CorvaneUser::current()},
                                   buyInOf(matchup).isZero() ? View() : price});
}

View everybody(const Model& model, const CorvaneMatchup& matchup) {
    constexpr std::size_t room = 6;
    // Pictures and names come from this one list, so they agree on who is shown; room limits how
    // many are asked for.
    const MatchupPlayers players = firstOfEachSide(matchup, room);
    const auto outline = roundedRectangle(20);
    const View others =
        vstack({.spacing = 16},
               {
                   CorvaneAvatarHorizontalStack{.avatarSize = 60, .participants = players},
                   text(namesOf(players)).font(CorvaneFont::bodySmall).textAlignment(TextAlignment::center),
               })
            .padding(24)
            .frame({.maxWidth = infinity})
            .foregroundColor(CorvaneColor::onSurface)
            .background(outline.fill(CorvaneColor::surfaceDim))
            .overlay(outline.stroke(CorvaneColor::onSurfaceBorder.opacity(0.15), 1));
    // A closed matchup still shows who plays, but offers no place.
    const bool isOpen = GYPMatchupAcceptViewModel::closedReason(matchup).empty();
    return vstack({.spacing = 12}, {others, isOpen ? place(model, matchup) : View()});
}

View rows(const Model& model, const CorvaneMatchup& matchup, const GYPGameTerms& terms) {
    const Decimal buyIn = buyInOf(matchup);
    const bool isForReward = matchup.creatorTenantReward().has_value();
    const auto row = [&](const char* label, const std::string& value, Category category) {
        // A term without a value gets no row, as with the game's name when the matchup carries no
        // game.
        if (value.empty()) return View();
        // The category is copied into the action, so each row opens the sheet on its own subject
        // and tracks its own event.
        const Action showMore = [=] { model->showMoreInfo(category); };
        const bool isReward = category == Category::payout && isForReward;  // there is no pot to explain
        return View(
            InfoRow{.label = localized(label), .value = value, .showMore = isReward ? Action() : showMore});
    };
    return vstack(
        {.spacing = 0},
        {
            row("Game", terms.title(Category::game), Category::game),
            CorvaneDivider{},
            row("How to win", terms.winConditionTitle(), Category::objective),
            CorvaneDivider{},
            row("Results", terms.title(Category::results), Category::results),
            CorvaneDivider{},
            row("Payout", isForReward ? localized("Rewards & Discounts") : terms.payoutFormatTitle(),
                Category::payout),
            CorvaneDivider{},
            row("Buy in", buyIn.isZero() ? localized("Free") : formattedMoney(buyIn), Category::buyIn),
        });
}

View explanation(const Model& model, const GYPGameTerms& terms) {
    // The category is empty again once the button below has cleared it, so content built without
    // one falls back on the game.
    const auto category = model->modalCategory().value_or(Category::game);
    return vstack({.spacing = 20},
                  {
                      text(terms.title(category)).font(CorvaneFont::sectionHeader),
                      text(terms.text(category)).font(CorvaneFont::body),
                      category == Category::payout ? payoutFormula(terms.subtype, CorvaneColor::onBackground)
                                                   : View(),
                      button("Got It", [=] { model->modalCategory = std::nullopt; })
                          .buttonStyle(CorvaneButtonStyle::primaryBold)
                          .apply(wayOn),
                  })
        .textAlignment(TextAlignment::center)
        .padding(corvaneHorizontal);
}

}  // namespace

View GYPAcceptMatchupView::body(Context&) const {
    const auto& extension = matchup.recreationGameExtension;
    // Without the extension there is no game, and the terms fall back on general words: the name
    // is empty, so its row goes, while the win condition reads "Win Condition" and the results
    // "Manual".
    const GYPGameTerms terms{.game = extension ? std::optional(extension->game) : std::nullopt,
                             .subtype = matchup.subtype};
    const Decimal buyIn = buyInOf(matchup);
    const bool isOpen = GYPMatchupAcceptViewModel::closedReason(matchup).empty();
    const View content =
        vstack({.spacing = 28},
               {
                   challenge(matchup),
                   matchup.isFreeForAll() ? everybody(model, matchup) : teams(model, matchup),
                   rows(model, matchup, terms),
               })
            .padding(Edge::horizontal, corvaneHorizontal)
            .padding(Edge::vertical, 24);
    const std::string accept =
        buyIn.isZero() ? "ACCEPT MATCHUP" : "ACCEPT " + formattedMoney(buyIn) + " MATCHUP";
    // The accept button is off while there is nothing the player may join, while an earlier tap is
    // still under way, and once the contest has been accepted, so that further taps don't send
    // another answer.
    const View answers =
        vstack({.spacing = 16},
               {
                   button(accept, [=, this] { model->acceptTapped(matchup); })
                       .buttonStyle(CorvaneButtonStyle::primaryBold)
                       .disabled(!model->canAccept(matchup) || model->accepting.isLoading() ||
                                 model->contestAccepted())
                       .apply(agreesTo, accept),
                   button("Decline",
                          [=, this] {
                              // The event is tracked first, because decline() hands control to the
                              // owner, who may take this screen away.
                              model->declineTapped(matchup);
                              decline();
                          })
                       .buttonStyle(CorvaneButtonStyle::tertiary(CorvaneColor::onBackground)),
               })
            .padding(Edge::horizontal, corvaneHorizontal)
            .padding(Edge::top, 12)
            .padding(Edge::bottom, 24)
            .background(View(CorvaneColor::background).ignoresSafeArea());
    // The answers are an inset and not part of the scrolled content, so they stay in reach while
    // the terms move. A closed matchup gets an empty inset.
    return scrollView(content)
        .safeAreaInset(Edge::bottom, isOpen ? answers : View())
        .apply(CorvanePartialSheet{.isPresented = isPresent(model->modalCategory),
                                   .contentView = [=, this] { return explanation(model, terms); }})
        .apply(AcceptContestFlow{model})
        .onChange(model->accepting.isLoading(),
                  [=, this](bool isUnderWay) {
                      // The start of loading is passed over, and only its end is told.
                      if (!isUnderWay) answered();
                  })
        .onAppear([=, this] {
            // Clearing this also lifts one of the conditions that keep the accept button disabled.
            model->contestAccepted = false;  // whoever was taken out again may come back
            model->screenViewed(matchup);
        });
}

}  // namespace corvane
