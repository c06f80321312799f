/*
 * Puts a header, the balance and an optional banner around the shared search view, for choosing
 * the game of a new matchup. Its model is the search model with a link to the GYPState passed in:
 * a category set there is the starting filter, and a chosen game's id is written back. Choosing
 * does no navigation here, while the back button pops the stack.
 */
#include "CorvaneSDK/Games/Choosing/GYPSelectGameView.hpp"

#include "CorvaneSDK/Core/Components/Images/CorvaneAsyncImage.hpp"
#include "CorvaneSDK/Core/Components/Matchups/GYPState.hpp"
#include "CorvaneSDK/Core/Components/Navigation/FeaturedNavigationHeader.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStack.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Core/Services/ConfigurationService.hpp"
#include "CorvaneSDK/Games/Choosing/BalanceWithPromo.hpp"
#include "CorvaneSDK/Games/Choosing/GYPSearchView.hpp"
#include "CorvaneSDK/Games/Choosing/GYPSearchViewModel.hpp"
#include "Platform/UI/Views.hpp"

namespace corvane {

namespace {

class GYPSelectGameViewModel : public GYPSearchViewModel {
 public:
    // The state must not be null, as it is read at once.
    explicit GYPSelectGameViewModel(std::shared_ptr<GYPState> state) : gypState(std::move(state)) {
        // Without a category in the state the filter stays on "All". With a particular one, the
        // recent games stay hidden until the player picks "All". Later changes of the filter
        // aren't copied back to the state.
        if (gypState->selectedCategory) selectedCategory = gypState->selectedCategory;
    }

    const std::string& chooseBannerUrl() const { return config->gypChooseGameBanner(); }
    void select(const GYPGame& game) { gypState->selectedGameId = game.id; }

 private:
    Injected<ConfigurationService> config;
    // The pointer is fixed but the state behind it isn't: select() writes to it, and whoever
    // shares it sees the new id.
    const std::shared_ptr<GYPState> gypState;
};

}  // namespace

View GYPSelectGameView::body(Context& context) const {
    using Icon = FeaturedNavigationHeader::Icon;
    const auto model = context.owned<GYPSelectGameViewModel>(gypState);
    const auto stack = context.environment<NavigationStack>();
    // The clipping follows the frame, so the corners are rounded on the box of height 110 and not
    // on the picture's own size. The bottom padding of 12 is needed because the search view stacks
    // its parts without spacing.
    const View banner = CorvaneAsyncImage{.url = model->chooseBannerUrl()}
                            .frame({.minWidth = 0, .maxWidth = infinity})
                            .frame({.height = 110})
                            .clipShape(roundedRectangle(16))
                            .padding(Edge::horizontal, 16)
                            .padding(Edge::bottom, 12);
    // The spacers make the title the third of five header entries, with two on either side. An
    // empty banner address passes an empty view, so that no blank box of 110 is left above the
    // games.
    return vstack(
               {.spacing = 12},
               {
                   FeaturedNavigationHeader{.headers = {{.icon = Icon::back, .action = [=] { stack->pop(); }},
                                                        {.icon = Icon::spacer},
                                                        {.icon = Icon::title, .text = "SELECT A GAME"},
                                                        {.icon = Icon::spacer},
                                                        {.icon = Icon::spacer}}}
                       .padding(Edge::horizontal, 16),
                   BalanceWithPromo{}.padding(Edge::horizontal, 16),
                   GYPSearchView{.model = model,
                                 .banner = model->chooseBannerUrl().empty() ? View() : banner,
                                 .onGameSelected = [=](const GYPGame& game) { model->select(game); }},
               })
        .apply(onFloodlitGround);
}

}  // namespace corvane
