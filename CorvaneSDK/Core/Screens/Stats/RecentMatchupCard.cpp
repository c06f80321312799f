/*
 * Draws a finished matchup as three columns: the player, the game and the opponent. body() finds
 * out which of the two teams is not the player's and calls badge() once for each side, with the
 * teams swapped. The frame comes from statsCard(), which the totals of the landing view use as
 * well, so a change to it shows in both.
 */
#include "CorvaneSDK/Core/Screens/Stats/RecentMatchupCard.hpp"

#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Layout.hpp"
#include "CorvaneSDK/Core/Screens/Stats/StatsLists.hpp"
#include "Platform/UI/Views.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

View statsCard(const View& content) {
    return content.padding(Edge::vertical, 17)
        .padding(Edge::horizontal, 12)
        .frame({.maxWidth = infinity})
        .background(image("stats_totals_border").resizable())
        .padding(Edge::horizontal, corvaneHorizontal);
}

// Goes by the winner flags alone: a trophy if this team has won, an empty box if the other has,
// and the even sign if neither is marked. All three are 15 high, so the badge takes the same room
// whatever the result.
static View badge(const CorvaneUserTeam& team, const CorvaneUserTeam& other, bool isOwn) {
    if (team.winner)
        return image("stat_trophy")
            .resizable()
            .tinted()
            .frame(15, 15)
            .foregroundColor(isOwn ? CorvaneColor::liveGameGreen : CorvaneColor::error)
            .accessibilityLabel(isOwn ? "You won" : "They won");
    if (other.winner) return View(Color::clear).frame(15, 15);
    return image("stat_even")
        .resizable()
        .tinted()
        .frame(20, 10)
        .frame({.height = 15})
        .accessibilityLabel("Even");
}

static View side(const std::string& name, const CorvaneUser& user, const View& badge) {
    return vstack({.spacing = 12},
                  {
                      text(name)
                          .font(CorvaneFont::h7)
                          .lineLimit(2, true)
                          .minimumScale(0.7)
                          .textAlignment(TextAlignment::center),
                      CorvaneUserAvatar{.user = user, .gradientPlaceholder = true}.frame(50, 50),
                      badge,
                  })
        .frame({.maxWidth = infinity});
}

View RecentMatchupCard::body(Context& context) const {
    auto stack = context.environment<NavigationStack>();
    const CorvaneUserTeam own = contest.currentUserTeam();
    // Teams are compared by value. Unless the player's team equals the owner team, the owner team
    // is taken for the opponent.
    const CorvaneUserTeam& other = own == contest.ownerTeam ? contest.opponentTeam : contest.ownerTeam;
    // Of a team with several users only the first is shown. A team without users gives a default
    // user, and the tap below does nothing for a user without an id.
    const CorvaneUser opponent = other.users.empty() ? CorvaneUser() : other.users.front();
    // The coloured icon is passed on only if iconUrl is empty, so here the tinted one wins. The
    // lists try them the other way round.
    const View middle =
        vstack({.spacing = 12},
               {
                   text("VS").font(CorvaneFont::h6),
                   gameIcon(contest.iconUrl.empty() ? contest.newIconUrl : "", contest.iconUrl).frame(50, 50),
                   text(uppercased(contest.sport))
                       .font(CorvaneFont::h8)
                       .lineLimit(2)
                       .textAlignment(TextAlignment::center),
               })
            .frame({.maxWidth = infinity});
    return statsCard(
        hstack({.alignment = VerticalAlignment::top, .spacing = 8},
               {
                   side("You", CorvaneUser::current(), badge(own, other, true)),
                   middle,
                   side(opponent.username, opponent, badge(other, own, false)).contentShape().onTap([=] {
                       if (!opponent.id.empty()) stack->push(Screen::headToHeadStats(opponent));
                   }),
               }));
}

}  // namespace corvane
