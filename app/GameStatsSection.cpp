/*
 * Draws the card with the active game's home runs, strikeouts and runs. The body reads the game
 * from the view model, and each count goes through statRows into a row of its own. A preview at
 * the end shows the card in three states.
 */
#include "app/GameStatsSection.hpp"

#include "Platform/UI/Preview.hpp"
#include "Platform/UI/UI.hpp"
#include "app/GameCard.hpp"
#include "app/GameFonts.hpp"

namespace diamondel {

using namespace platform;

namespace {

// The compact form changes the label alone; the value looks the same in both.
View statRow(Stat stat, std::int64_t value, bool isCompact) {
    return hstack({
                      text(std::string(isCompact ? abbreviation(stat) : title(stat)))
                          .font(astronautCity(14))
                          .foregroundColor(Color::white.opacity(0.8)),
                      spacer(),
                      text(std::to_string(value)).font(marvinRound(12)),
                  })
        .padding(Edge::vertical, 2);
}

View statRows(const BaseballGame& game, bool isCompact) {
    auto row = [&](Stat stat) { return statRow(stat, game.statCount(stat), isCompact); };
    return vstack({.spacing = 0}, {row(Stat::homeRuns), row(Stat::strikeouts), row(Stat::runs)});
}

}  // namespace

// The rows with full titles are offered first and the abbreviated ones second, so the short form
// appears when the width is too small for the long one. Turned round, the short form would win
// wherever both fit.
View GameStatsSection::body(Context&) const {
    const auto& game = viewModel->activeGame();
    return vstack({.spacing = 8},
                  {
                      text("GAME STATS").font(marvinRound(14)).lineLimit(2),
                      game ? firstThatFits({statRows(*game, false), statRows(*game, true)}, Axis::horizontal)
                           : text("No active game")
                                 .font({.size = 12})
                                 .foregroundColor(Color::white.opacity(0.6))
                                 .padding(Edge::top, 20),
                  })
        .foregroundColor(Color::white)
        .padding(10)
        .apply(gameCard);
}

// Puts a wide card, a narrow one and one without a game side by side; their widths of 180, 80 and
// 120 add up to 380 of the 420 available.
static const Preview statistics("Game, statistics", Size{420, 130}, [] {
    const auto section = [](const std::optional<BaseballGame>& game, double width) {
        // Each card gets a model of its own, so the preview leaves the shared one and its game
        // alone.
        const auto model = make<GameStatsViewModel>();
        model->activeGame = game;
        return GameStatsSection{.viewModel = model}.lineLimit(1).frame({.width = width});
    };
    const BaseballGame game{.statLedger = {{Stat::homeRuns}, {Stat::runs}, {Stat::runs}}};
    return hstack({section(game, 180), section(game, 80), section({}, 120)}).background(Color(0x06200F));
});

}  // namespace diamondel
