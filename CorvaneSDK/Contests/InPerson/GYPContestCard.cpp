/*
 * Lays out the card of a game among friends: the two sides on top, then the game's name and terms,
 * then the strip that the caller passes in. The whole card takes a tap, which records the caller's
 * event, if there is one, and opens the details.
 */
#include "CorvaneSDK/Contests/InPerson/GYPContestCard.hpp"

#include "CorvaneSDK/Contests/InPerson/GYPContestCardMatchup.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestCardPieces.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Models/GamesStatement.hpp"
#include "CorvaneSDK/Core/Models/IRLContest.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "Platform/UI/UI.hpp"
#include "Platform/Values/Text.hpp"

namespace corvane {

View GYPContestCard::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    // Copies the contest and the event instead of holding this, because the tap comes long after
    // body() has returned.
    const auto open = [stack, contest = contest, event = tapEvent] {
        if (!event.empty())
            container().resolve<AnalyticsService>()->trackEvent(event,
                                                                contest.irlContest().analyticsProperties());
        // Only the id goes along, not the contest as this card knows it.
        stack->present(Screen::gypContestDetails(contest.id));
    };
    const View terms = vstack({.spacing = 12},
                              {
                                  text(uppercased(contest.game.name))
                                      .font(CorvaneFont::h5)
                                      .foregroundColor(CorvaneColor::onSurfaceVariant),
                                  text(gamesStatement(contest)).font(CorvaneFont::h7),
                              })
                           .textAlignment(TextAlignment::center)
                           .padding(16);
    // The same radius goes to the headshots and to the clipping around all three parts, so that
    // their corners agree.
    return vstack({.spacing = 0},
                  {
                      ContestCardHeadshotContainer{.content = GYPContestCardMatchup{.contest = contest},
                                                   .cornerRadius = cornerRadius},
                      ContestCardPlayersDataContainer{.content = terms},
                      ContestCardBottomPanel{.content = strip},
                  })
        .clipShape(roundedRectangle(cornerRadius))
        .contentShape()
        .onTap(open);
}

}  // namespace corvane
