#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Core/Components/Presentation/LoadedView.hpp"
#include "CorvaneSDK/Core/Components/Style/CorvaneColor.hpp"
#include "CorvaneSDK/Core/Components/Style/Effects.hpp"
#include "CorvaneSDK/Games/Landing/GYPState.hpp"
#include "CorvaneSDK/Games/Landing/GamesLandingView.hpp"
#include "Platform/UI/UI.hpp"

namespace corvane {

namespace {

// The games page with a stack of its own, once it is known which game was meant.
struct GYPStack : Component<GYPStack> {
    std::shared_ptr<GYPState> state;

    View body(Context& context) const {
        return NavigationStackView{.stack = context.owned<NavigationStack>(), .root = root(context)}
            .apply(corvaneNavigationBarHideCloseButton, false)
            .onAppear([this] {
                if (state->mustFindGame()) state->selectedGame.refresh();
            });
    }

 private:
    View root(Context& context) const {
        const auto& game = state->selectedGame;
        if (!state->mustFindGame() || (!game.isLoading() && !game.errorMessage()))
            return GamesLandingView{.location = state->location, .selectedGame = game()};
        return CorvaneNavigationView{
            .leading =
                NavCloseButton{.action = [dismiss = context.environment<DismissAction>()] { dismiss(); }},
            .content =
                LoadedView{.of = state->selectedGame, .empty = View(), .content = [] { return View(); }}}
            .foregroundColor(CorvaneColor::onBackground)
            .apply(floodlit, CorvaneColor::background, CorvaneColor::corvanePrimary);
    }
};

}  // namespace

Screen Screen::tournamentLanding(const std::optional<std::string>& location) {
    return {"tournamentsLanding", GamesLandingView{.location = location}};
}

Screen Screen::gypCreateContest(const std::shared_ptr<GYPState>& state,
                                const std::optional<std::string>& selectedGameId) {
    state->selectedGameId = selectedGameId;
    state->location = std::nullopt;
    return {"gypCreateContest", GYPStack{.state = state}};
}

Screen Screen::createGamesMatchup(const std::optional<std::string>& gameId,
                                  const std::optional<std::string>& location) {
    auto state = make<GYPState>();
    state->selectedGameId = gameId;
    state->location = location;
    return {"createGamesMatchup", GYPStack{.state = state}};
}

}  // namespace corvane
