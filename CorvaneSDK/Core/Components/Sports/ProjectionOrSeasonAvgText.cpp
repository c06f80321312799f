/*
 * Draws one short figure for a player and a metric, underlined like a link, and on a tap presents
 * the quick view for the same pair.
 */
#include "CorvaneSDK/Core/Components/Sports/ProjectionOrSeasonAvgText.hpp"

#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Sports/PlayerStatsQuickView.hpp"
#include "CorvaneSDK/Core/Components/Style/FingerRoom.hpp"
#include "CorvaneSDK/Core/Models/SportsTexts.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

View ProjectionOrSeasonAvgText::body(Context& context) const {
    const auto stack = context.environment<NavigationStack>();
    // The stack is captured by value, as the tap comes after this call has returned.
    const auto tellMore = [=, this] {
        stack->present(PlayerStatsQuickView{.player = player, .metric = metric});
    };
    return text(projectionOrSeasonAvg(player, metric, {.interval = 1}))
        .underline()
        .lineLimit(1)
        .minimumScale(0.7)
        .apply(fingerRoom, Insets(Edge::all, 4))
        .onTap(tellMore);
}

}  // namespace corvane
