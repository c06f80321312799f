/*
 * Starts the creation of a sports matchup at the step that fits what is already chosen. The choice
 * of the first side is the root, and the steps that follow from the state are laid on top when the
 * stack appears.
 */
#include "CorvaneSDK/Contests/Sports/Create/SportsCACStack.hpp"

#include "CorvaneSDK/Contests/Sports/Create/SYWSelectPlayer2.hpp"
#include "CorvaneSDK/Contests/Sports/Create/SYWSelectPlayerOrTeam.hpp"
#include "CorvaneSDK/Contests/Sports/Create/SYWSetTerms.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

static std::vector<NavigationStack::ViewElement> stepsTaken(const CACState& state, const Action& close) {
    if (const auto teams = state.teams())
        return {{.id = "SYWSetTerms",
                 .view = SYWSetTerms{.sides = *teams, .spread = state.spread, .close = close}}};
    // The choice of the second player lies beneath the terms, so going back leads there first.
    // Teams go straight back to the root.
    if (const auto players = state.players())
        return {{.id = "SYWSelectPlayer2",
                 .view = SYWSelectPlayer2{.player = players->ownerPlayer, .close = close}},
                {.id = "SYWSetTerms",
                 .view = SYWSetTerms{.sides = *players, .spread = state.spread, .close = close}}};
    return {};
}

View SportsCACStack::body(Context& context) const {
    const auto dismiss = context.environment<DismissAction>();
    const auto stack = context.owned<NavigationStack>();
    const Action close = [=] { dismiss(); };
    return NavigationStackView{
        .stack = stack, .root = SYWSelectPlayerOrTeam{.sport = cacState->selectedSport, .close = close}}
        .onAppear([=, this] {
            const auto taken = stepsTaken(*cacState, close);
            // Only an empty stack is filled, or appearing again would throw away the steps taken
            // since.
            if (!taken.empty() && stack->views().empty()) stack->set(taken, std::nullopt);
        });
}

}  // namespace corvane
