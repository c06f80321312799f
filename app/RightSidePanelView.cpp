/*
 * Stacks the tournament carousel at the top and the game's statistics at the bottom of a panel,
 * fitted to the width it is given. The view model supplies the content, while the Corvane client's
 * connection decides whether the carousel is marked as outdated.
 */
#include "app/RightSidePanelView.hpp"

#include "CorvaneSDK/PublicClient/CorvaneClient.hpp"
#include "Platform/UI/UI.hpp"
#include "app/Corvane.hpp"
#include "app/GameStatsSection.hpp"
#include "app/TournamentCarouselSection.hpp"

namespace diamondel {

using namespace platform;

// While scores can't be submitted the panel is invisible but keeps its place, so its neighbours
// don't move.
View RightSidePanelView::body(Context&) const {
    return geometryReader([viewModel = viewModel](const Geometry& panel) -> View {
               // A panel 90 wide gets margins of 5, one of 100 or more gets 10.
               const double padding = panel.size.width < 100 ? 5 : 10;
               const auto& tournaments = viewModel->activeTournaments();
               // There may be no client; then the carousel isn't marked as outdated.
               const auto& client = corvane().client;
               return vstack(
                          {.spacing = 0},
                          {
                              tournaments.empty()
                                  ? View()
                                  : TournamentCarouselSection{.tournaments = tournaments,
                                                              .width = panel.size.width,
                                                              .margin = padding,
                                                              .isOutdated = client && !client->isConnected()},
                              spacer(0),
                              GameStatsSection{.viewModel = viewModel}.padding(Edge::horizontal, padding),
                          })
                   .padding(Edge::vertical, 40)
                   .frame({.maxWidth = infinity, .maxHeight = infinity});
           })
        .lineLimit(1)
        .opacity(viewModel->canSubmitScores() ? 1 : 0);
}

}  // namespace diamondel
