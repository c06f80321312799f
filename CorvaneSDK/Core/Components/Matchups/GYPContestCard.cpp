/*
 * Draws the card of a games contest: a band with both sides, the game's name and statement below
 * it, and at the bottom a strip that the caller hands in. A side is reduced to its avatars and one
 * line of names, with a placeholder when nobody is on it. A tap reports an event if the caller
 * named one, then presents the contest's details on the navigation stack taken from the
 * environment.
 */
#include "CorvaneSDK/Core/Components/Matchups/GYPContestCard.hpp"

#include "CorvaneSDK/Core/Components/Images/Players.hpp"
#include "CorvaneSDK/Core/Components/Images/UserAvatars.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Models/GamesStatement.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "Platform/UI/UI.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

using Role = CorvaneColor;

static View side(const GamesMatchupTeam& team) {
    std::vector<CorvaneUser> users;
    for (const auto& member : team.users) users.push_back(member.user);
    // A side without members still gets a default user, so that front() below is valid and the
    // avatars have an entry to draw. An empty id then turns the name into TBD.
    if (users.empty()) users.push_back(CorvaneUser());
    // The first user is named and the others are counted: with three users, size() - 1 asks
    // othersText() for 2, set off by a space. A lone user gets no suffix.
    const std::string more = users.size() > 1 ? " " + othersText(std::int64_t(users.size() - 1)) : "";
    const std::string name = users.front().id.empty() ? "TBD" : users.front().displayName("You") + more;
    return vstack({.spacing = 6},
                  {
                      TeamAvatars{.users = users, .size = 48, .elementsSpacing = -14},
                      text(name)
                          .font(CorvaneFont::caption(Weight::semibold))
                          .lineLimit(1)
                          .truncation(Truncation::tail),
                  })
        .frame({.maxWidth = infinity});
}

View GYPContestCardMatchup::body(Context&) const {
    return hstack({
                      side(contest.currentUserSideTeam()),
                      text("VS").font(CorvaneFont::h3).fixedSize(),
                      side(contest.opponentSideTeam()),
                  })
        .padding(Edge::horizontal, 12)
        .padding(Edge::vertical, 10)
        .foregroundColor(Role::onCorvaneSecondary);
}

View GYPContestCard::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    // The tap comes after body() has returned, so the closure holds its own copies of the contest
    // and the event instead of reaching into this card.
    const auto open = [stack, contest = contest, event = tapEvent] {
        // An empty event skips the tracking but not the navigation.
        if (!event.empty())
            container().resolve<AnalyticsService>()->trackEvent(event,
                                                                contest.irlContest().analyticsProperties());
        stack->present(Screen::gypContestDetails(contest.id));
    };
    const View terms = vstack({.spacing = 12},
                              {
                                  text(uppercased(contest.game.name))
                                      .font(CorvaneFont::h5)
                                      .foregroundColor(Role::onSurfaceVariant),
                                  text(gamesStatement(contest)).font(CorvaneFont::h7),
                              })
                           .textAlignment(TextAlignment::center)
                           .padding(16)
                           .frame({.maxWidth = infinity, .minHeight = 100})
                           .foregroundColor(Role::onSurface)
                           .background(Role::surface);
    return vstack({.spacing = 0},
                  {
                      GYPContestCardMatchup{.contest = contest}.background(Role::corvaneSecondary),
                      terms,
                      strip.frame({.maxWidth = infinity, .minHeight = 45}),
                  })
        .clipShape(roundedRectangle(cornerRadius))
        .contentShape()
        .onTap(open);
}

}  // namespace corvane
