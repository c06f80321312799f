/*
 * Lays players out in an adaptive grid of cards and writes the chosen one into the selectedPlayer
 * binding, which the cards read as well so that they can be styled by the current choice. While it
 * loads, placeholder players fill the grid, shimmer and take no taps. The previews at the end run
 * the same component on constant bindings.
 */
#include "CorvaneSDK/Contests/Sports/Create/TrendingPlayersSelector.hpp"

#include "CorvaneSDK/Core/Components/Controls/OptionPickers.hpp"
#include "CorvaneSDK/Core/Components/Sports/PlayerCard.hpp"
#include "CorvaneSDK/Core/Components/Style/PreviewScreen.hpp"
#include "CorvaneSDK/Core/Components/Style/Shimmer.hpp"
#include "CorvaneSDK/Core/Models/SportsTexts.hpp"
#include "CorvaneSDK/Core/Models/Values/Strings.hpp"

namespace corvane {

// A missing schedule doesn't bar a player, and a pending flag that isn't set counts as false. So
// an available player is refused only if there is a schedule and it says that projections are
// pending.
static bool canBeChosen(const Player& player) {
    return player.isAvailable && !(player.schedule && player.schedule->projectionsPending.value_or(false));
}

View TrendingPlayersSelector::body(Context&) const {
    const auto card = [this](const Player& player) {
        // Without a metric there is no figure to tell, so the position takes its place.
        const std::string subtext =
            selectedMetric ? capitalized(projectionOrSeasonAvg(player, selectedMetric, {.interval = 1}))
                           : player.position;
        // The two card types differ, so each is wrapped in a View to give the conditional one type
        // and let the same style, tap rule and shimmer follow.
        const View card = isNewCardVersion ? View(PlayerCardV2{.player = player, .subtext = subtext})
                                           : View(PlayerCard{.player = player, .subtext = subtext});
        return card
            .apply(PlayerCardStyle{.state = stateAmongOthers(player, selectedPlayer()),
                                   .player = player,
                                   .metric = selectedMetric,
                                   .showStats = showStats})
            .allowsHitTesting(canBeChosen(player) && !isLoading)
            .apply(shimmer, isLoading);
    };
    return VerticalGridPicker<Player>{.options = isLoading ? Player::placeholders() : players,
                                      .columns = {GridColumn::adaptive(100)},
                                      .contentInset = 13,
                                      .allowsDeselection = true,
                                      .selected = selectedPlayer,
                                      .content = card};
}

static const Preview players("Players to choose", [] {
    const auto nobody = Binding<std::optional<Player>>::constant(std::nullopt);
    return previewScreen(
        {scrollView(TrendingPlayersSelector{.players = Player::placeholders(), .selectedPlayer = nobody})});
});
static const Preview olderCards("Players to choose, without teams and statistics", [] {
    const auto& players = Player::placeholders();
    // Index 3 needs at least four placeholders.
    const auto chosen = Binding<std::optional<Player>>::constant(players[3]);
    return previewScreen({scrollView(TrendingPlayersSelector{
        .players = players, .selectedPlayer = chosen, .showStats = false, .isNewCardVersion = false})});
});
static const Preview loading("Players to choose, loading", [] {
    const auto nobody = Binding<std::optional<Player>>::constant(std::nullopt);
    return previewScreen(
        {scrollView(TrendingPlayersSelector{.players = {}, .selectedPlayer = nobody, .isLoading = true})});
});

}  // namespace corvane
