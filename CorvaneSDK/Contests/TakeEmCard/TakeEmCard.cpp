/*
 * Draws a ready-made pairing of two players as a card and opens the creation of a contest from it
 * on a tap. body stacks three parts from top to bottom: the headshots, the names with the terms,
 * and a strip that invites to create. The card keeps no state of its own; the create action turns
 * its matchup into a new CACState and presents it on the stack from the environment, so the card
 * belongs inside a navigation stack.
 */
#include "CorvaneSDK/Contests/TakeEmCard/TakeEmCard.hpp"

#include "CorvaneSDK/Contests/TakeEmCard/TakeEmCardHeadshotsContainer.hpp"
#include "CorvaneSDK/Core/Components/Matchups/CACState.hpp"
#include "CorvaneSDK/Core/Components/Matchups/ContestCardPieces.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneFont.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Models/MatchupStatement.hpp"
#include "CorvaneSDK/Core/Screens/SignIn/AuthenticateOnTap.hpp"
#include "CorvaneSDK/Core/Services/AnalyticsService.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

using Role = CorvaneColor;

View TakeEmCard::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    // The stack and the matchup are captured by value, so the action doesn't reach back into this
    // component when it runs later. The service is resolved only on the tap, and the event is
    // tracked before the screen is presented.
    const auto create = [stack, matchup = matchup] {
        container().resolve<AnalyticsService>()->trackEvent("TakeEmCardPressed",
                                                            matchup.analyticsProperties());
        stack->present(Screen::createContest(platform::make<CACState>(matchup)));
    };
    // Each name may take the full width, so the two share the row, and a long one shrinks to 0.7
    // of its size before it's cut.
    const auto name = [](const Player& player) {
        return text(player.nameWithSpread(0)).lineLimit(1).minimumScale(0.7).frame({.maxWidth = infinity});
    };
    // The terms are put from the signed-in user's perspective, with the owner's player first, in
    // the same order as the names above them.
    const std::string terms = TheStatement{.perspective = CorvaneUser::current(),
                                           .player1 = matchup.ownerPlayer,
                                           .player1Metric = matchup.ownerMetric,
                                           .player2 = matchup.opponentPlayer,
                                           .player2Metric = matchup.opponentMetric}
                                  .create();
    const View players = vstack({.spacing = 12},
                                {
                                    hstack({name(matchup.ownerPlayer), name(matchup.opponentPlayer)}),
                                    text(terms).lineLimit(2).minimumScale(0.7),
                                })
                             .font(CorvaneFont::h5)
                             .textAlignment(TextAlignment::center)
                             .padding(16);
    const View strip =
        hstack({text("CREATE MATCHUP"), spacer(), image("icon_plus").resizable().frame(14, 14)})
            .font(CorvaneFont::h6)
            .padding(Edge::horizontal, 16)
            .apply(onBottomPanel, Role::corvanePrimary, Role::onCorvanePrimary);
    // The content shape precedes the tap, so that gaps such as the spacer in the strip react too.
    // create is passed on twice, once for the tap and once as the completion of AuthenticateOnTap.
    return vstack(
               {.spacing = 0},
               {
                   ContestCardHeadshotContainer{
                       .content = TakeEmCardHeadshotsContainer{.matchup = matchup, .headshotImageSize = 75}},
                   ContestCardPlayersDataContainer{.content = players},
                   ContestCardBottomPanel{.content = strip},
               })
        .clipShape(roundedRectangle(8))
        .contentShape()
        .onTap(create)
        .apply(AuthenticateOnTap{.completion = create});
}

// The second card has long names to show how they shrink, and the navigation stack around both
// gives them what body looks up in the environment.
static const Preview cards("Take 'em cards", [] {
    const auto player = [](const std::string& first, const std::string& last) {
        return Player{.id = last, .firstName = first, .lastName = last, .sport = Sport::baseball};
    };
    const Schedule schedule{.id = "s", .date = Date::now() + 9000, .sport = Sport::baseball};
    const auto card = [&](const Player& own, const Player& other) {
        return TakeEmCard{.matchup = {.id = "m",
                                      .title = "",
                                      .description = "",
                                      .ownerSchedule = schedule,
                                      .ownerPlayer = own,
                                      .ownerMetric = Metric::points,
                                      .opponentSchedule = schedule,
                                      .opponentPlayer = other,
                                      .opponentMetric = Metric::points,
                                      .updatedAt = {},
                                      .createdAt = {}}};
    };
    return NavigationStackView{
        .root = previewScreen({
            card(player("Mateo", "Reyes"), player("Tunde", "Okafor")),
            card(player("Bartholomew", "Featherstonehaugh"), player("Wolfeschlegel", "Steinhausen")),
        })};
});

}  // namespace corvane
