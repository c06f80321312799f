/*
 * Builds the panels and sheets that open over a matchup's details: inviting players, further
 * options, how the payout works, and who is on each team. None of them keeps state of its own. The
 * first two close by clearing overlayState in the shared view model, the payout panel by running
 * the action it was given, and the participants sheet by writing false to its binding. Whoever
 * presents them must watch those values.
 */
#include "CorvaneSDK/Games/MatchupDetails/MatchupOverlays.hpp"

#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneSheet.hpp"
#include "CorvaneSDK/Core/Components/Sharing/GameInvitation.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneButtonStyle.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Dividers.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "CorvaneSDK/Games/Accept/GYPGameTerms.hpp"
#include "CorvaneSDK/Games/Accept/PayoutFormula.hpp"
#include "Platform/UI/UI.hpp"
#include "Platform/UI/WayBack.hpp"

namespace corvane {

using Style = CorvaneButtonStyle;

View InvitePlayersPanel::body(Context&) const {
    // The close button and Done share this handler, so both ways out clear the overlay with the
    // same animation of 0.3 seconds.
    const auto close = [this] {
        withAnimation(Animation::easeOut(0.3), [this] { model->overlayState = std::nullopt; });
    };
    return vstack({.spacing = 0},
                  {
                      CorvaneNavigationBarView{.leading = NavCloseButton{.action = close},
                                               .title = NavText{.text = "INVITE PLAYERS"}},
                      GameInvitation{.link = model->shareUrl()}
                          .padding(Edge::horizontal, corvaneHorizontal)
                          .padding(Edge::vertical, 16),
                      button("Done", close)
                          .buttonStyle(Style::primaryBold)
                          .padding(Edge::horizontal, corvaneHorizontal)
                          .padding(Edge::bottom, 30),
                  })
        .foregroundColor(CorvaneColor::onBackground)
        .apply(sheetGround, 32);
}

View MatchupOptions::body(Context&) const {
    // The options are taken away before the sheet for managing players is asked for, so the two
    // are not up together.
    const auto manage = [this] {
        model->overlayState = std::nullopt;
        model->showManageMatchupSheet = true;
    };
    // Cancel Matchup only calls the model and, unlike Manage Players, leaves overlayState as it
    // is.
    const View options =
        vstack({.spacing = 16},
               {
                   text("Additional options for the matchup")
                       .font(CorvaneFont::bodySmall)
                       .padding(Edge::vertical, 12),
                   button("Manage Players", manage).buttonStyle(Style::secondaryNoBorder),
                   button("Cancel Matchup", [this] { model->cancelMatchup(); }).buttonStyle(Style::secondary),
               });
    // The three dots in the bar are a plain picture without an action. The way out is the close
    // button on the other side, which clears the overlay without an animation.
    return vstack({.spacing = 0},
                  {
                      CorvaneNavigationBarView{
                          .leading = NavCloseButton{.action = [this] { model->overlayState = std::nullopt; }},
                          .title = NavText{.text = "OPTIONS"},
                          .trailing = image("threedots").resizable().frame(40, 40)},
                      options.padding(16),
                  });
}

View PayoutDetails::body(Context&) const {
    using Category = GYPGameTerms::Category;
    // The terms are looked up by subtype alone, so the game can stay empty.
    const GYPGameTerms terms{.game = {}, .subtype = subtype};
    // A subtype without a title counts as unknown. The heading and the explanation then both read
    // "Unavailable", and payoutFormula is not called.
    const bool isKnown = !terms.payoutFormatTitle().empty();
    const std::string unavailable = "Unavailable";
    return vstack(
               {.spacing = 16},
               {
                   text(isKnown ? terms.payoutFormatTitle() : unavailable).font(CorvaneFont::sectionHeader),
                   text(isKnown ? terms.text(Category::payout) : unavailable).font(CorvaneFont::body),
                   isKnown ? payoutFormula(subtype, CorvaneColor::onBackground).padding(Edge::bottom, 9)
                           : View(),
                   button("Got It", close).buttonStyle(Style::primary).apply(wayOn),
               })
        .textAlignment(TextAlignment::center)
        .padding(24)
        .foregroundColor(CorvaneColor::onBackground)
        .background(roundedRectangle(24).fill(CorvaneColor::background))
        .padding(Edge::horizontal, 16);
}

View GYPGroupParticipantsSheet::body(Context&) const {
    // Both teams go through this lambda, which numbers them by their place in the vector: a group
    // without a name at index 1 becomes "Team 2". A group without participants still gets its row,
    // with "TBD" in place of the names.
    const auto row = [this](std::size_t index) {
        // The sheet asks for rows 0 and 1 whatever the size of groups, so this check keeps an
        // empty or single-entry vector from being read past its end.
        if (index >= groups.size()) return View();
        const auto& group = groups[index];
        const std::string names = group.participantNames(false);
        return vstack({.spacing = 16},
                      {
                          hstack({.alignment = VerticalAlignment::top, .spacing = 16},
                                 {
                                     text(group.name.value_or("Team " + std::to_string(index + 1))),
                                     spacer(0),
                                     text(names.empty() ? "TBD" : names)
                                         .textAlignment(TextAlignment::trailing)
                                         .foregroundColor(CorvaneColor::onBackgroundVariant),
                                 })
                              .font(CorvaneFont::body),
                          CorvaneDivider{},
                      });
    };
    // The heading may shrink to 0.7 of its size to stay on one line. The divider below it closes
    // off the top, since each row draws only the one beneath itself.
    return vstack(
               {.spacing = 16},
               {
                   text("MATCHUP PARTICIPANTS")
                       .font(CorvaneFont::sectionHeader)
                       .lineLimit(1)
                       .minimumScale(0.7)
                       .padding(Edge::vertical, 20),
                   CorvaneDivider{},
                   row(0),
                   row(1),
                   button("Ok", [this] { isPresented = false; }).buttonStyle(Style::primaryBold).apply(wayOn),
               })
        .padding(Edge::horizontal, 16)
        .padding(Edge::bottom, 16);
}

}  // namespace corvane
