/*
 * Draws both sides of a game next to each other, with "VS" between them. sidesOf() splits the
 * contest, and side() draws avatars and a name for each half, filling in for a team that nobody
 * has joined yet.
 */
#include "CorvaneSDK/Contests/InPerson/GYPContestCardMatchup.hpp"

#include "CorvaneSDK/Core/Components/Images/Players.hpp"
#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Models/GamesStatement.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

// "You +1" also for those who came second.
static std::string nameOf(const GamesMatchupTeam& team) {
    if (team.users.empty()) return "TBD";
    const CorvaneUser own = CorvaneUser::current();
    // The player goes before the team's first user: in a team of three where they came second, the
    // name is theirs and othersText() gets 2.
    const CorvaneUser& first = team.contains(own) ? own : team.users.front().user;
    const std::string more =
        team.users.size() > 1 ? " " + othersText(std::int64_t(team.users.size() - 1)) : "";
    return first.displayName("You") + more;
}

static View side(const GamesMatchupTeam& team) {
    std::vector<CorvaneUser> users;
    for (const auto& member : team.users) users.push_back(member.user);
    // An empty user keeps an avatar in place above "TBD", so both sides stay equally tall.
    if (users.empty()) users.push_back(CorvaneUser());
    return vstack({.spacing = 6},
                  {
                      TeamAvatars{.users = users, .size = 48, .elementsSpacing = -14},
                      text(nameOf(team))
                          .font(CorvaneFont::caption(Weight::semibold))
                          .lineLimit(1)
                          .truncation(Truncation::tail),
                  })
        .frame({.maxWidth = infinity});
}

View GYPContestCardMatchup::body(Context&) const {
    // The player's own side stands on the left.
    const auto [own, other] = sidesOf(contest);
    return hstack({side(own), text("VS").font(CorvaneFont::h3).fixedSize(), side(other)})
        .padding(Edge::horizontal, 12)
        .padding(Edge::vertical, 10)
        .foregroundColor(CorvaneColor::onCorvaneSecondary);
}

}  // namespace corvane
