/*
 * Lays out two steps for filling a matchup: a teammate for the player's own side, then opponents
 * for the other. Each step's button sets a flag, and that flag opens a share sheet made for the
 * team concerned. Once a teammate is there, the first step shows them with their part of the stake
 * instead of the button.
 */
#include "CorvaneSDK/Contests/InPerson/GYPTeamUpShareView.hpp"

#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Presentation/CorvaneFullScreenCover.hpp"
#include "CorvaneSDK/Core/Components/Sharing/MatchupShareSheet.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/Values/Numbers.hpp"

namespace corvane {

// Shared by the add buttons and the teammate's entry, so a step keeps its look when one replaces
// the other.
static View pill(const View& label) {
    return label.padding(Edge::horizontal, 18)
        .padding(Edge::vertical, 10)
        .foregroundColor(CorvaneColor::onCorvaneSecondary)
        .background(capsule().fill(CorvaneColor::corvaneSecondary));
}

static View addButton(const std::string& whom, const Action& invite) {
    return button(pill(hstack({.spacing = 9},
                              {
                                  text("Add " + whom + ":").font(CorvaneFont::H5),
                                  image("icon_add_share").resizable().frame(34, 34),
                              })),
                  invite);
}

// Who has come shares the stake.
static View present(const CorvaneUser& teammate, const Decimal& stake) {
    // The stake is the whole team's, split evenly between the player and one teammate: a wager of
    // 10 shows as 5 here.
    return pill(hstack({.spacing = 12}, {
                                            CorvaneUserAvatar{.user = teammate}.frame(34, 34),
                                            vstack({.spacing = 2},
                                                   {
                                                       text(formattedMoney(stake / 2)).font(CorvaneFont::H5),
                                                       text(teammate.username)
                                                           .font(CorvaneFont::caption)
                                                           .lineLimit(1)
                                                           .truncation(Truncation::tail),
                                                   }),
                                        }));
}

// The row is either an add button or a teammate who has joined; the step itself does not need to
// know which.
static View step(const std::string& icon, const char* heading, const View& row) {
    return vstack({.spacing = 16}, {
                                       image(icon).resizable().frame(110, 110),
                                       text(heading)
                                           .font(CorvaneFont::H4(Weight::medium))
                                           .textAlignment(TextAlignment::center)
                                           .padding(Edge::horizontal, corvaneHorizontal),
                                       row,
                                   });
}

View GYPTeamUpShareView::body(Context& context) const {
    // Each sheet has a flag of its own, so opening one leaves the other closed.
    auto invitesTeammate = context.state(false), invitesOpponents = context.state(false);
    auto dismiss = context.environment<DismissAction>();
    const GamesMatchupTeam own = contest.currentUserSideTeam();
    const auto teammate = contest.currentUserTeammate();

    // Makes the cover for either side. The team id and isForTeammate are what tell the two
    // invitations apart.
    const auto sheet = [this](const GamesMatchupTeam& team, bool isForTeammate, const State<bool>& shown) {
        // The content is built after this call has returned, so it copies the team and the flag
        // instead of referring to them. The flag is handed on to the sheet as well, which shares
        // it with the cover.
        return CorvaneFullScreenCover{.isPresented = shown, .content = [=, this] {
                                          return MatchupShareSheet{
                                              .matchupOption = {.kind = MatchupShareSheetOption::gyp,
                                                                .matchupId = contest.id,
                                                                .teamId = team.id,
                                                                .isForTeammate = isForTeammate},
                                              .isPresented = shown};
                                      }};
    };
    // Only the first step changes with the matchup. The second keeps its button however many
    // opponents have joined, so more can be asked.
    View steps =
        vstack({.spacing = 40}, {
                                    step("teamup_icon", "1. Add Teammate (optional)",
                                         teammate ? present(teammate->user, own.wagerAmount)
                                                  : addButton("teammate", [=] { invitesTeammate = true; })),
                                    step("teamup_secondary_icon", "2. Add Opponent(s)",
                                         addButton("opponent", [=] { invitesOpponents = true; })),
                                });
    // Both covers sit on the whole screen, not on their buttons, so replacing the teammate button
    // does not take its cover away.
    return CorvaneNavigationView{
        .leading = NavCloseButton{.action = dismiss},
        .title = NavText{.text = "Share Matchup"},
        .content = scrollView(steps.padding(Edge::vertical, 30).frame({.maxWidth = infinity}))}
        .apply(onFloodlitGround)
        .apply(sheet(own, true, invitesTeammate))
        .apply(sheet(contest.opponentSideTeam(), false, invitesOpponents));
}

// The opposing team has an id but no users, as before anyone has accepted. With a teammate the
// wager of 10 gives a pill of 5, and the long name shows how the text is cut off.
static View preview(bool hasTeammate) {
    const CorvaneUser player = CorvaneUser::current();
    GamesMatchup contest{.id = "1", .game = {.id = "DARTS", .name = "Darts"}};
    contest.teams = {{.id = "own", .users = {{.user = player, .wagerPercentage = 1}}, .wagerAmount = 10},
                     {.id = "others"}};
    if (hasTeammate)
        contest.teams[0].users.push_back(
            {.user = {.id = "2", .username = "TheLongestNameInTheLeague"}, .wagerPercentage = 0});
    return GYPTeamUpShareView{.contest = contest};
}
// The first shows the add button in step one, the second the teammate in its place.
static const Preview alone("Team up", [] { return preview(false); });
static const Preview together("Team up, with a teammate", [] { return preview(true); });

}  // namespace corvane
