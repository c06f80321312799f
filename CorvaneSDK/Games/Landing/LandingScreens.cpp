#include "CorvaneSDK/Core/Components/Matchups/GYPState.hpp"
#include "CorvaneSDK/Core/Components/Navigation/CorvaneNavigationView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/NavigationStackView.hpp"
#include "CorvaneSDK/Core/Components/Navigation/Screen.hpp"
#include "CorvaneSDK/Games/Landing/GamesLandingView.hpp"

namespace corvane {

namespace {

// With a stack of its own, wherever it is opened.
struct GYPStack : Component<GYPStack> {
    GamesLandingView landing;

    View body(Context&) const {
        return NavigationStackView{.root = landing}.apply(corvaneNavigationBarHideCloseButton, false);
    }
};

std::optional<std::string> idOf(const std::optional<GYPGame>& game) {
    return game ? std::optional(game->id) : std::nullopt;
}

}  // namespace

Screen Screen::tournamentLanding(const std::optional<std::string>& location) {
    return {"tournamentsLanding", GamesLandingView{.location = location}};
}

Screen Screen::gypCreateContest(const std::shared_ptr<GYPState>& state,
                                const std::optional<std::string>& selectedGameId) {
    return {
        "gypCreateContest",
        GYPStack{.landing = {.selectedGameId = selectedGameId ? selectedGameId : idOf(state->selectedGame),
                             .initialAtStake = state->ownerAtStake}}};
}

Screen Screen::createGamesMatchup(const std::optional<std::string>& gameId,
                                  const std::optional<std::string>& location) {
    return {"createGamesMatchup", GYPStack{.landing = {.location = location, .selectedGameId = gameId}}};
}

}  // namespace corvane
